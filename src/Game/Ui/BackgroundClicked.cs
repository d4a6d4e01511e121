namespace LanternTiles;

/// <summary>Tells of a tap beside the panel of a dialog, on whose dimmed background it stands.</summary>
public class BackgroundClicked : Behaviour, IClick
{
    public const string BACKGROUND_LUA_CLICKED_FUNC_NAME = "handleBackgroundClicked";

    private Action? clickedCb;

    public void registBackgroundClicked(Action cb) => clickedCb = cb;

    public void Click(PointerEvent pointer)
    {
        if (pointer.Pressed != Node || Get<ViewAction>()?.isViewActionFinished() == false)
            return;
        clickedCb?.Invoke();
        Get<LuaBehaviour>()?.doLuaFunction(BACKGROUND_LUA_CLICKED_FUNC_NAME, "");
    }
}

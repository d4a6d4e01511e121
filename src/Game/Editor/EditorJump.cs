namespace LanternTiles;

/// <summary>Opens a level of the game by its number, or makes a new map.</summary>
public sealed class EditorJump : Behaviour
{
    private readonly TextField inputJump = null!;
    private readonly Button btnJumpPage = null!, btnCreateMap = null!;
    private bool isInit;

    protected override void Started() => initEvent();

    /// <summary>Gives the buttons their work, once.</summary>
    /// <param name="wrapper">Puts something before it, such as a question.</param>
    /// <param name="force">Also when they have it already.</param>
    public void initEvent(Func<Action, Action>? wrapper = null, bool force = false)
    {
        if (isInit && !force)
            return;
        isInit = true;
        wrapper ??= action => action;
        btnJumpPage.Clicked = wrapper(() => Editor.showMap(Editor.getMapInfo(inputJump.Text, MapEditorScene2D.findDefaultMapDirectory())));
        btnCreateMap.Clicked = wrapper(() => Editor.createAndShowMap());
    }

    private static MapEditorScene2D Editor => MapEditorScene2D.getInstance()!;
}

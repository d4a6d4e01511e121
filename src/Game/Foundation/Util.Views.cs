namespace LanternTiles;

public static partial class Util
{
    /// <summary>Opens the information dialog.</summary>
    /// <param name="paramStr">An <see cref="EvtInfoViewParam"/> as JSON.</param>
    public static void showInfoView(string paramStr, Action? leftCb, Action? rightCb, Action? closeCb) =>
        rightCb?.Invoke(); // TODO: show the dialog; until then it counts as read
}

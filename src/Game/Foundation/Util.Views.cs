namespace LanternTiles;

public static partial class Util
{
    /// <summary>Opens the information dialog.</summary>
    /// <param name="paramStr">An <see cref="EvtInfoViewParam"/> as JSON.</param>
    public static void showInfoView(string paramStr, Action? leftCb, Action? rightCb, Action? closeCb) =>
        rightCb?.Invoke(); // TODO: show the dialog; until then it counts as read

    /// <summary>Where the dialogs of this scene stand.</summary>
    public static Node? getCurrentCanvas() => Scenes.Root.FindBelow("Canvas");

    /// <summary>Shows a short message; while one is shown, others are dropped.</summary>
    public static void showToast(string text, float stayTime, float delayIn, float delayOut) { } // TODO

    /// <summary>Leaves cover the screen ("in") or uncover it ("out").</summary>
    public static void playLeafAnim(string anim, Action? cb, bool stayCover)
    {
        if (cb is not null)
            MainThread.Post(cb); // TODO: the leaves
    }
}

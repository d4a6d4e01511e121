namespace LanternTiles;

// Short messages, and the sign that the game waits. There is one of each at a time, above all dialogs.
public static partial class Util
{
    /// <summary>Pixels by which a message stands lower, so that it covers no button of a dialog.</summary>
    private const float LowerToast = 110;

    private static Toast? s_toast;
    private static Node? lightToast;
    private static LoadingIndicate? loading;
    private static Tween? loadingCo;

    /// <summary>Shows a message that comes from below. While one is shown, others are dropped.</summary>
    public static void showToast(string text, float stayTime = 2, float delayIn = 0.3f, float delayOut = 0.3f) =>
        showToastF(toast => toast.setText(text), stayTime, delayIn, delayOut);

    public static void showToast(Toast.ToastType type, float stayTime = 2, float delayIn = 0.3f, float delayOut = 0.3f) =>
        showToastF(toast => toast.setText(type), stayTime, delayIn, delayOut);

    /// <summary>A dialog is open, or that of a won level is about to open. On the map and the board the buttons stand below messages.</summary>
    private static bool areButtonsAbove =>
        getCurrentCanvas()?.GetBelow<ViewAction>() is not null || Game.instance?.mahjong.scene2D is { isGameWin: true };

    private static void showToastF(Action<Toast> write, float stayTime, float delayIn, float delayOut)
    {
        if (UtilObject.Instance is not { } util || s_toast.Exists())
            return;
        AudioManager.getInstance().PlayEffect("toast");
        var toast = s_toast = util.toast.Make<Toast>(getCurrentCanvas());
        write(toast);
        toast.Node.Position = new(toast.Node.Position.X, -(Screen.Size.Y + toast.Node.Size.Y) / 2 - (areButtonsAbove ? LowerToast : 0));
        if (Game.isLoadingScene)
            Scenes.Survive(toast.Node); // there is time to read it only in the next one
        toast.Play(new Sequence()
            .AppendInterval(delayIn + stayTime)
            .AppendCallback(toast.leave)
            .AppendInterval(delayOut)
            .AppendCallback(toast.Node.Destroy));
    }

    /// <summary>Shows a message in the middle that fades.</summary>
    public static void showLightToast(string text, float stayTime, float outTime)
    {
        if (UtilObject.Instance is not { } util || lightToast.Exists())
            return;
        var toast = lightToast = util.lightToastPb.Make(getCurrentCanvas());
        toast.Find("bg/Text")!.Get<Text>()!.Value = text;
        util.Play(new Sequence()
            .AppendInterval(stayTime)
            .Append(toast.FadeTo(0, outTime))
            .AppendCallback(toast.Destroy));
    }

    /// <summary>Shows that the game waits for something.</summary>
    /// <param name="text">For what.</param>
    /// <param name="timeoutSecs">It closes by itself after this time; 0: when it is told to.</param>
    public static void showLoadingIndicate(string text, float timeoutSecs)
    {
        loadingCo?.Kill();
        if (!loading.Exists())
            loading = Game.loadAssetS<Template>("Assets/Update/Game/Loading/Prefabs/loadingIndicate.prefab", "loading")?.Make<LoadingIndicate>(getCurrentCanvas());
        loading?.setText(text);
        loadingCo = timeoutSecs > 0 ? loading?.After(timeoutSecs, closeLoadingIndicate) : null;
    }

    public static void closeLoadingIndicate()
    {
        if (loading.Exists())
            loading.Node.Destroy();
    }
}

using System.Numerics;

namespace LanternTiles;

public static partial class Util
{
    /// <summary>Testers have the window treated as a screen with a notch.</summary>
    public static bool isTestBang;

    /// <summary>Views keep clear of the upper edge.</summary>
    public static bool isIOSBangScreen() => isTestBang;

    /// <summary>Where the dialogs of this scene stand.</summary>
    public static Node? getCurrentCanvas() => Scenes.Root.FindBelow("Canvas");

    /// <summary>Opens a view; null, and reported, when there is no template or its script fails at once.</summary>
    /// <param name="template">The view.</param>
    /// <param name="initActive">Shows it at once. It is made in any case, and can be set up while hidden.</param>
    /// <param name="parent">The current canvas when left out.</param>
    public static Node? showView(Template? template, bool initActive = true, Node? parent = null)
    {
        if (template is null)
        {
            Log("showView prefab null", LogLevel.Error);
            return null;
        }
        var view = template.Make(parent ?? getCurrentCanvas());
        if (!view.Exists())
            return null;
        view.IsActive = initActive;
        return view;
    }

    /// <summary>Opens a view of a bundle, which stays open for as long as the view exists.</summary>
    public static Node? showView(string path, string bundleName, Node? parent = null)
    {
        Game.loadAssetBundle(bundleName);
        var view = showView(Game.loadAssetS<Template>(path, bundleName), parent: parent);
        if (view is null)
            Game.unloadAssetBundle(bundleName);
        else
            view.Add(new BundleUser { bundleName = bundleName });
        return view;
    }

    /// <summary>Opens the information dialog. Each answer closes it; the caller is told of the one that was given.</summary>
    /// <param name="paramStr">An <see cref="EvtInfoViewParam"/> as JSON.</param>
    /// <param name="leftCb">Called for the left button.</param>
    /// <param name="rightCb">Called for the right button.</param>
    /// <param name="closeCb">Called for the closing button and the back key, and when the dialog can't be shown.</param>
    public static void showInfoView(string paramStr, Action? leftCb, Action? rightCb, Action? closeCb)
    {
        if (showCommonView("infoView") is not { } script)
        {
            closeCb?.Invoke();
            return;
        }
        script.doLuaFunction("updateView", paramStr);
        if (leftCb is not null)
            script.setLuaCallBack("setLeftCb", leftCb);
        if (rightCb is not null)
            script.setLuaCallBack("setRightCb", rightCb);
        if (closeCb is not null)
            script.setLuaCallBack("setCloseBtnCb", closeCb);
    }

    /// <summary>The tip that is shown: one at a time.</summary>
    private static Node? bubble;

    /// <summary>Shows a tip whose tail stands on a place of the screen.</summary>
    public static void showBubble(string text, Vector2 pos) =>
        showBubble(Json.Write(new BubbleParam { content = text, pos = new Vector3(pos, 0) }));

    /// <param name="paramStr">A <see cref="BubbleParam"/> as JSON.</param>
    public static void showBubble(string paramStr)
    {
        LogF("showBubble: {0}", paramStr);
        hideBubble();
        var tip = showCommonView("BubbleToast");
        bubble = tip?.Node;
        tip?.doLuaFunction("updateView", paramStr);
    }

    /// <summary>Closes the tip. To be called when what it points at is gone.</summary>
    public static void hideBubble()
    {
        if (bubble.Exists())
            bubble.Destroy();
    }

    private static LuaBehaviour? showCommonView(string name) =>
        showView(Game.loadAssetS<Template>($"Assets/Update/Game/Common/Prefabs/{name}.prefab", "common"))?.Get<LuaBehaviour>();

    /// <summary>Shows on a button for videos that the game looks for one, and after two seconds whether there is one.</summary>
    /// <param name="wifiNode">The sign on the button.</param>
    /// <param name="canShowVideoCb">Called when there is a video.</param>
    /// <param name="isShowToast">Tells the player when there is none.</param>
    public static void delayShowWifiStatus(LuaBehaviour wifiNode, Action? canShowVideoCb, bool isShowToast)
    {
        wifiNode.doLuaFunction("showWifiLoading", "");
        wifiNode.After(2, () =>
        {
            var isAvailable = Game.getInstance().adManager.isCanShowVideo();
            wifiNode.doLuaFunction("hideWifeLoading", "");
            wifiNode.doLuaFunction("showNoWifi", Json.Write(new WifiNode { isShow = !isAvailable }));
            if (isAvailable)
                canShowVideoCb?.Invoke();
            else if (isShowToast)
                showToast(Toast.ToastType.NO_AD);
        });
    }
}

/// <summary>Keeps a bundle open until its own node ends.</summary>
public class BundleUser : Behaviour
{
    public string bundleName = "";

    protected override void Destroyed() => Game.unloadAssetBundle(bundleName);
}

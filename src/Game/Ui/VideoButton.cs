namespace LanternTiles;

/// <summary>Offers something for a video. A sign on the button tells when there is none.</summary>
public class VideoButton : Behaviour
{
    /// <summary>How long the button looks for a video that was not ready.</summary>
    private const float LookTime = 2;

    private LuaBehaviour? wifiNode;

    /// <summary>Called by a tap, once a video can be shown.</summary>
    public Action? Chosen { get; set; }

    private static AdManager ads => Game.getInstance().adManager;

    protected override void Created()
    {
        wifiNode = Game.loadAssetS<Template>("Assets/Update/Game/Common/Prefabs/wifi.prefab", "common")?.Make<LuaBehaviour>(Node);
        if (wifiNode is not null)
            wifiNode.Node.Position = new(Node.Size.X / 2 - 20, Node.Size.Y / 2 - 20);
    }

    protected override void Started()
    {
        ViewAction.press(Get<Button>()!, watch);
        EventManager.GetInstance().AddEventListener(EventConfig.GAME.VIDEO_LOADED_FINISHED, this, _ => hideSign());
    }

    protected override void Destroyed() => EventManager.GetInstance().RemoveEventListener(this);

    public void updateWifiNode()
    {
        if (ads.isCanShowVideo())
            hideSign();
        else if (wifiNode is not null)
            Util.delayShowWifiStatus(wifiNode, null, isShowToast: false);
    }

    private void hideSign() => wifiNode?.doLuaFunction("showNoWifi", Json.Write(new WifiNode { isShow = false }));

    private void watch()
    {
        var button = Get<Button>()!;
        button.IsInteractable = false; // else each tap would bring a video of its own
        After(LookTime, () => button.IsInteractable = true);
        if (ads.isCanShowVideo())
            Chosen?.Invoke();
        else if (ads.isMaxVideoTimes())
            Util.showToast(LanguageMgr.getInstance().GetText("shop_video_tomorrow"));
        else if (wifiNode is not null)
            Util.delayShowWifiStatus(wifiNode, Chosen, isShowToast: true);
    }
}

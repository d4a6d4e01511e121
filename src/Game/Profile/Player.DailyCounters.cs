using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles;

// What is counted by the day, and the notice that is shown once a day.
public partial class Player
{
    private SignInfo showIntersititialTipInfo = new();

    /// <summary>Rewarded videos watched today.</summary>
    public int hasShowVideoTimes { get; private set; }

    /// <summary>Reminders of items shown today before levels.</summary>
    public int pregameReminderTimes { get; private set; }

    public void addVideoTimes(int times)
    {
        hasShowVideoTimes += times;
        saveProp(K_SHOW_VIDEO_INFO, $"{Today}|{hasShowVideoTimes}");
        saveProp(K_SHOW_VIDEO_TIMES, getPropInt(K_SHOW_VIDEO_TIMES, 0) + times);
    }

    public void addReminderTimes()
    {
        pregameReminderTimes++;
        saveProp(K_PREGAME_REMINDER, $"{Today}|{pregameReminderTimes}");
    }

    /// <summary>
    /// After an interstitial: tells once a day that any purchase ends them. The callback follows when that is read.
    /// </summary>
    public void showIntersititialTip(Action? cb)
    {
        if (showIntersititialTipInfo.isSign == 1)
        {
            Util.Log("today has Pop");
            GoOn();
            return;
        }
        Util.Log("showIntersititialTip");
        SaveInterstitialTip(new SignInfo { signDate = Today, isSign = 1 });
        var texts = new EvtInfoViewParam
        {
            titleKey = "common_info",
            title = "Info",
            contentKey = "shop_info_rmADs",
            content = "Purchasing any shop product or offer removes advertising breaks permanently",
            isShowRight = true,
        };
        Util.showInfoView(Json.Write(texts), null, GoOn, GoOn);

        void GoOn()
        {
            cb?.Invoke();
            game.adManager.clearIntersititialCb();
        }
    }

    public void resetShowIntersititialTip() => SaveInterstitialTip(new SignInfo { signDate = "0" });

    private void initShowInterstitialTip()
    {
        showIntersititialTipInfo = initJsonInfo<SignInfo>(K_SHOW_INTERSITITIAL_TIP);
        if (showIntersititialTipInfo.signDate != Today)
            resetShowIntersititialTip();
    }

    private void SaveInterstitialTip(SignInfo info)
    {
        showIntersititialTipInfo = info;
        Store.Set(nameof(K_SHOW_INTERSITITIAL_TIP), Json.Write(info));
    }

    /// <summary>
    /// Whether another day has begun since this was asked last under the key. The copy in the cloud must know the day along
    /// with what was done on it: else a second computer gives it all again.
    /// </summary>
    private bool IsNewDay(PROP_KEY key)
    {
        var lastDay = getProp(key, "");
        ByItself(() => saveProp(key, Today));
        return lastDay != "" && lastDay != Today;
    }

    private void initDailyCounts()
    {
        hasShowVideoTimes = ReadDailyCount(K_SHOW_VIDEO_INFO);
        pregameReminderTimes = ReadDailyCount(K_PREGAME_REMINDER);
    }

    /// <summary>A count that is stored with its day, such as "2024-03-02|3". On a later day it is gone.</summary>
    private int ReadDailyCount(PROP_KEY key)
    {
        var text = getProp(key, "");
        if (text.StartsWith(Today + "|"))
            return Util.parseInt(text.Split('|')[1]);
        Store.Delete(key.ToString());
        return 0;
    }
}

using static LanternTiles.EventConfig;
using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles;

// Who the player is and since when: name, picture, days of play, first and last use of items.
public partial class Player
{
    private string nick = "", avatar = "";
    private bool hasEverPurchase, hasRmAD;
    private int loginTime;
    private long lastLoginTime;

    /// <summary>Above 0 it stands for the days of play. Set by testers.</summary>
    public int testBornDay = -1;

    /// <summary>Set by testers: show the rankings of made-up players.</summary>
    public bool showRankTest { get; private set; }

    /// <summary>The first start.</summary>
    public DateTime Born { get; private set; }

    /// <summary>The days on which the game was started.</summary>
    public int LoginTimes { get; private set; }
    public bool IsTodayFirstLogin { get; private set; }

    /// <summary>The reward for connecting a social account was paid.</summary>
    public bool hasFacebookReward { get; private set; }

    public void handleRankTest(bool isShow) => showRankTest = isShow;

    // --- Name and picture

    public string getNick()
    {
        if (nick == "")
            nick = FaceBookManager.Instance.userName;
        return nick == "" ? LanguageMgr.getInstance().GetText(nameof(Language.LanguageID.player_noName), "Player") : nick;
    }

    public void setNick(string value)
    {
        nick = value;
        saveProp(K_NICK_NEW, value);
    }

    /// <summary>A picture's name, or the address of the account's picture as it is today.</summary>
    public string getAvatar() => avatar switch
    {
        "" => "tx_1.png",
        _ when avatar.StartsWith("https") && FaceBookManager.Instance.headUrl is { Length: > 0 } current => current,
        _ => avatar,
    };

    public void setAvatar(string str)
    {
        avatar = str;
        setAvatarProp(str);
    }

    public static void setAvatarProp(string str) => Store.Set(nameof(K_AVATAR), str);

    private void initNick() => nick = getProp(K_NICK_NEW, "");

    private void initAvatar()
    {
        if (Store.Has(nameof(K_AVATAR)))
            avatar = getProp(K_AVATAR, "");
        else
            setAvatar(game.localAvatarConfig.randomAvatar());
    }

    // --- Purchases

    public bool hasPlayerEverPurchase() => hasEverPurchase;

    /// <summary>No interstitials for this player.</summary>
    public bool hasPlayerRmAD() => hasRmAD || hasEverPurchase;

    public void setHasRmAD(bool value) => hasRmAD = value;

    public void setHasEverPurchase(bool value)
    {
        hasEverPurchase = value;
        saveProp(K_HAS_EVER_PURCHASE, value.ToString());
    }

    /// <summary>How the player spends money, by which the game tunes itself.</summary>
    public PurchaseTypeConfigUnit? GetPurchaseTypeConfig()
    {
        var name = getProp(K_PURCHASE_TYPE, "");
        var unit = game.purchaseTypeConfig.GetUnitByName(name);
        if (unit is null)
            Util.LogF(LogLevel.Error, "unexist purchase type: {0}", name);
        return unit;
    }

    public void rewardFacebook()
    {
        hasFacebookReward = true;
        saveProp(K_HAS_FACEBOOK_REWARD, bool.TrueString);
    }

    // --- Time

    /// <summary>The first day is 1.</summary>
    public int getBornDays() => testBornDay > 0 ? testBornDay : (LocalNow.Date - Born.Date).Days + 1;

    public int getLoginTime() => loginTime;

    public void setLoginTime(int time)
    {
        Util.LogF("setLoginTime: {0}", time);
        loginTime = time;
    }

    /// <summary>The first start of the latest day of play, as it was noted before this start.</summary>
    public long getLastLoginTime() => lastLoginTime;

    public void RecordBuyItem(LevelInfo level, params List<PROP_KEY> items) =>
        RecordItem(level, items, K_LAST_BUY_ITEM_TIME, K_FIRST_BUY_ITEM_TIME, GAME.FirstBuyItem);

    public void RecordUseItem(LevelInfo level, params List<PROP_KEY> items) =>
        RecordItem(level, items, K_LAST_USE_ITEM_TIME, K_FIRST_USE_ITEM_TIME, GAME.FirstUseItem);

    private void recordPurchase()
    {
        setHasEverPurchase(true);
        saveProp(K_LAST_PURCHASED_TIME, ToText(LocalNow));
        trySaveFirstProp(K_FIRST_PURCHASED_TIME, ToText(LocalNow));
    }

    private void RecordItem(LevelInfo level, List<PROP_KEY> items, PROP_KEY last, PROP_KEY first, GAME firstEvent)
    {
        if (items.Count == 0)
            return;
        saveProp(last, ToText(LocalNow));
        if (trySaveFirstProp(first, ToText(LocalNow)))
            Bus.DispachEvent(firstEvent, new EvtFirstItem { levelInfo = level, items = items });
    }

    internal void initFacebookReward() => hasFacebookReward = ReadFlag(K_HAS_FACEBOOK_REWARD);

    private void initBorn()
    {
        var isNewPlayer = !Store.Has(nameof(K_BORN));
        Born = ReadDate(K_BORN) ?? LocalNow;
        Store.Set(nameof(K_BORN), ToText(Born));
        saveAmplitudePropCache(K_BORN, ToText(Born));
        initAmplitudeFilterAfterBorn();
        if (!isNewPlayer)
            return;
        TrackEventManager.setUserProps("iv", VersionManager.resVersion);
        TrackEventManager.track("NewRegister", new() { ["version"] = VersionManager.resVersion });
    }

    /// <summary>Counts the days of play. A return to the game can begin one as well.</summary>
    internal void initLogin()
    {
        var now = LocalNow;
        var previous = ReadDate(K_LOGIN_TIME) ?? now.AddDays(-1);
        lastLoginTime = Util.getTimeStamp(previous);
        LoginTimes = getPropInt(K_LOGIN_TIMES, 0);
        TryStore(K_LAST_LOGIN_TIME, ToText(now)); // it goes up with the first thing that the player does

        IsTodayFirstLogin = previous.Date != now.Date;
        if (!IsTodayFirstLogin)
            return;
        LoginTimes++;
        saveProp(K_LOGIN_TIMES, LoginTimes);
        saveProp(K_LOGIN_TIME, ToText(now));
    }
}

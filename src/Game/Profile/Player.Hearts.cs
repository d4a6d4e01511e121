using static LanternTiles.EventConfig;
using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles;

// Hearts: a level costs one, and one comes back every 20 minutes until all are there. Rewards can go beyond that.
public partial class Player
{
    public const int MAX_HEART = 5;

    /// <summary>Hearts more for a subscriber, and with the road privilege.</summary>
    public const int VIP_ADD_HEART = 1, ROAD_PRIVILEGE = 2;
    public const int SECOND_EVERY_HEART = 1200;

    /// <summary>The subscription runs. False at the start until <see cref="handleSetVip"/> tells.</summary>
    public bool isVip;

    // Until the scripts have told of a privilege, the profile decides: else each start would cut its hearts.
    private bool isVipTold, isRoadPrivilegeTold, runsRoadPrivilege;

    private int heart;
    private int increaseHeartEndTime = -1; // when the next heart comes, −1 for none
    private int infiniteTime = -1; // when levels cost hearts again; −1 while they do

    /// <summary>Set by the scripts.</summary>
    public bool hasRoadPrivilege
    {
        get => runsRoadPrivilege;
        set
        {
            (runsRoadPrivilege, isRoadPrivilegeTold) = (value, true);
            HandleMaxHeart();
        }
    }

    public int getHeart() => heart;
    public int getPrivilegeExtHeart() => hasRoadPrivilege ? ROAD_PRIVILEGE : 0;

    public int getMaxHeart()
    {
        var countsVip = isVip || !isVipTold && getPropInt(K_IS_VIP, 0) == 1;
        var countsRoad = hasRoadPrivilege || !isRoadPrivilegeTold && getPropInt(K_ROAD_PRIVILEGE, 0) > Now;
        return MAX_HEART + (countsVip ? VIP_ADD_HEART : 0) + (countsRoad ? ROAD_PRIVILEGE : 0);
    }

    public bool isInfiniteHeart() => infiniteTime != -1;
    public int getIncreaseHeartEndTime() => increaseHeartEndTime;
    public int GetNextHeartLeftTime() => Math.Max(increaseHeartEndTime - Now, 0);

    public void addHeart(int addValue) => setHeart(heart + addValue);

    public void setHeart(int value)
    {
        value = Math.Max(value, 0);
        var change = value - heart;
        heart = value;
        saveProp(K_HEART, value);
        UpdateIncreaseHeart();
        SendPropChange(K_HEART, change, value);
        var isCallWaiting = !LocalNotification.isNotificationExpired((int)NOTIFICATION_ID.LOCALPUSH_HEART_COST);
        if (change < 0 && heart < getMaxHeart() && (heart <= 1 || isCallWaiting)) // one that waits would now come too early
        {
            var allBack = increaseHeartEndTime + SECOND_EVERY_HEART * (getMaxHeart() - 1 - heart);
            LocalNotification.sendCustomNotification(NOTIFICATION_ID.LOCALPUSH_HEART_COST, allBack - Now);
        }
    }

    /// <summary>The subscription begins or ends, and the number of hearts with it.</summary>
    public void handleSetVip(bool isVip, bool isAddHeart)
    {
        var isNew = isVip && !this.isVip;
        this.isVip = isVip;
        isVipTold = true;
        if (isNew && isAddHeart)
        {
            addHeart(1);
            addStageHeart(1);
        }
        if (!isVip && heart > getMaxHeart())
            setHeart(getMaxHeart());
        if (!isVip && StageHeart > getMaxHeart())
            setStageHeart(getMaxHeart());
        HandleMaxHeart();
        saveProp(K_IS_VIP, isVip ? 1 : 0);
        Bus.DispachEvent(GAME.VIP_REFRESH); // boosters have other prices now
    }

    private void HandleMaxHeart()
    {
        UpdateIncreaseHeart();
        tryUpdateStageHeartIncreaseTime(StageHeart);
    }

    private void initHeart()
    {
        (isVip, isVipTold, runsRoadPrivilege, isRoadPrivilegeTold) = (false, false, false, false); // the profile before may have been another one
        heart = ReadInt(K_HEART, INITIAL_HEART_NUM);
        if (getPropInt(K_STAGE_HEART, -1) < 0)
            setStageHeart(getMaxHeart());
        infiniteTime = ReadInt(K_INFINITE_HEART_TIME, -1);
    }

    private void setIncreaseHeartEndTime(int time)
    {
        if (time == increaseHeartEndTime)
            return;
        increaseHeartEndTime = time;
        saveProp(K_INCREASE_END_HEART_TIME, time);
    }

    private void startIncreaseHeart()
    {
        if (heart < getMaxHeart() && increaseHeartEndTime <= 0)
            setIncreaseHeartEndTime(Now + SECOND_EVERY_HEART);
    }

    private void UpdateIncreaseHeart()
    {
        if (heart >= getMaxHeart())
            setIncreaseHeartEndTime(-1);
        startIncreaseHeart();
    }

    /// <summary>Gives the hearts that came while the game was closed or in the background.</summary>
    internal void initIncreaseHeartEndTime() => ByItself(growHearts);

    private void growHearts()
    {
        increaseHeartEndTime = getPropInt(K_INCREASE_END_HEART_TIME, -1);
        if (increaseHeartEndTime > Now + SECOND_EVERY_HEART)
            setIncreaseHeartEndTime(Now + SECOND_EVERY_HEART); // the clock was put right since
        Util.LogF("initIncreaseHeartEndTime: {0},{1}", increaseHeartEndTime, Now);
        if (increaseHeartEndTime <= 0 || Now < increaseHeartEndTime)
            return;
        var earned = (Now - increaseHeartEndTime) / SECOND_EVERY_HEART + 1;
        var missing = getMaxHeart() - heart;
        setIncreaseHeartEndTime(earned > missing ? -1 : increaseHeartEndTime + SECOND_EVERY_HEART * earned);
        // Below 0 while the start doesn't know yet of the subscription, which allows for more hearts: they stay.
        if (missing > 0)
            RiseHeart(Math.Min(earned, missing));
    }

    private void RiseHeart(int delta)
    {
        addHeart(delta);
        Bus.DispachEvent(GAME.RISE_HEART, new EVTRiseHeart { delta = delta, type = RiseHeartType.Time });
    }

    private void secondStep()
    {
        if (increaseHeartEndTime == -1)
            return;
        var left = increaseHeartEndTime - Now;
        Bus.DispachEvent(GAME.INCREASE_HEART, new EVTIncreaseTime { leftTime = left });
        if (left > 0)
            return;
        setIncreaseHeartEndTime(-1);
        RiseHeart(1);
    }

    private void secondStepInfiniteHeart()
    {
        if (infiniteTime == -1)
            return;
        if (Now >= infiniteTime)
            setInfiniteTime(-1, PCR.SYS);
        // The time is below 0 when the endless hearts have just ended.
        Bus.DispachEvent(GAME.INFINITE_HEART_COUNTDOWN, new EVTIncreaseTime { leftTime = infiniteTime - Now });
    }

    private void setInfiniteTime(int timestamp, string reason)
    {
        var change = timestamp - infiniteTime;
        infiniteTime = timestamp;
        saveProp(K_INFINITE_HEART_TIME, timestamp);
        SendPropChange(K_INFINITE_HEART_TIME, change, timestamp, reason);
    }

    // --- Stage levels have hearts of their own, never more than the maximum

    private int StageHeart => getPropInt(K_STAGE_HEART, 0);

    public int GetNextStageHeartLeftTime() => Math.Max(getPropInt(K_STAGE_HEART_INCREASE_TIME, -1) - Now, 0);

    public int getStageHeart() => Math.Min(StageHeart, getMaxHeart());

    public void addStageHeart(int addValue) => setStageHeart(StageHeart + addValue);

    public void setStageHeart(int value)
    {
        value = Math.Clamp(value, 0, getMaxHeart());
        var change = value - StageHeart;
        tryUpdateStageHeartIncreaseTime(value);
        saveProp(K_STAGE_HEART, value);
        if (change != 0)
            trySendPropChange(K_STAGE_HEART, change, value);
    }

    private void tryUpdateStageHeartIncreaseTime(int count)
    {
        if (count >= getMaxHeart())
            saveProp(K_STAGE_HEART_INCREASE_TIME, -1);
        else if (getPropInt(K_STAGE_HEART_INCREASE_TIME, -1) <= 0)
            saveProp(K_STAGE_HEART_INCREASE_TIME, Now + SECOND_EVERY_HEART);
    }

    private void checkStageHeartRise()
    {
        var riseTime = getPropInt(K_STAGE_HEART_INCREASE_TIME, -1);
        if (riseTime > Now + SECOND_EVERY_HEART)
            saveProp(K_STAGE_HEART_INCREASE_TIME, Now + SECOND_EVERY_HEART); // the clock was put right since
        if (riseTime <= 0 || Now < riseTime)
            return;
        var earned = (Now - riseTime) / SECOND_EVERY_HEART + 1;
        saveProp(K_STAGE_HEART_INCREASE_TIME, riseTime + SECOND_EVERY_HEART * earned);
        addStageHeart(earned);
    }
}

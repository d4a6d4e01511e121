using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles;

public partial class Player
{
    private int turnplateStar;

    /// <summary>The piggy bank is open at this mission.</summary>
    public bool isUnlock(int chapterId, int missionId) => game.piggyConfig.unLockConditon.IsReached(chapterId, missionId);

    /// <summary>Puts money into the bank, up to what it holds.</summary>
    public void gainPiggyMoney(int num) =>
        setItemNum(K_PIGGY_MONEY, Math.Min(piggyMoney + num, game.piggyConfig.maxCoin), PCR.SYS);

    public void resetPiggyMoney() => setItemNum(K_PIGGY_MONEY, INITIAL_PIGGY_MONEY, PCR.SYS);
    public void resetPiggyGainMoney() => setItemNum(K_PIGGY_GAIN_MONEY, INITIAL_PIGGY_GAIN_MONEY, PCR.SYS);

    public int getTurnplateStar() => turnplateStar;
    public void setTurnplateStar(int num) => turnplateStar = num;

    public void addTurnplateStar(int num)
    {
        turnplateStar += num;
        saveProp(K_TURNPLATE_STAR, turnplateStar);
    }

    /// <summary>A new day begins with a fresh wheel.</summary>
    public void refreshTurnplate()
    {
        if (IsNewDay(K_LAST_TURNPLATE_TIME))
            Store.Delete(nameof(K_TURNPLATE_STATUS));
    }
}

public class TurnplateUnLockConditon
{
    public int chapterId, missionId;

    public bool IsReached(int chapter, int mission) =>
        chapter > chapterId || chapter == chapterId && mission >= missionId;
}

/// <summary>"piggy.json.txt": the piggy bank.</summary>
public class PiggyConfig
{
    public TurnplateUnLockConditon unLockConditon = new();
    public int minCoin, maxCoin;

    /// <summary>Coins for the bank per coin won.</summary>
    public float gainFactor;
    public float costFactor, onlineTime, unLockDt;
    public string withDrawCost = "";
}

/// <summary>The scripts' state of the bank.</summary>
public class PiggyStatus
{
    public int leftTime;
    public bool hasPopUp;
    public string startTimestamp = "", lastUnlockTimestamp = "";
    public bool isExist;
}

/// <summary>Tells the scripts what a level has put into the bank.</summary>
public class PiggyGainSettlement
{
    public int gainNum, missionId, chapterId;
}

/// <summary>"turnplate.json.txt": the spin wheel.</summary>
public class TurnplateConfig
{
    public TurnplateUnLockConditon unLockConditon = new();

    /// <summary>Stars for one spin.</summary>
    public int needStar;
    public TurnplateUnit normal = new(), special = new();
}

public class TurnplateUnit
{
    public TurnplateRewardItem[] rewards = [];
    public TurnplateCondition condition = new();
}

public class TurnplateRewardItem
{
    public int itemId, rewardNum, weight;
}

public class TurnplateCondition
{
    public int onlineTime;
}

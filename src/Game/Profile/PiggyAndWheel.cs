namespace LanternTiles;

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

namespace LanternTiles;

public partial class Player
{
    private void initFountain() { } // TODO: give the rewards of missions won since the last start
}

/// <summary>"fountain_reward.json.txt": rewards for missions on the way through a chapter.</summary>
public class FountainConfig
{
    public FountainUnit[] data = [];

    public FountainUnit? getDataById(int chapterId, int missionId) =>
        data.FirstOrDefault(unit => unit.chapterId == chapterId);
}

public class FountainUnit
{
    public int chapterId;
    public FountainMissionUnit[] missions = [];
}

public class FountainMissionUnit
{
    public int missionId;

    /// <summary>Items and counts, such as "2,200|203,1".</summary>
    public string reward = "";
    public int boxId;

    public List<PropValue> Rewards =>
        [.. reward.Split('|', StringSplitOptions.RemoveEmptyEntries).Select(piece => PropValue.Parse(piece, ','))];
}

/// <summary>How many rewards of a chapter the player has been given.</summary>
public class FountainRewardInfo
{
    public int chapterId;
    public int rewardNum;
}

using System.Text.Json;
using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles;

// Gifts that wait at some missions on the way through a chapter. The map gives each one right after the win; a gift that it could
// not give any more comes at the next start.
public partial class Player
{
    /// <summary>Older profiles have no chapter 0. They were given this many gifts in the levels that belong to it today.</summary>
    private const int OldFirstGifts = 2;

    public List<FountainRewardInfo> lstFountainInfo { get; private set; } = [];

    public FountainRewardInfo? getFountainRewardInfo(int chapterId) => lstFountainInfo.Find(info => info.chapterId == chapterId);

    /// <summary>Counts one more gift of the chapter as given.</summary>
    public void rewardFountain(int chapterId)
    {
        if (getFountainRewardInfo(chapterId) is { } info)
            info.rewardNum++;
        SaveFountain();
    }

    /// <summary>
    /// Gives the first gift whose mission is won. It is counted in the same frame, and so in the same step of the store:
    /// whatever happens then, the player has it once.
    /// </summary>
    /// <returns>What was given, null when none was due.</returns>
    public FountainGift? takeFountain()
    {
        foreach (var unit in game.fountainConfig.data)
        {
            var given = getFountainRewardInfo(unit.chapterId)?.rewardNum ?? unit.missions.Length;
            if (given >= unit.missions.Length || !isMissionPassed(unit.chapterId, unit.missions[given].missionId))
                continue;
            var milestone = unit.missions[given];
            rewardFountain(unit.chapterId);
            foreach (var reward in milestone.Rewards)
                addItemNum((PROP_KEY)reward.propId, reward.value, "FOUNTAIN");
            return new FountainGift { chapterId = unit.chapterId, missionId = milestone.missionId, boxId = milestone.boxId, lstReward = milestone.Rewards };
        }
        return null;
    }

    public void resetFountain()
    {
        lstFountainInfo = [.. game.fountainConfig.data.Select(unit => new FountainRewardInfo { chapterId = unit.chapterId })];
        SaveFountain();
    }

    public void upgradeFoutain()
    {
        if (getFountainRewardInfo(0) is null)
            lstFountainInfo = [new FountainRewardInfo { rewardNum = OldFirstGifts }, .. lstFountainInfo];
    }

    private void initFountain()
    {
        if (!Store.Has(nameof(K_FOUNTAIN_REWARD)))
            resetFountain();
        else if (getProp(K_FOUNTAIN_REWARD, "") is not "" and var text)
            ReadFountain(text);
        upgradeFoutain();
        foreach (var unit in game.fountainConfig.data.Where(unit => getFountainRewardInfo(unit.chapterId) is null))
            lstFountainInfo.Add(new FountainRewardInfo { chapterId = unit.chapterId });
        while (takeFountain() is not null)
        {
        }
    }

    private void SaveFountain() => saveProp(K_FOUNTAIN_REWARD, encodeFountainInfo(lstFountainInfo));

    // --- The stored form: {"0":2,"1":1}, chapter to count

    public static string encodeFountainInfo(IEnumerable<FountainRewardInfo> list) =>
        JsonSerializer.Serialize(list.DistinctBy(info => info.chapterId).ToDictionary(info => $"{info.chapterId}", info => info.rewardNum));

    public static List<FountainRewardInfo> decodeFountainInfo(string text)
    {
        Util.Log("decodeFountainInfo str = " + text);
        var counts = JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(text) ?? [];
        return
        [
            .. counts.Select(count => new FountainRewardInfo { chapterId = int.Parse(count.Key), rewardNum = Math.Max(int.Parse($"{count.Value}"), 0) })
                .OrderBy(info => info.chapterId),
        ];
    }

    public static bool isOldFountainData(string text) => text.Contains('|');

    /// <summary>
    /// Older profiles store their gifts in another form, which isn't read: every gift up to the player's level counts as given.
    /// </summary>
    public List<FountainRewardInfo> convertFromOldFountainData()
    {
        var top = getMaxLevel();
        return
        [
            .. game.fountainConfig.data.Select(unit => new FountainRewardInfo
            {
                chapterId = unit.chapterId,
                rewardNum = unit.missions.Count(milestone => getLevelID(unit.chapterId, milestone.missionId) < top),
            }),
        ];
    }

    private void ReadFountain(string text)
    {
        if (isOldFountainData(text) || !Game.TryParse(nameof(K_FOUNTAIN_REWARD), text, counts => lstFountainInfo = decodeFountainInfo(counts)))
            TakeFountainsAsGiven();
    }

    /// <summary>Notes every gift up to the player's level as given.</summary>
    internal void TakeFountainsAsGiven()
    {
        lstFountainInfo = convertFromOldFountainData();
        Store.Set(nameof(K_FOUNTAIN_REWARD), encodeFountainInfo(lstFountainInfo));
    }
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

    /// <summary>In the order of the missions.</summary>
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

/// <summary>A gift that the player has just been given, for the scripts to show.</summary>
public class FountainGift
{
    public int chapterId, missionId, boxId;
    public List<PropValue> lstReward = [];
}

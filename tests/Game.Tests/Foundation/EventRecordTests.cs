/*
 * Fixes the exact JSON in which event records reach the scripts, down to the order of members and
 * the fields left at their defaults. A renamed, added or reordered field in a record therefore
 * fails here. One record, the level, is also read back.
 */
namespace LanternTiles.Tests;

public class EventRecordTests
{
    /// <summary>
    /// The part for each kind of level is written whatever the kind is, here with all values at
    /// their defaults. The expected texts insert it after LevelType.
    /// </summary>
    private const string Parts = "\"Normal\":{\"Chapter\":0,\"Mission\":0},\"Adventure\":{\"ID\":0,\"Times\":0,\"LevelIndex\":0,\"MapIndex\":0},"
        + "\"Stage\":{\"Issue\":0,\"Level\":0},\"Trail\":{\"Issue\":0,\"Level\":0,\"Page\":0},\"ClimbTower\":{\"Issue\":0,\"Level\":0,\"ActivityId\":\"\"}";

    /// <summary>
    /// Enums are written as numbers. A level's infos become two arrays that belong together by
    /// index: level_id 4 gives [0,4] beside ["issue","level_id"], with an issue of 0 that nobody
    /// passed in. The dictionary dicReward is left out of the JSON, while the list in the Lua
    /// record is written. EVTBuyItem takes its chapter 1 and mission 4 from the level it is given.
    /// </summary>
    public static TheoryData<object, string> Forms => new()
    {
        { new EVTGameOpStart(new LevelInfo(LevelType.Magic, infos: new Dictionary<string, int> { ["level_id"] = 4 })),
            $$$"""{"levelInfo":{"LevelType":7,{{{Parts}}},"_serializableInfos":[0,4],"_serializableInfoNames":["issue","level_id"]}}""" },
        { new EVTBuyItem(new LevelInfo(LevelType.Normal, new(1, 4))) { mode = 2, cost = 90 },
            $$$"""{"levelInfo":{"LevelType":0,{{{Parts.Replace("\"Chapter\":0,\"Mission\":0", "\"Chapter\":1,\"Mission\":4")}}},"_serializableInfos":[],"_serializableInfoNames":[]},"mode":2,"chapter":1,"mission":4,"item":0,"cost":90}""" },
        { new EVTSignReward { dicReward = { [2] = 100 }, boxId = 1 },
            """{"isDouble":false,"boxId":1,"showDoubleBtn":false,"reason":"","skipBox":false}""" },
        { new EvtSignRewardLua { lstReward = [new PropValue { propId = 2, value = 100 }] },
            """{"isDouble":false,"lstReward":[{"propId":2,"value":100}],"boxId":0,"showDoubleBtn":false,"reason":"","skipBox":false}""" },
        { new EVTRiseHeart { delta = 1, type = RiseHeartType.Buy }, """{"delta":1,"type":2,"cost":0}""" },
        { new BubbleParam { content = "hi", pos = new(1, 2.5f, 0) }, """{"content":"hi","pos":{"x":1,"y":2.5,"z":0}}""" },
        { new EVTPassMissionLua { star = 3, isUnlockNew = true },
            """{"chapterId":0,"missionId":0,"oldStar":0,"oldScore":0,"star":3,"score":0,"isUnlockNew":true}""" },
    };

    /// <summary>
    /// The rows are made when the test runs, not while tests are being listed.
    /// </summary>
    [Theory]
    [MemberData(nameof(Forms), DisableDiscoveryEnumeration = true)]
    public void Scripts_get_one_member_for_each_field(object record, string json) => Assert.Equal(json, Json.Write(record));

    [Fact]
    public void A_level_comes_back_with_its_named_infos()
    {
        var level = new LevelInfo(LevelType.Festival, infos: new Dictionary<string, int> { ["issue"] = 3, ["level_id"] = 12 });
        // DisplayLevel comes from level_id here, so both values show that the two arrays were
        // joined into named infos again.
        Assert.Equal((12, 3), (Json.Read<LevelInfo>(Json.Write(level)).DisplayLevel, Json.Read<LevelInfo>(Json.Write(level)).GetInfo("issue", 0)));
    }
}

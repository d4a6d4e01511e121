/*
 * Runs GuideCheck over tutorial data and looks at the faults it returns as texts. The shipped
 * guides must yield none, while small faulty guides, built from one JSON fragment per case, must
 * yield a text that names the guide, the step and the mistake.
 */
namespace LanternTiles.Tests;

public class GuideContentTests : GameTest
{
    [Fact]
    public void The_tutorial_can_be_followed()
    {
        PlayAsShipped();
        StartMap();
        var game = Game.getInstance();
        var texts = LanguageMgr.getInstance();
        var faults = new GuideCheck(game.guideConfig, game.pregameConfig, FindLevel, key => texts.GetText(key, "") != "", game.getGuideTipCount()).FindFaults();
        // The message joins the faults, so one run shows what is wrong in the whole tutorial.
        Assert.True(!faults.Any(), string.Join("\n", faults));

        // A guide whose missionId is 0 or less belongs to no level and gets null.
        EditorData? FindLevel(GuideMission guide) =>
            guide.missionId > 0 ? game.mission.parseMission(game.missionConfig.getMapId(guide.chapterId, guide.missionId)) : null;
    }

    [Theory]
    [InlineData("""{"type": 2, "id": 77, "param": ""}""", "unknown")]
    [InlineData("""{"type": 2, "id": 1, "param": "guide_match_pair|0"}""", "lacks")]
    [InlineData("""{"type": 2, "id": 1, "param": "nonsense|0|0"}""", "no text nonsense")]
    [InlineData("""{"type": 2, "id": 9, "param": "guide_match_pair|55"}""", "no picture 55")]
    [InlineData("""{"type": 1, "id": 1, "param": "1|2|3"}""", "no tile")]
    [InlineData("""{"type": 1, "id": 1, "param": "1||3"}""", "lacks")]
    [InlineData("""{"type": 2, "id": 22, "param": "1|2|3,4|5|6"}""", "no creature or blocker stands at 4|5|6")]
    [InlineData("""{"type": 2, "id": 22, "param": "1|2|3,4|5"}""", "the place \"4|5\" lacks something")]
    [InlineData("""{"type": 2, "id": 3, "param": "0|0|9|9"}""", "CLOSE_HIGHLIGHT has to follow")]
    [InlineData("""{"type": 2, "id": 13}, {"type": 2, "id": 12}""", "UNLOCK_TOUCH has to follow")]
    [InlineData("""{"type": 2, "id": 11}, {"type": 1, "id": 12}""", "GUIDE_CONTINUE has to follow")]
    [InlineData("""{"type": 2, "id": 20}""", "NOWAY_CONTINUE has to follow")]
    [InlineData("""{"type": 2, "id": 4, "param": "201"}, {"type": 2, "id": 7}""", "booster 201 is still locked there: the guide has to move to chapterId 0, missionId 2")]
    [InlineData("""{"type": 1, "id": 17}""", "SELECT_THREE_BUFF traps the player")]
    [InlineData("""{"type": 1, "id": 19}""", "CANCEL_BUFF_OR_SELECT_CHOOSE traps the player")]
    public void Each_mistake_is_named_with_its_step(string unit, string fault)
    {
        // The fragment follows a fixed opening unit, so its first unit is step 2, which the
        // expected text relies on.
        var guides = Json.Read<GuideData>($$"""{"data": [{"guideID": 7, "missionId": 1, "units": [{"type": 1, "id": 14}, {{unit}}]}]}""");
        var boosters = new PregameConfig { units = [new() { PropKey = Player.PROP_KEY.K_ITEM_HAMMER, LevelID = 2 }] };
        // The stubs provoke the faults: the level is empty, so no tile or creature stands
        // anywhere, "nonsense" has no text, and a picture count of 3 puts 55 out of range. The
        // hammer, locked until level 2, serves the case with booster 201.
        var faults = new GuideCheck(guides, boosters, _ => new EditorData(), key => key != "nonsense", 3).FindFaults().ToArray();
        Assert.Contains(faults, text => text.StartsWith("guide 7, step 2: ") && text.Contains(fault));
    }
}

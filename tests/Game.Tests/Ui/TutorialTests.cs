using static LanternTiles.Guide;

namespace LanternTiles.Tests;

public class TutorialTests : GameTest
{
    private static GuideData Guides => Json.Read<GuideData>(Game.ReadConfig("Assets/Update/Data/config/guide.json.txt")!);

    /// <summary>The player does what he is told, then plays on.</summary>
    [Fact]
    public void Every_guide_of_a_board_can_be_followed_to_its_end()
    {
        StartLevel(4);
        WaitForPlay();
        foreach (var mission in Guides.data.Where(guide => guide.units is not null))
        {
            var level = Player.getLevelID(mission.chapterId, mission.missionId);
            var before = Board;
            Game.getInstance().player.guideInfo = new();
            QuickStart.OpenLevel(level);
            WaitForPlay(after: before);
            Assert.True(Game.getInstance().guide.isGuidePlaying(), $"level {level}");
            FollowTutorial();
            Assert.True(isGuideFinished(mission.guideID, (int)GuideMap.GUIDE_VIEW_INDEX.GAME_VIEW), $"level {level}");
            AssertNothingIsLeft();
        }
        Assert.Empty(Host.Errors);
    }

    private void AssertNothingIsLeft()
    {
        Host.Run(0.5f);
        Assert.Empty(Scenes.Root.AllBelow<GuideMaskView>());
        Assert.Empty(Scenes.Root.AllBelow<GuideSpeakView>());
        Assert.Null(Scenes.Root.FindBelow("GuideFinger"));
        Assert.False(Board.isGamePause);
        if (!Board.isGameOver)
            Assert.NotNull(Renderer.HitTest(Board.getFreePairMJ()[0].Node.WorldPosition)?.GetAbove<MahjongUnit2D>());
    }

    [Fact]
    public void A_level_left_in_the_middle_leaves_nothing_behind()
    {
        QuickStart.Run(1);
        WaitForPlay();
        Assert.NotNull(Scenes.Root.GetBelow<GuideMaskView>());
        var before = Board;
        QuickStart.OpenLevel(4);
        WaitForPlay(after: before);
        Assert.False(Game.getInstance().guide.isGuidePlaying());
        AssertNothingIsLeft();
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void A_special_occasion_interrupts_a_guide_which_then_waits_on()
    {
        QuickStart.Run(1);
        WaitForPlay();
        var guide = Game.getInstance().guide;
        var waited = guide.currentTrigger;
        Game.getInstance().guideConfig = Json.Read<GuideData>("""{"specialData": [{"specialTrigger": "BossEnter", "units": [{"type": 1, "id": 6}]}]}""");
        Assert.True(guide.deal(SpecialTrigger.BossEnter, 2, Board.guideRoot));
        Assert.True(guide.dealSelect_MJ(default, 2, Board.guideRoot));
        Host.Tap(Screen.Size / 2);
        Assert.Same(waited, guide.currentTrigger);
        Assert.False(guide.dealSelect_MJ(default, 2, Board.guideRoot));
    }
}

/*
 * Plays the guides that teach the game, and checks that each ends properly and leaves no mask,
 * speech or pause behind, even when the player disobeys, starts again or the level doesn't fit its
 * guide. Most tests start the game on level 4, then clear the record of seen guides and open the
 * level in question, in that order, because a guide that was seen doesn't begin again.
 * FollowTutorial does what is asked and calls the given action before each step.
 * AssertNothingIsLeft is the common check at the end.
 */
using System.Numerics;
using static LanternTiles.Guide;

namespace LanternTiles.Tests;

public class TutorialTests : GameTest
{
    public TutorialTests() => PlayAsShipped();

    /// <summary>
    /// Read from the shipped file at each use, so a test that changes the guides of the running
    /// game does not change this list.
    /// </summary>
    private static GuideData Guides => Json.Read<GuideData>(Game.ReadConfig("Assets/Update/Data/config/guide.json.txt")!);

    /// <summary>The player does what he is told, after something else, then plays on.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("taps elsewhere")]
    [InlineData("taps twice")]
    [InlineData("presses Escape")]
    [InlineData("minimises the window")]
    public void Every_guide_of_a_board_can_be_followed_to_its_end(string habit)
    {
        StartLevel(4);
        WaitForPlay();
        // Entries without units have nothing to follow, so no guide would begin for them.
        foreach (var mission in Guides.data.Where(guide => guide.units is not null))
        {
            var level = OpenAnew(mission);
            // No action at all for the empty habit, which is the plain case of a player who only
            // obeys.
            FollowTutorial(first: habit == "" ? null : () => Behave(habit));
            Assert.True(isGuideFinished(mission.guideID, (int)GuideMap.GUIDE_VIEW_INDEX.GAME_VIEW), $"level {level}");
            AssertNothingIsLeft();
        }
        Assert.Empty(Host.Errors);
    }

    private void Behave(string habit)
    {
        switch (habit)
        {
            case "taps elsewhere":
                // Six tiles, whether the guide asks for them or not, and two places at the edges
                // of the screen.
                foreach (var place in (Vector2[])[.. Board.mjList.Select(mj => mj.Node.WorldPosition).Take(6), new(10, 400), new(700, 700)])
                    Host.Tap(place);
                break;
            case "taps twice":
                // Kept for both taps, because the light may move on or vanish after the first.
                // Without a mask the middle of the screen serves.
                var asked = Scenes.Root.GetBelow<GuideMaskView>()?.highlight.WorldPosition ?? Screen.Size / 2;
                Host.Tap(asked);
                Host.Tap(asked);
                break;
            case "presses Escape":
                Host.Press(Key.Escape);
                Host.Run(0.5f);
                break;
            case "minimises the window":
                Host.Minimise();
                Host.Restore();
                Host.Run(0.5f);
                break;
        }
        // A habit can bring up the pause dialog, which would lie over the guide. It is closed
        // here, so that the tutorial can be followed from where it was.
        if (Scenes.Root.FindBelow("PauseView") is not null)
        {
            Host.Press(Key.Escape);
            Host.Run(0.5f);
        }
    }

    private void AssertNothingIsLeft()
    {
        Host.Run(0.5f);
        Assert.Empty(Scenes.Root.AllBelow<GuideMaskView>());
        Assert.Empty(Scenes.Root.AllBelow<GuideSpeakView>());
        Assert.Null(Scenes.Root.FindBelow("GuideFinger"));
        Assert.False(Board.isGamePause);
        // Looks for anything invisible that still catches taps: the topmost thing at a free tile
        // must be the tile itself. A finished board is left out, as it may have no free pair.
        if (!Board.isGameOver)
            Assert.NotNull(Renderer.HitTest(Board.getFreePairMJ()[0].Node.WorldPosition)?.GetAbove<MahjongUnit2D>());
    }

    [Fact]
    public void A_level_left_in_the_middle_leaves_nothing_behind()
    {
        QuickStart.Run(1);
        WaitForPlay();
        Assert.NotNull(Scenes.Root.GetBelow<GuideMaskView>());
        // Opens another level while the mask of the first one still waits for a tap.
        Open(4);
        Assert.False(Game.getInstance().guide.isGuidePlaying());
        AssertNothingIsLeft();
        Assert.Empty(Host.Errors);
    }

    /// <summary>He begins again at the first thing that he is asked for, then at the second, and so on.</summary>
    [Fact]
    public void Who_begins_a_level_again_is_led_from_the_start()
    {
        StartLevel(4);
        WaitForPlay();
        foreach (var mission in Guides.data.Where(guide => guide.units is not null))
        {
            var level = OpenAnew(mission);
            // The first number counts what was asked since the last start, the second tells at
            // which of them to start again. In a guide that asks for two things the player leaves
            // at the first, then at the second, and then follows it to the end, because a third
            // never comes.
            var (asked, leavesAt) = (0, 1);
            FollowTutorial(first: () =>
            {
                if (++asked != leavesAt)
                    return;
                leavesAt++;
                asked = 0;
                // The record of seen guides is not cleared here: a guide that was left unfinished
                // has to begin again by itself.
                Open(level);
            });
            Assert.True(isGuideFinished(mission.guideID, (int)GuideMap.GUIDE_VIEW_INDEX.GAME_VIEW), $"level {level}");
            AssertNothingIsLeft();
        }
        Assert.Empty(Host.Errors);
    }

    /// <summary>Somebody has moved the whole level by a cell, and forgotten its guide; or what that asks for lies under others now.</summary>
    [Theory]
    [InlineData(1, 1, 0)]
    [InlineData(2, 0, 1)]
    [InlineData(3, 0, 1)]
    [InlineData(1, 0, 0)]
    public void A_guide_that_asks_for_a_tile_that_cannot_be_taken_ends(int level, int right, int up)
    {
        StartLevel(4);
        WaitForPlay();
        // The level is changed in place, which works because opening it uses this same object. So
        // it has to be done before Open.
        var map = Game.getInstance().mission.parseMission(level)!;
        // Only the case without a shift has equal numbers. There two tiles are added on a higher
        // layer to cover what the guide asks for, while in the others every tile moves by one cell
        // and the guide points beside them.
        if (right == up)
            map.units = [.. map.units, new EditorMJUnit(new Int3(7, 1, 7), 44), new EditorMJUnit(new Int3(13, 1, 7), 44)];
        else
            Array.ForEach(map.units, unit => unit.pos += new Int3(right, 0, up));
        Game.getInstance().player.guideInfo = new();
        Open(level);
        Host.Run(0.5f);
        AssertNothingIsLeft();
        // Play must go on after the guide has given up: tapping a free pair takes exactly two
        // tiles away.
        var tiles = Board.mjList.Count;
        foreach (var mj in Board.getFreePairMJ().Take(2))
            Host.Tap(mj.Node);
        Assert.Equal(tiles - 2, Board.mjList.Count);
    }

    /// <summary>Somebody has let the hammer come a level later, and forgotten its guide, which would point at a padlock.</summary>
    [Fact]
    public void A_guide_does_not_begin_while_its_booster_is_locked()
    {
        StartLevel(4);
        WaitForPlay();
        Game.getInstance().player.guideInfo = new();
        // One level later than the one opened below, so the hammer is still locked when its guide
        // would begin.
        Game.getInstance().pregameConfig.dicUnits[Player.PROP_KEY.K_ITEM_HAMMER] = new() { LevelID = 8 };
        Open(7);
        Host.Run(0.5f);
        AssertNothingIsLeft();
    }

    /// <summary>For somebody who has seen no guide yet. Tells the level.</summary>
    private int OpenAnew(GuideMission mission)
    {
        var level = Player.getLevelID(mission.chapterId, mission.missionId);
        Game.getInstance().player.guideInfo = new();
        Open(level);
        // Checked here, because following a guide that never began would otherwise look like
        // success.
        Assert.True(Game.getInstance().guide.isGuidePlaying(), $"The guide of level {level} doesn't begin");
        return level;
    }

    private void Open(int level)
    {
        // Play goes on in the old board until the new one is there. Waiting for any board would
        // return at once with the old one.
        var before = Board;
        QuickStart.OpenLevel(level);
        WaitForPlay(after: before);
    }

    [Fact]
    public void Who_taps_on_while_a_level_enters_sees_the_light_on_its_button()
    {
        StartLevel(4);
        var hint = $"{(int)Player.PROP_KEY.K_ITEM_TIP}";
        // The lesson is found by the booster it names, so it may move to another level without
        // breaking the test. There must be exactly one.
        var lesson = Guides.data.Single(guide => Array.Exists(guide.units ?? [], unit => unit.param == hint));
        Game.getInstance().player.guideInfo = new();
        // Not through Open, which returns only when play has begun. The taps have to fall into the
        // entry of the board.
        QuickStart.OpenLevel(Player.getLevelID(lesson.chapterId, lesson.missionId));
        Host.WaitFor(() =>
        {
            Host.Tap(Screen.Size / 2);
            return Scenes.Root.GetBelow<GuideMaskView>() is not null;
        });
        Host.Run(1);
        // The two places must be equal, so a light that was placed while the button was still
        // moving in would fail.
        Assert.Equal(Board.btnHelp.Node.WorldPosition, Scenes.Root.GetBelow<GuideMaskView>()!.highlight.WorldPosition);
    }

    [Fact]
    public void A_special_occasion_interrupts_a_guide_which_then_waits_on()
    {
        QuickStart.Run(1);
        WaitForPlay();
        var guide = Game.getInstance().guide;
        // Kept to show below that the very same trigger is waiting again, not a new one like it.
        var waited = guide.currentTrigger;
        Game.getInstance().guideConfig = Json.Read<GuideData>("""{"specialData": [{"specialTrigger": "BossEnter", "units": [{"type": 1, "id": 6}]}]}""");
        Assert.True(guide.deal(SpecialTrigger.BossEnter, 2, Board.guideRoot));
        // The same call is answered with true while the special guide runs and with false once the
        // first guide waits again.
        Assert.True(guide.dealSelect_MJ(default, 2, Board.guideRoot));
        Host.Tap(Screen.Size / 2);
        Assert.Same(waited, guide.currentTrigger);
        Assert.False(guide.dealSelect_MJ(default, 2, Board.guideRoot));
    }

    [Fact]
    public void A_tip_that_came_with_a_press_can_be_closed_with_Escape()
    {
        StartLevel(4);
        WaitForPlay();
        var guide = Game.getInstance().guide;
        Game.getInstance().guideConfig = Json.Read<GuideData>("""
            {"specialData": [{"specialTrigger": "BossEnter", "units": [{"type": 1, "id": 6}, {"type": 2, "id": 9, "param": "guide_match_pair|0"}, {"type": 1, "id": 5, "param": "6"}]}]}
            """);
        guide.deal(SpecialTrigger.BossEnter, 2, Board.guideRoot);
        // This tap passes the first step and thereby brings up the tip, so the tip opens during a
        // press. The Escape must end the whole guide and not only close the tip.
        Host.Tap(Screen.Size / 2);
        Host.Run(1);
        Assert.NotNull(Scenes.Root.GetBelow<GuideTips>());
        Host.Press(Key.Escape);
        Assert.False(guide.isGuidePlaying());
    }
}

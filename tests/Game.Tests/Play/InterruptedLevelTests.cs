/*
 * Ends a level in one of three ways, lets some seconds pass, then starts the game again on the
 * same folder, as if the window had been closed at that moment. What the player owns must come out
 * the same whatever the moment, so results have to be stored early and paid out only once.
 * Restart, Open, play, Restart and StartMap must come in this order, because StartMap settles what
 * the last run left behind. A last Restart on a fresh folder lets go of the old one before it is
 * deleted.
 */
namespace LanternTiles.Tests;

/// <summary>The window is closed between the end of a level and the map. The next start must know how the level ended.</summary>
public class InterruptedLevelTests : PlayTest
{
    private const int Level = 4; // the board of the tests

    /// <summary>
    /// Asks the game each time, because Restart puts another one in its place; a player kept in a
    /// variable would be out of date.
    /// </summary>
    private static Player Player => Game.getInstance().player;

    /// <summary>
    /// Three ends with the seconds 0 to 14 make 45 cases, so a close may fall into any stage of the
    /// dialogs and animations.
    /// </summary>
    public static TheoryData<string, int> Moments()
    {
        var moments = new TheoryData<string, int>();
        foreach (var end in (ReadOnlySpan<string>)["won", "lost", "left"])
        {
            for (var second = 0; second <= 14; second++)
                moments.Add(end, second);
        }
        return moments;
    }

    [Theory]
    [MemberData(nameof(Moments))]
    public void The_next_start_knows_how_the_level_ended(string end, int second)
    {
        var folder = Directory.CreateTempSubdirectory("lantern-tiles-").FullName;
        Restart(folder);
        Open(end == "won" ? FourInARow : Stuck);
        Player.setMaxMission(0, Level, isForce: true, skipSave: false);
        Game.getInstance().petConfig.UnlockLevel = 1;
        Player.setSelectPetId(3); // with a pet, wins in a row count
        Player.dailyTasks.Clear();
        // The goal of 50 stars is far above the 3 that one win brings, so the task stays open and
        // its progress can be read below.
        Player.dailyTasks.Add(new DailyTask { id = (int)TaskType.AccumulateStar, taskInfo = new() { reachNum = 50 } });
        Player.hasPlayTaskOpenAnim = true;
        Player.setDailyChallengesInfo(false);
        // Starts at 2, so that one counted win shows as 3, a second count of the same win as 4 and
        // a forgotten one as 2.
        Player.streakInfo.streak = 2;
        Player.saveStreak();
        var hearts = Player.getHeart();
        switch (end)
        {
            case "won":
                TapTiles(0, 3, 1, 2);
                break;
            case "lost":
                TapTiles(0, 1);
                break;
            default:
                // Counts as the first move. Without it leaving would cost nothing and no question
                // would come up for the second btnClose.
                Board.tryFirstOp();
                Host.Tap("btnPause");
                Host.Run(1);
                Host.Tap("btnClose");
                Host.Run(1);
                Host.Tap("btnClose");
                break;
        }
        // Goes on second by second, since a dialog can be answered only once it is there. With 0
        // the game is started again straight after the last tap.
        for (var left = second; left > 0; left--)
        {
            Host.Run(1);
            GoOn(end);
        }

        Restart(folder);
        StartMap();
        Assert.False(Player.gamingInfo.isGaming);
        // A win gives back the heart of the first move, opens level 5 and stores 3 stars;
        // otherwise one heart is missing and level 4 stays the highest.
        Assert.Equal(end == "won" ? (hearts, Level + 1, 3) : (hearts - 1, Level, 0), (Player.getHeart(), Player.getMaxLevel(), Player.getStar(0, Level)));
        Assert.Equal(end == "won" ? 1 : 0, Player.levelStreakData.ContinueWinTimes);
        if (end == "won") // a loss is counted when the pet is known again
            Assert.Equal(3, Player.streakInfo.streak);
        Assert.Equal(end == "won" ? (3, 3) : (0, 0), (Player.getTurnplateStar(), Player.getDailyTask((int)TaskType.AccumulateStar, Player.dailyTasks)!.progressCount));
        Assert.Equal(end == "won", Player.getCoin() > 0); // the free box
        // The win must be settled by now. Were it still pending, the next start would pay for it
        // again.
        Assert.Equal((false, false), (Player.gamingInfo.won.isPending, Player.gamingInfo.won.hasFreeBox));
        Assert.Empty(Host.Errors);
        Restart(Directory.CreateTempSubdirectory("lantern-tiles-").FullName);
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Snow_and_jewel_turn_into_coins_at_the_next_start()
    {
        var folder = Directory.CreateTempSubdirectory("lantern-tiles-").FullName;
        Restart(folder);
        Open(FourInARow);
        var (snow, jewel) = (CoinsFor(flakes: 3, jewel: 0), CoinsFor(flakes: 0, jewel: 1));
        Assert.True(snow > 0 && jewel > 0);
        // Snow and jewel are paid independently of each other: together they bring the sum of
        // both.
        Assert.Equal(snow + jewel, CoinsFor(flakes: 3, jewel: 1));
        Restart(Directory.CreateTempSubdirectory("lantern-tiles-").FullName);
        Directory.Delete(folder, recursive: true);

        int CoinsFor(int flakes, int jewel)
        {
            // Earlier calls have left coins behind, so only the difference counts.
            var before = Player.getCoin();
            Player.noteWin(new() { result = new() { levelInfo = new(LevelType.Stage), snowNum = flakes, jewelQuality = jewel } }); // which has no free box
            Restart(folder);
            StartMap();
            Assert.Empty(Host.Errors);
            return Player.getCoin() - before;
        }
    }

    /// <summary>The player gives up, or takes a gift and leaves for the map.</summary>
    private void GoOn(string end)
    {
        // Gives up only while the fail view is not there yet; after that a lost level needs no
        // more taps.
        if (end == "lost" && Scenes.Root.FindBelow("ReviveView") is not null && Scenes.Root.FindBelow("FailView") is null)
            Host.Tap("btnBack");
        if (Scenes.Root.FindBelow("WinView") is { IsInteractable: true } won)
        {
            // One tap for each call, and the button to go on comes before the gift if both are
            // shown. A view that can't be used yet is left for the next second.
            foreach (var button in (ReadOnlySpan<string>)["btnContinue", "box2"])
            {
                if (won.FindBelow(button) is not { IsActiveInTree: true } shown)
                    continue;
                Host.Tap(shown);
                return;
            }
        }
    }
}

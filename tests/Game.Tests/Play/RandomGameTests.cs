namespace LanternTiles.Tests;

public class RandomGameTests : PlayTest
{
    private static readonly string[] boosters = ["btnHelp", "btnHammer", "btnShuffle"];
    private static readonly Player.PROP_KEY[] items =
        [Player.PROP_KEY.K_TABLET_HAMMER, Player.PROP_KEY.K_TABLET_DASH, Player.PROP_KEY.K_TABLET_DESSERT, Player.PROP_KEY.K_ITEM_TORCH];

    private readonly Random chance = new(1);
    private int lostTaps;

    public RandomGameTests() => PlayAsShipped();

    /// <summary>
    /// Somebody who takes any pair that is free, and taps about while things still move, wins many levels and gets stuck
    /// in others, but is never left alone. Each time he has another pet and other items with him.
    /// </summary>
    [Fact]
    public void Two_hundred_games_come_to_their_end() => PlayGames(200, () => 0);

    /// <summary>Charms and rules change the board at any moment.</summary>
    [Fact]
    public void Games_with_charms_and_rules_of_their_own_come_to_their_end_too() => PlayGames(75, () =>
    {
        var game = Game.getInstance();
        game.poolString = string.Join('|', chance.GetItems(game.buffPoolConfig.data, 5).Select(charm => charm.id));
        game.gameplayConfig = new() { Enable = true, Gameplays = [GetRule(), GetRule()] };
        return LevelType.Trail;
    });

    /// <summary>A rule that acts now and then, on targets that it has chosen before.</summary>
    private GameplayConfigUnit GetRule()
    {
        var actor = chance.GetItems([1, 3, 4, 6, 7, 9], 1)[0];
        return new()
        {
            Enable = true,
            UnitNum = chance.Next(1, 3),
            GameplayOperators =
            [
                new() { ID = 0, Timing = (int)OperateTiming.Turn, Param = "2|10|144|1" },
                .. actor is 3 or 4 ? (GameplayOperatorConfigUnit[])[new() { ID = 8, Timing = (int)OperateTiming.Turn }] : [],
                new() { ID = actor, Timing = actor is 1 or 6 or 7 ? chance.Next(3, 6) : (int)OperateTiming.Turn },
            ],
        };
    }

    /// <param name="games">So many at least, and on until each end has come.</param>
    /// <param name="prepare">Makes each game different, and gives its mode.</param>
    private void PlayGames(int games, Func<LevelType> prepare)
    {
        Host.FrameTime = 0.1f;
        StartLevel(1);
        Game.getInstance().player.setCoin(1_000_000, "TEST"); // else the shop opens
        var (won, revived, lost) = (0, 0, 0);
        for (var game = 0; game < games || won * revived * lost == 0 && game < 3 * games; game++)
        {
            var before = Board;
            ScriptHost.Run($"local Pets = require('ui.pet.Pets') Pets.choose(1 + {game} % Pets.count()) Pets.strengthen(1000)", "test");
            QuickStart.OpenLevel(1 + 7 * game % Game.getInstance().missionConfig.units.Length); // from all over the road
            Host.WaitFor(() => Board != before);
            Board.levelInfo.LevelType = prepare();
            Board.setCarryItem([.. chance.GetItems(items, chance.Next(3)).Distinct()]);
            WaitForPlay(after: before);
            PlayOn();
            while (IsOffered() && chance.Next(3) > 0)
            {
                revived++;
                Answer("btnShuffle");
                Host.WaitFor(() => !Board.isTouchLock() || Board.isGameOver);
                PlayOn();
            }
            if (Board.isGameWin)
                won++;
            else
                lost++;
            if (IsOffered())
                Answer("btnBack");
            if (Board.isGameWin && Board.hasBoss)
                BeatBoss();
            Host.WaitFor(() => IsShown(Board.isGameWin ? "WinView" : "FailView"));
        }
        Assert.True(won > 0 && revived > 0 && lost > 0, $"{won} won, {revived} revived, {lost} lost");
        Assert.Empty(Host.Errors);
    }

    private void PlayOn()
    {
        while (!Board.isGameOver)
        {
            FollowTutorial(); // a pet tells what it can do
            if (chance.Next(8) == 0)
            {
                TapAbout();
                continue;
            }
            if (Board.isTouchLock())
            {
                Host.WaitFor(() => !Board.isTouchLock() || Board.isGameOver);
                continue;
            }
            AssertBoardIsWhole();
            if (chance.Next(80) == 0)
            {
                Host.Tap(boosters[chance.Next(boosters.Length)]);
                continue;
            }
            var pairs = Board.getFreePairMJ();
            if (pairs.Count == 0)
            {
                var item = Board.mjItemList.Find(mj => !mj.isFixed())!;
                Host.Tap(item.Node.WorldPosition); // a tile may just glide over it
                lostTaps = Board.mjList.Contains(item) ? lostTaps + 1 : 0;
                Assert.True(lostTaps < 20);
                continue;
            }
            var pair = 2 * chance.Next(pairs.Count / 2);
            if (pairs.GetRange(pair, 2).Exists(mj => !mj.Node.TakesHits || mj.Node.Scale.X == 0))
            {
                Host.Step(); // it glides to its new place, or just turns over
                continue;
            }
            if (Board.selectedMJ is { } chosen)
            {
                Host.Tap(chosen.Node.WorldPosition); // let go what a stray tap has chosen
                continue;
            }
            Host.Tap(pairs[pair].Node.WorldPosition);
            Host.Tap(pairs[pair + 1].Node.WorldPosition);
            lostTaps = Board.mjList.Contains(pairs[pair]) ? lostTaps + 1 : 0;
            Assert.True(lostTaps < 5); // something may have begun between the taps, but not each time
        }
    }

    /// <summary>Taps some tile, or the pet and then what it asks for, whatever moves at that moment.</summary>
    private void TapAbout()
    {
        if (chance.Next(6) > 0)
        {
            if (Board.mjList.Count > 0)
                Host.Tap(Board.mjList[chance.Next(Board.mjList.Count)].Node.WorldPosition);
            return;
        }
        if (Board.petSkillButton.Exists())
            Host.Tap(Board.petSkillButton!.Node.WorldPosition);
        Host.Run(0.5f);
        foreach (var button in (string[])["btnThrow", "btnCancel"])
        {
            if (Scenes.Root.FindBelow(button) is { IsActiveInTree: true } shown)
                Host.Tap(shown.WorldPosition);
            Host.Run(0.5f);
        }
    }

    /// <summary>What lies on the screen is what the rules count with, and each tile has a partner.</summary>
    private static void AssertBoardIsWhole()
    {
        var faces = Board.mjCommonList.Select(mj => mj.id).Where(GameConfig.isCommonMJ);
        Assert.All(faces.CountBy(id => GameConfig.isFlower(id) ? -1 : GameConfig.isSeason(id) ? -2 : id), kind => Assert.Equal(0, kind.Value % 2));
        foreach (var mj in Board.mjList)
            Assert.Equal(mj.id, Board.layout.Tiles.TryGetValue(mj.Pos, out var tile) ? tile.value : -1);
    }

    /// <summary>The level is about to be lost, but can go on. Without a single free tile it can't.</summary>
    private bool IsOffered()
    {
        if (Board.isGameWin)
            return false;
        Host.WaitFor(() => IsShown("ReviveView") || IsShown("FailView") || IsShown("FailChooseSkill") || Board.isNoWayPause);
        if (IsShown("FailChooseSkill"))
        {
            if (chance.Next(2) == 0)
                return AcceptHelp();
            Answer("btnNo");
        }
        FollowTutorial(); // tells why a boss has won
        Host.WaitFor(() => IsShown("ReviveView") || IsShown("FailView"));
        return IsShown("ReviveView");
    }

    /// <summary>The pet gets the player out.</summary>
    private bool AcceptHelp()
    {
        Answer("btnYes");
        Host.Tap("btnThrow");
        Host.Run(0.5f);
        Host.WaitFor(() => !Board.isTouchLock() || Board.isGameOver);
        Assert.True(Board.isGameWin || !Board.isGameOver || Board.levelInfo.LevelType != LevelType.Normal); // where a charm or a rule may cross it
        PlayOn();
        return IsOffered();
    }

    /// <summary>Goes on or gives up.</summary>
    private void Answer(string button)
    {
        Host.Run(0.5f);
        Host.Tap(button);
        Host.Run(0.5f);
    }

    private static bool IsShown(string view) => Scenes.Root.FindBelow(view) is not null;
}

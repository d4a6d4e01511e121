namespace LanternTiles.Tests;

public class RandomGameTests : PlayTest
{
    private static readonly string[] boosters = ["btnHelp", "btnHammer", "btnShuffle"];
    private static readonly Player.PROP_KEY[] items =
        [Player.PROP_KEY.K_TABLET_HAMMER, Player.PROP_KEY.K_TABLET_DASH, Player.PROP_KEY.K_TABLET_DESSERT, Player.PROP_KEY.K_ITEM_TORCH];

    private readonly Random chance = new(1);

    /// <summary>
    /// Somebody who takes any pair that is free, and taps about while things still move, wins many levels and gets stuck
    /// in others, but is never left alone. Each time he has another pet and other items with him.
    /// </summary>
    [Fact]
    public void Two_hundred_games_come_to_their_end()
    {
        Host.FrameTime = 0.1f;
        StartLevel(1);
        Game.getInstance().player.setCoin(1_000_000, "TEST"); // else the shop opens
        var (won, revived, lost) = (0, 0, 0);
        for (var game = 0; game < 200; game++)
        {
            var before = Board;
            ScriptHost.Run($"require('ui.pet.Pets').choose({1 + game % 5}) require('ui.pet.Pets').strengthen(20)", "test");
            QuickStart.OpenLevel(1 + game % 75);
            Host.WaitFor(() => Board != before);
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
                Host.Tap(Board.mjItemList.Find(mj => !mj.isFixed())!.Node);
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
            Host.Tap(pairs[pair].Node);
            Host.Tap(pairs[pair + 1].Node);
            Assert.True(Board.isTouchLock() || !Board.mjList.Contains(pairs[pair])); // dessert time may have ended between the taps
        }
    }

    /// <summary>Now, whatever moves: some tile, or the pet with what it asks then.</summary>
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

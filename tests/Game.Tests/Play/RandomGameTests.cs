namespace LanternTiles.Tests;

public class RandomGameTests : PlayTest
{
    private static readonly string[] boosters = ["btnHelp", "btnHammer", "btnShuffle"];
    private readonly Random chance = new(1);

    /// <summary>Somebody who takes any pair that is free wins many levels and gets stuck in others, but is never left alone.</summary>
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
            QuickStart.OpenLevel(1 + game % 75);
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
            Host.WaitFor(() => IsShown(Board.isGameWin ? "WinView" : "FailView"));
        }
        Assert.True(won > 0 && revived > 0 && lost > 0, $"{won} won, {revived} revived, {lost} lost");
        Assert.Empty(Host.Errors);
    }

    private void PlayOn()
    {
        while (!Board.isGameOver)
        {
            if (Board.isTouchLock())
            {
                Host.WaitFor(() => !Board.isTouchLock() || Board.isGameOver);
                continue;
            }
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
            Host.Tap(pairs[pair].Node);
            Host.Tap(pairs[pair + 1].Node);
            Assert.True(Board.isTouchLock() || !Board.mjList.Contains(pairs[pair])); // dessert time may have ended between the taps
        }
    }

    /// <summary>The level is about to be lost, but can go on. Without a single free tile it can't.</summary>
    private bool IsOffered()
    {
        if (Board.isGameWin)
            return false;
        Host.WaitFor(() => IsShown("ReviveView") || IsShown("FailView"));
        return IsShown("ReviveView");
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

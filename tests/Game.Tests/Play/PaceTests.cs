namespace LanternTiles.Tests;

/// <summary>How soon a player who taps is through with what is only to be seen.</summary>
public class PaceTests : PlayTest
{
    /// <summary>From one tap to the next, in seconds.</summary>
    private const float Pause = 0.3f;

    [Theory]
    [InlineData(8)]
    [InlineData(12)]
    [InlineData(20)]
    [InlineData(27)]
    [InlineData(34)]
    [InlineData(38)]
    [InlineData(46)]
    [InlineData(60)]
    public void The_next_level_begins_soon_after_the_last_pair(int level)
    {
        Player.splitLevelID(level, out var chapter, out var mission);
        StartMap();
        for (var i = 0; i <= chapter; i++)
            Game.getInstance().player.setMaxMission(i, i < chapter ? 30 : mission, isForce: true, skipSave: false);
        Game.loadScene("Map", false, false, null);
        Host.Run(3);
        OpenNext();
        while (Board.mjList.Count > 0)
        {
            Host.Tap(Board.mjList[0].Node);
            Host.Tap(Board.mjList[Board.selectedMJ == Board.mjList[0] ? 1 : 0].Node);
        }
        var start = Time.UnscaledNow;
        var won = Board;
        while (Game.getInstance().mahjong.scene2D is not { isGameStarted: true } board || board == won)
        {
            var t = Time.UnscaledNow - start;
            Console.WriteLine($"L{level} {t:0.0} {Scenes.Current} {TapOn()} {string.Join(",", Util.getCurrentCanvas()?.Children.ToArray().TakeLast(3).Where(c => c.IsActive).Select(c => c.Name) ?? [])}");
            Host.Run(Pause);
            Assert.True(t < 40);
        }
        Console.WriteLine($"{Time.UnscaledNow - start:0.0}");
        Assert.InRange(Time.UnscaledNow - start, 0, 10);
        Assert.Empty(Host.Errors);
    }

    private void OpenNext()
    {
        Host.Tap("btnPlay");
        Host.Run(1);
        Host.Tap("btnGo");
        WaitForPlay();
        FollowTutorial();
    }

    /// <summary>Taps the button that leads on, or else the middle of the screen.</summary>
    private string TapOn()
    {
        foreach (var name in (ReadOnlySpan<string>)["btnGo", "btnContinue", "box2", "btnPlay", "goSkipQuickDisposeTips"])
        {
            if (Scenes.Root.FindBelow(name) is { IsActiveInTree: true } node && Renderer.HitTest(node.ToWorld(node.Rect.Centre) - Scenes.Camera.WorldPosition)?.IsBelow(node) == true)
            {
                Host.Tap(node);
                return name;
            }
        }
        Host.Tap(Screen.Size / 2);
        return "";
    }
}

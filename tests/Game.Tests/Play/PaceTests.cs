namespace LanternTiles.Tests;

/// <summary>How soon a player who taps is through with what is only to be seen.</summary>
public class PaceTests : PlayTest
{
    /// <summary>From one tap to the next, in seconds.</summary>
    private const float Pause = 0.3f;

    [Theory]
    [InlineData(8)]
    [InlineData(38)] // won with tiles left
    [InlineData(51)] // a large board
    [InlineData(51, 2)] // the pet brings gifts
    public void The_next_level_begins_soon_after_the_last_pair(int level, int winsBefore = 0)
    {
        Player.splitLevelID(level, out var chapter, out var mission);
        AdManager.Network = new NoAds();
        StartMap();
        for (var i = 0; i <= chapter; i++)
            Game.getInstance().player.setMaxMission(i, i < chapter ? Player.getMaxMissionNum(i) + 1 : mission, isForce: true, skipSave: false);
        if (winsBefore > 0)
            ScriptHost.Run("require('ui.pet.Pets').choose(1)", "test");
        Game.loadScene("Map", false, false, null);
        Host.Run(3);
        OpenNext();
        Game.getInstance().player.streakInfo.streak = winsBefore;
        while (Board.mjList.Count > 0)
        {
            Host.Tap(Board.mjList[0].Node);
            Host.Tap(Board.mjList[Board.selectedMJ == Board.mjList[0] ? 1 : 0].Node);
        }
        var (won, wonAt) = (Board, Time.UnscaledNow);
        while (Game.getInstance().mahjong.scene2D is not { isGameStarted: true } board || board == won)
        {
            TapOn();
            Host.Run(Pause);
            Assert.InRange(Time.UnscaledNow - wonAt, 0, 10);
        }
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
    private void TapOn()
    {
        foreach (var name in (ReadOnlySpan<string>)["btnGo", "btnContinue", "box2", "btnPlay", "goSkipQuickDisposeTips"])
        {
            if (Scenes.Root.FindBelow(name) is { IsActiveInTree: true } node && Renderer.HitTest(node.ToWorld(node.Rect.Centre) - Scenes.Camera.WorldPosition)?.IsBelow(node) == true)
            {
                Host.Tap(node);
                return;
            }
        }
        Host.Tap(Screen.Size / 2);
    }
}

namespace LanternTiles.Tests;

/// <summary>How long it takes from the last pair of a level to the first move of the next one.</summary>
public class PaceTests : PlayTest
{
    /// <summary>What leads on. Of several the first one is pressed.</summary>
    private static readonly string[] buttons = ["btnGo", "btnContinue", "box2", "btnPlay"];

    /// <summary>From one tap to the next, in seconds.</summary>
    private const float pause = 0.3f;

    private GameScene2D? won;
    private double wonAt;

    private double Passed => Time.UnscaledNow - wonAt;

    [Theory]
    [InlineData(8)]
    [InlineData(36, 0, 8)] // won with tiles left, once the goblins are caught
    [InlineData(51)] // a large board
    [InlineData(51, 2, 7)] // the pet brings gifts
    public void Who_taps_all_the_time_plays_on_soon(int level, int winsBefore = 0, float limit = 6)
    {
        Win(level, winsBefore);
        for (var tap = 1; !IsNextPlayed(); tap++)
        {
            Host.Run((float)(tap * pause - Passed));
            Host.Tap(FindButton()?.WorldPosition ?? Screen.Size / 2);
            Assert.InRange(Passed, 0, limit);
        }
        Assert.Empty(Host.Errors);
    }

    [Theory]
    [InlineData(8)]
    [InlineData(51)]
    public void Who_only_presses_what_leads_on_sees_all_of_it_in_good_time(int level)
    {
        const float toSeeAButton = 0.5f;
        Win(level, winsBefore: 0);
        while (!IsNextPlayed())
        {
            Host.WaitFor(() => FindButton() is not null || IsNextPlayed());
            Host.Run(toSeeAButton);
            if (FindButton() is { } button)
                Host.Tap(button);
        }
        Assert.InRange(Passed, 15, 20);
        Assert.Empty(Host.Errors);
    }

    private void Win(int level, int winsBefore)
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
        Host.Tap("btnPlay");
        Host.Run(1);
        Host.Tap("btnGo");
        WaitForPlay();
        FollowTutorial();
        Game.getInstance().player.streakInfo.streak = winsBefore;
        while (!Board.isGameOver)
        {
            Host.Tap(Board.mjList[0].Node);
            Host.Tap(Board.mjList[Board.selectedMJ == Board.mjList[0] ? 1 : 0].Node);
            if (!Board.isGameOver)
                Host.Run(pause); // or the last pair would wait for those before it
        }
        (won, wonAt) = (Board, Time.UnscaledNow);
    }

    private bool IsNextPlayed() => Game.getInstance().mahjong.scene2D is { isGameStarted: true } board && board != won;

    private static Node? FindButton() => buttons.Select(Scenes.Root.FindBelow).FirstOrDefault(node =>
        node is { IsActiveInTree: true } && Renderer.HitTest(node.ToWorld(node.Rect.Centre) - Scenes.Camera.WorldPosition)?.IsBelow(node) == true);
}

/*
 * Plays the game by chance until eight important dialogs have been seen, and fails on an error, on
 * a dialog open twice or when that takes too long. The test loops over Act, which presses Escape,
 * waits, taps a pair of tiles or leaves it to PressSomething to pick a control. After each action
 * the open dialogs are compared and struck off the missing ones. Note keeps the last actions,
 * which a failure prints.
 */
namespace LanternTiles.Tests;

public class RandomPlayerTests : GameTest
{
    /// <summary>
    /// A fixed seed, so that the choices are drawn in the same order in each run.
    /// </summary>
    private readonly Random chance = new(1);
    private readonly Queue<string> lastActions = [];

    public RandomPlayerTests() => PlayAsShipped();

    /// <summary>Somebody presses whatever he sees, often three times, at any moment, also while dialogs open and close.</summary>
    [Fact]
    public void Nothing_hangs_whatever_is_pressed()
    {
        using var connections = new Connections();
        Store.Set(LWConsent.TOS_Agreed, 1);
        AdManager.Network = new TestAds();
        InitializeOnLoad.Initialize();
        Host.WaitForScene("Start");
        Host.FrameTime = 0.05f;
        HashSet<string> missing = ["PreGameView", "HeartView", "ShopView", "SettingsView", "PauseView", "ConfirmView", "FailView", "WinView"];
        for (var i = 0; missing.Count > 0; i++)
        {
            Assert.True(i < 20_000, string.Join(' ', missing));
            if (Game.instance is { } game && i % 100 == 0)
            {
                // Coins of 0, 200 or 400 and 0 to 3 hearts, so that both having too little and
                // having enough come up.
                game.player.setCoin(200 * chance.Next(3), "TEST");
                game.player.setHeart(chance.Next(4));
            }
            Act();
            // Dialogs on their way out are left aside, because the same one may already be opening
            // again.
            var dialogs = Util.getCurrentCanvas()!.AllBelow<ViewAction>(alsoHidden: false).Where(dialog => !dialog.isClosing).Select(dialog => dialog.Node.Name).ToArray();
            var isFine = dialogs.Distinct().Count() == dialogs.Length && !Host.Errors.Any();
            Assert.True(isFine, string.Join('\n', [.. lastActions, "Open: " + string.Join(' ', dialogs), .. Host.Errors]));
            missing.ExceptWith(dialogs);
        }
        Assert.Empty(connections.Opened); // as shipped
    }

    private void Act()
    {
        // Of 100 draws about 5 are Escape, 25 a wait of up to a second and 30 a pair of tiles.
        // When no board can be played, those 30 fall to the default, which otherwise gets 40.
        switch (chance.Next(100))
        {
            case < 5:
                Note("Escape");
                Host.Press(Key.Escape);
                break;
            case < 30:
                Host.Run((float)chance.NextDouble());
                break;
            case < 60 when Game.instance?.mahjong.scene2D is { isGameStarted: true } board && board.Exists() && !board.isTouchLock():
                foreach (var tile in board.getFreePairMJ().Take(2))
                    Host.Tap(tile.Node.WorldPosition);
                break;
            default:
                PressSomething();
                break;
        }
    }

    /// <summary>Anything but the button that leaves the game.</summary>
    private void PressSomething()
    {
        if (Scenes.Root.GetBelow<GuideMaskView>(alsoHidden: false) is { } tutorial)
        {
            Note("the light of the tutorial");
            Host.Tap(tutorial.highlight.WorldPosition);
            return;
        }
        Control[] controls = [];
        Host.WaitFor(() => (controls = [.. Scenes.Root.AllBelow<Control>(alsoHidden: false).Where(CanBePressed)]).Length > 0);
        var node = controls[chance.Next(controls.Length)].Node;
        // Taken before the first tap, which may move or remove the node; later taps go to the same
        // spot, whatever is there by then.
        var place = node.WorldPosition;
        Note($"{node} in {Scenes.Current}");
        for (var times = chance.Next(4) == 0 ? 3 : 1; times > 0; times--)
            Host.Tap(place);
    }

    /// <summary>
    /// The topmost thing at the control's centre must be the control or something in it, which
    /// rules out those covered by a dialog.
    /// </summary>
    private static bool CanBePressed(Control control) => control.Reacts && control.Node.Name != "btnLeft"
        && control.Node.WorldPosition is { X: > 0 and < 720, Y: > 0 and < 1280 } place && Renderer.HitTest(place)?.IsBelow(control.Node) == true;

    private void Note(string action)
    {
        lastActions.Enqueue(action);
        if (lastActions.Count > 20)
            lastActions.Dequeue();
    }
}

/*
 * Checks how dialogs open, stack, hide one another and close. The first tests build bare dialogs
 * on an empty canvas from an Image, a UIDepth for the order and a ViewAction for opening and
 * closing. The later ones start the map and use the game's own views. Opening and closing take
 * time, so the tests step the host by fractions of a second to look at the moments in between.
 */
using System.Numerics;
using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles.Tests;

public class DialogTests : GameTest
{
    private readonly Node canvas;

    public DialogTests() => canvas = new Node("Canvas", Scenes.Root) { Fills = true };

    [Fact]
    public void A_dialog_that_is_closed_twice_calls_back_once_and_lets_no_touch_through()
    {
        // Each source adds its own amount, so one number tells which button was hit: 100 for the
        // one below, 1 for the one inside. The calls work alike, with 1 for the first close and 10
        // for the second.
        var taps = 0;
        var below = Button("below", canvas, () => taps += 100);
        var dialog = Dialog();
        var inside = Button("inside", dialog.Node, () => taps++);
        Host.Step();
        var calls = 0;
        dialog.close(() => calls++); // while it still opens
        dialog.close(() => calls += 10);

        // While it closes, the dialog takes the touch but passes it neither to its own button nor
        // to the one below.
        Host.Tap(inside.Node.WorldPosition);
        Host.Run(0.15f);
        Assert.Equal((0, 0, true), (taps, calls, dialog.Exists()));

        Host.Run(0.1f);
        // Exactly 1 means that the first callback ran once and that of the second close was
        // dropped.
        Assert.Equal((1, false), (calls, dialog.Exists()));
        Host.Tap(below.Node);
        Assert.Equal(100, taps);
    }

    [Fact]
    public void Each_dialog_lies_over_those_that_are_open()
    {
        var dialogs = Enumerable.Range(0, 3).Select(_ => Dialog()).ToArray();
        var effect = new Node("effect", dialogs[1].Node).Add(new UIDepth { order = UIDepth.ORDER_CONTENT_EFFECT, isRecieveParent = true });
        Host.Step();
        Assert.Equal([1001, 1002, 1003], dialogs.Select(dialog => dialog.Node.SortingOrder!.Value));
        // The effect lies 300 above its own dialog, 1002 + 300, and so follows that dialog and not
        // the topmost one.
        Assert.Equal(1302, effect.Node.SortingOrder);

        dialogs[1].Node.Destroy();
        var next = Dialog(extOrder: 5);
        Host.Step();
        // The order continues from the highest open dialog, not from their number: 1003 + 1, and 5
        // extra, make 1009.
        Assert.Equal(1009, next.Node.SortingOrder);
    }

    [Fact]
    public void Of_several_dialogs_only_the_front_one_is_seen()
    {
        var back = Dialog();
        Host.Run(1);
        var middle = Dialog();
        Host.Run(1);
        Assert.Equal(0, back.Node.Alpha);
        var next = Dialog();
        middle.close(); // makes way for the next one
        Host.Run(1);
        // The back dialog must stay hidden although the one that covered it has closed, since
        // another has taken its place.
        Assert.Equal((0, 1), (back.Node.Alpha, next.Node.Alpha));
        next.close();
        Host.Run(1);
        Assert.Equal(1, back.Node.Alpha);

        var covered = Dialog();
        Host.Run(1);
        var front = Dialog();
        Host.Run(1);
        covered.close(); // while the front one still hides it
        Host.Run(1);
        // Closing a covered dialog must not reveal the one behind it as long as the front one is
        // open.
        Assert.Equal((0, 1), (back.Node.Alpha, front.Node.Alpha));
        front.close();
        Host.Run(1);
        Assert.Equal(1, back.Node.Alpha);

        var brief = Dialog();
        Host.Run(0.1f);
        // Destroyed without close and in the middle of opening, so the dialog behind has to come
        // back without the usual closing steps.
        brief.Node.Destroy(); // while it still hides the other one
        Host.Run(1);
        Assert.Equal(1, back.Node.Alpha);
    }

    [Theory]
    [InlineData("howToPlay", "close", false)]
    [InlineData("ChallengeTimesView", "close", true)]
    [InlineData("view/hearts", "btnClose", true)]
    public void Each_way_to_close_a_dialog_sounds(string template, string button, bool hasBackground)
    {
        StartMap();
        Game.loadAssetBundle("adventure");
        List<Action> ways = [() => Host.Tap(button), () => Host.Press(Key.Escape)];
        // The point (5, 5) is in the corner of the screen, outside the dialog's content.
        if (hasBackground)
            ways.Add(() => Host.Tap(new Vector2(5, 5)));
        // Each way needs a fresh dialog, because the one before has been closed.
        foreach (var close in ways)
        {
            var dialog = Util.showView(Assets.Load<Template>(template))!;
            Host.Run(2);
            close();
            // Looked up directly after closing, before further steps can let the short sound end.
            Assert.Contains(Sounds.Playing, voice => Path.GetFileNameWithoutExtension(voice.Clip.Name) == "button");
            Host.Run(1);
            Assert.False(dialog.Exists());
        }
    }

    /// <summary>Each of these can come up under the finger that has opened the dialog.</summary>
    [Theory]
    [InlineData("HeartView", "best")]
    [InlineData("PreGameView", "item1")]
    [InlineData("PreGameView", "torch")]
    [InlineData("ChallengeTimesView", "btnBuy")]
    [InlineData("NoMatchView", "btnConfirm")]
    public void A_second_tap_on_what_opens_a_dialog_costs_no_coins(string dialog, string offer)
    {
        StartMap();
        Game.loadAssetBundle("adventure");
        var (preGame, player) = (Game.getInstance().preGame, Game.getInstance().player);
        player.resetLevel(2, 3, 1000, 3);
        Unlock(K_ITEM_TORCH);
        // No torches, no tips and few hearts make the views offer these things for coins, and 500
        // coins are enough to buy.
        player.setItemNum(K_ITEM_TORCH, 0, "TEST");
        player.setItemNum(K_TABLET_TIPS, 0, "TEST");
        player.setHeart(1);
        player.setCoin(500, "TEST");
        Action open = dialog switch
        {
            "HeartView" => preGame.showHeartView,
            "ChallengeTimesView" => () => preGame.showChallengeTimesView(needPregame: false),
            "NoMatchView" => () => preGame.showNoMatchView(coin: 100, chapterId: 3),
            _ => () => preGame.show(isManual: true, isRevive: false),
        };
        open();
        Host.Run(0.8f);
        // The named node may only contain the button, so the first visible button below it is the
        // one to tap.
        var costly = Host.Find(dialog).FindBelow(offer)!.AllBelow<Button>(alsoHidden: false).First().Node;
        Host.Tap(costly);
        // A tap 0.8 seconds after opening still buys nothing.
        Assert.Equal(500, player.getCoin());
        Host.Run(0.1f);
        Host.Tap(costly);
        Host.Run(1);
        // The same tap 0.1 seconds later does buy, so the protection ends soon and the offer
        // really costs coins.
        Assert.InRange(player.getCoin(), 0, 499);
    }

    private ViewAction Dialog(int extOrder = 0)
    {
        var view = new Node("dialog", canvas) { Fills = true };
        view.Add<Image>();
        view.Add(new UIDepth { isDialog = true, extOrder = extOrder });
        return view.Add<ViewAction>();
    }

    /// <summary>
    /// No position is given, so buttons made here lie at the middle of their parents, one over the
    /// other. That is how a dialog comes to cover the button below it.
    /// </summary>
    private static Button Button(string name, Node parent, Action clicked)
    {
        var node = new Node(name, parent) { Size = new(100, 100) };
        node.Add<Image>();
        return node.Add(new Button { Clicked = clicked });
    }
}

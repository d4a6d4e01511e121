/*
 * Runs the tip dialog of the tutorial and the tile demonstrations inside it. GuideTips.show sets
 * the text, starts a demonstration if the first number asks for one, and plays the remaining
 * numbers as pictures side by side in endless rounds. Its opened and closed events come in pairs,
 * guarded by isOpened, and the button hands control back to the guide. GuideTipAnim builds each
 * demonstration as a sequence of timed callbacks and lets Repeat play it for ever, so whatever a
 * round changes has to be set up again at its start.
 */
using System.Numerics;

namespace LanternTiles;

/// <summary>Explains something new with a text and pictures that move, again and again.</summary>
public class GuideTips : Behaviour
{
    private const string abName = "guide";

    /// <summary>The pause between two rounds of the pictures.</summary>
    private const float Rest = 0.5f;
    private const float StageWidth = 476;

    /// <summary>Numbers that stand for a demonstration with tiles instead of a picture.</summary>
    private const int DemoWand = 101, DemoMeter = 102;

    public Text text = null!;
    public Button btnOK = null!;

    /// <summary>Places for pictures, in the order on screen.</summary>
    public List<Puppet> gs = [];
    public Node goAnim = null!;
    public GuideTipAnim goTweenAnim = null!;

    /// <summary>
    /// True between the opened and the closed event, so that neither is sent twice in a row.
    /// </summary>
    private bool isOpened;

    /// <summary>
    /// GuideCheck asks this too, so that these numbers are not reported as missing pictures.
    /// </summary>
    public static bool IsDemonstration(int picture) => picture is DemoWand or DemoMeter;

    protected override void Created() => Game.loadAssetBundle(abName);

    protected override void Started() => Get<ViewAction>()!.closeBy(handleOKClicked, btnOK);

    /// <summary>
    /// Releases the bundle taken in Created. A view that goes without a click still reports that it
    /// closed; after a click tellClosed does nothing here.
    /// </summary>
    protected override void Destroyed()
    {
        Game.unloadAssetBundle(abName);
        tellClosed();
    }

    /// <param name="key">Of the text.</param>
    /// <param name="idxs">Which pictures; the first can be a demonstration.</param>
    public void show(string key, int[] idxs)
    {
        LanguageMgr.getInstance().ApplyLanguage(text, key);
        // Both stages are hidden first, because show can be called again on an open tip and the
        // new one may use neither.
        goAnim.IsActive = false;
        goTweenAnim.Node.IsActive = false;
        if (idxs is [DemoWand or DemoMeter, .. var more])
        {
            goTweenAnim.Node.IsActive = true;
            if (idxs[0] == DemoWand)
                goTweenAnim.playWand();
            else
                goTweenAnim.playMeter();
            // The demonstration's number must go before the range check, which knows picture
            // numbers alone. [101, 3] plays the wand and leaves [3].
            idxs = more;
        }
        // One bad number keeps all the pictures away, but the text and the opened event still
        // come. An empty list must not reach showAnim, which divides by the length.
        if (idxs.Any(index => index < 0 || index >= Game.getInstance().getGuideTipCount()))
            Log.Error($"GuideTips invalid anim idx: {string.Join(' ', idxs)}");
        else if (idxs.Length > 0)
            showAnim(idxs);
        if (isOpened)
            return;
        isOpened = true;
        EventManager.GetInstance().DispachEvent(EventConfig.UI.GUIDE_TIPS_OPENED);
    }

    private void showAnim(int[] idxs)
    {
        goAnim.IsActive = true;
        foreach (var (slot, picture) in gs.Index())
        {
            // Places beyond the number of pictures are hidden, as an earlier call may have filled
            // them.
            picture.Node.IsActive = slot < idxs.Length;
            if (slot >= idxs.Length)
                continue;
            picture.Data = Game.getInstance().getGuideTipAnim(idxs[slot]);
            picture.Node.Scale = new Vector2(1f / idxs.Length);
            // Spreads the pictures evenly around the middle. Two get scale 0.5 and x = -0.5 * 476
            // / 2 = -119 and 119; a single one keeps full size at 0.
            picture.Node.Position = new Vector2((slot - (idxs.Length - 1) / 2f) * StageWidth / idxs.Length, 0);
        }
        playRound(idxs.Length);
    }

    /// <summary>All begin together, when the first is over.</summary>
    private void playRound(int count)
    {
        foreach (var picture in gs.Take(count))
            picture.Play("animation", loops: false);
        // The first picture sets the pace, so it must not loop, or Completed would not start the
        // next round. The handler belongs to the playback just begun, hence it is attached anew in
        // each round.
        gs[0].Playing()!.Completed += () => After(Rest, () => playRound(count));
    }

    /// <summary>
    /// The order matters: the tip is forgotten, reported as closed and closed before dealClickUI
    /// moves the guide on, since the next step may open a new tip at once.
    /// </summary>
    private void handleOKClicked()
    {
        var game = Game.getInstance();
        game.guide.forgetTips(); // the next step may open another one
        tellClosed();
        Get<ViewAction>()!.close();
        // Sends "6", the param that the CLICK_UI trigger after a tip has to carry.
        game.guide.dealClickUI($"{(int)GuideMap.GAME_VIEW.BTN_TIPS_OK}", (int)GuideMap.GUIDE_VIEW_INDEX.GAME_VIEW, Util.getCurrentCanvas()!);
    }

    private void tellClosed()
    {
        if (!isOpened)
            return;
        isOpened = false;
        EventManager.GetInstance().DispachEvent(EventConfig.UI.GUIDE_TIPS_CLOSED);
    }
}

/// <summary>Shows with real tiles, a combo and a meter how dessert time comes about.</summary>
public class GuideTipAnim : Behaviour
{
    /// <summary>Of each tile: place and face. The fifth is the wand.</summary>
    private static readonly (int x, int layer, int z, int id)[] tiles =
        [(1, 0, 3, 21), (3, 0, 3, 22), (1, 0, 1, 33), (3, 0, 1, 44), (2, 1, 2, 74), (1, 2, 3, 16), (3, 2, 3, 16), (1, 2, 1, 18), (3, 2, 1, 18)];

    private static readonly Vector2 mjOff = new(-50, 0);

    public Combo goCombo = null!;
    public Wand goWand = null!;
    public Node goImgDessert = null!, goMJRoot = null!;
    public Template mjPb = null!;

    /// <summary>
    /// In the order of the tiles table, so index 4 is the wand and the numbers given to take are
    /// rows of that table.
    /// </summary>
    private readonly List<MahjongUnit2D> mjs = [];
    private Tween? repeatAnim;

    private void Repeat(Sequence demo)
    {
        // Ends the demonstration that ran before; otherwise two endless sequences would move the
        // same nodes.
        repeatAnim?.Kill();
        goCombo.setPause(true);
        goWand.init(5, 3, [], []);
        goWand.SetAlpha(0.8f);
        repeatAnim = Play(demo.Repeat(Tween.Forever));
    }

    /// <summary>Pairs go, the wand is free and taken, sweets appear and go in pairs too.</summary>
    public void playWand()
    {
        // Laying out is a callback and not done while building, because it has to happen in each
        // round: the round before has hidden tiles and changed faces.
        var demo = new Sequence().AppendCallback(() =>
        {
            layOut();
            showMeter(false);
            goCombo.SetComboNum(1);
        }).AppendInterval(0.5f);
        // Rows 7 and 8 share face 18, rows 5 and 6 face 16. They lie on layer 2, above the wand on
        // layer 1, so they go first.
        take(demo, 7, 8, combo: 2);
        take(demo, 5, 6, combo: 3);
        // The shrinking runs as a tween of its own, so the interval of 0.2 makes the sequence wait
        // for it. Rows 0 to 3 have four different faces; they pair up only after setId gives them
        // the same one.
        demo.AppendCallback(() => Play(mjs[4].Node.ScaleTo(0, 0.2f).With(Ease.InBack))).AppendInterval(0.2f)
            .AppendCallback(() => showMeter(true)).AppendInterval(0.5f)
            .AppendCallback(() => mjs.Take(4).ToList().ForEach(mj => mj.playFlashAnim())).AppendInterval(0.67f)
            .AppendCallback(() => mjs.Take(4).ToList().ForEach(mj => mj.setId((int)GameConfig.DESSERT.Dessert1))).AppendInterval(0.33f);
        take(demo, 2, 3, combo: 4);
        take(demo, 0, 1, combo: 5);
        Repeat(demo.AppendInterval(1));
    }

    /// <summary>The meter shows how long it lasts.</summary>
    public void playMeter() => Repeat(new Sequence()
        .AppendCallback(() => showMeter(false)).AppendInterval(1.7f)
        .AppendCallback(() => showMeter(true)).AppendInterval(0.8f)
        .AppendCallback(() => goWand.setProgress(0.05f, 3)).AppendInterval(3.4f)
        .AppendCallback(() => showMeter(false)).AppendInterval(1.1f));

    /// <summary>
    /// Meter and dessert picture share one switch, so they appear and vanish together.
    /// </summary>
    private void showMeter(bool isShown)
    {
        goWand.Node.IsActive = goImgDessert.IsActive = isShown;
        goWand.setProgress(isShown ? 1 : 0, isShown ? 0.5f : 0);
    }

    private void layOut()
    {
        // Old nodes and the list are emptied together; leftovers in mjs would shift the indices
        // that take and playWand rely on.
        goMJRoot.DestroyChildren();
        mjs.Clear();
        foreach (var (x, layer, z, id) in tiles)
        {
            var mj = mjPb.Make<MahjongUnit2D>(goMJRoot);
            mj.Node.Scale = new Vector2(MahjongUnit2D.DEFAULT_SCALE);
            mj.init(new Int3(x, layer, z), id, true, mjOff);
            mjs.Add(mj);
        }
    }

    /// <summary>A pair draws apart, clashes and is gone.</summary>
    private void take(Sequence demo, int first, int second, int combo) => demo.AppendCallback(() =>
    {
        // Looked up when the callback runs, because layOut makes new tiles each round. The first
        // index must be the left tile, the one with the smaller x in the table, or the two would
        // cross instead of drawing apart.
        var (left, right) = (mjs[first].Node, mjs[second].Node);
        var middle = (left.Position + right.Position) / 2;
        var near = new Vector2(MahjongUnit2D.GRID_WIDTH, 0);
        var apart = new Vector2(left.Size.X, 0);
        // The moves last 0.16 + 0.1 + 0.16 + 0.1 + 0.1 = 0.62 seconds, within the interval of 1
        // that the outer sequence waits before it raises the combo. Lengthen them and that
        // interval has to grow too.
        Play(new Sequence()
            .Append(left.MoveTo(left.Position - apart, 0.16f)).Join(right.MoveTo(right.Position + apart, 0.16f))
            .AppendInterval(0.1f)
            .Append(left.MoveTo(middle - near, 0.16f)).Join(right.MoveTo(middle + near, 0.16f))
            .Append(left.MoveXTo(middle.X - near.X - 27, 0.1f)).Join(right.MoveXTo(middle.X + near.X + 27, 0.1f))
            .Append(left.MoveXTo(middle.X - near.X, 0.1f)).Join(right.MoveXTo(middle.X + near.X, 0.1f))
            .AppendCallback(() => left.IsActive = right.IsActive = false));
    }).AppendInterval(1).AppendCallback(() => goCombo.SetComboNum(combo));
}

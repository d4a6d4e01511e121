/*
 * Shows how many pieces of one tile set the player owns, as text and as a filled bar, and follows
 * the PROP_CHANGE event. The set is chosen by init, which draws the present count at once; later
 * changes go through updateProgress, which counts on the spot or slides goRoot in first. One tween
 * in countTo draws each value between through show, and its end starts slideOut. A change that
 * comes midway goes on from where the panel and the number are.
 */
using static LanternTiles.Player;

namespace LanternTiles;

/// <summary>Tells how many pieces of a tile set the player has. It can stay hidden and slide in when there are more.</summary>
public class TileProgressView : Behaviour
{
    private const float DUR_APPEAR = 0.5f, DUR_STAY = 0.5f, DUR_PROGRESS = 1, DUR_DISAPPEAR = 0.5f;

    /// <summary>What slides in, downwards by its height.</summary>
    public Node goRoot = null!;
    public TilesetIcon? goIcon;
    public Text txtName = null!, txtProgress = null!;
    public Image imgFill = null!;

    /// <summary>Set in a template: the set that it shows from the beginning.</summary>
    public int tileID;

    private PROP_KEY tileKey;
    private TilesetConfigUnit? tileCfg;
    private bool needAnim;
    private float currentValue, restingY;
    private Tween<float>? progressAnim;

    /// <summary>On its way in or out, or waiting.</summary>
    private Tween? moving;

    protected override void Started()
    {
        // Read before the listener is added, because updateProgress measures its slides from this
        // hidden place.
        restingY = goRoot.Position.Y;
        EventManager.GetInstance().On<EVTPropChange>(EventConfig.GAME.PROP_CHANGE, this, e =>
        {
            if (e.changeValue != 0 && e.key == tileKey.ToString())
                updateProgress(e.currentValue);
        });
        if (tileID > 0 && tileCfg is null)
            init(tileID, needAnim: false);
    }

    protected override void Destroyed() => EventManager.GetInstance().RemoveEventListener(this);

    /// <param name="needAnim">Later changes slide it in.</param>
    public void init(int id, bool needAnim)
    {
        (tileID, this.needAnim) = (id, needAnim);
        tileCfg = TryGetTileKey(id, out tileKey) ? Game.getInstance().tilesetConfig.GetUnit(id) : null;
        if (tileCfg is null)
        {
            // With tileCfg null, updateProgress ignores later changes.
            Util.LogF(LogLevel.Error, "invalid tileID: {0}, not config", id);
            return;
        }
        LanguageMgr.getInstance().ApplyLanguage(txtName, tileCfg.DisplayNameKey, tileCfg.Name);
        goIcon?.init(id);
        show(clamp(Game.getInstance().player.getItemNum(tileKey)));
    }

    private int clamp(int count) => Math.Clamp(count, 0, totalValue);
    /// <summary>
    /// At least 1, so that show doesn't divide by zero: a set with number 0 and 5 pieces owned
    /// reads 1/1. Needs tileCfg, so updateProgress checks that first.
    /// </summary>
    private int totalValue => Math.Max(tileCfg!.number, 1);

    private void show(float count)
    {
        currentValue = count;
        txtProgress.Value = $"{(int)MathF.Round(count)}/{totalValue}";
        imgFill.FillAmount = count / totalValue;
    }

    private void updateProgress(int count)
    {
        // An unchanged count is skipped only at rest: a number still running may be heading for
        // another count and has to be turned.
        if (tileCfg is null || clamp(count) == (int)MathF.Round(currentValue) && progressAnim is not { IsAlive: true })
            return;
        if (!needAnim)
        {
            countTo(clamp(count), then: null);
            return;
        }
        moving?.Kill(); // a wait, or the way out
        // The share of the way in that is left. With a height of 200 and 50 covered it is 1 -
        // 50/200 = 0.75, so the move takes 0.375 s. Fully in, it is 0 and counting starts without
        // a wait.
        var left = 1 - (restingY - goRoot.Position.Y) / goRoot.Size.Y;
        moving = Play(new Sequence()
            .Append(goRoot.MoveYTo(restingY - goRoot.Size.Y, left * DUR_APPEAR).With(Ease.OutBounce))
            .AppendInterval(left > 0 ? DUR_STAY : 0)
            .AppendCallback(() => countTo(clamp(count), then: slideOut)));
    }

    private void countTo(int count, Action? then)
    {
        if (progressAnim is { IsAlive: true })
        {
            // The follow-up isn't added again here; it was registered when this tween started.
            progressAnim.RetargetFrom(currentValue, count, DUR_PROGRESS);
            return;
        }
        progressAnim = Play(new Tween<float>(() => currentValue, show, count, DUR_PROGRESS, float.Lerp));
        if (then is not null)
            progressAnim.OnCompleted(then);
    }

    private void slideOut() => moving = Play(new Sequence()
        .AppendInterval(DUR_STAY)
        .Append(goRoot.MoveYTo(restingY, DUR_DISAPPEAR)));
}

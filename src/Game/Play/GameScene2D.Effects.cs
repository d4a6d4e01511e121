/*
 * Makes the short-lived effects of the board: bursts, flying lights, rising points and the
 * lighting of runes. Most build a node under mjScaleRoot that destroys itself when its time is
 * over; only the flash of addBoom is pooled and used again. Sparks and trailing lights share
 * flyLight, which prepares a hidden light and the sequence that shows, moves and removes it. Some
 * methods start their effect at once, while addTrailing and playRuneAction return a sequence that
 * the caller has to play.
 */
using System.Numerics;

namespace LanternTiles;

// Flashes, lights and blows on the board. Places are those of the screen, unless a parameter says otherwise.
public partial class GameScene2D
{
    /// <summary>Points rise from this part of a tile's height above its middle.</summary>
    public const float scoreOffYRate = 0.7f;

    public Template mjTrailingPb = null!;
    public Template scoreTextPb = null!;
    public PuppetData hitPb = null!;
    public PuppetData boomFlyPb = null!;
    public PuppetData boomMjDispelPb = null!;
    public PuppetData goThunder = null!;
    public PuppetData rockBreakPb = null!;
    public PuppetData goRuneActive = null!;
    public PuppetData goRuneBuff = null!;

    private ObjectPool<Particles>? poolHit;

    /// <summary>A flash where two tiles meet.</summary>
    /// <param name="pos">In the board.</param>
    public void addBoom(Vector2 pos, Action? callback = null)
    {
        poolHit ??= new ObjectPool<Particles>(() => new Node("hit", mjScaleRoot) { IsActive = false }.Add(new Particles { Data = hitPb }));
        var hit = poolHit.Get()!;
        hit.Node.Position = pos;
        // A pooled flash keeps its old place among the nodes, so newer ones could cover it.
        hit.Node.ToFront();
        hit.Node.IsActive = true;
        After(0.5f, () =>
        {
            hit.Node.IsActive = false;
            // Put back before the callback runs, so that a callback which calls addBoom again can
            // reuse this flash.
            poolHit.Put(hit);
            callback?.Invoke();
        });
    }

    /// <summary>Plays an effect once and gives its length.</summary>
    public float playEffect(PuppetData data, Vector2 position, Node? parent = null)
    {
        var effect = new Node("effect", parent ?? mjScaleRoot) { WorldPosition = position }.Add(new Particles { Data = data });
        effect.Node.Destroy(effect.Length);
        return effect.Length;
    }

    /// <param name="skipBE">Without its sound.</param>
    public float playThunder(Vector2 position, bool skipBE = false)
    {
        if (!skipBE)
            game.audioManager.PlayEffect("lightning");
        return playEffect(goThunder, position);
    }

    public float playRockBreak(BaseUnit2D target) => playEffect(rockBreakPb, target.Node.WorldPosition);

    /// <summary>A spark flies in and strikes the tile.</summary>
    public void AddBoomAnim(Sequence sequence, MahjongUnit2D tile) => sequence
        .AppendInterval(0.1f)
        .AppendCallback(() => createMjBoomAnim(0.8f, getSparkOrigin(), tile.Node.WorldPosition))
        .AppendInterval(1.12f);

    /// <summary>Somewhere beside the screen.</summary>
    public static Vector2 getSparkOrigin() =>
        new(Util.Random(0, 2) == 0 ? -100 : Screen.Size.X + 100, Util.Random(0, (int)Screen.Size.Y));

    /// <summary>
    /// The strike comes 0.1 seconds plus boomTime after the call. With the 0.8 of AddBoomAnim that
    /// is 0.9, so its wait of 1.12 leaves 0.22 for the burst; with the 0.5 of quickDisposeMJExt it
    /// is 0.6, just when the tile starts to shrink.
    /// </summary>
    public void createMjBoomAnim(float boomTime, Vector2 origin, Vector2 target)
    {
        // The upper bound of Random is excluded, so the last argument is -10, 0 or 10.
        var path = Util.CreateShootPath(origin, target, 10 * Util.Random(-1, 2));
        Play(new Sequence()
            .AppendInterval(0.1f)
            .Append(flyLight(origin, target, light => light.MoveAlong(path, boomTime, inWorld: true).With(Ease.Linear)))
            .AppendCallback(() =>
            {
                game.audioManager.PlayEffect("hammer");
                playEffect(boomMjDispelPb, target, mjLayer);
            }));
    }

    /// <summary>A light with a tail, to be played when its time comes.</summary>
    public Sequence addTrailing(Vector2 from, Vector2 to, float duration, Ease ease) =>
        flyLight(from, to, light => light.MoveInWorldTo(to, duration).With(ease));

    /// <summary>
    /// The light is made at once but stays hidden until the sequence reaches it, and goes only at
    /// the sequence's end. The caller supplies the movement as a function because the tween needs
    /// the new node.
    /// </summary>
    private Sequence flyLight(Vector2 from, Vector2 to, Func<Node, Tween> move)
    {
        var way = to - from;
        var light = new Node("light", mjScaleRoot) { WorldPosition = from, Rotation = Util.AngleOf(way), IsActive = false };
        light.Add(new Particles { Data = boomFlyPb });
        return new Sequence()
            .AppendCallback(() => light.IsActive = true)
            .Append(move(light))
            .AppendCallback(light.Destroy);
    }

    /// <summary>Points that rise.</summary>
    /// <param name="isShowDouble">Tells when every point counts twice.</param>
    public void addScoreText(int value, Vector2 position, bool isShowDouble)
    {
        // Pops up in 0.3 seconds, stands for 0.3, then rises by 90 while fading, about 0.83 in
        // all. The value isn't multiplied here: 100 points show as "100 x2".
        var text = scoreTextPb.Make<Text>(mjScaleRoot);
        text.Value = isShowDouble && isDoubleScore() ? $"{value} x2" : $"{value}";
        text.Node.WorldPosition = position;
        text.Node.Scale = Vector2.Zero;
        text.Play(new Sequence()
            .Append(text.Node.ScaleTo(0.6f, 0.1f))
            .Append(text.Node.ScaleTo(0.45f, 1 / 15f))
            .Append(text.Node.ScaleTo(0.515f, 1 / 15f))
            .Append(text.Node.ScaleTo(0.5f, 1 / 15f))
            .AppendInterval(0.3f)
            .Append(text.Node.MoveYTo(text.Node.Position.Y + 90, 7 / 30f))
            .Join(text.Node.FadeTo(0, 7 / 30f))
            .AppendCallback(text.Node.Destroy));
    }

    public void addScoreTextExt(int value, Node tile, bool isShowDouble) =>
        addScoreText(value, tile.WorldPosition + new Vector2(0, scoreOffYRate * tile.Size.Y * tile.WorldScale.Y), isShowDouble);

    /// <summary>The light of a rune flies from its pair to its slot; null when all slots of that rune are lit.</summary>
    public Sequence? playRuneAction(int id, Vector2 from)
    {
        var slot = lstRune.Find(rune => rune.id == id && !rune.IsUsed);
        if (slot is null)
            return null;
        // Marked now and not when the light lands, so that another pair of this rune meanwhile
        // gets the next slot.
        slot.IsUsed = true;
        var light = slot.goLight;
        // Read before the light is moved away: the flight needs its home within the slot, the
        // trail the same point on the screen.
        var (home, homeOnScreen) = (light.Position, light.WorldPosition);
        light.WorldPosition = from;
        light.Scale = new Vector2(2);
        // All parts end together at 0.7: the light grows from 2 to 4 in 0.56 seconds and shrinks
        // to 1 in the last 0.14.
        var flight = new Sequence()
            .Append(light.MoveTo(home, 0.7f).With(Ease.InCubic))
            .Insert(0, light.ScaleTo(4, 0.56f))
            .Insert(0.56f, light.ScaleTo(1, 0.14f))
            .Insert(0, addTrailing(from, homeOnScreen, 0.7f, Ease.InCubic));
        return new Sequence()
            .AppendCallback(slot.active)
            .Append(TweenHelper.DOElastic(light, 0.3f))
            .Append(flight)
            .AppendCallback(() =>
            {
                slot.flash();
                game.audioManager.PlayEffect("RuneLightUp");
            });
    }

    /// <summary>All runes are lit.</summary>
    public void playRuneActive(Action? cb = null)
    {
        game.audioManager.PlayEffect("sweep");
        playEffect(goRuneActive, mjScaleRoot.WorldPosition);
        // The callback comes as the second effect starts, and doesn't wait for its end.
        After(0.7f, () =>
        {
            playEffect(goRuneBuff, mjScaleRoot.WorldPosition);
            cb?.Invoke();
        });
    }
}

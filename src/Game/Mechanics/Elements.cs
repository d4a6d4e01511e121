using System.Numerics;

namespace LanternTiles;

/// <summary>An element: an ember that wants to get into a jar.</summary>
public class HomeSpriteUnit2D : BaseUnit2D
{
    public class FrameSet
    {
        public List<Picture> frames = [];
    }

    /// <summary>The ways in which it burns.</summary>
    public List<FrameSet> Flames = [];

    /// <summary>By its size.</summary>
    public List<Picture> tiles = [];
    public Image goShadow = null!, imgBG = null!;
    public FrameAnimation goAnim = null!;

    /// <summary>The light behind it when it flies.</summary>
    public Node goTail = null!;

    public override void init(Tile t)
    {
        base.init(t);
        imgBG.Picture = tiles[GameConfig.getColorAndValue(id).value - 1];
        goShadow.Picture = MahjongImage.getShadowSprite(t.pos.y > 0);
        var chosen = int.TryParse(t.param, out var index) && index >= 0 && index < Flames.Count ? index : Util.Random(0, Flames.Count);
        goAnim.Frames = Flames[chosen].frames;
        GameConfig.getMJWL(id, out var width, out var length);
        Node.Scale = UnitGenerator.DefaultScale * new Vector2(width, length);
    }

    /// <summary>Only the ember stays.</summary>
    public void PlayOpenAnim(float duration)
    {
        Play(imgBG.FadeTo(0, duration));
        Play(goShadow.FadeTo(0, duration));
    }
}

/// <summary>Elements fly to their jars, and jars that are full leave. Which element goes where is up to the model.</summary>
public sealed class Elements(GameScene2D board)
{
    private const float LeaveTime = 0.5f, SettleTime = 1 / 6f;

    /// <summary>An element drops into its jar from here above the middle.</summary>
    private static readonly Vector2 TargetOff = new Vector2(0, 160) * MahjongUnit2D.DEFAULT_SCALE;

    private static AudioManager Audio => Game.getInstance().audioManager;

    /// <summary>The level starts: jars on which nothing lies are open.</summary>
    public void BeginWithJars() =>
        GetNewOpens().ForEach(jar => jar.PlayOpenAnim(0, board.mjScaleRoot));

    // --- What the board lets go of

    /// <summary>Those that a jar can take now.</summary>
    public List<HomeSpriteUnit2D> GetReleased() => [.. board.mjHomeSprites.Values.Where(CanRelease)];

    public bool CanRelease(HomeSpriteUnit2D element) => board.layout.IsTileFree(board.layout.homeSpriteInfos[element.Pos].SelfTile);

    /// <summary>The jars that are full.</summary>
    public List<SpriteHomeUnit2D> GetReleasedJars() =>
        [.. board.mjSpriteHomes.Where(jar => board.layout.spriteHomeInfos[jar.Key].isFull).Select(jar => jar.Value)];

    /// <summary>The jars on which nothing lies any more.</summary>
    public List<SpriteHomeUnit2D> GetNewOpens() =>
        [.. board.mjSpriteHomes.Where(jar => !jar.Value.IsOpen && !board.layout.spriteHomeInfos[jar.Key].IsTileDep(board.layout.Tiles)).Select(jar => jar.Value)];

    // --- What is seen of it

    public void AddFlights(Sequence s, List<HomeSpriteUnit2D> elements)
    {
        s.AppendCallback(() => Audio.PlayEffect("element_flyout"));
        foreach (var element in elements)
            s.Join(Fly(element));
    }

    private Sequence Fly(HomeSpriteUnit2D element)
    {
        var node = element.Node;
        var jar = board.layoutInfo.allSpriteHomes[board.layout.homeSpriteInfos[element.Pos].TargetTile.pos];
        var (start, end) = (node.WorldPosition, jar.goContent.WorldPosition + TargetOff);
        var time = Math.Clamp(Vector2.Distance(start, end) / 600, 0.5f, 1);
        var cell = jar.RecieveSprite(LeaveTime + time + SettleTime);

        var flight = new Sequence().AppendCallback(() => element.PlayOpenAnim(LeaveTime)).AppendInterval(LeaveTime);
        board.AddAttachDisappearAnim(flight, element.Pos, 0.25f);
        return flight
            .AppendCallback(() =>
            {
                node.SetParent(board.getCurrentCanvas());
                element.goTail.IsActive = true;
            })
            .Append(node.MoveAlong(getHomeSpritePath(start, end), time, inWorld: true).With(Ease.Linear))
            .Join(new Sequence()
                .Append(node.ScaleTo(1, time / 2).With(Ease.Linear))
                .Append(node.ScaleTo(0.8f * MahjongUnit2D.DEFAULT_SCALE, time / 2).With(Ease.Linear)))
            .AppendCallback(() =>
            {
                element.goTail.IsActive = false;
                node.SetParent(jar.goContent);
                jar.UpdateCapacity();
                Audio.PlayEffect("element_flyin");
            })
            .Append(node.MoveTo(cell, SettleTime).With(Ease.Linear))
            .Join(node.ScaleTo(0.8f, SettleTime).With(Ease.Linear));
    }

    /// <summary>A high arc, but not over the goals.</summary>
    private Curve getHomeSpritePath(Vector2 start, Vector2 end)
    {
        var middle = (start + end) / 2 + new Vector2(0, Vector2.Distance(start, end) / 2);
        middle.Y = Math.Min(Math.Max(middle.Y, end.Y + 15), board.runeRoot.WorldPosition.Y);
        return Curve.Through(middle, end);
    }

    public void AddOpening(Sequence s, List<SpriteHomeUnit2D> jars) => s
        .AppendCallback(() =>
        {
            jars.ForEach(jar => jar.PlayOpenAnim(0.35f, board.mjScaleRoot));
            Audio.PlayEffect("cover_out");
        })
        .AppendInterval(0.35f);

    /// <summary>Each waits for its last element.</summary>
    /// <param name="sinceStart">Seconds that this element has been on its way by then.</param>
    public static void AddLeaving(Sequence s, List<SpriteHomeUnit2D> jars, float sinceStart) => s
        .AppendInterval(Math.Max(jars.Max(jar => jar.LongestFlight) - sinceStart, 0) + 0.3f)
        .AppendCallback(() => jars.ForEach(jar => jar.PlayDisappearAnim()))
        .AppendInterval(SpriteHomeUnit2D.DISAPPEAR_TIME);
}

public partial class GameScene2D
{
    private Elements elements => field ??= new(this);

    private List<HomeSpriteUnit2D> getReleaseHomeSprites() => elements.GetReleased();
    private void AddHomeSpriteAnim(Sequence s, List<HomeSpriteUnit2D> released) => elements.AddFlights(s, released);
    private List<SpriteHomeUnit2D> getReleaseSpriteHomes() => elements.GetReleasedJars();

    private void AddSpriteHomeAnim(Sequence s, List<SpriteHomeUnit2D> jars) => Elements.AddLeaving(s, jars, ElementWait + JarWait);
    private List<SpriteHomeUnit2D> getSpriteHomeNewOpens() => elements.GetNewOpens();
    private void AddSpriteHomeOpenAnim(Sequence s, List<SpriteHomeUnit2D> jars) => elements.AddOpening(s, jars);
}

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

/// <summary>The elements of a board fly to their jars. Which one goes where is up to the model.</summary>
public sealed class Elements(GameScene2D board) : UnitKind<HomeSpriteUnit2D>(board, GameConfig.COLOR.HOME_SPRITE)
{
    private const float SettleTime = 1 / 6f;

    /// <summary>An element drops into its jar from here above the middle.</summary>
    private static readonly Vector2 TargetOff = new Vector2(0, 160) * MahjongUnit2D.DEFAULT_SCALE;

    private static AudioManager Audio => Game.getInstance().audioManager;

    /// <summary>Those that a jar can take now.</summary>
    public override IEnumerable<HomeSpriteUnit2D> GetReleased() => Units.Where(CanLeave);

    public override bool CanLeave(BaseUnit2D element) => Board.layout.IsTileFree(Board.layout.homeSpriteInfos[element.Pos].SelfTile);

    // --- What is seen of it

    protected override void AddLeaving(Sequence s, List<HomeSpriteUnit2D> elements)
    {
        s.AppendCallback(() => Audio.PlayEffect("element_flyout"));
        foreach (var element in elements)
            s.Join(Fly(element));
    }

    private Sequence Fly(HomeSpriteUnit2D element)
    {
        var node = element.Node;
        var jar = Board.layoutInfo.allSpriteHomes[Board.layout.homeSpriteInfos[element.Pos].TargetTile.pos];
        var (start, end) = (node.WorldPosition, jar.goContent.WorldPosition + TargetOff);
        var time = Math.Clamp(Vector2.Distance(start, end) / 600, 0.5f, 1);
        var cell = jar.RecieveSprite(LeaveTime + time + SettleTime);

        var flight = new Sequence().AppendCallback(() => element.PlayOpenAnim(LeaveTime)).AppendInterval(LeaveTime);
        Board.AddAttachDisappearAnim(flight, element.Pos, 0.25f);
        return flight
            .AppendCallback(() =>
            {
                node.SetParent(Board.getCurrentCanvas());
                element.goTail.IsActive = true;
            })
            .Append(node.MoveAlong(getHomeSpritePath(start, end), time, inWorld: true).With(Ease.Linear))
            .Join(new Sequence()
                .Append(node.ScaleTo(1, time / 2).With(Ease.Linear))
                .Append(node.ScaleTo(0.8f * MahjongUnit2D.DEFAULT_SCALE, time / 2).With(Ease.Linear)))
            .AppendCallback(() =>
            {
                if (!element.Exists())
                    return; // another map has been laid on the board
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
        middle.Y = Math.Min(Math.Max(middle.Y, end.Y + 15), Board.runeRoot.WorldPosition.Y);
        return Curve.Through(middle, end);
    }
}

public partial class GameScene2D
{
    public IReadOnlyDictionary<Int3, HomeSpriteUnit2D> mjHomeSprites => layoutInfo.UnitsOf<HomeSpriteUnit2D>();
}

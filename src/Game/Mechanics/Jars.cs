using System.Numerics;

namespace LanternTiles;

/// <summary>A jar. Elements fly into it, and when it is full it leaves.</summary>
public class SpriteHomeUnit2D : BaseUnit2D
{
    public const float DISAPPEAR_TIME = 0.5f;

    /// <summary>An element stays so far from the glass.</summary>
    private const float SpriteRadius = 34.4f;

    public record Look
    {
        public Picture back = null!, front = null!, cap = null!;
    }

    /// <summary>By the size of the jar.</summary>
    public List<Look> Looks = [];
    public Image imgBack = null!, imgFront = null!, imgCap = null!;
    public Text txtCapacity = null!;
    public PuppetData pbLand = null!, pbFull = null!;

    /// <summary>The inside, cut into cells.</summary>
    public Node goContent = null!;

    private readonly HashSet<int> takenCells = [];
    private int displayCapacity;

    public int Capacity { get; private set; }

    /// <summary>Elements in the jar and on their way to it.</summary>
    public int UsedCapacity;

    /// <summary>The cap is going to come off, or has done so.</summary>
    public bool IsOpen;

    /// <summary>Seconds that the last elements need until they lie in the jar.</summary>
    public float LongestFlight { get; private set; }

    private int Rows => Math.Max((int)MathF.Sqrt(Capacity), 1);
    private int Columns => Rows * Rows < Capacity ? Rows + 1 : Rows;

    public override void init(Tile t)
    {
        base.init(t);
        Capacity = SpriteHomeDepInfo.ParseCapacity(t.param);
        var look = Looks[GameConfig.getColorAndValue(id).value - 1];
        (imgBack.Picture, imgFront.Picture, imgCap.Picture) = (look.back, look.front, look.cap);
        GameConfig.getMJWL(id, out var width, out var length);
        Node.Size = MahjongUnit2D.FaceSize * new Vector2(width, length);
        ShowCapacity();
    }

    private void ShowCapacity() => txtCapacity.Value = $"{displayCapacity}/{Capacity}";

    /// <summary>The cap flies off.</summary>
    /// <param name="duration">0: it was never on.</param>
    /// <param name="root">Over the tiles.</param>
    public void PlayOpenAnim(float duration, Node root)
    {
        IsOpen = true;
        var cap = imgCap.Node;
        if (duration <= 0)
        {
            cap.IsActive = false;
            return;
        }
        cap.SetParent(root);
        imgCap.Play(new Sequence()
            .Append(cap.MoveInWorldTo(cap.WorldPosition + new Vector2(23, 86), duration).With(Ease.OutQuart))
            .Join(cap.TurnTo(-15, duration).With(Ease.OutQuart))
            .Append(cap.FadeTo(0, 0.5f))
            .AppendCallback(cap.Destroy));
    }

    /// <summary>Reserves a place for an element that comes, and gives it.</summary>
    public Vector2 RecieveSprite(float flight)
    {
        LongestFlight = Math.Max(LongestFlight, flight);
        var (rows, columns) = (Rows, Columns);
        var count = rows * columns;
        var cell = Util.Random(0, count);
        for (var tries = 0; tries < count && takenCells.Contains(cell); tries++)
            cell = (cell + 1) % count;
        takenCells.Add(cell);
        return new Vector2(Place(cell % columns, columns, goContent.Size.X), Place(cell / columns, rows, goContent.Size.Y)) - goContent.Size / 2;
    }

    /// <summary>Somewhere in one of the parts of a length, but not at its ends.</summary>
    private static float Place(int part, int parts, float length)
    {
        var width = length / parts;
        var least = part == 0 ? Math.Min(SpriteRadius, width) : 0;
        var most = part == parts - 1 ? width - SpriteRadius : width;
        return width * part + float.Lerp(least, Math.Max(least, most), Util.DefaultRandom.NextSingle());
    }

    /// <summary>An element has arrived.</summary>
    public void UpdateCapacity()
    {
        displayCapacity = Math.Min(displayCapacity + 1, UsedCapacity);
        ShowCapacity();
        Flash(pbLand);
        Play(new Sequence()
            .Append(Node.ScaleTo(UnitGenerator.DefaultScale * new Vector2(1.08f, 0.9f), 0.07f))
            .Append(Node.ScaleTo(UnitGenerator.DefaultScale * new Vector2(0.95f, 1.06f), 0.09f))
            .Append(Node.ScaleTo(UnitGenerator.DefaultScale, 0.12f)));
    }

    public void PlayDisappearAnim()
    {
        Flash(pbFull);
        Tweens.Kill(Node.PlaceTarget());
        Play(Node.ScaleTo(0, DISAPPEAR_TIME).With(Ease.InBack)).OnCompleted(() => Node.IsActive = false);
    }

    private void Flash(PuppetData data)
    {
        var flash = new Node("flash", Node.Parent) { Position = Node.Position, Scale = UnitGenerator.DefaultScale }.Add(new Particles { Data = data });
        flash.Node.Destroy(flash.Length);
    }
}

/// <summary>The jars of a board. They open when nothing lies on them, and leave when they are full.</summary>
public sealed class Jars(GameScene2D board) : UnitKind<SpriteHomeUnit2D>(board, GameConfig.COLOR.SPRITE_HOME)
{
    private const float OpenTime = 0.35f;

    protected override float LeaveDelay => 0.5f;

    /// <summary>Those on which nothing lies are open from the start.</summary>
    public override void Begin() => GetNewOpens().ForEach(jar => jar.PlayOpenAnim(0, Board.mjScaleRoot));

    /// <summary>The full ones.</summary>
    public override IEnumerable<SpriteHomeUnit2D> GetReleased() => Units.Where(jar => Board.layout.spriteHomeInfos[jar.Pos].isFull);

    public override void AddFollowing(DisposeMjResultNew cascade, OnceResult parent)
    {
        base.AddFollowing(cascade, parent);
        cascade.Follow(parent, EOnceResultType.BottleOpen, GetNewOpens(), 0, 0.3f, AddOpening);
    }

    /// <summary>Those on which nothing lies any more.</summary>
    private List<SpriteHomeUnit2D> GetNewOpens() =>
        [.. Units.Where(jar => !jar.IsOpen && !Board.layout.spriteHomeInfos[jar.Pos].IsTileDep(Board.layout.Tiles))];

    private void AddOpening(Sequence s, List<SpriteHomeUnit2D> jars) => s
        .AppendCallback(() =>
        {
            jars.ForEach(jar => jar.PlayOpenAnim(OpenTime, Board.mjScaleRoot));
            Game.getInstance().audioManager.PlayEffect("cover_out");
        })
        .AppendInterval(OpenTime);

    /// <summary>Each waits for its last element, which has been on its way since the jar was full.</summary>
    protected override void AddLeaving(Sequence s, List<SpriteHomeUnit2D> jars) => s
        .AppendInterval(Math.Max(jars.Max(jar => jar.LongestFlight) - LeaveTime - LeaveDelay, 0) + 0.3f)
        .AppendCallback(() => jars.ForEach(jar => jar.PlayDisappearAnim()))
        .AppendInterval(SpriteHomeUnit2D.DISAPPEAR_TIME);
}

public partial class GameScene2D
{
    public IReadOnlyDictionary<Int3, SpriteHomeUnit2D> mjSpriteHomes => layoutInfo.UnitsOf<SpriteHomeUnit2D>();
}

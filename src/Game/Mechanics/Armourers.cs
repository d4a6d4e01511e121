using System.Numerics;
using SkiaSharp;

namespace LanternTiles;

/// <summary>Puts armour on a tile.</summary>
public class ArmourerUnit2D : AimingUnit2D
{
    protected override string SoundName => "armourer";

    public float GetFreeProbability() => Kind.FreePro;
}

/// <summary>The mark on a tile that an armourer aims at. With each turn two sparks fly to it from his hammer, ever quicker.</summary>
public class ArmourerAim : UnitAttachment
{
    private const int LoopTimes = 2;

    /// <summary>Height of a spark's way above the straight line, as a part of its length, and at least above the target.</summary>
    private const float PathUpRate = 0.5f, PathUpMinDelta = 15;

    /// <summary>How it looks from a number of turns on.</summary>
    public class UnitConfig
    {
        public int turn;
        public float movTime = 0.7f, waitTime = 0.5f;
        public SKColor color = SKColors.White;
    }

    /// <summary>In the order of their turns.</summary>
    public List<UnitConfig> UnitConfigs = [];
    public Text txtCountDown = null!;
    public Image imgDec = null!;
    public Node goSrc = null!;
    public PuppetData pbAimTrailing = null!;

    private UnitConfig config = new();
    private Tween? fadeAnim;
    private Particles? spark;

    public override void UpdateCountDown(int turns)
    {
        txtCountDown.Value = $"{turns}";
        config = UnitConfigs.FindLast(unit => unit.turn <= turns) ?? UnitConfigs[0];
        imgDec.Colour = config.color;
        Restart();
    }

    public override void Restart()
    {
        EndShots();
        fadeAnim = Play(new Sequence().AppendCallback(Shoot).AppendInterval(config.movTime + config.waitTime).Repeat(LoopTimes));
    }

    protected override void Disabled() => EndShots();

    protected override void Destroyed()
    {
        if (spark.Exists())
            spark.Node.Destroy();
    }

    private void EndShots()
    {
        fadeAnim?.Kill();
        if (spark.Exists())
            spark.Node.IsActive = false;
    }

    /// <summary>One spark serves all shots.</summary>
    private void Shoot()
    {
        if (!goSrc.Exists() || Node.Parent?.Parent is not { } layer)
            return;
        if (!spark.Exists())
            spark = new Node("spark", layer).Add(new Particles { Data = pbAimTrailing });
        var (from, to) = (layer.ToLocal(goSrc.WorldPosition), layer.ToLocal(Node.WorldPosition));
        var middle = (from + to) / 2 + new Vector2(0, PathUpRate * (to - from).Length());
        middle.Y = Math.Max(middle.Y, to.Y + PathUpMinDelta);
        spark.Node.ToFront();
        spark.Node.Position = from;
        spark.Node.IsActive = true;
        spark.Play(new Sequence()
            .Append(spark.Node.MoveAlong(Curve.Through(middle, to), config.movTime).With(Ease.Linear))
            .AppendCallback(() => spark.Node.IsActive = false));
    }
}

/// <summary>The armourers of a board.</summary>
public class Armourers(GameScene2D board) : AimingUnits(board, GameConfig.COLOR.ARMOURER)
{
    protected override int SCORE_BREAK => 50;

    protected override bool IsLegalTarget(MahjongUnit2D mj) =>
        base.IsLegalTarget(mj) && !Board.mjArmours.ContainsKey(mj.Pos) && !Board.mjIcings.ContainsKey(mj.Pos);

    /// <summary>Each takes a blocked tile, or a free one as often as its kind does.</summary>
    protected override List<AimingUnit2D> Aim(List<AimingUnit2D> prepared, List<MahjongUnit2D> candidates)
    {
        var aiming = new List<AimingUnit2D>();
        CollectHelper.Shuffle(candidates);
        candidates = [.. candidates.OrderBy(mj => !mj.isFixed()).Where(mj => !IsAimed(mj))];
        foreach (var armourer in prepared.Cast<ArmourerUnit2D>())
        {
            if (candidates.Count == 0)
                break;
            var index = Util.DefaultRandom.NextSingle() < armourer.GetFreeProbability() ? candidates.Count - 1 : 0;
            Take(armourer, candidates[index]);
            candidates.RemoveAt(index);
            aiming.Add(armourer);
        }
        return aiming;
    }

    /// <summary>The armour is open first and closes with the next turn. It is seen when the blow lands.</summary>
    protected override void Apply(MahjongUnit2D[] tiles)
    {
        var step = Board.layout.ProgressStep;
        var id = (int)(MahjongLayout.IsArmourOpen((int)GameConfig.ARMOUR.ArmourOpen, step) ? GameConfig.ARMOUR.ArmourOpen : GameConfig.ARMOUR.ArmourClose);
        foreach (var mj in tiles)
        {
            var tile = new Tile(mj.Pos, id);
            if (Board.addArmour(tile, step) is not { } armour)
                continue;
            armour.Node.IsActive = false;
            Board.layout.AddArmour(tile);
            Board.layoutInfo.generateTileInfo.AddTile(tile, (int)GameConfig.COLOR.ARMOUR);
        }
    }

    protected override void ShowStrikes(Sequence? sequence, List<Strike> strikes)
    {
        var show = sequence ?? new Sequence();
        show.AppendCallback(() => strikes.ForEach(strike => strike.unit.PlaySwap())).AppendInterval(0.5f).AppendCallback(() =>
        {
            foreach (var mj in strikes.SelectMany(strike => strike.tiles))
            {
                if (Board.mjArmours.GetValueOrDefault(mj.Pos) is not { } armour || !armour.Exists())
                    continue;
                armour.UpdateState(Board.layout.ProgressStep);
                armour.Node.IsActive = true;
                Board.playArmourerSkillEffect(armour.Node);
            }
        });
        if (sequence is null)
            Board.Play(show);
    }
}

public partial class GameScene2D
{
    public PuppetData armourerSkillPb = null!;

    public IReadOnlyDictionary<Int3, ArmourerUnit2D> mjArmourers => layoutInfo.UnitsOf<ArmourerUnit2D>();

    /// <summary>Plates clash on a tile.</summary>
    public void playArmourerSkillEffect(Node armour) => playEffect(armourerSkillPb, armour.WorldPosition);
}

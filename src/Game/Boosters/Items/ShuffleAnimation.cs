using System.Numerics;

namespace LanternTiles;

/// <summary>How the tiles travel while they are shuffled. Times are seconds, angles degrees.</summary>
public sealed class ShuffleAnimation(GameScene2D board)
{
    private const int shuffleSampleNum = 10;

    // Testers can try out other values
    private float shufflePreTime = 0.5f;
    private float shufflePreMinRadius = 300, shufflePreMaxRadius = 450;
    private float shufflePreMinAngle = 5, shufflePreMaxAngle = 15, shufflePreExplosionAngle = 15;
    private float shuffleLoopTime = 5, shuffleLoopMinTime = 0.5f;
    private float shuffleFinishRecoverAngle = 10;

    private Tween? animShuffleLoop;

    /// <summary>How long the tiles take to their new places.</summary>
    public float shuffleFinishTime { get; private set; } = 1;

    /// <summary>Lets testers try out other values.</summary>
    public void AddTo(DynamicInspector panel)
    {
        panel.AddFloat(nameof(shufflePreTime), () => shufflePreTime, value => shufflePreTime = value, 2);
        panel.AddFloat(nameof(shufflePreMinRadius), () => shufflePreMinRadius, value => shufflePreMinRadius = value, 500);
        panel.AddFloat(nameof(shufflePreMaxRadius), () => shufflePreMaxRadius, value => shufflePreMaxRadius = value, 500);
        panel.AddFloat(nameof(shufflePreMinAngle), () => shufflePreMinAngle, value => shufflePreMinAngle = value, 360);
        panel.AddFloat(nameof(shufflePreMaxAngle), () => shufflePreMaxAngle, value => shufflePreMaxAngle = value, 360);
        panel.AddFloat(nameof(shufflePreExplosionAngle), () => shufflePreExplosionAngle, value => shufflePreExplosionAngle = value, 50);
        panel.AddFloat(nameof(shuffleLoopTime), () => shuffleLoopTime, value => shuffleLoopTime = value, 10);
        panel.AddFloat(nameof(shuffleLoopMinTime), () => shuffleLoopMinTime, value => shuffleLoopMinTime = value);
        panel.AddFloat(nameof(shuffleFinishRecoverAngle), () => shuffleFinishRecoverAngle, value => shuffleFinishRecoverAngle = value, 50);
        panel.AddFloat(nameof(shuffleFinishTime), () => shuffleFinishTime, value => shuffleFinishTime = value, 2);
    }

    /// <summary>All that travels; sprites and goblins stay.</summary>
    private IEnumerable<BaseUnit2D> ShuffledUnits => [.. board.mjList, .. board.layoutInfo.BigUnits];

    // --- Circling about the middle

    /// <summary>Throws the tiles outwards, where they circle. Gives the time until they may come back.</summary>
    /// <param name="middle">Of the screen, for the layer of the tiles: what is left may lie at its edge.</param>
    public float whirlUp(Vector2 middle)
    {
        var centre = board.calMjBound().Centre;
        Util.LogF("shuffle: center: {0}", centre);
        var scale = board.mjScaleRoot.Scale.X;
        foreach (var unit in ShuffledUnits)
        {
            var angle = Util.AngleOf(unit.Node.Position - centre) - Between(shufflePreMinAngle, shufflePreMaxAngle);
            var target = middle + Between(shufflePreMinRadius, shufflePreMaxRadius) / scale * Direction(angle);
            var path = Util.CreateShootPath(unit.Node.Position, target, shufflePreExplosionAngle);
            board.Play(unit.Node.MoveAlong(path, shufflePreTime).With(Ease.OutQuad));
        }
        animShuffleLoop = board.After(shufflePreTime, () => animShuffleLoop = board.Play(Circle(middle)));
        return shufflePreTime + shuffleLoopMinTime;
    }

    private Tween Circle(Vector2 centre)
    {
        var circling = new Sequence();
        foreach (var unit in ShuffledUnits)
        {
            var offset = unit.Node.Position - centre;
            var start = Util.AngleOf(offset);
            var round = Enumerable.Range(1, shuffleSampleNum)
                .Select(i => centre + offset.Length() * Direction(start - i * 360f / shuffleSampleNum)).ToArray();
            circling.Insert(0, unit.Node.MoveAlong(Curve.Through(round), Math.Max(shuffleLoopTime, 0.1f)).With(Ease.Linear));
        }
        return circling.Repeat(Tween.Forever);
    }

    /// <summary>Each tile flies to its new place. Gives the time that takes.</summary>
    public float flyBack()
    {
        animShuffleLoop?.Kill();
        foreach (var unit in ShuffledUnits)
        {
            var target = MahjongUnit2D.getPos(unit.Pos);
            var path = Util.CreateShootPath(unit.Node.Position, target, shuffleFinishRecoverAngle);
            board.Play(unit.Node.MoveAlong(path, shuffleFinishTime).With(Ease.InOutSine));
        }
        return shuffleFinishTime;
    }

    private static int Between(float least, float most) => Util.Random((int)least, (int)Math.Max(least, most) + 1);

    private static Vector2 Direction(float angle)
    {
        var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
        return new Vector2(cos, sin);
    }

    // --- Up and away

    /// <summary>The tiles leave upwards, the lowest layer first. Gives the time until they may fall in again.</summary>
    public float liftOff()
    {
        var length = 0f;
        foreach (var unit in ShuffledUnits)
        {
            var delay = GameScene2D.getRandomDelay() + GameScene2D.yStageTimeInterval * unit.Pos.y;
            board.Play(new Sequence().AppendInterval(delay)
                .Append(unit.Node.MoveYTo(unit.Node.Position.Y + GameScene2D.mjStageOffsetY, GameScene2D.stageMoveTime).With(Ease.OutBack)));
            length = Math.Max(length, delay + GameScene2D.stageMoveTime);
        }
        return length + GameScene2D.stageMoveTime + 1;
    }

    public float fallIn()
    {
        var falls = board.getStageActionAnim(out var length, default, new Vector2(0, -GameScene2D.mjStageOffsetY), isStart: false);
        falls.ForEach(fall => board.Play(fall));
        return length;
    }
}

public partial class GameScene2D
{
    public ShuffleAnimation shuffleAnimation => field ??= new(this);
}

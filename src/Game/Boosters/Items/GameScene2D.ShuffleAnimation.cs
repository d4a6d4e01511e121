using System.Numerics;

namespace LanternTiles;

// How the tiles travel while they are shuffled. Times are seconds, angles degrees.
public partial class GameScene2D
{
    private const int shuffleSampleNum = 10;

    // Testers try out others
    private float shufflePreTime = 0.5f;
    private float shufflePreMinRadius = 300, shufflePreMaxRadius = 450;
    private float shufflePreMinAngle = 5, shufflePreMaxAngle = 15, shufflePreExplosionAngle = 15;
    private float shuffleLoopTime = 5, shuffleLoopMinTime = 0.5f;
    private float shuffleFinishTime = 1, shuffleFinishRecoverAngle = 10;

    private Tween? animShuffleLoop;

    /// <summary>All that travels; sprites and goblins stay.</summary>
    private IEnumerable<BaseUnit2D> ShuffledUnits => [.. mjList, .. layoutInfo.BigUnits];

    // --- Circling about the middle

    /// <summary>Throws the tiles outwards, where they circle. Gives the time until they may come back.</summary>
    private float whirlUp()
    {
        var centre = calMjBound().Centre;
        Util.LogF("shuffle: center: {0}", centre);
        var middle = mjLayer.ToLocal(mjScaleRoot.ToWorld(centerVec2)); // of the screen: what is left may lie at its edge
        var scale = mjScaleRoot.Scale.X;
        foreach (var unit in ShuffledUnits)
        {
            var angle = AngleOf(unit.Node.Position - centre) - Between(shufflePreMinAngle, shufflePreMaxAngle);
            var target = middle + Between(shufflePreMinRadius, shufflePreMaxRadius) / scale * Direction(angle);
            var path = Util.CreateShootPath(unit.Node.Position, target, shufflePreExplosionAngle);
            Play(unit.Node.MoveAlong(path, shufflePreTime).With(Ease.OutQuad));
        }
        animShuffleLoop = After(shufflePreTime, () => animShuffleLoop = Play(Circle(middle)));
        return shufflePreTime + shuffleLoopMinTime;
    }

    private Tween Circle(Vector2 centre)
    {
        var circling = new Sequence();
        foreach (var unit in ShuffledUnits)
        {
            var offset = unit.Node.Position - centre;
            var start = AngleOf(offset);
            var round = Enumerable.Range(1, shuffleSampleNum)
                .Select(i => centre + offset.Length() * Direction(start - i * 360f / shuffleSampleNum)).ToArray();
            circling.Insert(0, unit.Node.MoveAlong(Curve.Through(round), Math.Max(shuffleLoopTime, 0.1f)).With(Ease.Linear));
        }
        return circling.Repeat(Tween.Forever);
    }

    /// <summary>Each tile flies to its new place. Gives the time that takes.</summary>
    private float flyBack()
    {
        animShuffleLoop?.Kill();
        foreach (var unit in ShuffledUnits)
        {
            var target = MahjongUnit2D.getPos(unit.Pos);
            var path = Util.CreateShootPath(unit.Node.Position, target, shuffleFinishRecoverAngle);
            Play(unit.Node.MoveAlong(path, shuffleFinishTime).With(Ease.InOutSine));
        }
        return shuffleFinishTime;
    }

    private static int Between(float least, float most) => Util.Random((int)least, (int)Math.Max(least, most) + 1);

    private static float AngleOf(Vector2 way) => MathF.Atan2(way.Y, way.X) * 180 / MathF.PI;

    private static Vector2 Direction(float angle)
    {
        var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
        return new Vector2(cos, sin);
    }

    // --- Up and away

    /// <summary>The tiles leave upwards, the lowest layer first. Gives the time until they may fall in again.</summary>
    private float liftOff()
    {
        var length = 0f;
        foreach (var unit in ShuffledUnits)
        {
            var delay = getRandomDelay() + yStageTimeInterval * unit.Pos.y;
            Play(new Sequence().AppendInterval(delay)
                .Append(unit.Node.MoveYTo(unit.Node.Position.Y + mjStageOffsetY, stageMoveTime).With(Ease.OutBack)));
            length = Math.Max(length, delay + stageMoveTime);
        }
        return length + stageMoveTime + 1;
    }

    private float fallIn()
    {
        var falls = getStageActionAnim(out var length, default, new Vector2(0, -mjStageOffsetY), isStart: false);
        falls.ForEach(fall => Play(fall));
        return length;
    }
}

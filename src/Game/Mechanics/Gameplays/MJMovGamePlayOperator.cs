using MoveParam = LanternTiles.GameScene2D.MoveParam;

namespace LanternTiles;

/// <summary>Moves tiles from the top of the board down onto lower ones, or onto the ground beside them.</summary>
public sealed class MJMovGamePlayOperator(Gameplay gameplay, StringParser param) : BaseGamePlayOperator(gameplay)
{
    /// <summary>The steps of the search for a place on the ground.</summary>
    private static readonly Int3[] s_searchOrders = [new(0, 0, -1), new(1, 0, 0), new(0, 0, 1), new(-1, 0, 0)];

    /// <summary>A tile falls at least so many layers to land on another one.</summary>
    private readonly int m_minLayerDiff = param.GetInt(0, 2);

    /// <summary>For each unit.</summary>
    private readonly int m_movMJNum = param.GetInt(1, 1);

    public override void Operate()
    {
        if (!Gameplay.IsAimed)
            return;
        var tiles = Board.getSurfaceMjExcept(Board.mjRockList).FindAll(mj => !Board.mjIcings.ContainsKey(mj.Pos) && !Board.isAimed(mj.Pos));
        if (tiles.Count < m_movMJNum)
            return;
        tiles = [.. tiles.OrderBy(mj => mj.Pos.y).ThenBy(mj => mj.isFixed())];
        var all = new MoveParam();
        foreach (var unit in Gameplay.Units.Where(unit => unit.IsAimed))
        {
            var own = new List<MoveParam.MoveUnitInfo>();
            while (Gameplay.IsUnitActivie(unit) && own.Count < m_movMJNum && tiles.Count > 1 && TakeMove(tiles, [.. all.Units, .. own]) is { } move)
                own.Add(move);
            unit.IsAimed = own.Count > 0 && own.Count == m_movMJNum;
            unit.effectPoss = unit.IsAimed ? own.ConvertAll(move => move.from) : [];
            if (unit.IsAimed)
                all.Units.AddRange(own);
        }
        Board.handleMoveMJ(all);
    }

    /// <summary>Takes the highest tile, and the lowest free one for it to land on. Null when it has no place to go to.</summary>
    private MoveParam.MoveUnitInfo? TakeMove(List<MahjongUnit2D> lowToHigh, List<MoveParam.MoveUnitInfo> others)
    {
        var mj = lowToHigh[^1];
        lowToHigh.RemoveAt(lowToHigh.Count - 1);
        while (lowToHigh is [var lowest, ..])
        {
            lowToHigh.RemoveAt(0);
            if (mj.Pos.y - lowest.Pos.y < m_minLayerDiff)
                break;
            if (!lowest.isFixed())
                return new(mj, mj.Pos, lowest.Pos + new Int3(0, 1, 0));
        }
        Tile[] taken = [.. others.Select(move => new Tile(move.to, move.mj.id)), .. Board.mjSpriteList.Select(sprite => new Tile(sprite.Pos with { y = 0 }, sprite.id))];
        return FindGround(mj, taken) is { } ground ? new(mj, mj.Pos, ground) : null;
    }

    /// <summary>The nearest place on the ground that keeps apart from everything, as far as the screen reaches.</summary>
    /// <param name="taken">What the model doesn't know there.</param>
    private Int3? FindGround(MahjongUnit2D mj, Tile[] taken)
    {
        var start = mj.Pos with { y = 0 };
        var seen = new HashSet<Int3> { start };
        var next = new Queue<Int3>([start]);
        while (next.TryDequeue(out var pos))
        {
            if (IsFree(new Tile(pos, mj.id), mj, taken))
                return pos;
            foreach (var neighbour in s_searchOrders.Select(step => pos + step).Where(place => IsOnMap(place) && seen.Add(place)))
                next.Enqueue(neighbour);
        }
        return null;
    }

    private static bool IsOnMap(Int3 pos) =>
        pos is { x: > 0 and < MahjongUnit2D.MAP_WIDTH, z: > 0 and < MahjongUnit2D.MAP_LENGTH };

    private bool IsFree(Tile place, MahjongUnit2D mj, Tile[] taken) =>
        Board.calcRealbodyMinDis(place, mj.Pos) >= 1
        && !Board.layout.IsTileConflict(place with { pos = place.pos + new Int3(0, 1, 0) }, mj.Pos)
        && Array.TrueForAll(taken, other => IsApart(place, other));

    private static bool IsApart(Tile a, Tile b)
    {
        GameConfig.getMJWL(a.value, out var aWidth, out var aLength);
        GameConfig.getMJWL(b.value, out var bWidth, out var bLength);
        var gap = MahjongLayoutTools.CalcTileDistance(a.pos, aWidth, aLength, b.pos, bWidth, bLength);
        return gap.y != 0 || gap.x >= 1 || gap.z >= 1;
    }
}

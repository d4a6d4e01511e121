namespace LanternTiles;

// Goblins sit on tiles and hold nothing. When the game plays by itself, the model follows them.
public partial class MahjongLayout
{
    private const int BesideTile = 2, UnderTile = 1;

    /// <summary>Those that are not caught yet, by place.</summary>
    private Dictionary<Int3, int> goblins;

    /// <summary>To where a goblin jumps when his tile goes: beside it, or else, if he is big, down onto what lay under it.</summary>
    /// <param name="tile">The one that goes.</param>
    /// <param name="free">What nobody sits on.</param>
    public static List<T> FindGoblinSeats<T>(int goblin, Tile tile, IReadOnlyCollection<T> free, Func<T, Int3> placeOf)
    {
        if (goblin == (int)GameConfig.GOBLIN.GoblinSmall || GameConfig.isRock(tile.value))
            return [];
        var seats = Find(tile.pos.y, BesideTile);
        return seats.Count == 0 && goblin == (int)GameConfig.GOBLIN.GoblinBig ? Find(tile.pos.y - 1, UnderTile) : seats;

        List<T> Find(int layer, int reach) =>
            [.. free.Where(seat => placeOf(seat) is var pos && pos.y == layer && Math.Abs(pos.x - tile.pos.x) <= reach && Math.Abs(pos.z - tile.pos.z) <= reach)];
    }

    /// <summary>Each tile has room for one.</summary>
    private Dictionary<Int3, int> SeatGoblins() =>
        data.units.Where(unit => GameConfig.isGoblin(unit.v)).DistinctBy(unit => unit.pos).ToDictionary(unit => unit.pos, unit => unit.v);

    private void MoveGoblins(IEnumerable<Tile> removed)
    {
        foreach (var tile in removed)
        {
            if (!goblins.Remove(tile.pos, out var goblin))
                continue;
            Tile[] free = [.. tiles.Values.Where(seat => !goblins.ContainsKey(seat.pos) && !GameConfig.isGroup(seat.value) && !GameConfig.isGroupUnit(seat.value))];
            if (FindGoblinSeats(goblin, tile, free, seat => seat.pos) is { Count: > 0 } seats)
                goblins[seats[DefaultRandom.Next(seats.Count)].pos] = goblin;
        }
    }
}

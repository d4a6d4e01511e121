using System.Numerics;

namespace LanternTiles;

// Units come, leave, change their faces and their places. Unless a method says otherwise, it also changes the board's model, a
// MahjongLayout.
public sealed partial class LayoutInfo
{
    /// <summary>Files a unit that was made. What rides others: <see cref="Attach"/>.</summary>
    public void Add(BaseUnit2D unit)
    {
        switch (unit)
        {
            case MahjongUnit2D mj:
                tiles.Add(mj);
                addMJ(mj);
                break;
            case SpriteUnit2D sprite:
                sprites.Add(sprite);
                break;
            case GoblinUnit2D goblin:
                goblins.Add(goblin);
                break;
            default:
                bigUnits[unit.Pos] = unit;
                if (unit is SpriteHomeUnit2D jar)
                    jars[unit.Pos] = jar;
                break;
        }
    }

    /// <summary>Takes a unit off the lists. False when it had left them before.</summary>
    public bool TakeOff(BaseUnit2D unit)
    {
        switch (unit)
        {
            case MahjongUnit2D mj:
                takeOffClass(mj);
                layers.GetValueOrDefault(mj.Pos.y)?.Remove(mj);
                return tiles.Remove(mj);
            case SpriteUnit2D sprite:
                return sprites.Remove(sprite);
            case GoblinUnit2D goblin:
                return goblins.Remove(goblin);
            default:
                return bigUnits.Remove(unit.Pos);
        }
    }

    /// <summary>Clears the place of a unit for the model, and gives the places that touched it.</summary>
    public List<Int3> Vacate(BaseUnit2D unit)
    {
        var neighbours = new List<Int3>();
        if (bubbles.GetValueOrDefault(unit.Pos) is { } bubble && bubble != unit)
            return neighbours; // it stands where a tile was taken from under others
        layout!.DisposeTileAt(neighbours, unit.Pos);
        return neighbours;
    }

    // --- The faces of tiles

    /// <summary>Files a tile by its class.</summary>
    public void addMJ(MahjongUnit2D mj)
    {
        switch (GameConfig.getColor(mj.id))
        {
            case GameConfig.COLOR.ITEM:
                itemTiles.Add(mj);
                break;
            case GameConfig.COLOR.BUBBLE:
                bubbles[mj.Pos] = mj;
                break;
            case GameConfig.COLOR.RUNE:
                runes.Add(mj);
                commonTiles.Add(mj);
                break;
            case GameConfig.COLOR.ROCK:
                rocks.Add(mj);
                commonTiles.Add(mj);
                break;
            default:
                commonTiles.Add(mj);
                break;
        }
    }

    private void takeOffClass(MahjongUnit2D mj)
    {
        commonTiles.Remove(mj);
        itemTiles.Remove(mj);
        runes.Remove(mj);
        rocks.Remove(mj);
        if (bubbles.GetValueOrDefault(mj.Pos) == mj)
            bubbles.Remove(mj.Pos);
    }

    /// <summary>Gives a tile another face, which its picture may show later.</summary>
    /// <param name="ignoreSprite">Keeps the picture of the old face for now.</param>
    public void SetMJID(MahjongUnit2D mj, int id, bool ignoreSprite)
    {
        var isFiledAnew = GameConfig.getColor(mj.id) != GameConfig.getColor(id) && (hasOwnList(mj.id) || hasOwnList(id));
        if (isFiledAnew)
            takeOffClass(mj);
        mj.setId(id, ignoreSprite);
        layout!.UpdateMJTile(mj.Pos, id);
        if (isFiledAnew)
            addMJ(mj);

        static bool hasOwnList(int id) =>
            GameConfig.getColor(id) is GameConfig.COLOR.ITEM or GameConfig.COLOR.BUBBLE or GameConfig.COLOR.RUNE or GameConfig.COLOR.ROCK;
    }

    // --- The places of tiles. The model knows them already; Settle of the board follows.

    /// <summary>Jars, elements and other things that stand beside the tiles keep their places.</summary>
    public static bool isMovedByShuffle(Tile tile) =>
        GameConfig.isBubble(tile.value) || !GameConfig.isGroupUnit(tile.value) && !GameConfig.isGroup(tile.value);

    /// <summary>Gives the tiles of the board new faces and places, in their order.</summary>
    public void updateMJTile(IEnumerable<Tile> newTiles, bool updatePos, Vector2 offset = default)
    {
        clearMJ();
        foreach (var (mj, tile) in tiles.Zip(newTiles.Where(isMovedByShuffle)))
            update(mj, tile, updatePos, offset);
    }

    /// <summary>Gives the tiles of the board new places; each keeps its face.</summary>
    public void updateFixedMJTile(IEnumerable<Tile> newTiles, bool updatePos)
    {
        clearMJ();
        var next = 0;
        foreach (var tile in newTiles.Where(isMovedByShuffle))
        {
            var found = tiles.FindIndex(next, mj => mj.id == tile.value);
            if (found < 0)
                Util.LogF(LogLevel.Error, "updateFixedMJTile: unexist: {0}", tile.value);
            else
                CollectHelper.Swap(tiles, next, found);
            update(tiles[next++], tile, updatePos, default);
        }
    }

    public void clearMJ()
    {
        commonTiles.Clear();
        runes.Clear();
        itemTiles.Clear();
        rocks.Clear();
        bubbles.Clear();
    }

    private void update(MahjongUnit2D mj, Tile tile, bool updatePos, Vector2 offset)
    {
        mj.init(tile.pos, tile.value, updatePos, offset);
        mj.setFlopBackForver(tile.flopBackForver, skipFlop: false);
        addMJ(mj);
    }

    // --- What follows from the places

    /// <summary>Finds out anew what stands at each position.</summary>
    /// <param name="skipClear">Also keeps what has left.</param>
    public void updateRealBody(bool skipClear)
    {
        if (!skipClear)
            bodies.Clear();
        addRealBody(tiles);
        addRealBody(BigUnits);
    }

    public void addRealBody(IEnumerable<BaseUnit2D> units)
    {
        foreach (var unit in units)
            bodies[unit.Pos] = unit;
    }

    public void updateLayerInfo()
    {
        layers.Clear();
        foreach (var mj in tiles)
        {
            if (!layers.TryGetValue(mj.Pos.y, out var layer))
                layers[mj.Pos.y] = layer = [];
            layer.Add(mj);
        }
    }

    /// <summary>Tells all tiles anew which ones touch them.</summary>
    public void LinkTiles()
    {
        tiles.ForEach(mj => mj.resetInclusionDeps());
        for (var i = 0; i < tiles.Count; i++)
            dealMJInclusionDep(tiles[i], false, i + 1, -1);
    }

    /// <summary>Tells a tile and those of the list that touch it of each other.</summary>
    /// <param name="skipReverse">The others learn of it, not it of them.</param>
    /// <param name="count">How many of the list, from index on; all when negative.</param>
    public void dealMJInclusionDep(MahjongUnit2D target, bool skipReverse, int index, int count)
    {
        var end = count < 0 ? tiles.Count : Math.Min(index + count, tiles.Count);
        for (var i = index; i < end; i++)
        {
            var dir = isOriginMJInclusionByTarget(tiles[i], target);
            if (dir == 0)
                continue;
            tiles[i].addInclusionDep(target, dir);
            if (!skipReverse)
                target.addInclusionDep(tiles[i], MahjongLayoutTools.GetReverseDir(dir));
        }
    }

    /// <summary>Where target touches origin, or 0. Here UP is towards smaller z.</summary>
    public static MahjongLayout.DIR isOriginMJInclusionByTarget(MahjongUnit2D origin, MahjongUnit2D target)
    {
        var way = target.Pos - origin.Pos;
        var isOverlappingX = Math.Abs(way.x) <= 1;
        var isOverlappingZ = Math.Abs(way.z) <= 1;
        return way switch
        {
            { y: 0, x: -2 } when isOverlappingZ => MahjongLayout.DIR.LEFT,
            { y: 0, x: 2 } when isOverlappingZ => MahjongLayout.DIR.RIGHT,
            { y: 0, z: -2 } when isOverlappingX => MahjongLayout.DIR.UP,
            { y: 0, z: 2 } when isOverlappingX => MahjongLayout.DIR.DOWN,
            { y: 1 } when isOverlappingX && isOverlappingZ => MahjongLayout.DIR.TOP,
            { y: -1 } when isOverlappingX && isOverlappingZ => MahjongLayout.DIR.BOTTOM,
            _ => 0,
        };
    }
}

using static LanternTiles.GameConfig;

namespace LanternTiles;

// Lets the game play a layout by itself.
public partial class MahjongLayout
{
    /// <summary>
    /// Removes free units and pairs until nothing goes any more. The removals can be recorded.
    /// Tells whether the level's goals were met.
    /// </summary>
    public static bool simulationDisposeTilesProcess(
        MahjongLayout layout, IReadOnlyList<Tile> sprites, List<List<Tile>>? record)
    {
        layout.updateFreeTiles();
        while (layout.GetCanDisposeTiles() is { } move && layout.MakeFreeTiles(move))
            record?.Add(move);
        return CheckWin(layout, sprites);
    }

    /// <summary>
    /// The next removal: units that cost no step first, then tiles in armour, which may close again, then single
    /// units, then pairs. Beyond that chance decides. Nothing when no free tile can go.
    /// </summary>
    public List<Tile>? GetCanDisposeTiles()
    {
        List<Tile> free =
        [
            .. freeTiles.OrderByDescending(tile => HasArmour(tile.pos))
                .ThenByDescending(tile => isSingleMj(tile.value))
                .ThenBy(_ => DefaultRandom.NextSingle()),
        ];

        var costless = free.FindIndex(tile => isSingleMj(tile.value) && needSkipStep(tile));
        if (costless >= 0)
            return [free[costless]];

        for (var i = 0; i < free.Count; i++)
        {
            if (isSingleMj(free[i].value))
                return [free[i]];

            var partner = free.FindIndex(i + 1, tile => IsPair(free[i].value, tile.value));
            if (partner >= 0)
                return [free[i], free[partner]];
        }
        return null;
    }

    /// <summary>Removes a free unit or a free matching pair. False when it may not go.</summary>
    public bool MakeFreeTiles(IReadOnlyList<Tile> move)
    {
        var matches = move.Count switch
        {
            1 => isSingleMj(move[0].value),
            2 => IsPair(move[0].value, move[1].value),
            _ => false,
        };
        if (!matches || !move.All(tile => IsTileExist(tile.pos) && IsTileFree(tile)))
            return false;

        DisposeTileAt(null, [.. move.Select(tile => tile.pos)]);
        MoveGoblins(move);
        if (!needSkipStep(move[0]))
            IncreaseStep();
        updateFreeTiles();
        return true;
    }

    /// <summary>Some unit or pair can be taken.</summary>
    public bool HasMove
    {
        get
        {
            updateFreeTiles();
            return GetCanDisposeTiles() is not null;
        }
    }

    /// <summary>Removes tiles whatever holds them, as boosters do, and then all that the board lets go of.</summary>
    public void TakeOut(params ReadOnlySpan<Tile> taken)
    {
        foreach (var tile in taken)
            DisposeTileAt(null, tile.pos);
        foreach (var tile in taken)
        {
            if (IsTileConflict(tile with { pos = tile.pos + new Int3(0, 1, 0) }))
                AddMJTile(null, tile with { value = (int)BUBBLE.Bubble }); // the bubble holds up what lay on the tile
        }
        LetGo();
    }

    /// <summary>Rocks, creatures and the like go as soon as nothing holds them.</summary>
    public void LetGo()
    {
        while (tiles.Values.FirstOrDefault(tile => isSingleMj(tile.value) && !isItem(tile.value) && IsTileFree(tile)) is { value: > 0 } free)
            DisposeTileAt(null, free.pos);
    }

    /// <summary>Whether what is left on the board meets all goals of the level. An empty board meets any.</summary>
    public static bool CheckWin(MahjongLayout layout, IReadOnlyList<Tile> sprites)
    {
        var left = layout.tiles.Values;
        return left.Count == 0 || layout.data.modes.All(mode => (MissionMode)mode switch
        {
            MissionMode.Rune => !left.Any(tile => isRune(tile.value)),
            MissionMode.Sprite => !left.Any(tile => sprites.Any(sprite => isSpriteDep(sprite, tile.pos))),
            MissionMode.Goblin => layout.goblins.Count == 0,
            MissionMode.Element => layout.spriteHomeInfos.Values.All(home => home.isFull),
            MissionMode.Collect => !left.Any(tile => isCollection(tile.value)),
            _ => false,
        });
    }

    /// <summary>Whether a unit stands in a sprite's way up, on any layer.</summary>
    public static bool isSpriteDep(Tile sprite, Int3 pos)
    {
        var reach = sprite.value == (int)SPRITE.SpriteBig ? 2 : 1;
        return pos.z - sprite.pos.z >= reach && Math.Abs(pos.x - sprite.pos.x) <= reach;
    }
}

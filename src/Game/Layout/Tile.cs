namespace LanternTiles;

/// <summary>
/// One unit of a layout. The position is (x, layer, z); x and z count half tiles, so a plain tile covers 2 x 2.
/// </summary>
public record struct Tile
{
    public static readonly Tile Empty;

    public Int3 pos;

    /// <summary>The tile id; 0 or below: a cell whose face the deal fills.</summary>
    public int value;

    /// <summary>The level fixes this face: the deal keeps which tiles match.</summary>
    public bool generateFix;

    /// <summary>The tile is shown face down.</summary>
    public bool flopBackForver;

    /// <summary>The unit's own setting, such as the capacity of a jar.</summary>
    public string? param;

    public Tile(Int3 pos, int value, bool generateFix = false, string? param = "", bool flopBackForver = false)
    {
        this.pos = pos;
        this.value = value;
        this.generateFix = generateFix;
        this.param = param;
        this.flopBackForver = flopBackForver;
    }

    public Tile(int x, int y, int z, int value, bool generateFix = false, string? param = "", bool flopBackForver = false)
        : this(new Int3(x, y, z), value, generateFix, param, flopBackForver)
    {
    }

    public readonly override string ToString() => $"x:{pos.x},y:{pos.y},z:{pos.z},v:{value}";
}

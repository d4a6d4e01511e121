using System.Numerics;

namespace LanternTiles;

/// <summary>A view that sets itself up from a whole <see cref="Tile"/>.</summary>
public interface IUnit
{
    void init(Tile t);
}

/// <summary>Makes the view of a unit from its tile id or its <see cref="Tile"/>. Whoever asks places it.</summary>
public class UnitGenerator : Behaviour
{
    public class Config
    {
        public GameConfig.COLOR color;
        public Template pb = null!;
    }

    public const float DEFAULT_UNIT_SIZE = 2 / 3f;
    public static readonly Vector2 DefaultScale = new(DEFAULT_UNIT_SIZE);

    /// <summary>The templates of units that are made by their colour class.</summary>
    public List<Config> Configs = [];

    public Template mjPb2D = null!;

    public MahjongUnit2D InstantiateMJ2D(int id)
    {
        var mj = mjPb2D.Make<MahjongUnit2D>();
        mj.setId(id);
        mj.Node.Scale = DefaultScale;
        return mj;
    }

    public MahjongUnit2D InstantiateMJ2D(int id, bool generateFix, bool flopBackForver)
    {
        var mj = InstantiateMJ2D(id);
        mj.setGenerateFix(generateFix);
        mj.setFlopBackForver(flopBackForver, skipFlop: false);
        return mj;
    }

    /// <summary>Null when the colour class has no template.</summary>
    public Node? InstantiateUnit2D(Tile t, GameConfig.COLOR color) =>
        Configs.FindLast(config => config.color == color) is { } config ? InstantiateUnit2D(t, config.pb) : null;

    public Node? InstantiateUnit2D(Tile t) => InstantiateUnit2D(t, GameConfig.getColor(t.value));

    public Node InstantiateUnit2D(Tile t, Template pb)
    {
        var unit = pb.Make();
        unit.Get<IUnit>()?.init(t);
        unit.Scale = DefaultScale;
        return unit;
    }
}

using System.Numerics;

namespace LanternTiles;

/// <summary>Makes the view of a unit from its tile id or its <see cref="Tile"/>. Whoever asks places it.</summary>
public class UnitGenerator : Behaviour
{
    public static readonly Vector2 DefaultScale = new(MahjongUnit2D.DEFAULT_SCALE);

    /// <summary>The templates of units that are made by their colour class.</summary>
    public List<Config> Configs = [];

    public Template mjPb2D = null!;

    public class Config
    {
        public GameConfig.COLOR color;
        public Template pb = null!;
    }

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

    /// <summary>Makes any other unit; null when its colour class has no template.</summary>
    public T? InstantiateUnit2D<T>(Tile t) where T : BaseUnit2D
    {
        var color = GameConfig.getColor(t.value);
        if (Configs.Find(config => config.color == color) is not { } config)
            return null;
        var unit = config.pb.Make<T>();
        unit.Node.Scale = DefaultScale; // some kinds set their own
        unit.init(t);
        return unit;
    }
}

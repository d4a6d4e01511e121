using ARMOUR = LanternTiles.GameConfig.ARMOUR;

namespace LanternTiles;

/// <summary>Armour opens and closes in turn with every removal step.</summary>
public class ArmourDepInfo(int id, DepInfo baseInfo) : CoverDepInfo(baseInfo)
{
    public override bool IsDep(in DepInfoParam param) => IsArmourDep(param) || IsTileDep(param);
    public bool IsArmourDep(in DepInfoParam param) => !MahjongLayout.IsArmourOpen(id, param.Step);
}

public partial class MahjongLayout
{
    private OrderedDictionary<Int3, ArmourDepInfo> armourDeps = [];

    public static bool IsArmourOpen(int id, int step) => (step % 2 == 0) == (id == (int)ARMOUR.ArmourOpen);

    public bool HasArmour(Int3 pos) => StandingRule(armourDeps, pos) is not null;

    public void AddArmour(Tile unit)
    {
        if (!HasArmour(unit.pos))
            tileDeps[unit.pos] = armourDeps[unit.pos] = new ArmourDepInfo(unit.value, GetDepInfo(unit.pos));
    }

    /// <summary>Whether closed armour holds the tile, on the board and step of the last question.</summary>
    public bool IsTileArmourDep(Tile tile) =>
        StandingRule(armourDeps, tile.pos)?.IsArmourDep(lastQuestion with { Src = tile }) == true;

    /// <summary>Whether the tile is held apart from its armour; none without armour.</summary>
    public bool? IsTileDepArmour(Tile tile) => StandingRule(armourDeps, tile.pos)?.IsTileDep(lastQuestion with { Src = tile });
}

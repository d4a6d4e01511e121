namespace LanternTiles;

/// <summary>One tile on the board.</summary>
public partial class MahjongUnit2D : BaseUnit2D
{
}

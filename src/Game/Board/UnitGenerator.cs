namespace LanternTiles;

/// <summary>Makes the view of a unit from its tile id or its <see cref="Tile"/>.</summary>
public class UnitGenerator : Behaviour
{
    public MahjongUnit2D InstantiateMJ2D(int id) => new Node("mj").Add(new MahjongUnit2D { id = id }); // TODO: from its template
    public MahjongUnit2D InstantiateMJ2D(int id, bool generateFix, bool flopBackForver) => InstantiateMJ2D(id);
}

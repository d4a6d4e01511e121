namespace LanternTiles;

/// <summary>Makes the view of a unit from its tile id or its <see cref="Tile"/>.</summary>
public class UnitGenerator : Behaviour
{
}

namespace LanternTiles;

/// <summary>What every object on the board has: its tile id and where it stands.</summary>
public class BaseUnit2D : Behaviour
{
    public virtual int id { get; set; }
    public Int3 Pos { get; set; }

    /// <summary>Sets a new view up for its unit.</summary>
    public virtual void init(Tile t) => (id, Pos) = (t.value, t.pos);
}

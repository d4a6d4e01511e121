namespace LanternTiles;

/// <summary>The tutorial.</summary>
public partial class Guide : Behaviour
{
    public bool isGuidePlaying() => false; // TODO
}

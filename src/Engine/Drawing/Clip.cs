namespace LanternTiles.Engine;

/// <summary>What lies below its node is seen and hit only inside the node's rectangle.</summary>
public sealed class Clip : Behaviour;

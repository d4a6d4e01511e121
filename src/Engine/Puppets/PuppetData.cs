namespace LanternTiles.Engine;

/// <summary>A puppet file: the pictures of a puppet, its skins and its movements.</summary>
public sealed class PuppetData
{
}

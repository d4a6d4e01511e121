namespace LanternTiles.Engine;

/// <summary>Letters that were typed or pasted, or a key. One that writes a letter comes as both.</summary>
public readonly record struct Stroke(string Letters, Key? Key = null);

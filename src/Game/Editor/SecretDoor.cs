namespace LanternTiles;

/// <summary>The testers' console.</summary>
public static class SecretDoor
{
    /// <summary>The prebuilt deal that every level takes; none when negative.</summary>
    public static int prebuildIndex = -1; // TODO: set by a command

    /// <summary>Runs one line as typed into the console.</summary>
    public static void HandleRawCmd(string text) { } // TODO
}

namespace LanternTiles;

/// <summary>The versions of the content.</summary>
public static class VersionManager
{
    /// <summary>The packaged version, in dotted numbers.</summary>
    public static string resVersion = ""; // TODO: read from "version.json" by the first scene
}

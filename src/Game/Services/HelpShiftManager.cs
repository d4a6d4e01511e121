namespace LanternTiles;

/// <summary>The support desk.</summary>
public static class HelpShiftManager
{
    public static void init(string aid, string vid) { } // TODO: tells it who asks
}

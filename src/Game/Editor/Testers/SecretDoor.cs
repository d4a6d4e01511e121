namespace LanternTiles;

/// <summary>The testers' console, with its switches.</summary>
public static class SecretDoor
{
    /// <summary>The game clock runs this many seconds before the device's.</summary>
    public static bool isTimeTest;
    public static int timeTestDelta; // TODO: both are read from the store

    /// <summary>Addresses, and the list of versions that are too old, are those for testers.</summary>
    public static bool isIPConfigTest, isForceUpdateTest; // TODO: both are read from the store

    /// <summary>Content and activities come from where testers get them.</summary>
    public static bool isHotupdateTest, isActivityTest; // TODO: both are read from the store

    /// <summary>Takes <see cref="testPlan"/> in place of the remote plan of the content.</summary>
    public static bool isPlanB;
    public static string testPlan = "B"; // TODO: both are read from the store

    /// <summary>The prebuilt deal that every level takes; none when negative.</summary>
    public static int prebuildIndex = -1; // TODO: set by a command

    /// <summary>Runs one line as typed into the console.</summary>
    public static void HandleRawCmd(string text) { } // TODO
}

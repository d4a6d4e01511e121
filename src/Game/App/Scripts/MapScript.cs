namespace LanternTiles;

/// <summary>The script of the map. When its "Start" has ended without an error, the content leads the player to his levels.</summary>
public class MapScript : LuaBehaviour
{
    private bool isRead;

    protected override void Created()
    {
        base.Created();
        isRead = true; // else the script has no "Start" that could fail
    }

    protected override void Started()
    {
        base.Started();
        if (isRead)
            VersionManager.endProof();
    }
}

namespace LanternTiles;

// Which copy of the profile counts when this device and the cloud have different ones.
public partial class Player
{
    /// <summary>Takes over the copy of the cloud.</summary>
    /// <param name="cloudData">The reply to the login.</param>
    public void cloudOverwriteLocal(string cloudData) { } // TODO: with the cloud save

    /// <summary>Sends this device's profile to the cloud.</summary>
    public void localUploadCloud() { } // TODO: with the cloud save
}

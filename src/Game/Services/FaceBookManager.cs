namespace LanternTiles;

/// <summary>The social account that the player has connected.</summary>
public class FaceBookManager
{
    public static FaceBookManager Instance { get; } = new(); // TODO: a surviving behaviour of the scene "Logo"

    /// <summary>Empty without an account.</summary>
    public string userName = "", headUrl = "";
}

namespace LanternTiles;

/// <summary>A downloaded decoration of the map.</summary>
public class ExtDecorators
{
    public string decorationId = "";
    public string path = "", assetBundle = "";

    /// <summary>The player has not seen it yet.</summary>
    public bool isNew;
}

public class ExtDecoratorsInfo
{
    public List<ExtDecorators> extDecorators = [];
}

namespace LanternTiles;

/// <summary>Brings the content up to date and opens it, then goes on to the root object.</summary>
public class LoadingScene : Behaviour
{
    /// <summary>Downloaded copies of bundles go before the packaged ones.</summary>
    public static bool isStaticHotUpdate; // TODO: the scene itself
}

namespace LanternTiles;

/// <summary>What must stand before the root object starts, in this order.</summary>
public static class GameStart
{
    /// <summary>Makes the services that outlive all scenes.</summary>
    public static void makeServices()
    {
        VersionManager.readPackaged();
        Assets.Load<Template>("services")!.Make(Scenes.Survivors);
    }

    /// <summary>Makes the packaged content usable: addresses, bundles, texts. The scene "Loading" does it step by step.</summary>
    public static void openContent()
    {
        IPConfig.readPackaged();
        foreach (var name in VersionManager.FirstBundles)
            Game.loadAssetBundle(name);
        LanguageMgr.getInstance().Init();
    }

    /// <summary>All of it at once, without the first scenes.</summary>
    public static void enterGame()
    {
        makeServices();
        openContent();
        Scenes.Load("init");
    }
}

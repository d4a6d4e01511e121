using System.Text.Json.Nodes;

namespace LanternTiles;

/// <summary>What must stand before the root object starts, in this order. The first scenes do it, one step after the other.</summary>
public static class GameStart
{
    /// <summary>Makes the services that outlive all scenes.</summary>
    public static void makeServices()
    {
        LoadingScene.isStaticHotUpdate = true;
        Assets.Load<Template>("services")!.Make(Scenes.Survivors);
        VersionManager.readPackaged();
    }

    /// <summary>Takes over the packaged addresses of the back ends.</summary>
    public static void readHosts() => IPConfig.InitConfig(JsonNode.Parse(Assets.Load<string>("ipconfig")!)!.AsObject());

    public static void openBundles()
    {
        foreach (var name in VersionManager.FirstBundles)
            Game.loadAssetBundle(name);
    }

    /// <summary>All of it at once, then the scene of the root object.</summary>
    public static void enterGame()
    {
        makeServices();
        readHosts();
        openBundles();
        LanguageMgr.getInstance().Init();
        Scenes.Load("init");
    }
}

using System.Collections;

namespace LanternTiles;

/// <summary>What must stand before the root object starts, in this order.</summary>
public static class GameStart
{
    /// <summary>Makes the services that outlive all scenes.</summary>
    public static void makeServices()
    {
        SecretDoor.initStatic();
        VersionManager.readPackaged();
        VersionManager.dealPersistentCache();
        VersionManager.listenToLogin();
        IPConfig.readPackaged();
        ServiceSettings.Read();
        EventServices.Start();
        RemoteCloud.Start();
        TestStore.Start();
        Assets.Load<Template>("services")!.Make(Scenes.Survivors);
    }

    /// <summary>Makes the content usable at once: bundles, texts.</summary>
    /// <param name="except">A bundle that stays closed.</param>
    public static void openContent(string except = "")
    {
        for (var opening = openBundles(except); opening.MoveNext();)
        {
        }
    }

    /// <summary>Opens bundles and texts, one each frame when it is run as a routine.</summary>
    public static IEnumerator openBundles(string except = "")
    {
        VersionManager.chooseVersion();
        foreach (var name in VersionManager.FirstBundles.Where(name => name != except))
        {
            Game.loadAssetBundle(name);
            yield return Wait.EndOfFrame;
        }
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

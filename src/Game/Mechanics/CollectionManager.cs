namespace LanternTiles;

/// <summary>The packs of creatures that can be collected. One of them is in use.</summary>
public static class CollectionManager
{
    public const int DEFAULT_ID = 1;

    private const string pathGoal = "Textures/img_guai.png";

    /// <summary>Small and big ones.</summary>
    private static readonly string[] pathMainAssets = ["Spine/glow-grub_SkeletonData.asset", "Spine/seed-puff_SkeletonData.asset"];

    /// <param name="ABName">The bundle of its assets.</param>
    public record ResMetaInfo(int ID, string ABName, string RootPath);

    public record ResInfo(int ID, Picture? spriteGoal, PuppetData?[] mainAssets);

    private static readonly Dictionary<int, ResMetaInfo> resMetas =
        new() { [DEFAULT_ID] = new(DEFAULT_ID, "mj_collection", "Assets/Update/Game/Mj/Collection") };
    private static readonly Dictionary<int, ResInfo> resInfos = [];
    private static ResInfo? currentRes;

    public static ResInfo CurrentRes
    {
        get => currentRes ??= getRes(DEFAULT_ID)!;
        set => currentRes = value;
    }

    /// <summary>One that isn't registered changes nothing.</summary>
    public static void SelectRes(int id) => currentRes = getRes(id) ?? currentRes;

    /// <summary>Takes the place of one with the same id.</summary>
    public static void Register(ResMetaInfo meta)
    {
        if (!resMetas.TryAdd(meta.ID, meta))
            Util.LogF(LogLevel.Error, "Register dup: {0}", meta.ID);
        resMetas[meta.ID] = meta;
        resInfos.Remove(meta.ID);
    }

    public static bool TryRegister(ResMetaInfo meta) => resMetas.TryAdd(meta.ID, meta);

    private static ResInfo? getRes(int id)
    {
        if (!resInfos.TryGetValue(id, out var info) && resMetas.TryGetValue(id, out var meta))
            resInfos[id] = info = new(id, Load<Picture>(meta, pathGoal), [.. pathMainAssets.Select(path => Load<PuppetData>(meta, path))]);
        return info;
    }

    private static T? Load<T>(ResMetaInfo meta, string path) where T : class => Game.loadAssetS<T>($"{meta.RootPath}/{path}", meta.ABName);
}

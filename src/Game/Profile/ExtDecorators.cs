/*
 * Keeps the downloaded map decorations as a list in memory and writes the whole list as JSON under
 * K_EXT_DECORATORS after each change; scripts read that same text. initExtDecorators must run
 * first, as a save before it would replace the stored list with one that lacks the earlier
 * entries.
 */
using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles;

public partial class Player
{
    private List<ExtDecorators> extDecoratorsList = [];

    public void addExtDecorators(string decorationId, string path, string assetBundle)
    {
        var decorator = new ExtDecorators { decorationId = decorationId, path = path, assetBundle = assetBundle, isNew = true };
        // A known id keeps its entry with the old path, assetBundle and isNew, so adding it again
        // doesn't mark a seen decoration as new.
        if (!extDecoratorsList.Exists(known => known.decorationId == decorationId))
            extDecoratorsList.Add(decorator);
        SaveExtDecorators();
    }

    public void setDecoratorsIsNew(string decorationId, bool isNew)
    {
        // An id that isn't in the list changes nothing; the list is just stored again as it was.
        foreach (var decorator in extDecoratorsList.Where(decorator => decorator.decorationId == decorationId))
            decorator.isNew = isNew;
        SaveExtDecorators();
    }

    /// <summary>All of them as JSON, for the scripts.</summary>
    public string getExtDecorators() => getProp(K_EXT_DECORATORS, "");

    private void initExtDecorators() =>
        extDecoratorsList = initJsonInfo<ExtDecoratorsInfo>(K_EXT_DECORATORS).extDecorators;

    private void SaveExtDecorators() =>
        saveJsonInfo(K_EXT_DECORATORS, new ExtDecoratorsInfo { extDecorators = extDecoratorsList });
}

/// <summary>A downloaded decoration of the map.</summary>
public class ExtDecorators
{
    public string decorationId = "";
    public string path = "", assetBundle = "";

    /// <summary>The player has not seen it yet.</summary>
    public bool isNew;
}

/// <summary>
/// The root object of the stored JSON, around the list.
/// </summary>
public class ExtDecoratorsInfo
{
    public List<ExtDecorators> extDecorators = [];
}

/*
 * Takes hold of the tile set asset bundle when created, draws the picture of a set from it in
 * init, and releases it when destroyed.
 */
namespace LanternTiles;

/// <summary>Shows the sign of a tile set.</summary>
public class TilesetIcon : Behaviour
{
    private const string abName = "tilesets", pathRoot = "Assets/Update/Game/TileSets/Textures/";

    public Image imgIcon = null!;

    private bool hasLoadAB;

    protected override void Created() => hasLoadAB = Game.loadAssetBundle(abName) is not null;

    protected override void Destroyed()
    {
        // Releases only a bundle that Created did get, which keeps loads and unloads paired.
        if (hasLoadAB)
            Game.unloadAssetBundle(abName);
    }

    public void init(int tileID)
    {
        var unit = Game.getInstance().tilesetConfig.GetUnit(tileID);
        if (unit is null or { ImgPath: "" })
            Util.LogF(LogLevel.Error, "invalid tile cfg: {0}, {1}", tileID, unit);
        else
            imgIcon.Picture = Game.loadAssetS<Picture>(pathRoot + unit.ImgPath, abName);
    }
}

using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles;

public partial class Player
{
    /// <summary>Pieces of an older profile that make a whole set.</summary>
    private const int OldPiecesOfSet = 180;

    private void initTileset()
    {
        tilesetInfo = initJsonInfo<TilesetInfo>(K_TILESET_INFO);
        tilesetInfo.init(getTileNum);
        for (var id = 1; id <= 25; id++)
        {
            if (getTileNum(id) > 0)
                UpgradePieces(tilesetInfo.GetInfo(id));
        }
    }

    /// <summary>Older profiles know only how many pieces of a set were found. Each share of them becomes a face.</summary>
    private static void UpgradePieces(TilesetUnit set)
    {
        if (set.IsNew || set.IsReadNew || set.CollectedPiece.Count > 0)
            return;
        var faces = Math.Min(set.Num * GameConfig.AllCommonMJNUM / OldPiecesOfSet, GameConfig.AllCommonMJNUM);
        Util.LogF("upgrade tileset save: {0}num: {1}newNum: {2}", set.ID, set.Num, faces);
        set.CollectedPiece.AddRange(GameConfig.AllCommonMJIDs.Take(faces));
    }
}

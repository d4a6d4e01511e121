namespace LanternTiles;

/// <summary>Shows a tile as it looks in one certain set, whichever is in use. For templates.</summary>
public class TileSetFace : Behaviour
{
    public int id;
    public MahjongUnit2D.TileSetId set;

    protected override void Created() => Get<MahjongImage>()!.setId(id, tileID: set);
}

/*
 * Fills two queues, one of places on top of shuffled surface tiles and one of faces from the
 * board, and lets the aimed units draw from them in turn. Each pair uses two places and one face.
 * The board is brought up to date once, after all tiles are laid.
 */
namespace LanternTiles;

/// <summary>Lays new pairs on the tiles of the surface, with faces that the board has.</summary>
public sealed class MJAddGamePlayOperator(Gameplay gameplay, StringParser param) : BaseGamePlayOperator(gameplay)
{
    /// <summary>For each unit.</summary>
    private readonly int m_pairNum = param.GetInt(0, 1);

    public override void Operate()
    {
        var surface = Board.getSurfaceMjExcept(null);
        if (!Gameplay.IsAimed || surface.Count < 2 * m_pairNum)
            return;
        // A copy, since the shuffle reorders the list in place.
        List<MahjongUnit2D> tiles = [.. Board.mjCommonList];
        CollectHelper.Shuffle(tiles);
        var ids = GameHelper.FindUniqueMJIDs(tiles, m_pairNum * Gameplay.Units.Count,
            filter: id => !GameConfig.isTiaoWanTong(id) && !GameConfig.isZi(id));
        if (ids.Count == 0 || ids.Count < m_pairNum)
            return;
        CollectHelper.Shuffle(surface);

        var places = new Queue<Int3>(surface.Select(mj => mj.Pos + new Int3(0, 1, 0)));
        var faces = new Queue<int>(ids);
        var effects = new List<Int3>();
        foreach (var unit in Gameplay.Units.Where(unit => unit.IsAimed))
        {
            unit.effectPoss.Clear();
            // A unit gets all its pairs or rests: with 2 pairs each, 3 units, enough places and 5
            // faces, two units use 4 and the third, seeing 1, isn't aimed.
            unit.IsAimed = places.Count >= 2 * m_pairNum && faces.Count >= m_pairNum && Gameplay.IsUnitActivie(unit);
            for (var i = 0; unit.IsAimed && i < m_pairNum; i++)
            {
                var id = faces.Dequeue();
                unit.effectPoss.AddRange([Add(places.Dequeue(), id, effects), Add(places.Dequeue(), id, effects)]);
            }
        }
        Board.updateRealBody(true);
        Board.updateLayerInfo();
        Board.sortSiblingIndex();
        Board.updateTargetNum();
        Board.onEffectMJFree(Board.GetRealbodys(effects));
        Gameplay.RecordHistory();
    }

    private Int3 Add(Int3 pos, int id, List<Int3> effects)
    {
        var mj = Board.addMJSceneObject(new Tile(pos, id), null, effects, true);
        mj.SetAlpha(0);
        mj.DOFade(1, 0.5f);
        return pos;
    }
}

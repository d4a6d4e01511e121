namespace LanternTiles;

// The books of the board: what changes at once when something leaves it, though it is still to be seen.
public partial class GameScene2D
{
    // What the player has taken in this level, for goals and results
    public int removeNormalTilesNum, removePropTilesNum, removeRuneTilesNum, removeCandiesTilesNum;
    public int disposeRock, disposeIcing, disposeArmour;
    public int collectElements, collectCollectionNum, catchGhostNum, catchArmourerNum;

    /// <summary>Takes a unit off the board.</summary>
    /// <param name="affected">Receives what has touched it.</param>
    public void disposeMJ(BaseUnit2D unit, List<BaseUnit2D> affected)
    {
        if (selectFrame.Node.IsBelow(unit.Node))
            hideSelectFrame(); // or it would end with the tile
        Tweens.Kill(unit.Node.AlphaTarget());
        unit.Node.Alpha = 1; // a lock may have shone through it
        unit.Node.TakesHits = false; // taps go to what was below
        if (unit is MahjongUnit2D mj)
            TakeOffLists(mj);
        TakeOffMaps(unit.Pos);

        // Where a tile was taken from under others a bubble may stand by now.
        var neighbours = new List<Int3>();
        if (mjBubbles.GetValueOrDefault(unit.Pos) is not { } bubble || bubble == unit)
        {
            mjBubbles.Remove(unit.Pos);
            layout.DisposeTileAt(neighbours, unit.Pos);
        }
        (unit as MahjongUnit2D)?.disposeInclusionDep();
        affected.AddRange(GetRealbodys(neighbours));
    }

    private void TakeOffLists(MahjongUnit2D mj)
    {
        if (mjList.Remove(mj))
            CountTile(mj.id);
        mjCommonList.Remove(mj);
        mjItemList.Remove(mj);
        mjRuneList.Remove(mj);
        if (mjRockList.Remove(mj))
            disposeRock++;
        lstHelp.Remove(mj);
        getLayerMj(mj.Pos.y)?.Remove(mj);
        layerShades.Brighten();
    }

    private void CountTile(int id)
    {
        switch (GameConfig.getColor(id))
        {
            case GameConfig.COLOR.ITEM:
                removePropTilesNum++;
                break;
            case GameConfig.COLOR.RUNE:
                removeRuneTilesNum++;
                break;
            case GameConfig.COLOR.DESSERT:
                removeCandiesTilesNum++;
                break;
            case GameConfig.COLOR.SPRITE or GameConfig.COLOR.GOBLIN:
                break;
            default:
                removeNormalTilesNum++;
                break;
        }
    }

    /// <summary>A unit with a place of its own, and the seals that ride whatever stands there.</summary>
    private void TakeOffMaps(Int3 pos)
    {
        if (mjIcings.Remove(pos))
            disposeIcing++;
        if (mjArmours.Remove(pos))
            disposeArmour++;
        mjLocks.Remove(pos); // keys are still to fly
        mjSpriteHomes.Remove(pos);
        if (mjHomeSprites.Remove(pos))
            collectElements++;
        if (mjCollections.Remove(pos))
            collectCollectionNum++;
        if (mjGhosts.Remove(pos, out var ghost))
        {
            catchGhostNum++;
            ghost.MarkCollected();
        }
        if (mjArmourers.Remove(pos, out var armourer))
        {
            catchArmourerNum++;
            armourer.MarkCollected();
        }
    }

    /// <summary>Units whose neighbours have changed look again whether they are free.</summary>
    public void onEffectMJFree(IReadOnlyList<BaseUnit2D> units)
    {
        var isTorchUsed = isUseTorch() || isForceUseTorch();
        var left = units.Where(unit => unit.Exists()).ToList();
        updateIcingsDepAt([.. left.Select(unit => unit.Pos)]);
        foreach (var mj in left.OfType<MahjongUnit2D>())
            mj.updateFix(isTorchUsed);
    }

    /// <summary>Each jar shows what is in it.</summary>
    public void updateSpriteHomeCapacity()
    {
        foreach (var (pos, jar) in layoutInfo.allSpriteHomes)
        {
            if (jar.Exists() && layout.spriteHomeInfos.TryGetValue(pos, out var rule))
                jar.UsedCapacity = rule.UsedCapcity;
        }
    }
}

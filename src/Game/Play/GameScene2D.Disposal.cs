namespace LanternTiles;

// The books of the board: what changes at once when something leaves it, though it is still to be seen.
public partial class GameScene2D
{
    /// <summary>Takes a unit off the board.</summary>
    /// <param name="affected">Receives what has touched it.</param>
    public void disposeMJ(BaseUnit2D unit, List<BaseUnit2D> affected)
    {
        if (selectFrame.Node.IsBelow(unit.Node))
            hideSelectFrame(); // or it would end with the tile
        Tweens.Kill(unit.Node.AlphaTarget());
        unit.Node.Alpha = 1; // a lock may have shone through it
        unit.Node.TakesHits = false; // taps go to what was below
        if (layoutInfo.TakeOff(unit))
        {
            takenUnits.Count(unit);
            kindOf(unit)?.OnLeft(unit);
        }
        layoutInfo.TakeSeals(unit.Pos).ForEach(takenUnits.Count);
        var neighbours = layoutInfo.Vacate(unit);
        if (unit is MahjongUnit2D mj)
        {
            lstHelp.Remove(mj);
            layerShades.Brighten();
            mj.disposeInclusionDep();
        }
        affected.AddRange(GetRealbodys(neighbours));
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

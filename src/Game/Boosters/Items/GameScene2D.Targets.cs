namespace LanternTiles;

// Which tiles the boosters take. Lists of pairs, like those of the board's questions.
public partial class GameScene2D
{
    /// <summary>Blows that the hammer still has after this one.</summary>
    public int hammerNum;

    /// <summary>What n blows of the hammer strike: a pair each, or a rock.</summary>
    public List<MahjongUnit2D>? getHammerMJ(int n)
    {
        if (n <= 0)
            return null;
        if (2 * n >= mjCommonList.Count)
            return getAllPairMJ();
        var targets = new List<MahjongUnit2D>();
        for (var blow = 1; blow <= n; blow++)
        {
            // The player needs a pair to go on with, so at most every other blow takes one, and only when more are free.
            var free = getFreePairMJ(targets);
            var isLast = blow == n && hammerNum <= 0;
            if (free.Count > 3 && (isLast || Util.DefaultRandom.NextSingle() < 0.5f))
                targets.AddRange(free[..2]);
            else if (!AddBlow(targets, free))
                break;
        }
        return targets;
    }

    /// <summary>Rather what is free, then what lies on top, then a rock, then anything. False when nothing is left.</summary>
    private bool AddBlow(List<MahjongUnit2D> targets, List<MahjongUnit2D> freePairs)
    {
        List<MahjongUnit2D> spared = [.. targets, .. freePairs, .. mjRockList];
        if (getFreeMjExcept(spared) is { Count: > 0 } free)
            return AddPair(targets, free);
        if (getSurfaceMjExcept(spared) is { Count: > 0 } surface)
            return AddPair(targets, surface);
        if (getSurfaceMjExcept(targets, mjRockList).Find(mj => layout.IsSingleRock(mj.Pos)) is { } rock)
        {
            targets.Add(rock);
            return true;
        }
        if (getUnFreeMjExcept([.. targets, .. mjRockList]) is { Count: > 0 } blocked)
            return AddPair(targets, blocked);
        return getAllPairMJ(targets) is { Count: > 0 } rest && AddPair(targets, rest);
    }

    /// <summary>Takes the first candidate that has a partner on top, or else a random one with any partner.</summary>
    private bool AddPair(List<MahjongUnit2D> targets, List<MahjongUnit2D> candidates)
    {
        var outside = getOutsideMjExcept(targets);
        var target = candidates.Find(mj => getPairMJExcept(mj, targets, outside) is not null);
        var partner = target is null ? null : getPairMJExcept(target, targets, outside);
        target ??= CollectHelper.Rand(candidates)!;
        partner ??= getPairMJExcept(target, targets);
        if (partner is null)
            Util.LogF(LogLevel.Error, "getHammerMJ: addPair no pair for {0}", target.Node.Name);
        else
            targets.AddRange([target, partner]);
        return true;
    }
}

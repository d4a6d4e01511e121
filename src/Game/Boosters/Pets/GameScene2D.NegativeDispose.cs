using DIR = LanternTiles.MahjongLayout.DIR;

namespace LanternTiles;

// Ice, rocks and armour can be taken away together with their tiles.
public partial class GameScene2D
{
    /// <summary>A kind of obstacle: its weight when one is drawn, and which tiles have one that can be taken away.</summary>
    private sealed record NegativeInfo(int Pro, Predicate<MahjongUnit2D> Check);

    private NegativeInfo[] NegativeInfos => field ??=
    [
        new(10, mj => mjIcings.GetValueOrDefault(mj.Pos) is { HasDep: true }),
        new(6, mj => GameConfig.isRock(mj.id) && layout.IsSingleRock(mj.Pos) && isHolding(mj)),
        new(4, mj => mjArmours.ContainsKey(mj.Pos)),
    ];

    /// <summary>Some tile touches the rock from the side.</summary>
    private bool isHolding(MahjongUnit2D rock)
    {
        var isHolding = false;
        foreach (var dir in (ReadOnlySpan<DIR>)[DIR.LEFT, DIR.RIGHT])
            RangeDirRealbodys(rock.Pos, dir, unit => isHolding |= unit is not null && !GameConfig.isRock(unit.id));
        return isHolding;
    }

    /// <summary>Takes tiles that hold others up, each with a partner. False when there is nothing to take.</summary>
    /// <param name="isOnlyNegative">Only those with ice or armour; otherwise rocks too, and plain tiles where there are too few.</param>
    public bool DisposelNegative(int pair, bool isOnlyNegative, Action finishCb)
    {
        var surface = getSurfaceMjExcept(null);
        var chosen = drawNegatives(surface, pair, isOnlyNegative ? [NegativeInfos[0], NegativeInfos[2]] : NegativeInfos);
        if (!isOnlyNegative)
        {
            CollectHelper.Shuffle(surface);
            chosen.AddRange(surface.Where(mj => !chosen.Contains(mj) && !GameConfig.isSingleMj(mj.id)).Take(pair - chosen.Count).ToArray());
        }
        var (taken, count) = addPartners(chosen);
        if (count > 0)
            HandleMultiDisposel(taken, count, skipStep: false, DisposeAnimType.SKILL, finishCb);
        return count > 0;
    }

    private static List<MahjongUnit2D> drawNegatives(List<MahjongUnit2D> surface, int pair, NegativeInfo[] kinds)
    {
        var chosen = new List<MahjongUnit2D>();
        var left = kinds.Select(kind => (kind.Pro, Mjs: surface.FindAll(kind.Check))).Where(kind => kind.Mjs.Count > 0).ToList();
        while (chosen.Count < pair && left.Count > 0)
        {
            var (_, mjs) = left[Util.RandomIndex([.. left.Select(kind => kind.Pro)])];
            if (!chosen.Contains(mjs[^1]))
                chosen.Add(mjs[^1]);
            mjs.RemoveAt(mjs.Count - 1);
            left.RemoveAll(kind => kind.Mjs.Count == 0);
        }
        return chosen;
    }

    private (List<MahjongUnit2D> Taken, int Count) addPartners(List<MahjongUnit2D> chosen)
    {
        var taken = new List<MahjongUnit2D>();
        var count = 0;
        foreach (var mj in chosen.Where(mj => !taken.Contains(mj)))
        {
            if (GameConfig.isSingleMj(mj.id))
                taken.Add(mj);
            else if ((getPairMJExcept(mj, [.. chosen, .. taken]) ?? getPairMJExcept(mj, taken)) is { } partner)
                taken.AddRange([mj, partner]);
            else
                continue;
            count++;
        }
        return (taken, count);
    }
}

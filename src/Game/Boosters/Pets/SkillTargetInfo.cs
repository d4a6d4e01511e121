using static LanternTiles.PetSkills;

namespace LanternTiles;

/// <summary>What a pet takes when it is sent to a tile.</summary>
/// <param name="selectList">The tiles that it hits, for the player to see.</param>
/// <param name="targetList">These with their partners, pair by pair; rocks alone.</param>
/// <param name="pair">Pairs and single ones in that list.</param>
public sealed record SkillTargetInfo(List<MahjongUnit2D> selectList, List<MahjongUnit2D> targetList, int pair)
{
    private static readonly Int3[] rowOffsets = [new(-2, 0, 0), new(2, 0, 0)], columnOffsets = [new(0, 0, 2), new(0, 0, -2)];

    /// <param name="filter">Tells which tiles the skill takes.</param>
    public static SkillTargetInfo Find(GameScene2D board, SkillID skill, MahjongUnit2D target, Predicate<MahjongUnit2D> filter)
    {
        var others = board.mjList.Where(mj => mj != target);
        return skill switch
        {
            SkillID.HorizontalDispose => WithPartners(board, [.. others.Where(mj => filter(mj) && IsBeside(mj.Pos - target.Pos, rowOffsets)), target]),
            SkillID.VerticalDispose => WithPartners(board, [.. others.Where(mj => filter(mj) && IsBeside(mj.Pos - target.Pos, columnOffsets)), target]),
            SkillID.PillarDispose => WithPartners(board, [target, .. others.Where(mj => IsBelow(mj, target)).OrderByDescending(mj => mj.Pos.y)]),
            SkillID.Dessert or SkillID.Bubble => WithPartners(board, [.. others.Where(mj => filter(mj) && IsInBlock(mj.Pos - target.Pos)), target]),
            _ => AllOfTheFace(board, target),
        };
    }

    /// <summary>The layer doesn't matter.</summary>
    private static bool IsBeside(Int3 way, Int3[] offsets) => offsets.Any(offset => (offset.x, offset.z) == (way.x, way.z));

    private static bool IsBelow(MahjongUnit2D mj, MahjongUnit2D target) =>
        target.Pos - mj.Pos is { x: 0, z: 0, y: 1 or 2 } && !GameConfig.isItem(mj.id) && !GameConfig.isBubble(mj.id);

    private static bool IsInBlock(Int3 way) => way is { x: >= -2 and <= 0, z: >= 0 and <= 2 };

    private static SkillTargetInfo AllOfTheFace(GameScene2D board, MahjongUnit2D target)
    {
        List<MahjongUnit2D> same = [target, .. board.mjList.Where(mj => mj != target && MahjongUnit2D.isCouple(mj, target))];
        return new([target], [.. same.Take(same.Count / 2 * 2)], same.Count / 2);
    }

    /// <summary>Each tile gets a partner, rather one that isn't hit itself and that lies on top. Without one it stays.</summary>
    private static SkillTargetInfo WithPartners(GameScene2D board, List<MahjongUnit2D> hits)
    {
        var targets = new List<MahjongUnit2D>();
        var pairs = 0;
        foreach (var mj in hits.Where(mj => !targets.Contains(mj)))
        {
            if (GameConfig.isSingleMj(mj.id))
                targets.Add(mj);
            else if (FindPartner(board, mj, hits, targets) is { } partner)
                targets.AddRange([partner, mj]);
            else
                continue;
            pairs++;
        }
        return new(hits, targets, pairs);
    }

    private static MahjongUnit2D? FindPartner(GameScene2D board, MahjongUnit2D mj, List<MahjongUnit2D> hits, List<MahjongUnit2D> taken)
    {
        if (GameConfig.isRune(mj.id) && board.getPairMJExcept(mj, taken, hits) is { } rune)
            return rune;
        var partners = board.getPairMJsExcept(mj, taken);
        if (partners.Exists(partner => !hits.Contains(partner)))
            partners.RemoveAll(hits.Contains);
        return partners.Find(partner => !board.isRealbodyTopCover(partner.Pos))
            ?? (partners.Count > 0 ? partners[Util.Random(0, partners.Count)] : null);
    }
}

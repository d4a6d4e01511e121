using static LanternTiles.Guide;

namespace LanternTiles;

/// <summary>
/// What the player learns about his pet: that stars make it stronger, how to send it, and when it could help. After a move there
/// is one lesson at most, and none while the tutorial speaks of something else: the others come later.
/// </summary>
public sealed class PetLessons(GameScene2D board)
{
    /// <summary>With fewer tiles the level is as good as won.</summary>
    private const int FewestTilesForTip = 10;

    private static readonly SpecialTrigger[] firstUses =
        [SpecialTrigger.PetSkillFirstUse, SpecialTrigger.PetSkillFirstUsePointerMj, SpecialTrigger.PetSkillFirstUseNoAim];
    private static readonly SpecialTrigger[] all = [.. firstUses, SpecialTrigger.PetSkillGame, SpecialTrigger.PetSkillUseTips];

    /// <summary>The player was told in this level how to send his pet. Until he has done so, each further level tells him once.</summary>
    private bool isFirstUseTold;

    private static Game game => Game.getInstance();

    /// <summary>The tutorial leads the first use: there is no way back.</summary>
    public bool IsLeadingFirstUse => Array.Exists(firstUses, game.guide.isGuidePlaying);

    /// <summary>To be called when the player has time for a lesson.</summary>
    public void TryTeach()
    {
        if (!board.canGuidePet || game.guide.isGuidePlaying())
            return;
        if (IsFirstUseDue)
        {
            isFirstUseTold = true;
            Teach(FirstUse, "setDoFirstEnergyFullGuide");
        }
        else if (board.isNeedPetFirstStarGuide && !game.hasDoPetSkillGuide)
        {
            game.hasDoPetSkillGuide = true;
            Teach(SpecialTrigger.PetSkillGame, "setDoSKillGuide");
        }
        else if (IsTipDue)
        {
            Teach(SpecialTrigger.PetSkillUseTips, "addUsePetSkillUseTips");
        }
    }

    /// <summary>Ends a lesson. To be called when what it was about is over.</summary>
    public void End()
    {
        var wasLeading = IsLeadingFirstUse;
        Array.ForEach(all, game.guide.giveUp);
        if (wasLeading)
            board.cancelSkill(isManual: true); // the player was shown no way back
    }

    /// <summary>The tile that the tutorial lets the player aim at.</summary>
    public MahjongUnit2D? FindTile()
    {
        var config = game.petConfig;
        return board.levelInfo.getLevelId() == config.GuidePointMjLevel && Util.parseInts(config.GuidePointMjPos, '|') is [var x, var y, var z]
            ? board.mjList.Find(mj => mj.Pos == new Int3(x, y, z))
            : null;
    }

    private SpecialTrigger FirstUse => !board.isPetAimed ? SpecialTrigger.PetSkillFirstUseNoAim
        : FindTile() is null ? SpecialTrigger.PetSkillFirstUse : SpecialTrigger.PetSkillFirstUsePointerMj;

    private bool IsFirstUseDue => !isFirstUseTold && !game.hasDoFirstEnergyFullGuide && board.canPetHelp;

    /// <summary>The next move would be the last one: the pet could help.</summary>
    private bool IsTipDue =>
        game.hasDoFirstEnergyFullGuide && game.hasUsePetSkillUseTimes < game.petConfig.GuideTimes
        && board.levelInfo.getLevelId() <= game.petConfig.GuideGamePetLevel
        && board.mjCommonList.Count + board.mjItemList.Count - board.mjRockList.Count >= FewestTilesForTip
        && board.canPetHelp && IsNextMoveLast();

    /// <summary>One move is left, and none after it.</summary>
    private bool IsNextMoveLast()
    {
        var pairs = board.getFreeCoupleMJ(2, 0);
        var items = board.mjItemList.Where(mj => !mj.isFixed()).ToArray();
        return (pairs, items) switch
        {
            ([{ Count: 2 } pair], []) => board.isNextNomatch([.. pair.Select(mj => mj.Pos)]),
            ([], [var item]) => board.isNextNomatch(item.Pos),
            _ => false,
        };
    }

    private void Teach(SpecialTrigger lesson, string toldTo)
    {
        board.petSkillButton!.doLuaFunction(toldTo, "");
        board.teach(lesson);
    }
}

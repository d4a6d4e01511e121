using System.Numerics;

namespace LanternTiles;

/// <summary>The skill of a pet: the player aims it, sends the pet or doesn't, and it changes the board.</summary>
public sealed class PetSkills(GameScene2D board)
{
    public enum SkillID
    {
        None, HorizontalDispose, VerticalDispose, PillarDispose, MatchDispose, DoubleScore, NegativeDispose, FreeOut, Dessert, Bubble,
        Change2Item, Change2Gold,
    }

    private const string Casting = "skillDispose", Changing = "changeListToItem", Offered = "the pet helps";

    /// <summary>Seconds that the pet needs to its tiles.</summary>
    private const float WayTime = 0.4f;
    private const int DisposelNegativeNum = 2, FreeOutTurn = 3;
    private const int MaxItemsOfKind = 2;

    /// <summary>A pet turns so many tiles into items at most.</summary>
    public const int MaxItems = 4;

    private readonly List<Node> frames = [];

    /// <summary>The skill that waits for the player.</summary>
    private SkillID skillId;

    private Aim? aim;

    /// <summary>Called when the player doesn't want it after all.</summary>
    private Action? btnCancelSkillCb;

    private static Game game => Game.getInstance();
    private PetPanel Panel => board.petPanel;

    /// <summary>To which tile the pet goes, and what it takes then. Skills that aren't aimed have neither.</summary>
    public sealed record Aim(MahjongUnit2D? mj, SkillTargetInfo? targets);

    public bool IsActive => skillId != SkillID.None;

    /// <summary>From the cast to the end of the level every point counts twice.</summary>
    public bool IsDoubleScore { get; private set; }

    /// <summary>The player chooses the tile where it begins.</summary>
    public static bool IsNeedPointer(SkillID skill) =>
        skill is not (SkillID.DoubleScore or SkillID.NegativeDispose or SkillID.FreeOut or SkillID.Change2Gold);

    /// <summary>The skill can change something on the board as it stands.</summary>
    public bool FindsTarget(int id) => (SkillID)id switch
    {
        SkillID.FreeOut => board.getSurfaceMjExcept(board.mjRockList).Exists(mj => mj.isFixed()),
        SkillID.Change2Gold => board.canMarkGold,
        var skill => !IsNeedPointer(skill) || board.mjList.Exists(mj => accepts(skill, mj)),
    };

    /// <summary>Where the pet has to go so that the level is won or a move is left; null when it can't do that.</summary>
    public Aim? FindRescue(int id) => ChooseAim(FindAims((SkillID)id).FindAll(aim => Saves((SkillID)id, aim)));

    private bool Saves(SkillID skill, Aim aim) => PetTrial.Saves(board, skill, aim.targets);

    // --- Aiming

    /// <param name="rescue">Where the pet helps on a board that was lost.</param>
    /// <param name="cancelCb">The board was lost. Called when the pet isn't used after all, and the board still is; no time passes
    /// until then.</param>
    public void Begin(int id, Aim? rescue = null, Action? cancelCb = null)
    {
        if (IsActive || !Enum.IsDefined((SkillID)id) || id == 0)
        {
            cancelCb?.Invoke();
            return;
        }
        board.unSelectMahjong(false);
        skillId = (SkillID)id;
        btnCancelSkillCb = cancelCb;
        if (cancelCb is not null)
            board.StopClocks(Offered);
        if (IsNeedPointer(skillId))
            showPointer(rescue);
        else
            showSkilConfirm(showEffect: skillId != SkillID.DoubleScore);
    }

    private bool canCancel => !board.petLessons.IsLeadingFirstUse;

    private void showSkilConfirm(bool showEffect)
    {
        Panel.Show(canCancel, withArrow: false);
        Panel.goPetEffect.IsActive = showEffect;
        if (showEffect)
            showFrames(board.getSurfaceMjExcept(null), Panel.pbSkillPreviewEffect);
    }

    /// <param name="wanted">The best aim when left out.</param>
    private void showPointer(Aim? wanted = null)
    {
        wanted ??= FindRescue((int)skillId) ?? ChooseAim(FindAims(skillId));
        if (wanted is null)
        {
            toast(Language.LanguageID.pet_tips_noSuitSkill);
            Cancel();
            return;
        }
        Panel.Show(canCancel, withArrow: true);
        TakeAim(wanted);
    }

    private List<Aim> FindAims(SkillID skill) =>
        IsNeedPointer(skill) ? [.. board.mjList.Where(mj => accepts(skill, mj)).Select(mj => AimAt(skill, mj))] : [new(null, null)];

    private Aim AimAt(SkillID skill, MahjongUnit2D target) => new(target, SkillTargetInfo.Find(board, skill, target, mj => accepts(skill, mj)));

    /// <summary>One of those where the pet takes most, but not the tile that the tutorial lets the player choose.</summary>
    private Aim? ChooseAim(List<Aim> aims)
    {
        if (aims.Count == 0)
            return null;
        var spared = board.petLessons.FindTile();
        var left = aims.FindAll(aim => aim.mj != spared) is { Count: > 0 } others ? others : aims;
        var best = left.GroupBy(aim => aim.targets?.selectList.Count).MaxBy(group => group.Key)!.ToArray();
        return best[Util.Random(0, best.Length)];
    }

    /// <summary>The skill can begin at that tile.</summary>
    private bool accepts(SkillID skill, MahjongUnit2D mj)
    {
        var id = mj.id;
        if (GameConfig.isRock(id) || GameConfig.isBubble(id) || GameConfig.isItem(id) || board.isRealbodyTopCover(mj.Pos))
            return false;
        return skill switch
        {
            SkillID.MatchDispose => !GameConfig.isRune(id),
            SkillID.Dessert or SkillID.Bubble => !(GameConfig.isBoss(id) || GameConfig.isRune(id) || GameConfig.isDessert(id) || GameConfig.isItemReplacedDessertMJ(id)),
            SkillID.Change2Item => !(GameConfig.isRune(id) || GameConfig.isBoss(id)),
            _ => true,
        };
    }

    /// <summary>While the player aims, taps on tiles only move the aim.</summary>
    public bool checkDoSkillPointer(MahjongUnit2D mj)
    {
        if (IsActive && IsNeedPointer(skillId) && accepts(skillId, mj))
        {
            var wanted = AimAt(skillId, mj);
            if (btnCancelSkillCb is not null && !Saves(skillId, wanted))
            {
                board.playFixAnim(mj); // there the pet wouldn't help, and the board would be lost again
                return true;
            }
            TakeAim(wanted);
            KeepAimInSight();
        }
        return IsActive;
    }

    /// <summary>Keeps the speaker of the tutorial from standing before the skill's target.</summary>
    public void KeepAimInSight()
    {
        if (aim?.mj is { } target)
            game.guide.standClearOf(target.Node.WorldPosition);
    }

    private void TakeAim(Aim chosen)
    {
        aim = chosen;
        Panel.PointAt(chosen.mj!.Node.WorldPosition);
        Panel.takenNum.Value = $"x{chosen.targets!.targetList.Count}";
        showFrames(chosen.targets.selectList, Panel.goSkillSelectFrame);
    }

    private void showFrames(List<MahjongUnit2D> mjs, Template look)
    {
        hideFrames();
        frames.AddRange(mjs.Select(mj => look.Make(mj.Node)));
    }

    private void hideFrames()
    {
        frames.ForEach(frame => frame.Destroy());
        frames.Clear();
    }

    // --- The pet goes, or not

    /// <summary>It waits until nothing else changes the board.</summary>
    public void doThrowSkill()
    {
        if (board.isGameOver || !IsActive)
            return;
        if (board.isTouchLock())
        {
            board.After(0.1f, doThrowSkill);
            return;
        }
        var (skill, target, targets) = (skillId, aim?.mj, aim?.targets);
        if (target is not null && !(board.mjList.Contains(target) && accepts(skill, target)))
        {
            showPointer(); // the target has left or changed since the player aimed
            return;
        }
        if (targets?.targetList.TrueForAll(board.mjList.Contains) == false)
            targets = AimAt(skill, target!).targets; // some of the other tiles have left
        if (skill == SkillID.Change2Gold && !changeToGold())
        {
            toast(Language.LanguageID.pet_tips_needlessSkill);
            Panel.btnCancel.Node.IsActive = true; // a tutorial may have hidden the way back, without which the player couldn't go on
            return;
        }
        if (skill == SkillID.NegativeDispose && !board.DisposelNegative(DisposelNegativeNum, isOnlyNegative: false, finishWithBuffs))
        {
            toast(Language.LanguageID.pet_tips_needlessSkill);
            Cancel();
            return;
        }
        btnCancelSkillCb = null;
        Panel.PlayGoes();
        board.petSkillButton?.doLuaFunction("costEnergy", "");
        clearSkill();
        board.hideHelpFrame(); // the hint shows what matched before
        cast(skill, target, targets);
    }

    private void cast(SkillID skill, MahjongUnit2D? target, SkillTargetInfo? targets)
    {
        targets?.targetList.ForEach(mj => board.sendPetTo(mj, TakesOf(skill), WayTime));
        switch (skill)
        {
            case SkillID.DoubleScore:
                IsDoubleScore = true;
                game.audioManager.PlayEffect("skill_lemur");
                Panel.doublePointsPb.Make(Util.getCurrentCanvas()).Destroy(83 / 30f);
                finish();
                break;
            case SkillID.FreeOut:
                game.audioManager.PlayEffect("skill_gragon");
                board.ActiveFreeOut(FreeOutTurn, finishWithBuffs);
                break;
            case SkillID.Dessert:
                afterWay(() => board.changeListToOtherMj(targets!.targetList, (int)GameConfig.ITEM_REPLACE_DESSERT.Candy, finishWithBuffs));
                break;
            case SkillID.Bubble:
                afterWay(() => board.changeListToOtherMj(targets!.targetList, (int)GameConfig.BUBBLE.Bubble, () =>
                {
                    board.handleDispelCheck(useBubble: true, finishWithBuffs); // bubbles that hold nothing up burst at once
                    board.updateTargetNum();
                }));
                break;
            case SkillID.Change2Item:
                afterWay(() => changeListToItem(target!, targets!.targetList));
                break;
            case SkillID.HorizontalDispose or SkillID.VerticalDispose or SkillID.PillarDispose or SkillID.MatchDispose:
                afterWay(() => board.HandleMultiDisposel(targets!.targetList, targets.pair, skipStep: false, GameScene2D.DisposeAnimType.SKILL, finishWithBuffs));
                break;
        }
    }

    private PuppetData TakesOf(SkillID skill) => skill switch
    {
        SkillID.HorizontalDispose => Panel.hareTakes,
        SkillID.PillarDispose => Panel.moleTakes,
        SkillID.MatchDispose => Panel.catTakes,
        SkillID.Dessert => Panel.snailTakes,
        _ => Panel.confirmSkillPb,
    };

    private void afterWay(Action act)
    {
        board.lockTouch(Casting);
        board.StopClocks(Casting);
        board.After(WayTime, () =>
        {
            board.unlockTouch(Casting);
            act(); // from here on the skill itself stops the clocks
            board.RunClocks(Casting);
        });
    }

    private void finish()
    {
        board.checkGameOver(false)?.Invoke();
        board.tryHelp();
    }

    private void finishWithBuffs() => board.charms.TriggerBuff(GameBuffSys.BuffTrigger.UsePetSkill, true, finish, finish);

    private bool changeToGold()
    {
        board.initDT2Poss(board.layout);
        return board.changeSingleMj2Dt(finishWithBuffs);
    }

    /// <summary>Some of the tiles become item tiles, of each kind not more than two.</summary>
    private void changeListToItem(MahjongUnit2D target, List<MahjongUnit2D> mjs)
    {
        int[] items = [(int)GameConfig.ITEM_TABLET.TIPS, (int)GameConfig.ITEM_TABLET.DASH, (int)GameConfig.ITEM_TABLET.HAMMER];
        int[] rates = game.petConfig.ChangeToItemRate is { Length: 3 } given ? [.. given] : [1, 1, 1];
        var counts = new int[items.Length];
        board.lockTouch(Changing);
        board.StopClocks(Changing);
        foreach (var mj in mjs.Where(mj => mj != target).Prepend(target).Take(MaxItems))
        {
            if (rates.Sum() == 0)
                break;
            var kind = Util.RandomIndex(rates);
            if (++counts[kind] == MaxItemsOfKind)
                rates[kind] = 0;
            board.changeFace(mj, items[kind]);
        }
        board.updateTargetNum();
        board.After(0.8f, () =>
        {
            board.unlockTouch(Changing);
            finishWithBuffs();
            board.RunClocks(Changing);
        });
    }

    // --- The end of it

    /// <summary>The player gives it up, or there is nothing to do for it. Where it was the last help, the board is lost again.</summary>
    public void Cancel()
    {
        var notUsed = btnCancelSkillCb;
        cancelSkill(isSend: true);
        if (board.hasNoMove)
            notUsed?.Invoke();
    }

    /// <param name="isSend">Tells the pet.</param>
    public void cancelSkill(bool isSend)
    {
        if (!IsActive)
            return;
        if (isSend)
            board.petSkillButton?.doLuaFunction("cancelSkill", "");
        clearSkill();
        board.petLessons.End(); // a lesson about the skill can't lead to anything any more
    }

    private void clearSkill()
    {
        (skillId, aim, btnCancelSkillCb) = (SkillID.None, null, null);
        hideFrames();
        Panel.Hide();
        board.RunClocks(Offered);
    }

    private static void toast(Language.LanguageID text) => Util.showToast(LanguageMgr.getInstance().GetText(text));
}

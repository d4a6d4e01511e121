namespace LanternTiles;

// How tiles leave the board. All is decided at once, within the tap; the animations follow.
public partial class GameScene2D
{
    public enum DisposeAnimType
    {
        /// <summary>A match of the player; counts as a turn.</summary>
        NORMAL,
        HAMMER,
        SKILL,
    }

    /// <summary>Removes a pair. True when that ends the level.</summary>
    /// <param name="skipRevive">The removal can't lose the level.</param>
    public bool handleDispelExt(
        MahjongUnit2D tile1, MahjongUnit2D tile2, float animDelay = 0, bool skipRevive = false, DisposeAnimType animType = DisposeAnimType.NORMAL,
        Action? finishCb = null) =>
        handleDispelExtNew([tile1, tile2], animDelay, skipRevive, animType, finishCb: finishCb);

    /// <summary>Removes a single tile. True when that ends the level.</summary>
    public bool handleDispelOneExt(
        MahjongUnit2D tile, float animDelay = 0, bool skipRevive = false, DisposeAnimType animType = DisposeAnimType.NORMAL, Action? finishCb = null) =>
        handleDispelExtNew([tile], animDelay, skipRevive, animType, finishCb: finishCb);

    /// <summary>Looks what the board lets go of without a move of the player.</summary>
    /// <param name="useBubble">Begins with the bubbles that hold nothing up.</param>
    public bool handleDispelCheck(bool useBubble, Action? cb)
    {
        var hasEnded = handleDispelExtNew(useBubble ? getReleaseBubbles() : [], isForceSkipTurn: true, useSelfAnim: useBubble, finishCb: cb);
        tryHelp();
        return hasEnded;
    }

    /// <summary>Removes given tiles by n blows, as the hammer does.</summary>
    public void HandleMultiDisposel(List<MahjongUnit2D> mjs, int n, bool skipStep, DisposeAnimType animType, Action? finishCb)
    {
        tryFirstOp();
        Util.Log("HandleMultiDisposel" + animType);
        hammer.handleHammer(n, skipStep, skipAnim: true, mjs, animType, finishCb);
    }

    /// <summary>Removes any tiles, whoever wants it. True when that ends the level.</summary>
    /// <param name="animDelay">Seconds until the tiles start to go.</param>
    /// <param name="skipRevive">The removal can't lose the level.</param>
    /// <param name="isForceSkipTurn">It is no turn, even if it looks like a match.</param>
    /// <param name="useSelfAnim">The tiles burst in their own way.</param>
    /// <param name="finishCb">Called when the tiles have gone.</param>
    public bool handleDispelExtNew(
        List<MahjongUnit2D> initMjs, float animDelay = 0, bool skipRevive = false, DisposeAnimType animType = DisposeAnimType.NORMAL,
        bool isForceSkipTurn = false, bool useSelfAnim = false, Action? finishCb = null)
    {
        var isTurn = animType == DisposeAnimType.NORMAL && !isForceSkipTurn;
        UseHint(initMjs, animType);
        var magicEnergy = initMjs.Count(isMagicMJ);
        var damage = magicEnergy > 0 ? attackBoss(comboObject.getComboNum()) : 0;
        var effectDelay = animDelay + (animType == DisposeAnimType.HAMMER ? 0.5f : 0);
        changesUnderWay++;
        var affected = new List<BaseUnit2D>();
        var points = TakeTiles(initMjs, effectDelay, animType, useSelfAnim, damage, affected);
        if (isTurn)
            IncreaseStep();

        var cascade = updateMultiDisposeNew(initMjs);
        var isPassed = checkPass();
        addMagicEnergy(magicEnergy, effectDelay);
        var entersBoss = !isPassed && checkEnterBossTime(initMjs);
        if (isPassed || entersBoss)
            brealBossSkill();
        if (isTurn && !isPassed)
            DoDelayTurn(null, isItem: initMjs is [var single] && GameConfig.isItem(single.id));
        updateSpriteHomeCapacity();
        onEffectMJFree(cascade.newFrees);
        DoAfter(effectDelay, () => onEffectMJFree(affected)); // by then bubbles have taken the places of some tiles, and may hold their neighbours
        playGoblinMove(cascade.releaseGos);
        cancelPendingCameraMove();
        changesUnderWay--;

        // A rule of the level may have called the hammer within this removal. That hammer looks for the end itself.
        var isDecidedLater = changesUnderWay > 0 || hammer.isInHammer && animType == DisposeAnimType.NORMAL;
        var end = isGameOver ? null : findEnd();
        var specialTime = isPassed ? null : PrepareSpecialTime(entersBoss, isNowayCb(end), cascade);
        var endCb = decide(end, forbidBreak: animType != DisposeAnimType.NORMAL || skipRevive || entersBoss,
            isLossIgnored: skipRevive || isDecidedLater || specialTime is not null || isWillStartBossTime);

        PlayRemoval(initMjs, animDelay, animType, useSelfAnim, points, damage, finishCb, followUp: () =>
            PlayConsequences(cascade, useSelfAnim, specialTime, endCb));
        return end is not null;
    }

    /// <summary>A hint that shows items counts as used with any of them; one that shows pairs, with any pair.</summary>
    private void UseHint(List<MahjongUnit2D> mjs, DisposeAnimType animType)
    {
        if (helpNum > 0 && animType == DisposeAnimType.NORMAL && mjs.Count > 0 && help() is [var hinted, ..] && mjItemList.Contains(hinted))
        {
            helpNum--;
            Util.Log("sub help num: item mj");
        }
        hideHelpFrame();
    }

    /// <summary>Takes the tiles off the board and gives the points to show.</summary>
    /// <param name="affected">Receives what has touched them.</param>
    private int TakeTiles(
        List<MahjongUnit2D> mjs, float effectDelay, DisposeAnimType animType, bool useSelfAnim, int damage, List<BaseUnit2D> affected)
    {
        var isPair = mjs.Count == 2 && !useSelfAnim;
        if (!isPair || animType != DisposeAnimType.NORMAL)
            playBossAttackedHPAnim(damage); // the light of a match carries its damage to the boss
        if (isPair)
            return handleDispel(mjs[0], mjs[1], effectDelay, animType != DisposeAnimType.NORMAL, affected);

        BreakTiles(mjs)();
        mjs.ForEach(mj => disposeMJ(mj, affected));
        return 0;
    }

    /// <summary>Takes a pair off the board. Its combo counts at once and is shown after the delay, when the score rises too.</summary>
    private int handleDispel(MahjongUnit2D tile1, MahjongUnit2D tile2, float animDelay, bool isHammerDispel, List<BaseUnit2D> affected)
    {
        if (helpNum > 0 && !isHammerDispel)
            helpNum--;
        var showBreak = BreakTiles([tile1, tile2]);
        disposeMJ(tile1, affected);
        disposeMJ(tile2, affected);

        totalMatchCardNum += 2;
        var combo = comboObject.getComboNum();
        var scored = combo * getComboScoreRate();
        pointsUnderWay += 10 * scored;
        addWandScore(10 * combo);
        comboObject.increaseCombo(true);
        DoAfter(animDelay, () =>
        {
            showBreak();
            pointsUnderWay -= 10 * scored;
            score.addScore(scored, false);
            setPetEnergy();
            updateTargetNum();
            comboObject.playComboUpdate(comboObject.getComboNum()); // another pair may have been taken meanwhile
        });
        return 10 * combo;
    }

    /// <summary>At once when there is no delay.</summary>
    private void DoAfter(float delay, Action action)
    {
        if (delay > 0)
            After(delay, action);
        else
            action();
    }

    /// <summary>Tells all that sits on the tiles or aims at them. Gives what shows the reactions.</summary>
    private Action BreakTiles(List<MahjongUnit2D> mjs)
    {
        var snows = tryCatchSnow(mjs);
        var aimers = Aimers.Select(kind => (kind, broken: kind.BreakAims(mjs))).ToArray();
        activeAttachManagers.ForEach(manager => manager.OnBreak(mjs));
        gameplayManager.OnBreak(mjs);
        var hadArmour = mjs.Exists(mj => mjArmours.ContainsKey(mj.Pos));
        return () =>
        {
            if (hadArmour)
                game.audioManager.PlayEffect("armour_break");
            showSnowCaught(snows);
            foreach (var (kind, broken) in aimers)
                kind.ShowBroken(broken);
            gameplayManager.TriggerAnimator(AnimationTiming.Break);
        };
    }

    /// <summary>Boss time or the second dessert time begins when the removal has been seen, and until then no tap counts.</summary>
    private Action? PrepareSpecialTime(bool entersBoss, bool isNoway, DisposeMjResultNew cascade)
    {
        if (isBossMode2 && isNoway)
            entersBoss = isStartBossTime = false;
        var isDT2 = !entersBoss && !isWillStartBossTime && checkDT2(cascade.releaseGos.Select(unit => unit.Pos));
        if (!entersBoss && !isDT2)
            return null;

        Action begin = entersBoss ? doEnterBoss : doDT2;
        if (hammer.isInHammer)
        {
            begin(); // which waits for the hammer's end
            return null;
        }
        if (isDT2 && !getDessertShuffleResult())
        {
            dessertTime.IsRequested = false;
            return null;
        }
        var reason = entersBoss ? "prepare boss time" : "prepare dt2";
        lockTouch(reason);
        StopClocks(reason);
        return () =>
        {
            unlockTouch(reason);
            begin();
            RunClocks(reason);
        };
    }

    /// <summary>The tiles go. What follows from it is called on the way.</summary>
    private void PlayRemoval(
        List<MahjongUnit2D> mjs, float animDelay, DisposeAnimType animType, bool useSelfAnim, int points, int damage,
        Action? finishCb, Action followUp)
    {
        if (mjs.Count == 2 && !useSelfAnim)
        {
            pairAnimation.playDispelActionExtNew(mjs[0], mjs[1], points, damage, followUp, animType, animDelay, finishCb);
            return;
        }

        var sequence = new Sequence();
        if (mjs.Count == 1 && animType != DisposeAnimType.NORMAL)
        {
            AddBoomAnim(sequence, mjs[0]);
            sequence.AppendCallback(() => TakeAway(mjs[0]));
        }
        if (animType == DisposeAnimType.SKILL)
            checkDoVibrate();
        sequence.AppendCallback(followUp).AppendInterval(animDelay);
        if (!useSelfAnim)
            AddShrink(sequence, mjs);
        sequence.AppendCallback(() => finishCb?.Invoke());
        Play(sequence);
    }

    private void AddShrink(Sequence sequence, List<MahjongUnit2D> mjs)
    {
        var start = sequence.Duration;
        foreach (var mj in mjs)
        {
            unblockMj(mj);
            sequence.Insert(start, mj.Node.ScaleTo(0, 0.2f).With(Ease.InBack));
        }
        sequence.AppendCallback(() => mjs.ForEach(TakeAway));
    }

    /// <summary>The tiles take no more taps.</summary>
    public void unblockMj(params ReadOnlySpan<MahjongUnit2D> tiles)
    {
        foreach (var mj in tiles)
            mj.setColliderEnable(false);
    }

    /// <summary>The tile is to be seen no more.</summary>
    private static void TakeAway(MahjongUnit2D mj)
    {
        mj.Node.IsActive = false;
        mj.Node.Destroy(MJ_DESTROY_DELAY);
    }

    /// <summary>Shows what a removal has set off, and then the end of the level.</summary>
    private void PlayConsequences(DisposeMjResultNew cascade, bool withFirst, Action? specialTime, Action? endCb)
    {
        var sequence = new Sequence();
        if (specialTime is not null)
            sequence.AppendCallback(specialTime);
        cascade.AddAnim(sequence, withFirst);
        sequence.AppendCallback(() => pendingCameraMove(0));
        if (isWinCb(endCb))
            updateTargetNum();
        if (endCb is not null)
            sequence.AppendCallback(endCb);
        Play(sequence);
    }

    // --- Turns

    /// <summary>One turn: armour opens and closes.</summary>
    public void IncreaseStep()
    {
        layout.IncreaseStep();
        foreach (var armour in mjArmours.Values)
        {
            armour.IncreaseStep();
            (armour.goAttached as MahjongUnit2D)?.updateFix(isUseTorch() || isForceUseTorch());
        }
    }

    /// <summary>What the mechanics do at the end of a turn, in this order.</summary>
    /// <param name="isItem">An item was used; free-out goes on without counting it.</param>
    public void DoDelayTurn(Sequence? sequence, bool isItem)
    {
        DoSnowTurn(sequence);
        foreach (var kind in Aimers)
            kind.DoTurn(sequence);
        DoFreeOutTurn(isItem);
        activeAttachManagers.ForEach(manager => manager.OnDelayTurn());
        DoBossTurn();
        gameplayManager.TriggerOperator(OperateTiming.Turn);
        gameplayManager.TriggerAnimator(AnimationTiming.Turn);
    }
}

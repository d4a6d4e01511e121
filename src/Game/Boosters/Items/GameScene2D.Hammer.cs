namespace LanternTiles;

// The hammer takes tiles without a match, one blow after the other. The board stands still until it has ended.
public partial class GameScene2D
{
    private const float FirstBlowAt = 1;
    private const float hammerInterval = 0.65f;
    private const float LastBlowLength = 1;

    public PuppetData stickAnimPb = null!;

    /// <summary>A hammer is at work: others wait with what changes the board.</summary>
    public bool isInHammer;

    private readonly Queue<Hammer> waitingHammers = [];
    private readonly List<Action> hammerCBs = [];

    /// <param name="Blows">How many.</param>
    /// <param name="SkipStep">It is no turn.</param>
    /// <param name="Targets">Still to be struck; the board chooses when there are none.</param>
    private sealed record Hammer(
        int Blows, bool SkipStep, bool SkipAnim, List<MahjongUnit2D> Targets, DisposeAnimType AnimType, Action? FinishCb)
    {
        /// <summary>It took a tile that stood where icing was placed, and a charm works then.</summary>
        public bool IsTriggerBuff { get; set; }
    }

    /// <summary>Strikes the board.</summary>
    /// <param name="n">Blows.</param>
    /// <param name="skipStep">Counts no turn.</param>
    /// <param name="skipAnim">Without the hammer on screen.</param>
    /// <param name="delLst">The tiles to strike; the board chooses when left out.</param>
    /// <param name="animType">How the tiles go.</param>
    /// <param name="finishCb">Called at the end, unless that ends the level.</param>
    public void handleHammer(
        int n, bool skipStep = false, bool skipAnim = false, List<MahjongUnit2D>? delLst = null,
        DisposeAnimType animType = DisposeAnimType.HAMMER, Action? finishCb = null)
    {
        var hammer = new Hammer(n, skipStep, skipAnim, [.. delLst ?? []], animType, finishCb);
        if (n <= 0)
            finishCb?.Invoke();
        else if (isInHammer)
            waitingHammers.Enqueue(hammer); // what the hammer does can call for another one
        else
            beginHammer(hammer);
    }

    /// <summary>Calls when the hammer at work has ended and the level goes on.</summary>
    public void addHammerCB(Action? cb)
    {
        if (cb is not null)
            hammerCBs.Add(cb);
    }

    private void beginHammer(Hammer hammer)
    {
        if (!hammer.SkipStep)
            IncreaseStep();
        hammerNum = hammer.Blows;
        lockTouch("handleHammer");
        unSelectMahjong(false);
        isInHammer = true;
        StopClocks("handleHammer");
        if (hammer.SkipAnim)
        {
            tryHammer(hammer);
            return;
        }
        game.audioManager.PlayEffect("magic");
        playEffect(stickAnimPb, mjScaleRoot.WorldPosition);
        After(FirstBlowAt, () => tryHammer(hammer));
    }

    /// <summary>One blow, and then the next one or the end.</summary>
    private void tryHammer(Hammer hammer)
    {
        hammerNum--;
        hammer.Targets.RemoveAll(mj => !mjList.Contains(mj)); // gone with another one
        var targets = hammer.Targets.Count > 0 ? hammer.Targets : getHammerMJ(1) ?? [];
        hammer.IsTriggerBuff |= charms.AwaitHammer(targets);
        var blow = takeBlow(targets);
        var hasTarget = blow.Count > 0;
        if (hasTarget)
            strike(blow, hammer.AnimType);

        if (hammerNum > 0 && hasTarget && !isGameOver)
        {
            After(hammerInterval, () => tryHammer(hammer));
            return;
        }
        var end = new Sequence().AppendInterval(LastBlowLength);
        if (!hammer.SkipStep)
            DoDelayTurn(end, true);
        Play(end.AppendCallback(() => endHammer(hammer)));
    }

    /// <summary>Takes from the list what the next blow strikes: a pair, or a tile that goes alone.</summary>
    private List<MahjongUnit2D> takeBlow(List<MahjongUnit2D> targets)
    {
        while (targets is [var first, ..])
        {
            targets.RemoveAt(0);
            if (GameConfig.isSingleMj(first.id))
                return [first];
            // Since the list was made, a partner may have gone or changed its face.
            if ((getPairMJExcept(first, src: targets) ?? getPairMJExcept(first)) is { } partner)
            {
                targets.Remove(partner);
                return [first, partner];
            }
        }
        return [];
    }

    /// <summary>Only the last blow can lose the level.</summary>
    private void strike(List<MahjongUnit2D> blow, DisposeAnimType animType)
    {
        var skipRevive = hammerNum > 0;
        if (blow is [var first, var second])
        {
            if (animType == DisposeAnimType.HAMMER)
                game.audioManager.PlayEffect("hammer"); // a single tile sounds when it is struck
            handleDispelExt(first, second, skipRevive: skipRevive, animType: animType);
        }
        else
        {
            handleDispelOneExt(blow[0], skipRevive: skipRevive, animType: animType);
        }
    }

    private void endHammer(Hammer hammer)
    {
        if (!isGameOver && waitingHammers.TryDequeue(out var next))
        {
            beginHammer(next with { FinishCb = hammer.FinishCb + next.FinishCb, IsTriggerBuff = hammer.IsTriggerBuff });
            return;
        }
        waitingHammers.Clear();
        unSelectMahjong(false);
        var endCb = checkGameOver(isWillStartBossTime, isLossIgnored: isWillStartBossTime); // which brings new tiles
        isInHammer = false;
        RunClocks("handleHammer");
        unlockTouch("handleHammer");
        if (isGameOver)
        {
            hammerCBs.Clear();
            charms.Cancel();
            dessertTime.IsRequested = dessertTime.IsRunning; // one that was to begin now is off
            endCb?.Invoke(); // null when the last blow has ended the level and shows it
            return;
        }

        tryHelp();
        var waiting = hammerCBs.ToArray();
        hammerCBs.Clear();
        foreach (var call in waiting)
            call();
        if (hammer.IsTriggerBuff)
            charms.FollowHammer(hammer.FinishCb);
        else
            hammer.FinishCb?.Invoke();
    }
}

using DisposeAnimType = LanternTiles.GameScene2D.DisposeAnimType;

namespace LanternTiles;

/// <summary>The hammer takes tiles without a match, one blow after the other. The board stands still until it has ended.</summary>
public sealed class Hammer(GameScene2D board)
{
    private const string Striking = "handleHammer";
    private const float FirstBlowAt = 1;
    private const float hammerInterval = 0.65f;
    private const float LastBlowLength = 1;

    private readonly Queue<Use> waiting = [];
    private readonly List<Action> hammerCBs = [];

    /// <summary>Blows that the hammer at work still has after this one.</summary>
    private int hammerNum;

    /// <param name="Blows">How often it strikes.</param>
    /// <param name="SkipStep">Its blows count no turn.</param>
    /// <param name="Targets">Still to be struck; the hammer chooses when there are none.</param>
    private sealed record Use(
        int Blows, bool SkipStep, bool SkipAnim, List<MahjongUnit2D> Targets, DisposeAnimType AnimType, Action? FinishCb)
    {
        /// <summary>The hammer took a tile that stood where icing was placed, and a charm works after that.</summary>
        public bool IsTriggerBuff { get; set; }
    }

    private static AudioManager Audio => Game.getInstance().audioManager;

    /// <summary>A hammer is at work: others wait with what changes the board.</summary>
    public bool isInHammer { get; private set; }

    /// <summary>Strikes the board.</summary>
    /// <param name="n">Blows.</param>
    /// <param name="skipStep">Counts no turn.</param>
    /// <param name="skipAnim">Without the hammer on screen.</param>
    /// <param name="delLst">The tiles to strike; the hammer chooses when left out.</param>
    /// <param name="animType">How the tiles go.</param>
    /// <param name="finishCb">Called at the end, unless that ends the level.</param>
    public void handleHammer(
        int n, bool skipStep = false, bool skipAnim = false, List<MahjongUnit2D>? delLst = null,
        DisposeAnimType animType = DisposeAnimType.HAMMER, Action? finishCb = null)
    {
        var use = new Use(n, skipStep, skipAnim, [.. delLst ?? []], animType, finishCb);
        if (n <= 0)
            finishCb?.Invoke();
        else if (isInHammer)
            waiting.Enqueue(use); // what the hammer does can call for another one
        else
            begin(use);
    }

    /// <summary>Calls when the hammer at work has ended and the level goes on.</summary>
    public void addHammerCB(Action? cb)
    {
        if (cb is not null)
            hammerCBs.Add(cb);
    }

    private void begin(Use use)
    {
        if (!use.SkipStep)
            board.IncreaseStep();
        hammerNum = use.Blows;
        board.lockTouch(Striking);
        board.unSelectMahjong(false);
        isInHammer = true;
        board.StopClocks(Striking);
        if (use.SkipAnim)
        {
            tryHammer(use);
            return;
        }
        Audio.PlayEffect("magic");
        board.playEffect(board.stickAnimPb, board.mjScaleRoot.WorldPosition);
        board.After(FirstBlowAt, () => tryHammer(use));
    }

    /// <summary>One blow, and then the next one or the end.</summary>
    private void tryHammer(Use use)
    {
        hammerNum--;
        use.Targets.RemoveAll(mj => !board.mjList.Contains(mj)); // some may have gone with other tiles
        var targets = use.Targets.Count > 0 ? use.Targets : getHammerMJ(1) ?? [];
        use.IsTriggerBuff |= board.charms.AwaitHammer(targets);
        var blow = takeBlow(targets);
        var hasTarget = blow.Count > 0;
        if (hasTarget)
            strike(blow, use.AnimType, skipRevive: hammerNum > 0 || !use.SkipStep);

        if (hammerNum > 0 && hasTarget && !board.isGameOver)
        {
            board.After(hammerInterval, () => tryHammer(use));
            return;
        }
        var ending = new Sequence().AppendInterval(LastBlowLength);
        if (!use.SkipStep && !board.isGameWin)
            board.DoDelayTurn(ending, true);
        board.Play(ending.AppendCallback(() => end(use)));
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
            if ((board.getPairMJExcept(first, src: targets) ?? board.getPairMJExcept(first)) is { } partner)
            {
                targets.Remove(partner);
                return [first, partner];
            }
        }
        return [];
    }

    /// <param name="skipRevive">More blows follow, or a turn, which can bring a match: the blow can't lose the level.</param>
    private void strike(List<MahjongUnit2D> blow, DisposeAnimType animType, bool skipRevive)
    {
        if (blow is [var first, var second])
        {
            if (animType == DisposeAnimType.HAMMER)
                Audio.PlayEffect("hammer"); // a single tile sounds when it is struck
            board.handleDispelExt(first, second, skipRevive: skipRevive, animType: animType);
        }
        else
        {
            board.handleDispelOneExt(blow[0], skipRevive: skipRevive, animType: animType);
        }
    }

    private void end(Use use)
    {
        if (!board.isGameOver && waiting.TryDequeue(out var next))
        {
            begin(next with { FinishCb = use.FinishCb + next.FinishCb, IsTriggerBuff = use.IsTriggerBuff });
            return;
        }
        waiting.Clear();
        board.unSelectMahjong(false);
        var endCb = board.checkGameOver(board.isWillStartBossTime, isLossIgnored: board.isWillStartBossTime); // boss time brings new tiles
        isInHammer = false;
        board.RunClocks(Striking);
        board.unlockTouch(Striking);
        if (board.isGameOver)
        {
            hammerCBs.Clear();
            board.charms.Cancel();
            board.dessertTime.Cancel();
            endCb?.Invoke(); // null when the last blow has ended the level and shows it
            return;
        }

        board.tryHelp();
        var calls = hammerCBs.ToArray();
        hammerCBs.Clear();
        foreach (var call in calls)
            call();
        if (use.IsTriggerBuff)
            board.charms.FollowHammer(use.FinishCb);
        else
            use.FinishCb?.Invoke();
    }

    // --- What it strikes where nobody else has chosen. Lists of pairs, like those of the board's questions.

    /// <summary>What n blows strike: a pair each, or a rock.</summary>
    public List<MahjongUnit2D>? getHammerMJ(int n)
    {
        if (n <= 0)
            return null;
        if (2 * n >= board.mjCommonList.Count)
            return board.getAllPairMJ();
        var targets = new List<MahjongUnit2D>();
        for (var blow = 1; blow <= n; blow++)
        {
            // The player needs a pair to go on with, so at most every other blow takes one, and only when more are free.
            var free = board.getFreePairMJ(targets);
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
        List<MahjongUnit2D> spared = [.. targets, .. freePairs, .. board.mjRockList];
        if (board.getFreeMjExcept(spared) is { Count: > 0 } free)
            return AddPair(targets, free);
        if (board.getSurfaceMjExcept(spared) is { Count: > 0 } surface)
            return AddPair(targets, surface);
        if (board.getSurfaceMjExcept(targets, board.mjRockList).Find(mj => board.layout.IsSingleRock(mj.Pos)) is { } rock)
        {
            targets.Add(rock);
            return true;
        }
        if (board.getUnFreeMjExcept([.. targets, .. board.mjRockList]) is { Count: > 0 } blocked)
            return AddPair(targets, blocked);
        return board.getAllPairMJ(targets) is { Count: > 0 } rest && AddPair(targets, rest);
    }

    /// <summary>Takes the first candidate that has a partner on top, or else a random one with any partner.</summary>
    private bool AddPair(List<MahjongUnit2D> targets, List<MahjongUnit2D> candidates)
    {
        var outside = board.getOutsideMjExcept(targets);
        var target = candidates.Find(mj => board.getPairMJExcept(mj, targets, outside) is not null);
        var partner = target is null ? null : board.getPairMJExcept(target, targets, outside);
        target ??= CollectHelper.Rand(candidates)!;
        partner ??= board.getPairMJExcept(target, targets);
        if (partner is null)
            Util.LogF(LogLevel.Error, "getHammerMJ: addPair no pair for {0}", target.Node.Name);
        else
            targets.AddRange([target, partner]);
        return true;
    }
}

public partial class GameScene2D
{
    public PuppetData stickAnimPb = null!;

    public Hammer hammer => field ??= new(this);
}

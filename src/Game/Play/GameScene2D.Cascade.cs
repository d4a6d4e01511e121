/*
 * Works out on the board's model what a removal sets off, and keeps the animations for later.
 * updateMultiDisposeNew starts the tree, lets AddFollowing queue what has come free, then takes
 * one step after another, checks it, applies it and asks AddFollowing again until none waits.
 * Goblins and sprites are hung on the tree last, since they need the full list of released units.
 * The steps' animations are filled only when the tree's AddAnim runs, and by then the model is
 * already in its last state.
 */
using System.Numerics;
using static LanternTiles.EOnceResultType;

namespace LanternTiles;

// What a removal sets free, and what that sets free in turn.
public partial class GameScene2D
{
    /// <summary>A goblin whose tile the player takes is caught when the tile has flown off.</summary>
    private const float DirectGoblinDelay = 0.5f;

    public PuppetData bubbleBreakPb = null!;
    public readonly GameSceneConfig sceneConfig = new();

    /// <summary>Works out what follows when tiles have left their places, and changes the board accordingly.</summary>
    /// <param name="move">They are still on the board, elsewhere.</param>
    private DisposeMjResultNew updateMultiDisposeNew(List<MahjongUnit2D> mjs, MoveParam? move = null)
    {
        // The tiles must have left their places already: nothing here disposes them, this step
        // only stands for them in the tree.
        var cascade = new DisposeMjResultNew(new OnceResult(RealBodyDispose, mjs, anim => AddBreakEffect(anim, mjs)));
        if (move is null)
            cascade.Release(cascade.Result);
        LeaveBubbles(cascade, move is null ? mjs.Select(mj => (mj, mj.Pos)) : move.Units.Select(unit => (unit.mj, unit.from)));
        AddFollowing(cascade, cascade.Result);
        // The step that ends first comes first, and equal ends keep the order of queueing. A rock
        // freed by the removal ends at 0.3 and a rock freed by that one at 0.6, so a bubble ending
        // at 0.5 is handled between them.
        while (cascade.TryTakeNext(out var step))
        {
            if (!IsPossible(cascade, step))
            {
                // Its claims are given back, so a later step may find the unit again. It has no
                // children yet.
                cascade.Cancel(step);
                continue;
            }
            Apply(cascade, step);
            AddFollowing(cascade, step);
        }
        CatchGoblins(cascade);
        MoveSprites(cascade);
        gameplayManager.OnBroken();
        gameplayManager.TriggerOperator(OperateTiming.Disposed);
        return cascade;
    }

    /// <summary>Since a unit was found free another step may have taken it, or the last place in the jars.</summary>
    private bool IsPossible(DisposeMjResultNew cascade, OnceResult step) => step.type != RealBodyDispose
        || isRealbodyAlive(step.gos[0].Pos) && !cascade.releasedBy.ContainsKey(step.gos[0])
        && kindOf(step.gos[0])?.CanLeave(step.gos[0]) != false;

    /// <summary>A tile that was taken from under others leaves a bubble, which holds them up.</summary>
    private void LeaveBubbles(DisposeMjResultNew cascade, IEnumerable<(MahjongUnit2D, Int3)> left)
    {
        foreach (var (mj, place) in left)
        {
            // A place that is filled again gets no bubble. The test is given the old place and id,
            // as a moved tile stands elsewhere by now.
            if (isRealbodyAlive(place) || !isRealbodyTopCover(new Tile(place, mj.id)))
                continue;
            var bubble = addMJSceneObject(new Tile(place, (int)GameConfig.BUBBLE.Bubble), null, null, false);
            bubble.Node.Index = mj.Node.Index;
            addRealBody([bubble]);
            cascade.newFrees.Add(bubble);
        }
    }

    /// <summary>
    /// Changes the model for a step whose turn has come. A Gameplay step matches no case:
    /// OperateGameplays has disposed its units already and queues it only so that its consequences
    /// are looked up.
    /// </summary>
    private void Apply(DisposeMjResultNew cascade, OnceResult step)
    {
        switch (step.type)
        {
            case RealBodyDispose:
                Dispose(cascade, step);
                break;
            case KeyRelease:
                foreach (var key in step.gos.Cast<KeyUnit2D>())
                    locksAndKeys.Release(key);
                break;
            case LockOpen:
                // Set only at the step's turn; until then its claim in Follow keeps the lock from
                // being queued twice.
                foreach (var itsLock in step.gos.Cast<LockUnit2D>())
                    itsLock.IsOpening = true;
                break;
            case BottleOpen:
                foreach (var jar in step.gos.Cast<SpriteHomeUnit2D>())
                    jar.IsOpen = true;
                break;
        }
    }

    private void Dispose(DisposeMjResultNew cascade, OnceResult step)
    {
        foreach (var unit in step.gos)
            disposeMJ(unit, cascade.newFrees);
        cascade.Release(step);
    }

    /// <summary>Looks what the board lets go of, now that a step has changed it.</summary>
    private void AddFollowing(DisposeMjResultNew cascade, OnceResult parent)
    {
        // Apply takes no tile off the board for a key, so only locks are looked up after it.
        if (parent.type == KeyRelease)
        {
            OpenLocks(sceneConfig.keyFlyDur);
        }
        else
        {
            OpenLocks(0); // locks whose tiles have moved open, too
            // A loose rock stays on the board until its step is applied, so later parents may find
            // it again; Follow then drops it by its claim.
            FollowEach(getReleaseRocks(), 0.3f, AddRockBreakEffect);
            UnitKinds.ForEach(kind => kind.AddFollowing(cascade, parent));
            FollowEach(getReleaseBubbles(), 0.5f, AddBubbleBreakEffect);
            var flightDelay = IsItemTaken(cascade) ? 0 : sceneConfig.keyFlyDelayDur;
            cascade.Follow(parent, KeyRelease, getKeyNewReleases(), flightDelay, 0, AddKeyReleaseAnim);
        }
        // The mark passes to all steps below a Gameplay step, so what a gameplay sets off can't
        // trigger gameplays again and keep the loop going.
        if (!parent.IsByGameplay)
            OperateGameplays(cascade, parent);

        // The flight goes only into the animation; the step ends OpenDur after its parent either
        // way.
        void OpenLocks(float flight) => cascade.Follow(
            parent, LockOpen, getLockNewOpens(), 0, LockUnit2D.OpenDur, (anim, locks) => locksAndKeys.AddOpening(anim, locks, flight));

        void FollowEach(List<MahjongUnit2D> units, float lasts, Action<Sequence, List<MahjongUnit2D>> show)
        {
            // One step for each unit, because IsPossible judges by the first unit alone and Cancel
            // drops the whole step.
            foreach (var unit in units)
                cascade.Follow(parent, RealBodyDispose, [unit], 0, lasts, show);
        }
    }

    private static bool IsItemTaken(DisposeMjResultNew cascade) =>
        cascade.Result.gos is [var first, ..] && GameConfig.isItem(first.id);

    /// <summary>Each gameplay acts at once, before anybody asks it again.</summary>
    private void OperateGameplays(DisposeMjResultNew cascade, OnceResult parent)
    {
        foreach (var gameplay in layoutInfo.gameplays)
        {
            if (!gameplay.TriggerOperator(OperateTiming.Disposing))
                continue;
            var gone = gameplay.TakeDelObjects();
            var showBreak = gone.Count > 0 ? BreakTiles(gone) : null;
            var step = parent.Follow(EOnceResultType.Gameplay, gone, 0, 0.5f, anim =>
            {
                anim.AppendCallback(() => showBreak?.Invoke()).AppendCallback(() => gameplay.TriggerAnimator(AnimationTiming.Disposed));
                AddShrink(anim, gone);
            });
            // Comes before LeaveBubbles, which passes over places still occupied, and before the
            // next gameplay is asked, which thus meets the changed board.
            Dispose(cascade, step);
            LeaveBubbles(cascade, gone.Select(mj => (mj, mj.Pos)));
            cascade.Await(step);
        }
    }

    private void CatchGoblins(DisposeMjResultNew cascade)
    {
        foreach (var goblin in updateGoblinDep(cascade.releaseGos))
        {
            if (!cascade.releasedBy.TryGetValue(goblin.goAttached!, out var parent))
                continue;
            // A goblin on a tile of the removal itself waits 0.5 seconds. If an item took the
            // tile, or a later step released it, the catch starts right at the parent's end.
            var isDelayed = parent == cascade.Result && !IsItemTaken(cascade);
            parent.Follow(GoblinCatch, [goblin], isDelayed ? DirectGoblinDelay : 0, 1, anim => AddGoblinCatch(anim, [goblin], isDelayed));
        }
    }

    private void AddGoblinCatch(Sequence anim, List<GoblinUnit2D> goblins, bool isDelayed)
    {
        // Without the delay the goblin is released while the sequence is being built, not when it
        // plays.
        if (isDelayed)
            anim.AppendCallback(() => releaseGoblin(goblins));
        else
            releaseGoblin(goblins); // before its tile goes
        anim.AppendCallback(() => playGoblinCatch(goblins)).AppendInterval(1);
    }

    private void MoveSprites(DisposeMjResultNew cascade)
    {
        foreach (var change in updateSpriteDepFreesNew(cascade.releaseGos))
        {
            if (!cascade.releasedBy.TryGetValue(change.goReason, out var parent))
                continue;
            parent.Follow(change.isRelease ? SpriteRelease : SpriteMove, [change.goSprite], 0, change.isRelease ? 1 : 0,
                anim => anim.AppendCallback(() => playSpriteChange(change.goSprite, change.isRelease, change.moveDistance)));
        }
    }

    // --- Rocks and bubbles

    public List<MahjongUnit2D> getReleaseRocks() => mjRockList.FindAll(rock => !rock.isFixed());

    public List<MahjongUnit2D> getReleaseBubbles() => [.. mjBubbles.Values.Where(bubble => bubble.Exists() && !bubble.isFixed())];

    /// <summary>
    /// The first tile decides for all. An empty list takes the bubble branch, where nothing bursts
    /// or sounds.
    /// </summary>
    private void AddBreakEffect(Sequence sequence, List<MahjongUnit2D> mjs)
    {
        if (mjs is [var first, ..] && GameConfig.isRock(first.id))
            AddRockBreakEffect(sequence, mjs);
        else
            AddBubbleBreakEffect(sequence, mjs);
    }

    public void AddRockBreakEffect(Sequence sequence, List<MahjongUnit2D> rocks)
    {
        if (rocks.Count == 0)
            return;
        sequence.AppendCallback(() =>
        {
            foreach (var rock in rocks)
            {
                playRockBreak(rock);
                TakeAway(rock);
            }
            game.audioManager.PlayEffect("rockbroken");
        });
    }

    public void AddBubbleBreakEffect(Sequence sequence, List<MahjongUnit2D> bubbles) => sequence.AppendCallback(() =>
    {
        foreach (var bubble in bubbles)
        {
            playBubbleBreak(bubble);
            TakeAway(bubble);
        }
        if (bubbles.Count > 0)
            game.audioManager.PlayEffect("bubble_break");
    });

    /// <summary>Gives the length of the burst.</summary>
    public float playBubbleBreak(MahjongUnit2D bubble) => playEffect(
        layoutInfo.mjDT2Poss.Contains(bubble.Pos) ? DTDecorator.GetConfig(bubble.id).pbBreakEffect ?? bubbleBreakPb : bubbleBreakPb,
        bubble.Node.WorldPosition);
}

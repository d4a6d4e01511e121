using System.Numerics;

namespace LanternTiles;

/// <summary>
/// Rides a unit of the board: ice, armour, a lock, a key. It moves, fades and leaves with that unit. It belongs to its
/// position: when the board is laid out anew, it rides whatever stands there then.
/// </summary>
public abstract class AttachedUnit2D : BaseUnit2D
{
    /// <summary>The unit that it rides; null when none stands at its position.</summary>
    public BaseUnit2D? goAttached { get; private set; }

    public void attach(BaseUnit2D? body) => goAttached = body;

    /// <summary>Takes its place on the unit.</summary>
    public void updateAttach()
    {
        if (!goAttached.Exists())
            return;
        Pos = goAttached.Pos;
        Node.SetParent(goAttached.Node, keepPlace: false);
        (Node.Position, Node.Rotation, Node.Scale) = (Vector2.Zero, 0, Vector2.One);
    }

    /// <summary>From now on it rides that unit.</summary>
    public void ride(BaseUnit2D body)
    {
        attach(body);
        updateAttach();
    }

    /// <summary>Views that ride nothing stay hidden from then on.</summary>
    public static void hideLoose(IEnumerable<AttachedUnit2D> views)
    {
        foreach (var view in views.Where(view => view.goAttached is null))
            view.Node.IsActive = false;
    }

    /// <summary>Fades when its unit leaves the board without it.</summary>
    public Tween Drop(float duration) => Node.FadeTo(0, duration);
}

// What rides the units of the board. Each kind is kept by position.
public partial class GameScene2D
{
    /// <summary>After the level was laid out.</summary>
    private void addAttachs()
    {
        add<ArmourUnit2D>(GameConfig.COLOR.ARMOUR);
        add<IcingUnit2D>(GameConfig.COLOR.ICING);
        add<LockUnit2D>(GameConfig.COLOR.LOCK);
        add<KeyUnit2D>(GameConfig.COLOR.KEY);
        foreach (var (pos, itsLock) in mjLocks)
            itsLock.Info = layout.lockDeps[pos];
        foreach (var (pos, key) in mjKeys)
            key.Info = layout.keyInfos[pos];
        updateIcingDeps();

        void add<T>(GameConfig.COLOR color) where T : AttachedUnit2D
        {
            if (layoutInfo.generateTileInfo.GetTilesDict((int)color) is not { } tiles)
                return;
            foreach (var (pos, body) in dictRealBody)
            {
                if (tiles.TryGetValue(pos, out var tile) && unitGenerator.InstantiateUnit2D<T>(tile) is { } view)
                    layoutInfo.Attach(view, body);
            }
        }
    }

    /// <summary>After the whole board was laid out anew.</summary>
    public void updateAttachs()
    {
        layoutInfo.SeatSeals();
        updateIcingDeps();
        updateDT2s();
        snowfall?.Settle();
        foreach (var kind in Aimers)
            kind.UpdateAims();
        activeAttachManagers.ForEach(manager => manager.OnShuffled(this));
        gameplayManager.OnShuffled();
    }

    /// <summary>After units were given other places. What rides them goes along.</summary>
    public void OnMJMoved(MoveParam param)
    {
        updateRealBody(false);
        moveGoblins();
        layoutInfo.MoveSeals();
        updateIcingDeps();
        moveDT2s(param);
        snowfall?.Follow();
        activeAttachManagers.ForEach(manager => manager.OnMove(param));
        gameplayManager.OnMove(param);
    }

    /// <summary>The seals of a unit that leaves the board by itself fade during the step added last.</summary>
    public void AddAttachDisappearAnim(Sequence sequence, Int3 pos, float duration)
    {
        if (layoutInfo.allArmours.TryGetValue(pos, out var armour))
            sequence.Join(armour.Drop(duration));
        if (layoutInfo.allIcings.TryGetValue(pos, out var icing))
            sequence.Join(icing.Drop(duration));
    }

    public void clearIcings() => clear(mjIcings.Values);
    public void clearArmours() => clear(mjArmours.Values);

    private static void clear(IEnumerable<AttachedUnit2D> views)
    {
        foreach (var view in views)
            view.attach(null);
        AttachedUnit2D.hideLoose(views);
    }
}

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

    /// <summary>Fades when its unit leaves the board without it.</summary>
    public Tween Drop(float duration) => Node.FadeTo(0, duration);
}

// What rides the units of the board. Each kind is kept by position.
public partial class GameScene2D
{
    public OrderedDictionary<Int3, IcingUnit2D> mjIcings => layoutInfo.mjIcings;
    public OrderedDictionary<Int3, ArmourUnit2D> mjArmours => layoutInfo.mjArmours;
    public OrderedDictionary<Int3, LockUnit2D> mjLocks => layoutInfo.mjLocks;
    public OrderedDictionary<Int3, KeyUnit2D> mjKeys => layoutInfo.mjKeys;

    /// <summary>After the level was laid out.</summary>
    private void addAttachs()
    {
        add(mjArmours, GameConfig.COLOR.ARMOUR);
        add(mjIcings, GameConfig.COLOR.ICING);
        add(mjLocks, GameConfig.COLOR.LOCK);
        add(mjKeys, GameConfig.COLOR.KEY);
        foreach (var (pos, itsLock) in mjLocks)
            itsLock.Info = layout.lockDeps[pos];
        foreach (var (pos, key) in mjKeys)
            key.Info = layout.keyInfos[pos];
        foreach (var (pos, icing) in mjIcings)
            layoutInfo.allIcings[pos] = icing;
        foreach (var (pos, armour) in mjArmours)
            layoutInfo.allArmours[pos] = armour;
        updateIcingDeps();

        void add<T>(OrderedDictionary<Int3, T> kind, GameConfig.COLOR color) where T : AttachedUnit2D
        {
            if (layoutInfo.generateTileInfo.GetTilesDict((int)color) is not { } tiles)
                return;
            foreach (var (pos, body) in dictRealBody)
            {
                if (tiles.TryGetValue(pos, out var tile) && unitGenerator.InstantiateUnit2D<T>(tile) is { } view)
                    ride(kind[pos] = view, body);
            }
        }
    }

    private static void ride(AttachedUnit2D view, BaseUnit2D body)
    {
        view.attach(body);
        view.updateAttach();
    }

    /// <summary>After the whole board was laid out anew.</summary>
    public void updateAttachs()
    {
        update(mjArmours);
        update(mjIcings);
        updateIcingDeps();
        updateDT2s();
        snowfall?.Settle();
        foreach (var kind in Aimers)
            kind.UpdateAims();
        update(mjLocks);
        update(mjKeys);
        activeAttachManagers.ForEach(manager => manager.OnShuffled(this));
        gameplayManager.OnShuffled();

        void update<T>(OrderedDictionary<Int3, T> kind) where T : AttachedUnit2D
        {
            foreach (var view in kind.Values)
                view.attach(null);
            foreach (var (pos, body) in dictRealBody)
            {
                if (kind.TryGetValue(pos, out var view))
                    ride(view, body);
            }
            hideLoose(kind.Values);
        }
    }

    /// <summary>Views that ride nothing stay hidden from then on.</summary>
    private static void hideLoose(IEnumerable<AttachedUnit2D> views)
    {
        foreach (var view in views.Where(view => view.goAttached is null))
            view.Node.IsActive = false;
    }

    /// <summary>After units were given other places. What rides them goes along.</summary>
    public void OnMJMoved(MoveParam param)
    {
        updateRealBody(false);
        moveGoblins();
        refile(mjArmours);
        refile(mjIcings);
        updateIcingDeps();
        moveDT2s(param);
        snowfall?.Follow();
        refile(mjLocks);
        refile(mjKeys);
        activeAttachManagers.ForEach(manager => manager.OnMove(param));
        gameplayManager.OnMove(param);

        static void refile<T>(OrderedDictionary<Int3, T> kind) where T : AttachedUnit2D
        {
            T[] views = [.. kind.Values.OrderBy(view => view.goAttached.Exists())]; // what still rides something comes last and counts
            kind.Clear();
            foreach (var view in views)
            {
                if (view.goAttached.Exists())
                    view.Pos = view.goAttached.Pos;
                kind[view.Pos] = view;
            }
        }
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
        hideLoose(views);
    }
}

namespace LanternTiles;

// What belongs to a place and rides whatever stands there: seals, golden trims and aims.
public sealed partial class LayoutInfo
{
    private readonly OrderedDictionary<Int3, IcingUnit2D> icings = [], icingsEver = [];
    private readonly OrderedDictionary<Int3, ArmourUnit2D> armours = [], armoursEver = [];
    private readonly OrderedDictionary<Int3, LockUnit2D> locks = [];
    private readonly OrderedDictionary<Int3, KeyUnit2D> keys = [];
    private readonly OrderedDictionary<Int3, DTDecorator?> goldenMarks = [];
    private readonly HashSet<Int3> goldenPlaces = [];
    private readonly Dictionary<Int3, AimingUnit2D> aims = [];

    // The lists of all keep what was ever there.
    public IReadOnlyDictionary<Int3, IcingUnit2D> mjIcings => icings;
    public IReadOnlyDictionary<Int3, IcingUnit2D> allIcings => icingsEver;
    public IReadOnlyDictionary<Int3, ArmourUnit2D> mjArmours => armours;
    public IReadOnlyDictionary<Int3, ArmourUnit2D> allArmours => armoursEver;
    public IReadOnlyDictionary<Int3, LockUnit2D> mjLocks => locks;
    public IReadOnlyDictionary<Int3, KeyUnit2D> mjKeys => keys;

    // --- Seals

    /// <summary>Puts a new one on the unit that stands at its place.</summary>
    public void Attach(AttachedUnit2D seal, BaseUnit2D body)
    {
        switch (seal)
        {
            case IcingUnit2D icing:
                icings[body.Pos] = icingsEver[body.Pos] = icing;
                break;
            case ArmourUnit2D armour:
                armours[body.Pos] = armoursEver[body.Pos] = armour;
                break;
            case LockUnit2D itsLock:
                locks[body.Pos] = itsLock;
                break;
            case KeyUnit2D key:
                keys[body.Pos] = key;
                break;
        }
        seal.ride(body);
    }

    /// <summary>Takes the seals of a place, whose unit leaves, off the lists and gives them. Keys stay: they are still to fly.</summary>
    public List<AttachedUnit2D> TakeSeals(Int3 pos)
    {
        var seals = new List<AttachedUnit2D>();
        if (icings.Remove(pos, out var icing))
            seals.Add(icing);
        if (armours.Remove(pos, out var armour))
            seals.Add(armour);
        if (locks.Remove(pos, out var itsLock))
            seals.Add(itsLock);
        return seals;
    }

    public void TakeKey(KeyUnit2D key) => keys.Remove(key.Pos);

    /// <summary>After the whole board was laid out anew the seals ride what stands at their places now.</summary>
    public void SeatSeals()
    {
        seat(armours);
        seat(icings);
        seat(locks);
        seat(keys);

        void seat<T>(OrderedDictionary<Int3, T> kind) where T : AttachedUnit2D
        {
            foreach (var seal in kind.Values)
                seal.attach(null);
            foreach (var (pos, body) in bodies)
            {
                if (kind.TryGetValue(pos, out var seal))
                    seal.ride(body);
            }
            AttachedUnit2D.hideLoose(kind.Values);
        }
    }

    /// <summary>After units were given other places their seals belong to these.</summary>
    public void MoveSeals()
    {
        refile(armours);
        refile(icings);
        refile(locks);
        refile(keys);

        static void refile<T>(OrderedDictionary<Int3, T> kind) where T : AttachedUnit2D
        {
            T[] seals = [.. kind.Values.OrderBy(seal => seal.goAttached.Exists())]; // what still rides something comes last and counts
            kind.Clear();
            foreach (var seal in seals)
            {
                if (seal.goAttached.Exists())
                    seal.Pos = seal.goAttached.Pos;
                kind[seal.Pos] = seal;
            }
        }
    }

    // --- Golden tiles

    /// <summary>The golden marks by place; null until the tile there is marked.</summary>
    public IReadOnlyDictionary<Int3, DTDecorator?> mjDT2s => goldenMarks;

    /// <summary>Also the places whose tiles have gone.</summary>
    public IReadOnlySet<Int3> mjDT2Poss => goldenPlaces;

    /// <summary>Makes a place golden, or gives it the trim that it still lacks.</summary>
    public void MarkGolden(Int3 pos, DTDecorator? mark = null)
    {
        goldenMarks[pos] = mark;
        goldenPlaces.Add(pos);
    }

    /// <summary>Forgets the mark of a place whose tile has gone. False where none was golden.</summary>
    public bool TakeGolden(Int3 pos) => goldenMarks.Remove(pos);

    public void MoveGolden(Int3 from, Int3 to)
    {
        CollectHelper.Move(goldenMarks, from, to, true);
        if (goldenPlaces.Remove(from))
            goldenPlaces.Add(to);
    }

    // --- Aims

    /// <summary>Where a ghost or an armourer aims, and which one.</summary>
    public IReadOnlyDictionary<Int3, AimingUnit2D> aimedTiles => aims;

    public void Aim(AimingUnit2D unit, Int3 pos) => aims[pos] = unit;

    /// <summary>Forgets where the unit aimed last.</summary>
    public void ForgetAim(AimingUnit2D unit)
    {
        foreach (var pos in unit.targets)
        {
            if (aims.GetValueOrDefault(pos) == unit)
                aims.Remove(pos);
        }
    }
}

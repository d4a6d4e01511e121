/*
 * Takes a snapshot of static state by reflection and replays it. Note walks the types of both
 * assemblies and, for what can be put back, adds an action to restorers; Restore runs these in the
 * order they were noted, so Note has to come first. NoteFields and NoteInside call each other to
 * follow references from a static field into the game's objects. Sources of chance are only
 * gathered in Chances: whoever restores has to seed them anew.
 */
using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace LanternTiles.Engine;

/// <summary>
/// Puts the static fields of the engine and the game back to what they were after type initialisation, so that several
/// games can run in one process. Collections get back their items, and the game's own single instances their fields.
/// </summary>
internal static class StaticFields
{
    private const BindingFlags Declared = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly List<Action> restorers = [];
    /// <summary>
    /// Compared by reference, so an object that two fields hold is noted once, and a circle of
    /// references comes to an end.
    /// </summary>
    private static readonly HashSet<object> noted = new(ReferenceEqualityComparer.Instance);
    private static Assembly? game;

    /// <summary>Every source of chance that a static field holds.</summary>
    public static List<RandomSource> Chances { get; } = [];

    /// <summary>Notes what the static fields hold. To be called before anything has run.</summary>
    public static void Note(Assembly game)
    {
        // Set before the walk, because NoteInside enters the fields of an object only where its
        // type is from this assembly.
        StaticFields.game = game;
        foreach (var type in typeof(StaticFields).Assembly.GetTypes().Concat(game.GetTypes()).Where(IsNoted))
        {
            RuntimeHelpers.RunClassConstructor(type.TypeHandle);
            NoteFields(type, null);
        }
    }

    public static void Restore() => restorers.ForEach(restore => restore());

    private static bool IsNoted(Type type) =>
        type != typeof(StaticFields) && !type.ContainsGenericParameters && !type.IsDefined(typeof(CompilerGeneratedAttribute));

    private static void NoteFields(Type type, object? target)
    {
        foreach (var field in type.GetFields(Declared | (target is null ? BindingFlags.Static : BindingFlags.Instance)))
        {
            if (field.IsLiteral)
                continue;
            var value = field.GetValue(target);
            // A readonly field keeps its object, so only what is inside that object needs noting,
            // which happens below.
            if (!field.IsInitOnly)
                restorers.Add(() => field.SetValue(target, value));
            if (value is not null and not string and not ValueType && noted.Add(value))
                NoteInside(value);
        }
    }

    private static void NoteInside(object value)
    {
        if (value is RandomSource chance)
            Chances.Add(chance);
        else if (value is IEnumerable items)
            NoteItems(items);
        else
            for (var type = value.GetType(); type is not null && type.Assembly == game; type = type.BaseType)
                NoteFields(type, value);
    }

    private static void NoteItems(IEnumerable collection)
    {
        if (collection is Array array)
        {
            var copy = (Array)array.Clone();
            restorers.Add(() => copy.CopyTo(array, 0));
            return;
        }
        if (collection.GetType().GetMethod("Clear", []) is not { } clear)
            return;
        var items = collection.Cast<object>().ToArray();
        // An empty collection needs only the clearing: there is no item to take a type from, and
        // the loop never reaches the null add.
        var add = items.Length == 0 ? null : FindAdd(collection, items[0]);
        restorers.Add(() =>
        {
            clear.Invoke(collection, null);
            foreach (var item in items)
                add!(item);
        });
    }

    private static Action<object> FindAdd(IEnumerable collection, object first)
    {
        if (collection is IDictionary map)
        {
            // Generic maps yield KeyValuePair, older ones DictionaryEntry; both have Key and
            // Value, so reflection reads either.
            var (key, value) = (first.GetType().GetProperty("Key")!, first.GetType().GetProperty("Value")!);
            return item => map.Add(key.GetValue(item)!, value.GetValue(item));
        }
        var add = collection.GetType().GetMethod("Add", [first.GetType()]) ?? collection.GetType().GetMethod("Add")!;
        return item => add.Invoke(collection, [item]);
    }
}

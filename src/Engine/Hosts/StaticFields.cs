using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace LanternTiles.Engine;

/// <summary>
/// Puts the static fields of the engine and the game back to what they were after type initialisation, so that several
/// games can run in one process. Collections get back their items; anything deeper is for the start of the game to make.
/// </summary>
internal static class StaticFields
{
    private static readonly List<Action> restorers = [];

    /// <summary>Before anything has run. Later calls do nothing.</summary>
    public static void Note(params Assembly[] assemblies)
    {
        if (restorers.Count > 0)
            return;
        foreach (var type in assemblies.SelectMany(assembly => assembly.GetTypes()).Where(IsNoted))
        {
            RuntimeHelpers.RunClassConstructor(type.TypeHandle);
            foreach (var field in type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            {
                if (!field.IsLiteral)
                    Note(field);
            }
        }
    }

    public static void Restore() => restorers.ForEach(restore => restore());

    /// <summary>Every source of chance that a static field holds.</summary>
    public static List<RandomSource> Chances { get; } = [];

    private static bool IsNoted(Type type) =>
        type != typeof(StaticFields) && !type.ContainsGenericParameters && !type.IsDefined(typeof(CompilerGeneratedAttribute));

    private static void Note(FieldInfo field)
    {
        var value = field.GetValue(null);
        if (!field.IsInitOnly)
            restorers.Add(() => field.SetValue(null, value));
        if (value is RandomSource chance)
            Chances.Add(chance);
        else if (value is IEnumerable and not string)
            NoteItems(value);
    }

    private static void NoteItems(object collection)
    {
        if (collection is Array array)
        {
            var copy = (Array)array.Clone();
            restorers.Add(() => copy.CopyTo(array, 0));
            return;
        }
        var clear = collection.GetType().GetMethod("Clear", []);
        if (clear is null)
            return;
        var items = ((IEnumerable)collection).Cast<object>().ToArray();
        var add = items.Length == 0 ? null : FindAdd(collection, items[0]);
        restorers.Add(() =>
        {
            clear.Invoke(collection, null);
            foreach (var item in items)
                add!(item);
        });
    }

    private static Action<object> FindAdd(object collection, object first)
    {
        if (collection is IDictionary map)
        {
            var (key, value) = (first.GetType().GetProperty("Key")!, first.GetType().GetProperty("Value")!);
            return item => map.Add(key.GetValue(item)!, value.GetValue(item));
        }
        var add = collection.GetType().GetMethod("Add", [first.GetType()]) ?? collection.GetType().GetMethod("Add")!;
        return item => add.Invoke(collection, [item]);
    }
}

/*
 * Keeps a table from simple class name to type and searches only when a name is missing from it,
 * adding what newly loaded assemblies bring.
 */
using System.Reflection;

namespace LanternTiles.Engine;

/// <summary>Finds behaviours by class name in the engine and in all that is built on it.</summary>
internal static class BehaviourTypes
{
    private static readonly Lock gate = new();
    private static readonly HashSet<Assembly> searched = [];
    private static readonly Dictionary<string, Type> types = [];

    public static Type? Find(string name)
    {
        lock (gate)
        {
            if (!types.ContainsKey(name))
                SearchNewAssemblies();
            return types.GetValueOrDefault(name);
        }
    }

    private static void SearchNewAssemblies()
    {
        var engine = typeof(Behaviour).Assembly;
        // Add returns false for an assembly seen before, so each is scanned once however often a
        // name is missing.
        foreach (var assembly in AppDomain.CurrentDomain.GetAssemblies().Where(searched.Add))
        {
            if (assembly != engine && !assembly.GetReferencedAssemblies().Any(other => other.Name == engine.GetName().Name))
                continue;
            // The key has no namespace: of two classes with the same name, the first found stays.
            foreach (var type in assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(Behaviour)) && !type.IsAbstract))
                types.TryAdd(type.Name, type);
        }
    }
}

using System.Reflection;
using System.Runtime.CompilerServices;
using Lua;
using NVorbis;

namespace LanternTiles.Engine;

/// <summary>
/// Compiles the game on a worker during its first second. Otherwise each method is compiled when it is first called, and
/// the first dialog, level and match would hold up their frames for a tenth of a second.
/// </summary>
public static class CompileAhead
{
    private const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;
    private const MethodAttributes WithoutCode = MethodAttributes.Abstract | MethodAttributes.PinvokeImpl;

    /// <returns>How many types were compiled.</returns>
    public static Task<int> Start(Assembly game) => Worker.Start(() =>
    {
        HashSet<Type> compiled = [];
        foreach (var assembly in (Assembly[])[typeof(CompileAhead).Assembly, typeof(LuaState).Assembly, game, typeof(VorbisReader).Assembly])
        {
            foreach (var type in assembly.GetTypes())
                Compile(type, compiled);
        }
        return compiled.Count;
    });

    private static void Compile(Type type, HashSet<Type> compiled)
    {
        if (type.ContainsGenericParameters || type.IsSubclassOf(typeof(Delegate)) || !compiled.Add(type))
            return;
        RuntimeTypeHandle[] arguments = [.. type.GetGenericArguments().Select(argument => argument.TypeHandle)];
        foreach (var method in (MethodBase[])[.. type.GetConstructors(Own), .. type.GetMethods(Own)])
        {
            if (!method.ContainsGenericParameters && (method.Attributes & WithoutCode) == 0)
                RuntimeHelpers.PrepareMethod(method.MethodHandle, arguments);
        }
        foreach (var field in type.GetFields(Own).Where(field => field.FieldType.IsGenericType))
            Compile(field.FieldType, compiled); // a list of the game's own structs has code of its own
    }
}

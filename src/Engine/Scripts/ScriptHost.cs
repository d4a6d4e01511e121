using System.Text.RegularExpressions;
using Lua;
using Lua.Runtime;
using Lua.Standard;

namespace LanternTiles.Engine;

/// <summary>
/// The one environment in which all scripts run. They reach no file, no process and no byte code: only texts, tables,
/// numbers and coroutines, the modules that the game hands out, and what it puts into <see cref="Globals"/>.
/// A call has ended when it returns. Main thread only.
/// </summary>
public static class ScriptHost
{
    private static readonly string[] closed = ["dofile", "loadfile", "load", "collectgarbage"];

    private static LuaState? state;
    private static Func<string, string?> findModule = _ => null;
    private static Dictionary<string, LuaValue> modules = [];
    private static CancellationTokenSource limit = new();
    private static int depth;

    /// <summary>A script that runs longer is ended.</summary>
    public static TimeSpan LongestCall { get; set; } = TimeSpan.FromSeconds(5);

    public static bool IsStarted => state is not null;

    public static LuaTable Globals => State.Environment;

    private static LuaState State => state ?? throw new InvalidOperationException("The scripts have not been started");

    /// <summary>Makes a fresh environment.</summary>
    /// <param name="findModule">The text of a module by the name that a script gives to "require"; null when there is none.</param>
    /// <param name="seed">Makes the scripts' random numbers the same each time.</param>
    public static void Start(Func<string, string?> findModule, int? seed = null)
    {
        ScriptHost.findModule = findModule;
        modules = [];
        limit = new(); // the one before may have ended a script
        depth = 0;
        state = LuaState.Create();
        state.MaxCallDepth = 1000;
        state.OpenBasicLibrary();
        state.OpenStringLibrary();
        state.OpenTableLibrary();
        state.OpenMathLibrary();
        state.OpenBitwiseLibrary();
        state.OpenCoroutineLibrary();
        if (seed is { } number)
            Call(Find("math.randomseed").Read<LuaFunction>(), number);
        foreach (var name in closed)
            Globals[name] = LuaValue.Nil;
        var strings = Globals["string"].Read<LuaTable>();
        strings["dump"] = LuaValue.Nil;
        ScriptStrings.Open(strings);
        Globals["print"] = Function("print", values => Log.Info(string.Join('\t', values.Select(value => value.ToString()))));
        Globals["require"] = Function("require", values => Require(values[0].Read<string>()));
        Globals["json"] = new LuaTable
        {
            ["decode"] = Function("decode", values => ScriptJson.Read(values[0].Read<string>())),
            ["encode"] = Function("encode", values => ScriptJson.Write(values[0])),
        };
        Globals["exists"] = Function("exists", values => values[0].TryRead<ILuaUserData>(out var thing) && (thing as IMortal).Exists());
        Globals["sequence"] = Function("sequence", _ => new ScriptTween(new Sequence()));
    }

    /// <summary>A table for the globals of one script: it sees those of all, and keeps its own to itself.</summary>
    public static LuaTable NewEnvironment() => new() { Metatable = new LuaTable { ["__index"] = Globals } };

    /// <summary>Runs a text and returns its first result.</summary>
    /// <param name="name">How error messages call it.</param>
    public static LuaValue Run(string text, string name, LuaTable? environment = null) => Call(Load(text, name, environment));

    /// <summary>Reads a text without running it. Raises an error that names the place where that fails.</summary>
    public static LuaFunction Load(string text, string name, LuaTable? environment = null)
    {
        try
        {
            return State.Load(text, "@" + name, environment ?? Globals);
        }
        catch (LuaCompileException error)
        {
            throw new ScriptException(error.Message, error);
        }
    }

    /// <summary>Calls a function of a script and returns its first result.</summary>
    public static LuaValue Call(LuaFunction function, params ReadOnlySpan<LuaValue> arguments)
    {
        var stack = State.Stack;
        var bottom = stack.Count;
        BeginLimit();
        try
        {
            State.Push(function);
            State.Push(arguments);
            var call = State.CallAsync(bottom, bottom, limit.Token);
            if (!call.IsCompleted)
                throw new InvalidOperationException("A script waits for something outside");
            return call.GetAwaiter().GetResult() > 0 ? stack[bottom] : LuaValue.Nil;
        }
        catch (LuaRuntimeException error) when (error.InnerException is RegexMatchTimeoutException)
        {
            throw TooLong(error.LuaTraceback, function, error);
        }
        catch (LuaRuntimeException error)
        {
            var message = error.Message.Replace("Lua-CSharp: ", ""); // the library's own mark
            throw new ScriptException($"{message}\n{error.LuaTraceback}", error.InnerException);
        }
        catch (LuaCanceledException error)
        {
            throw TooLong(error.LuaTraceback, function, error);
        }
        finally
        {
            stack.PopUntil(bottom); // an error leaves its values behind
            EndLimit();
        }
    }

    /// <summary>Calls table:function(arguments) of a global table.</summary>
    public static LuaValue CallMethod(string table, string function, params ReadOnlySpan<string?> arguments)
    {
        var self = Find(table);
        var found = self.TryRead<LuaTable>(out var members) ? members[function] : LuaValue.Nil;
        if (!found.TryRead<LuaFunction>(out var method))
            throw new ScriptException($"no such function {function}");
        LuaValue[] values = [self, .. arguments.ToArray().Select(Text)];
        return Call(method, values);
    }

    /// <summary>A global by its path: "MapModule.isLocked". Nil when there is none.</summary>
    public static LuaValue Find(string path)
    {
        LuaValue found = Globals;
        foreach (var name in path.Split('.'))
            found = found.TryRead<LuaTable>(out var table) ? table[name] : LuaValue.Nil;
        return found;
    }

    /// <summary>An absent text is nil.</summary>
    public static LuaValue Text(string? text) => text is null ? LuaValue.Nil : text;

    public static Action ToAction(LuaFunction function) => () => Call(function);

    /// <summary>A function that scripts can call.</summary>
    public static LuaFunction Function(string name, Func<LuaValue[], LuaValue> call) =>
        new(name, (context, _) => new(context.Return(call(context.Arguments.ToArray()))));

    public static LuaFunction Function(string name, Action<LuaValue[]> call) => Function(name, values =>
    {
        call(values);
        return LuaValue.Nil;
    });

    public static LuaFunction Function(Action call) => Function("callback", _ => call());

    private static LuaValue Require(string name)
    {
        if (modules.TryGetValue(name, out var module))
            return module.Type != LuaValueType.Nil ? module : throw new ScriptException($"module '{name}' requires itself");
        var text = findModule(name) ?? throw new ScriptException($"module '{name}' not found");
        modules[name] = LuaValue.Nil;
        try
        {
            var result = Run(text, name);
            return modules[name] = result.Type == LuaValueType.Nil ? true : result;
        }
        catch
        {
            modules.Remove(name);
            throw;
        }
    }

    private static ScriptException TooLong(Traceback? trace, LuaFunction called, Exception error) =>
        new($"{Place(trace, called)}: ran too long and was ended", error);

    /// <summary>
    /// The function that ran last, by its chunk and first line. The library's own trace fails on some loops, and knows
    /// nothing of a coroutine that is ended as it begins: then it is the function that was called.
    /// </summary>
    private static string Place(Traceback? trace, LuaFunction called)
    {
        var functions = trace?.StackFrames.ToArray().Select(frame => frame.Function).Reverse() ?? [];
        foreach (var function in functions.Append(called))
        {
            if (function is LuaClosure { Proto: var code })
                return $"{code.ChunkName.TrimStart('@')}:{Math.Max(code.LineDefined, 1)}";
        }
        return "script";
    }

    /// <summary>Calls inside a call share its time.</summary>
    private static void BeginLimit()
    {
        if (depth++ == 0)
            limit.CancelAfter(LongestCall);
    }

    private static void EndLimit()
    {
        if (--depth == 0 && !limit.TryReset())
            limit = new CancellationTokenSource();
    }
}

/// <summary>An error in a script, with its place there.</summary>
public sealed class ScriptException(string message, Exception? inner = null) : Exception(message, inner);

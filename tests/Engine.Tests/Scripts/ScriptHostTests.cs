/*
 * Checks the Lua host from the side of the game: what scripts can reach, how errors and endless
 * loops end, how patterns, JSON and numbers behave, and how values and functions cross between C#
 * and Lua. The constructor starts the host with a fixed seed for each case; most tests then run a
 * short script and compare its result as text. Host and globals are static, so one run sees what
 * an earlier one in the same test left, and the collection keeps the engine's test classes from
 * running side by side.
 */
using System.Globalization;
using Lua;

namespace LanternTiles.Engine.Tests;

[Collection("Engine")]
public class ScriptHostTests : EngineTest
{
    private readonly Dictionary<string, string> modules = [];

    /// <summary>
    /// The host asks the dictionary when a script requires a module, so a test can fill it after
    /// the start. An unknown name gives null, which the script sees as a module that was not found.
    /// </summary>
    public ScriptHostTests() => ScriptHost.Start(modules.GetValueOrDefault, seed: 1);

    private static string Result(string script) => ScriptHost.Run(script, "test").ToString();

    /// <summary>
    /// A chain of "or" gives its first value that is there, so nil proves that all of them are
    /// missing. The second script walks the globals, to catch names the first does not list.
    /// </summary>
    [Theory]
    [InlineData("return io or os or debug or package or dofile or loadfile or load or string.dump")]
    [InlineData("local found for name, value in pairs(_G) do if name:find('file') or name == 'io' then found = name end end return found")]
    public void Nothing_outside_can_be_reached(string script) => Assert.Equal(LuaValueType.Nil, ScriptHost.Run(script, "test").Type);

    [Theory]
    [InlineData("local a = 1\nlocal b = = 2", "view:2: unexpected symbol")]
    [InlineData("local a = {}\nreturn a.b.c", "view:2: attempt to index a nil value")]
    [InlineData("local function f()\n error('boom') end\nf()", "view:2: boom")]
    [InlineData("local x = 1\nfault()", "view:2: in main chunk")]
    [InlineData("local function f() return 1 + f() end f()", "stack overflow")]
    [InlineData("again(function() again() end)", "stack overflow")]
    [InlineData("require('nothing')", "module 'nothing' not found")]
    public void An_error_tells_its_place_and_leaves_the_host_usable(string script, string message)
    {
        LuaFunction? kept = null;
        ScriptHost.Globals["fault"] = ScriptHost.Function("fault", _ => throw new InvalidOperationException("in the game"));
        // Calls go from Lua to C# and back to Lua until the stack is full. Only the first call
        // brings a function; the later ones have no argument, and ??= does not read it once kept
        // is set.
        ScriptHost.Globals["again"] = ScriptHost.Function("again", values => ScriptHost.Call(kept ??= values[0].Read<LuaFunction>()));
        var error = Assert.Throws<ScriptException>(() => ScriptHost.Run(script, "view"));
        Assert.Contains(message, error.Message);
        Assert.Equal("3", Result("return 1 + 2"));
    }

    /// <summary>
    /// The end must get through where a script could hold it up: a pcall that catches errors in a
    /// loop, a coroutine, and a single search. The last one tries twelve lazy pieces over 6000
    /// signs for a digit that never comes, so the time has to be checked inside the pattern matcher
    /// as well.
    /// </summary>
    [Theory]
    [InlineData("while true do end")]
    [InlineData("while true do pcall(function() while true do end end) end")]
    [InlineData("coroutine.wrap(function() while true do end end)()")]
    [InlineData("local found = ('ab'):rep(3000):find(('.-b'):rep(12) .. '%d')")]
    public void An_endless_script_is_ended(string script)
    {
        ScriptHost.LongestCall = TimeSpan.FromMilliseconds(50);
        try
        {
            Assert.Contains("test:1: ran too long", Assert.Throws<ScriptException>(() => ScriptHost.Run(script, "test")).Message);
        }
        finally
        {
            // The limit is static and would otherwise stay at 50 milliseconds for the tests that
            // follow.
            ScriptHost.LongestCall = TimeSpan.FromSeconds(5);
        }
        Assert.Equal("3", Result("return 1 + 2"));
    }

    /// <summary>
    /// Places count from 1 and both ends are included. An empty find at 6 in "hello" lies just
    /// behind the last letter and gives 6 5; at 7 there is nothing. In gsub a value of false or nil
    /// keeps the sign but still counts as a find, hence "1bc 2" and "AbC 3". The script turns each
    /// result into text, and max makes sure that a single nil, whose table has length 0, is written
    /// too.
    /// </summary>
    [Theory]
    [InlineData("('hello world'):find('o w')", "5 7")]
    [InlineData("('hello'):find('l+', -2)", "4 4")]
    [InlineData("('hello'):find('', 6)", "6 5")]
    [InlineData("('hello'):find('', 7)", "nil")]
    [InlineData("('a.b'):find('.', 2, true)", "2 2")]
    [InlineData("('key = 12'):find('(%a+)%s*=%s*(%d+)')", "1 8 key 12")]
    [InlineData("('f(a(b)c)d)'):match('%b()')", "(a(b)c)")]
    [InlineData("('THE (quick) fox'):find('%f[%a]%l+%f[%A]')", "6 10")]
    [InlineData("('quick'):match('%f[%w]%w+%f[%W]')", "quick")]
    [InlineData("('abc'):match('()b()')", "2 3")]
    [InlineData("('<a><b>'):match('^<(.-)>')", "a")]
    [InlineData("('x<a>'):match('^<(.-)>')", "nil")]
    [InlineData("('abab'):match('(ab)%1$')", "ab")]
    [InlineData("('a]-^b'):match('[]^-]+')", "]-^")]
    [InlineData("('a-b c'):match('[^%s%-]+$')", "c")]
    [InlineData("('x=1,y=2'):gsub('(%w)=(%w)', '%2=%1')", "1=x,2=y 2")]
    [InlineData("('aaa'):gsub('^a', '%0%%')", "a%aa 1")]
    [InlineData("('a b'):gsub('', '-')", "-a- -b- 4")]
    [InlineData("('abc'):gsub('%w', { a = 1, b = false }, 2)", "1bc 2")]
    [InlineData("('abc'):gsub('%w', function(sign) if sign ~= 'b' then return sign:upper() end end)", "AbC 3")]
    [InlineData("('灯笼 {0}'):gsub('{0}', 7)", "灯笼 7 1")]
    [InlineData("('x'):rep(3, ',')", "x,x,x")]
    [InlineData("pcall(string.rep, 'x', 1e9)", "false resulting string too large")]
    [InlineData("pcall(string.find, 'a', '[a')", "false malformed pattern (missing ']')")]
    [InlineData("pcall(string.find, 'a', '(a')", "false unfinished capture")]
    public void Patterns_find_and_replace(string call, string expected) => Assert.Equal(expected, Result($$"""
        local found = { {{call}} }
        for i = 1, math.max(#found, 1) do found[i] = tostring(found[i]) end
        return table.concat(found, ' ')
        """));

    [Fact]
    public void All_finds_come_one_after_the_other() =>
        Assert.Equal("a1b2", Result("local all = '' for key, value in ('a=1, b=2'):gmatch('(%w+)=(%w+)') do all = all .. key .. value end return all"));

    /// <summary>
    /// A list needs the keys 1 to n without a gap and no others, in whatever order they were
    /// written. Otherwise the numbers become names in an object, and so does an empty table.
    /// </summary>
    [Theory]
    [InlineData("{ 1, 2 }", "[1,2]")]
    [InlineData("{ [2] = 'b', [1] = 'a' }", """["a","b"]""")]
    [InlineData("{ [1] = 1, [2] = 50, [301] = 1800 }", """{"1":1,"2":50,"301":1800}""")]
    [InlineData("{ 1, name = 'x' }", """{"1":1,"name":"x"}""")]
    [InlineData("{ [2] = 1 }", """{"2":1}""")]
    [InlineData("{}", "{}")]
    public void Only_a_table_without_gaps_is_a_list(string table, string json) => Assert.Equal(json, Result($"return json.encode({table})"));

    /// <summary>
    /// First Lua calls C#, which calls Lua again before it returns; the local kept has to survive
    /// that. Then a function from a script that has already ended is called with a C# function as
    /// its argument, and the global it changes is seen by the next run.
    /// </summary>
    [Fact]
    public void Functions_cross_both_ways_and_nest()
    {
        var called = 0;
        ScriptHost.Globals["give"] = ScriptHost.Function("give", values =>
        {
            var half = ScriptHost.Call(values[0].Read<LuaFunction>(), 21, "x").Read<string>();
            return half + "!";
        });
        Assert.Equal("21x!7", Result("local kept = 7 return give(function(a, b) return a .. b end) .. kept"));

        var back = ScriptHost.Run("count = 0 return function(done) done() count = count + 1 end", "test").Read<LuaFunction>();
        ScriptHost.Call(back, ScriptHost.Function(() => called++));
        Assert.Equal((1, "1"), (called, Result("return count")));
    }

    /// <summary>
    /// The second require gives the stored result, so runs stays at 1.
    /// </summary>
    [Fact]
    public void Modules_run_once_and_may_not_require_themselves()
    {
        modules["ui.map"] = "runs = (runs or 0) + 1 return { name = 'map' }";
        modules["loop"] = "return require('loop')";
        Assert.Equal("map1", Result("require('ui.map') return require('ui.map').name .. runs"));
        Assert.Contains("requires itself", Assert.Throws<ScriptException>(() => Result("require('loop')")).Message);
    }

    /// <summary>
    /// CallMethod passes the table itself as self, and null arrives as nil. Find gives nil even
    /// when the first table of the path is missing, while calling a missing function throws.
    /// </summary>
    [Fact]
    public void Methods_of_global_tables_are_called_by_name()
    {
        ScriptHost.Run("EventCenter = { last = '' } function EventCenter:sendLua(name, json) self.last = name .. tostring(json) end", "GameMain");
        ScriptHost.CallMethod("EventCenter", "sendLua", "GAME_START", null);
        Assert.Equal("GAME_STARTnil", ScriptHost.Find("EventCenter.last").Read<string>());
        Assert.Equal(LuaValueType.Nil, ScriptHost.Find("MapModule.isLocked").Type);
        Assert.Contains("no such function send", Assert.Throws<ScriptException>(() => ScriptHost.CallMethod("EventCenter", "send", "x")).Message);
    }

    /// <summary>
    /// An environment reads through to the globals but keeps what is written: own becomes 1 + 1 = 2
    /// in one and stays nil in other.
    /// </summary>
    [Fact]
    public void A_script_keeps_its_globals_to_itself()
    {
        ScriptHost.Run("shared = 1", "GameMain");
        var (one, other) = (ScriptHost.NewEnvironment(), ScriptHost.NewEnvironment());
        ScriptHost.Run("own = shared + 1", "one", one);
        Assert.Equal("nil1", ScriptHost.Run("return tostring(own) .. shared", "other", other).Read<string>());
        Assert.Equal(2, one["own"].Read<int>());
    }

    [Fact]
    public void Tables_and_numbers_become_json_and_back_under_any_language()
    {
        var before = CultureInfo.CurrentCulture;
        // German writes a comma in decimals, so 2.5 would come out as 2,5 wherever the culture of
        // the thread was used.
        CultureInfo.CurrentCulture = new CultureInfo("de-DE");
        try
        {
            const string Text = """{"list":[1,2.5,{"name":"灯笼 \"a\""}],"flag":false}""";
            // The backslashes are doubled because the text passes through a Lua string first,
            // which would otherwise take them away before the decoder sees them.
            Assert.Equal(Text, Result($"local t = json.decode('{Text.Replace("\\", "\\\\")}') return json.encode({{ list = t.list, flag = t.flag }})"));
            Assert.Equal("2.5|3|1.50", Result("return tostring(2.5) .. '|' .. tonumber('2.5') + 0.5 .. '|' .. string.format('%.2f', 1.5)"));
            Assert.Equal("{}nil", Result("return json.encode({}) .. tostring(json.decode('null'))"));
        }
        finally
        {
            CultureInfo.CurrentCulture = before;
        }
    }

    /// <summary>
    /// Two draws in a row differ, so the equal one after the restart can only come from the seed.
    /// </summary>
    [Fact]
    public void The_seed_decides_the_random_numbers()
    {
        const string Draw = "return math.random(1000000) .. ' ' .. math.random()";
        var drawn = Result(Draw);
        Assert.NotEqual(drawn, Result(Draw));
        ScriptHost.Start(_ => null, seed: 1);
        Assert.Equal(drawn, Result(Draw));
    }

    [Fact]
    public void Printing_goes_to_the_log()
    {
        ScriptHost.Run("print('score', 3)", "test");
        Assert.Contains(new LogEntry(LogLevel.Log, "score\t3"), Logged);
    }
}

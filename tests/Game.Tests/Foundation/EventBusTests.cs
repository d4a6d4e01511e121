/*
 * Fixes how the event bus behaves while its list of callbacks changes, and how events get to the
 * Lua scripts. Callbacks are registered under a name together with an owner, and can be removed by
 * either. The tests collect calls in a list, since the order and number of calls are what callers
 * depend on. The script test has a class of its own because it uses the script host that the whole
 * program shares.
 */
using static LanternTiles.EventConfig;

namespace LanternTiles.Tests;

public class EventBusTests
{
    private readonly EventManager bus = new();
    private readonly List<string> calls = [];

    /// <summary>
    /// Makes a new delegate at each call, so a test that registers the same callback twice must
    /// keep the result in a variable.
    /// </summary>
    private EventHandler.EventCb Note(string name) => _ => calls.Add(name);

    [Fact]
    public void Runs_callbacks_in_order_once_for_each_registration()
    {
        var note = Note("a");
        bus.AddEventListener(GAME.TIME_UP, this, note);
        // An enum member and its name as a string lead to the same list.
        bus.AddEventListener("TIME_UP", this, Note("b"));
        bus.AddEventListener(GAME.TIME_UP, this, note);

        bus.DispachEvent(GAME.TIME_UP);

        Assert.Equal(["a", "b", "a"], calls);
    }

    [Fact]
    public void A_callback_added_during_a_dispatch_runs_at_its_end()
    {
        // The new callback joins the list that is being run through, so it is called after "b" in
        // the same dispatch.
        bus.AddEventListener("x", this, _ => bus.AddEventListener("x", this, Note("late")));
        bus.AddEventListener("x", this, Note("b"));

        bus.DispachEvent("x");

        Assert.Equal(["b", "late"], calls);
    }

    [Fact]
    public void A_listener_that_removes_itself_makes_the_bus_skip_the_next_one_once()
    {
        var owner = new object();
        // Once "a" is gone, "b" moves into its place and is passed over, so the first dispatch
        // gives a, c and the second b, c.
        bus.AddEventListener("x", owner, _ => { calls.Add("a"); bus.RemoveEventListener(owner); });
        bus.AddEventListener("x", this, Note("b"));
        bus.AddEventListener("x", this, Note("c"));

        bus.DispachEvent("x");
        bus.DispachEvent("x");

        Assert.Equal(["a", "c", "b", "c"], calls);
    }

    [Fact]
    public void Removing_the_name_lets_the_running_dispatch_finish()
    {
        // The running dispatch still reaches "b"; the second one finds nobody, so "b" is noted
        // once.
        bus.AddEventListener("x", this, _ => bus.RemoveEventListener("x"));
        bus.AddEventListener("x", this, Note("b"));

        bus.DispachEvent("x");
        bus.DispachEvent("x");

        Assert.Equal(["b"], calls);
    }

    [Fact]
    public void A_typed_listener_gets_null_for_another_record_and_goes_with_its_owner()
    {
        var owner = new object();
        bus.AddEventListener<WifiNode>(GAME.LOG_EVENT, owner, node => calls.Add($"{node?.isShow}"));

        bus.DispachEvent("LOG_EVENT", new WifiNode { isShow = true });
        // A record of another type arrives as null instead of raising a cast error, and is noted
        // as an empty string.
        bus.DispachEvent("LOG_EVENT", new BtnParam());
        bus.RemoveEventListener(owner);
        bus.DispachEvent("LOG_EVENT", new WifiNode());

        Assert.Equal(["True", ""], calls);
    }

    /// <summary>
    /// Catches a shift of the numbers, for instance by a member inserted among those that are
    /// counted on automatically.
    /// </summary>
    [Theory]
    [InlineData(GAME.OPEN_SHOP, 121)]
    [InlineData(GAME.GAME_INIT_FINISHED, 315)]
    [InlineData(GAME.DailyTreasure_Get, 324)]
    [InlineData(LOGIN.IOS_LOGIN_FINISHED, 6)]
    [InlineData(UI.CONFIRM_QUIT_CLICKED, 15)]
    public void Event_numbers_are_fixed(Enum name, int number) => Assert.Equal(number, Convert.ToInt32(name));
}

[Collection("Game")]
public class ScriptEventTests
{
    [Fact]
    public void Events_reach_the_scripts_once_their_event_centre_is_there()
    {
        var bus = new EventManager();
        bus.DispachLuaEvent("dropped");
        ScriptHost.Start(_ => null);
        // The scripts have no EventCenter yet, so this call finds nothing and events are still
        // dropped without an error. It has to be repeated after the script below has defined it.
        bus.initLuaEnv();
        bus.DispachLuaEvent("dropped");

        ScriptHost.Run("got = ''; EventCenter = { sendLua = function(self, name, json) got = got .. name .. tostring(json) end }", "test");
        bus.initLuaEnv();
        bus.DispachLuaEvent(EventConfig.GAME.TIME_UP, "{}");
        bus.DispachLuaEvent("x");

        // An event without data reaches Lua as nil, and neither "dropped" was kept for later.
        Assert.Equal("TIME_UP{}xnil", ScriptHost.Find("got").ToString());
    }
}

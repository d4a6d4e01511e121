/*
 * Checks the border between the game and its Lua scripts: what scripts can reach, how events and
 * callbacks cross it, and what happens when a script fails. Run executes a chunk in the shared
 * script environment, where globals last from one call to the next, and gives the result as a
 * string. View builds a node with a LuaBehaviour, whose script has globals of its own. The
 * constructor starts the map, since the scripts need a profile and a canvas.
 */
namespace LanternTiles.Tests;

public class ScriptTests : GameTest
{
    public ScriptTests()
    {
        StartMap();
    }

    private static string Run(string script) => ScriptHost.Run(script, "test").ToString();

    private static LuaBehaviour View(string script)
    {
        var view = new Node("view", Util.getCurrentCanvas());
        // The injected node becomes a global of the view's script under its name, here "panel".
        return view.Add(new LuaBehaviour { luaScript = script, chunkName = "view", injections = [new() { name = "panel", value = new Node("panel", view) }] });
    }

    /// <summary>
    /// These members and libraries must stay out of reach of scripts. A new entry belongs here when
    /// something else must not be opened.
    /// </summary>
    [Theory]
    [InlineData("return Game.parseConfig")]
    [InlineData("return Game.mission")]
    [InlineData("return Player.ReloadData")]
    [InlineData("return Util.deleteFile")]
    [InlineData("return os")]
    [InlineData("return io")]
    [InlineData("return dofile")]
    [InlineData("return debug")]
    [InlineData("return load")]
    public void What_was_not_opened_is_closed(string script)
    {
        string result;
        try
        {
            result = Run(script);
        }
        catch (ScriptException)
        {
            // A refusal by exception is as good as nil, so both end in the same result.
            result = "nil";
        }
        Assert.Equal("nil", result);
    }

    [Fact]
    public void A_script_reads_the_profile_and_opens_a_view()
    {
        Game.getInstance().player.addCoin(70, "");
        Assert.Equal("70 5 1 true", Run("""
            return table.concat({ Player.getCoin(), Player.getHeart(), Player.getMaxMission(0), tostring(Game.now(true) > 1780000000) }, ' ')
            """));
        Run("""
            local canvas = Game.getCurrentCanvas()
            button = canvas:add('ui/button-primary')
            button:findBelow('label').text = Game.chapterConfig.data[2].ChapterName
            """);
        // The text was set from Lua and is read from the node in C#, so both sides work on the
        // same canvas.
        Assert.Equal("Mill Pond", Util.getCurrentCanvas()!.Find("button")!.FindBelow("label")!.Get<Text>()!.Value);
    }

    [Fact]
    public void A_script_chooses_levels_pays_out_and_compares_days()
    {
        // A Lua table with named fields becomes the level's infos, and getLevelParam gives them
        // back as JSON behind the level type.
        Run("PreGame.choose(2, { issue = 3, level_id = 7 })");
        Assert.Equal("""{"level_type":2,"issue":3,"level_id":7}""", Run("return PreGame.getLevelParam()"));
        Run("PreGame.choose(7, { activity_id = 4, level_id = 2 })");
        Assert.Equal((LevelType.Magic, 2), (Game.getInstance().preGame.LevelInfo.LevelType, Game.getInstance().preGame.LevelInfo.DisplayLevel));

        // The handler leaves its result in the global "told" for the next Run to read. Item 2
        // arrives under its key name, K_COIN.
        Run("""
            EventCenter:on('PROP_CHANGE_FOR_LOFTWING', function(data) told = data.key .. data.changeValue .. data.reason end)
            Player.addItemNum(2, 30, 'SIGN')
            """);
        Assert.Equal("K_COIN30SIGN", Run("return told"));

        // 86400 seconds are one day, so the earlier time is on another day with a difference of 1.
        Assert.Equal("true false 1", Run("""
            local now = Game.now(true)
            return table.concat({ tostring(Util.isSameDay(now, now)), tostring(Util.isSameDay(now, now - 86400)), Util.getDayDiff(now - 86400, now) }, ' ')
            """));
    }

    [Fact]
    public void After_an_endless_script_the_next_start_is_sound()
    {
        // Shortens the limit so that the endless loop is cut off after 50 ms.
        ScriptHost.LongestCall = TimeSpan.FromMilliseconds(50);
        Assert.Contains("ran too long", Assert.Throws<ScriptException>(() => Run("while true do end")).Message);
        var folder = Directory.CreateTempSubdirectory();
        // The script environment was interrupted in mid-run; a restart has to give one that
        // calculates again.
        Restart(folder.FullName);
        StartMap();
        Assert.Equal("3", Run("return 1 + 2"));
        // The host was restarted on this folder, so it goes before the folder is deleted.
        Host.Dispose();
        folder.Delete(recursive: true);
    }

    [Fact]
    public void Events_reach_every_handler_as_tables()
    {
        // The failing handler is registered first on purpose: it must not keep the second one from
        // its event.
        Run("""
            got = {}
            EventCenter:on('PROP_CHANGE_FOR_LOFTWING', function() error('broken') end)
            EventCenter:on('PROP_CHANGE_FOR_LOFTWING', function(data) table.insert(got, data.key .. data.changeValue) end)
            EventCenter:on('GAME_BACKGROUND', function(data) table.insert(got, tostring(data)) end)
            """);
        Game.getInstance().player.addCoin(5, "");
        Game.getInstance().player.addItemNum(Player.PROP_KEY.K_ITEM_TIP, 2, "");
        Host.Minimise();
        // The event for the background carries no data, which a handler sees as nil.
        Assert.Equal("K_COIN5 K_ITEM_TIP2 nil", Run("return table.concat(got, ' ')"));
        Assert.All(Host.Errors, error => Assert.EndsWith("broken", error));
        // The broken handler ran for both changes, so a failure is logged and doesn't unregister
        // it.
        Assert.Equal(2, Host.Errors.Count());
    }

    [Fact]
    public void A_view_has_a_script_of_its_own()
    {
        var view = View("""
            count = 0
            function Awake() log = panel.name .. self.node.name end
            function Update() count = count + 1 end
            function init(text) value = json.decode(text).a end
            function play(text, done) done() end
            function setCloseBtnCb(done) close = done end
            function fail() error('broken') end
            """);
        Host.Run(0.1f);
        Assert.Equal("panelview", view.getStringField("log"));
        // A tenth of a second is about six frames at 60 a second; one more or less is allowed.
        Assert.InRange(view.getNumberField("count"), 5u, 7u);
        // The view's "log" must not show up among the shared globals, or two views with the same
        // names would overwrite each other.
        Assert.Equal("nil", Run("return log"));

        view.doLuaFunction("init", """{"a":7}""");
        Assert.Equal(7u, view.getNumberField("value"));
        var calls = new List<string>();
        view.doLuaFunctionCB("play", "", () => calls.Add("played"));
        // A missing function still calls back, so a caller waiting for the end of an animation
        // isn't stuck.
        view.doLuaFunctionCB("missing", "", () => calls.Add("went on"));
        view.setLuaCallBack("setCloseBtnCb", () => calls.Add("closed"));
        // Here a missing function drops the callback, because there is no event that it could wait
        // for. "closed" is absent as well: the script only stores that function.
        view.setLuaCallBack("missing", () => calls.Add("never"));
        Assert.Equal(["played", "went on"], calls);
        // An error in a direct call goes to the caller as an exception and isn't logged too.
        Assert.Throws<ScriptException>(() => view.doLuaFunction("fail"));
        Assert.Empty(Host.Errors);

        view.doLuaFunction("missing");
        // Under an inactive parent the script has not been started, which is reported differently
        // from a missing function.
        new Node("hidden", new Node { IsActive = false }).Add<LuaBehaviour>().doLuaFunction("early");
        Assert.Equal(["doLuaFunction unexist: missing", "doLuaFunction not init: func early"], Host.Errors);
    }

    /// <summary>
    /// The three slips fail while loading, in Start and in a call from outside. Each is appended to
    /// sound definitions, and a later function replaces the earlier one of that name.
    /// </summary>
    [Theory]
    [InlineData("error('broken')")]
    [InlineData("function Start() error('broken') end")]
    [InlineData("function updateView() error('broken') end")]
    public void A_dialog_whose_script_fails_goes_and_its_caller_goes_on(string slip)
    {
        var dialog = new Node("dialog", Util.getCurrentCanvas());
        dialog.Add<ViewAction>();
        var view = dialog.Add(new LuaBehaviour { luaScript = "function setCloseCb() end function updateView() end " + slip });
        var calls = 0;
        view.setLuaCallBack("setCloseCb", () => calls++);
        // A script that fails early may already have taken its dialog away, and then there is
        // nothing to update.
        if (dialog.Exists())
            view.doLuaFunction("updateView");
        Host.Step();
        // The close callback must come exactly once: without it the caller would wait for ever,
        // and twice it would go on twice.
        Assert.Equal((false, 1), (dialog.Exists(), calls));
    }

    [Theory]
    [InlineData("Adventure", "ui.adventure.Adventure")]
    [InlineData("Trail", "ui.trail.Trail")]
    public void A_side_road_whose_script_fails_leads_back_to_the_map(string scene, string module)
    {
        // Taking "level" out of the module makes the scene's script fail once it needs it.
        Run($"require('{module}').level = nil");
        Game.loadScene(scene, isLeafAnim: true, hasLeafOutAnim: true);
        Host.WaitForScene(scene);
        Host.WaitForScene("Map", 3);
        Host.Run(2);
        // The button on the map has to be usable again, not just the scene loaded.
        Host.Tap("btnPlay");
    }

    [Fact]
    public void The_back_key_is_offered_to_scripts()
    {
        // The handler refuses the first press and takes the second. Its priority of 1000 puts it
        // before the main view, so the handler below gets the first press only and counts 1.
        Run("""
            presses = 0
            local canvas = Game.getCurrentCanvas()
            BackeyManager.registBackeyHandlerEvent(canvas, function() presses = presses + 1 return presses > 1 end, 1000)
            """);
        var below = 0;
        BackeyManager.getInstance()!.registBackeyHandlerEvent(this, () => ++below > 0, BackeyPriority.MAIN_VIEW);
        Host.Press(Key.Escape);
        Host.Press(Key.Escape);
        Assert.Equal(("2", 1), (Run("return presses"), below));
        Assert.Equal((true, false), (Game.getInstance().guide.isGuidePlaying(), Game.getInstance().isBackeyLocked())); // it is only the hand on the map
        // Scripts can also lock the back key as a whole, through a field that C# reads.
        Run("MapModule.isLocked = true");
        Assert.True(Game.getInstance().isBackeyLocked());
    }
}

/*
 * Runs scripts against real nodes and checks both sides: what the script reads, and what the C#
 * node looks like afterwards. The constructor starts the host and hands the node view to Lua as a
 * global of the same name, through which the scripts reach everything else. Globals such as clicks
 * or steps carry values from callbacks to a later Run, which returns them for comparison.
 */
using System.Numerics;

namespace LanternTiles.Engine.Tests;

[Collection("Engine")]
public class ScriptNodeTests : BundleTest
{
    private readonly Node view = new("view", Scenes.Root);

    public ScriptNodeTests()
    {
        ScriptHost.Start(_ => null);
        ScriptHost.Globals["view"] = ScriptNode.Of(view);
    }

    private static string Run(string script) => ScriptHost.Run(script, "view").ToString();

    /// <summary>
    /// A node that is switched off is found as well. Two ways to the same node give values that are
    /// equal in Lua, a single number sets the scale of both axes, and setting x leaves y at 4.
    /// </summary>
    [Fact]
    public void Finds_shows_and_places_nodes()
    {
        var title = new Node("title", new Node("panel", view)) { Position = new Vector2(3, 4), IsActive = false };
        Assert.Equal("true", Run("""
            local title = view:find('panel/title')
            title.active = true
            title.x = title.x + 10
            title.width, title.scale, title.rotation, title.alpha = 80, 2, 45, 0.5
            return title == view:findBelow('title') and title.parent.parent == view and #view:children() == 1
            """));
        Assert.True(title.IsActiveInTree);
        Assert.Equal((new Vector2(13, 4), 80, new Vector2(2), 45, 0.5f), (title.Position, title.Size.X, title.Scale, title.Rotation, title.Alpha));
    }

    /// <summary>
    /// A copy is made from the template and not from the present state: row already says full,
    /// while its copy says empty. The three children are the row, the copy beside it and the one
    /// put into list by name.
    /// </summary>
    [Fact]
    public void Makes_views_from_templates_and_copies_them()
    {
        Open("views", ("Views/List.xml", "<node name='List'><node name='row'><Text value='empty' /></node></node>"));
        Assert.Equal("full empty 3", Run("""
            local list = view:add('Views/List')
            local row = list:find('row')
            row.text = 'full'
            local next = row:copy()
            row:copy(list)
            return row.text .. ' ' .. next.text .. ' ' .. #list:children()
            """));
    }

    /// <summary>
    /// Within the same script, without a frame between, exists is false both for the kept value and
    /// for a search that finds nothing.
    /// </summary>
    [Fact]
    public void What_is_destroyed_does_not_exist_any_more()
    {
        _ = new Node("old", view);
        Assert.Equal("truefalsefalse", Run("""
            local old = view:find('old')
            local before = tostring(exists(old))
            old:destroy()
            return before .. tostring(exists(old)) .. tostring(exists(view:find('old')))
            """));
    }

    [Fact]
    public void Writes_texts_and_shows_colours()
    {
        var text = view.Add<Text>();
        Run("view.text = '灯笼 ' .. 5 view.colour = '#ff8000' view.grey = true");
        Assert.Equal(("灯笼 5", 0x80, true), (text.Value, text.Colour.Green, text.IsGrey));
        Assert.Contains("view has no Image", Assert.Throws<ScriptException>(() => Run("view.picture = 'lamp'")).Message);
    }

    /// <summary>
    /// A second onClick replaces the first, so one click counts 10 and not 11. Clicks on a button
    /// that is not interactable don't count, and nil takes the handler off.
    /// </summary>
    [Fact]
    public void Is_told_of_clicks_and_scrolling()
    {
        var button = view.Add<Button>();
        Run("clicks = 0 view:onClick(function() clicks = clicks + 1 end) view:onClick(function() clicks = clicks + 10 end)");
        button.Click();
        Run("view.interactable = false");
        button.Click();
        Assert.Equal("10", Run("return clicks"));
        Run("view.interactable = true view:onClick(nil)");
        button.Click();
        Assert.Equal("10", Run("return clicks"));

        view.Size = new Vector2(100, 100);
        // The content is 300 high in a view of 100, so there is something to scroll.
        view.Add(new ScrollView { Content = new Node("content", view) { Size = new Vector2(100, 300) } });
        Frame();
        Run("view:onScroll(function(x, y) seen = y end) view.scrollY = 0.25");
        Frame();
        Assert.Equal("0.25", Run("return seen"));
    }

    /// <summary>
    /// After two frames, half a second, the move is at 50 of 100, and the fade joined to it is
    /// already done. After a second "a" follows the longer of the two, and the first "." comes in
    /// the same frame. The "b" would be due at 1.5 seconds, but destroying the node ends its
    /// sequence and timers.
    /// </summary>
    [Fact]
    public void Plays_a_sequence_that_ends_with_the_node_that_plays_it()
    {
        var moved = new Node("moved", view);
        Run("""
            steps = ''
            local moved = view:find('moved')
            view:play(sequence()
                :append(moved:moveTo(100, 0, 1, 'Linear')):join(moved:fadeTo(0, 0.5))
                :call(function() steps = steps .. 'a' end)
                :wait(0.5):call(function() steps = steps .. 'b' end))
            view:after(0.25, function() steps = steps .. '!' end)
            view:every(1, function() steps = steps .. '.' end)
            """);
        Frames(2);
        Assert.Equal((50, 0), (moved.Position.X, moved.Alpha));
        Frames(2);
        Assert.Equal("!a.", Run("return steps"));
        view.Destroy();
        Frames(10);
        Assert.Equal("!a.", Run("return steps"));
    }

    [Fact]
    public void An_error_in_a_callback_is_logged_with_its_place()
    {
        Run("view:after(0, function()\n local a = nil + 1 end)");
        Frame();
        Assert.Contains(Logged, entry => entry.Message.Contains("view:2: attempt to add a nil value"));
    }
}

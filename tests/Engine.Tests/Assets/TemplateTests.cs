/*
 * Tests templates, the XML from which nodes and behaviours are made. Most tests pass XML to Make,
 * which puts it into a bundle of its own, loads it and makes the nodes, and then look at the
 * TemplateProbe behaviours in the result. They cover setting fields, resolving references, copying
 * nodes, nesting templates and reporting errors by file and line.
 */
using System.Numerics;

namespace LanternTiles.Engine.Tests;

/// <summary>A behaviour with a field of every kind that templates set.</summary>
public class TemplateProbe : Behaviour
{
    public enum Suit { Bamboo, Wind }

    public class Reward
    {
        public int amount;
        public Node? icon;
        public Reward? next;
    }

    /// <summary>
    /// Shared by all probes, so a test that reads it must clear it first.
    /// </summary>
    public static readonly List<string> Told = [];

    public string text = "";
    public float speed;
    public int? limit;
    public bool isWarm;
    public Suit suit;
    public Vector2 place;
    public Int3 cell;
    public int[] counts = [];
    public List<Node> nodes = [];
    public List<Reward> rewards = [];
    public Reward? best;
    public Template? row;
    /// <summary>
    /// Templates set private fields too. A reference to a node gives the behaviour of the field's
    /// type on that node.
    /// </summary>
    private TemplateProbe? friend = null;

    /// <summary>
    /// Set by the attribute title, so properties count as well and the case of the first letter
    /// doesn't matter.
    /// </summary>
    public string Title { get; set; } = "";
    public TemplateProbe? Friend => friend;

    /// <summary>
    /// Notes what the probe can see at this moment, including a field of its friend, which shows
    /// whether the friend was already filled. Without a friend both places stay empty.
    /// </summary>
    protected override void Created() => Told.Add($"{Node.Name} created, friend {friend?.Node.Name}, {friend?.text}");
}

[Collection("Engine")]
public class TemplateTests : BundleTest
{
    [Fact]
    public void Attributes_and_elements_set_fields_of_all_kinds()
    {
        // The template below asks for any/row.prefab and must get this .xml.
        Open("views", ("any/row.xml", "<node name='row'/>"));
        // Commas part the entries of lists, but the string 'a, b' stays whole. An element named
        // after a field fills that field, and a repeated one adds an entry to the list, as the two
        // rewards do.
        var probe = Make("""
            <node name='view' position='10 -2.5' scale='2' isActive='true'>
              <TemplateProbe text='a, b' speed='0.5' limit='3' isWarm='true' suit='Wind' place='1 2' cell='1 2 3' counts='4, 5'
                             nodes='#a, #b' row='any/row.prefab' friend='#b' title='Lanterns'>
                <rewards amount='1' icon='#a' />
                <rewards amount='2'><next amount='3' /></rewards>
                <best amount='4' />
              </TemplateProbe>
              <node name='a' />
              <node name='b'><TemplateProbe /></node>
            </node>
            """).Get<TemplateProbe>()!;

        // A single number counts for both axes, so scale 2 becomes (2, 2).
        Assert.Equal((new Vector2(10, -2.5f), new Vector2(2)), (probe.Node.Position, probe.Node.Scale));
        Assert.Equal(("a, b", 0.5f, 3, true, TemplateProbe.Suit.Wind), (probe.text, probe.speed, probe.limit, probe.isWarm, probe.suit));
        Assert.Equal((new Vector2(1, 2), new Int3(1, 2, 3), "Lanterns"), (probe.place, probe.cell, probe.Title));
        Assert.Equal([4, 5], probe.counts);
        Assert.Equal(probe.Node.Children, probe.nodes);
        Assert.Same(probe.Node.Find("b")!.Get<TemplateProbe>(), probe.Friend);
        Assert.Same(probe.Node.Find("a"), probe.rewards[0].icon);
        Assert.Equal((2, 3, 4), (probe.rewards[1].amount, probe.rewards[1].next!.amount, probe.best!.amount));
        Assert.Equal("row", probe.row!.Make().Name);
        Assert.Empty(Logged);
    }

    [Fact]
    public void A_copy_stands_whole_before_its_first_behaviour_is_created()
    {
        TemplateProbe.Told.Clear();
        var view = Make("""
            <node name='view'>
              <TemplateProbe friend='#last' />
              <node name='hidden' isActive='false'><TemplateProbe /></node>
              <node name='last'><TemplateProbe text='ready' friend='#view' /></node>
            </node>
            """);
        // The view is created first and yet sees the text of the last node, so fields and
        // references of the whole copy are set before any Created runs. The hidden node is missing
        // because it is inactive.
        Assert.Equal(["view created, friend last, ready", "last created, friend view, "], TemplateProbe.Told);
        // Created is made up for at once when the node becomes active.
        view.Find("hidden")!.IsActive = true;
        Assert.Equal("hidden created, friend , ", TemplateProbe.Told[2]);
    }

    [Fact]
    public void A_node_in_play_is_copied_afresh_with_its_references_inside()
    {
        var list = Make("""
            <node name='list'>
              <TemplateProbe />
              <node name='row'>
                <TemplateProbe text='new' friend='#list' nodes='#icon' />
                <node name='icon' />
              </node>
            </node>
            """);
        var row = list.Find("row")!;
        // The row is changed and loses its icon, so the copies can only be right if they come from
        // the template and not from the present state.
        row.Get<TemplateProbe>()!.text = "used";
        row.Find("icon")!.Destroy();

        var copy = row.Copy(list);
        // A copy must itself be copyable in the same way.
        var second = copy.Copy(list);
        foreach (var made in new[] { copy, second })
        {
            var probe = made.Get<TemplateProbe>()!;
            Assert.Equal("new", probe.text);
            // References to nodes within the row are turned to the copy's own nodes.
            Assert.Same(made.Find("icon"), probe.nodes.Single());
            Assert.Same(list.Get<TemplateProbe>(), probe.Friend); // what lies outside stays the same
        }
        Assert.Equal([row, copy, second], list.Children);
    }

    [Fact]
    public void A_reference_means_the_nearest_node_of_that_name()
    {
        // Both sides have an icon. A plain #icon means the one beside the probe, while #right/icon
        // first finds the node right and then goes down from there.
        var view = Make("""
            <node name='view'>
              <node name='left'><TemplateProbe nodes='#icon, #right/icon' /><node name='icon' /></node>
              <node name='right'><TemplateProbe nodes='#icon, #left/icon' /><node name='icon' /></node>
            </node>
            """);
        var (left, right) = (view.Find("left/icon")!, view.Find("right/icon")!);
        Assert.Equal([left, right], view.Find("left")!.Get<TemplateProbe>()!.nodes);
        Assert.Equal([right, left], view.Find("right")!.Get<TemplateProbe>()!.nodes);
    }

    [Fact]
    public void A_used_template_takes_the_place_and_the_changes_of_its_element()
    {
        // Attributes of a use element go to three places: name and position to the root node,
        // title to the behaviour on the root, and label.text to the behaviour on the inner node
        // label. Nodes inside the element are added after the template's own.
        Open("parts", ("ui/button.xml", """
            <node name='button' size='100 50'>
              <TemplateProbe title='plain' friend='#label' />
              <node name='label'><TemplateProbe text='OK' /></node>
            </node>
            """));
        var view = Make("""
            <node name='view'>
              <TemplateProbe friend='#play' />
              <use template='ui/button' name='play' position='0 20' title='big' label.text='Play'><node name='badge' /></use>
              <use template='ui/button' name='quit' />
            </node>
            """);
        var play = view.Get<TemplateProbe>()!.Friend!;
        Assert.Equal(("play", new Vector2(0, 20), new Vector2(100, 50)), (play.Node.Name, play.Node.Position, play.Node.Size));
        // The second button still says OK, so changes for one use don't leak into the template.
        Assert.Equal(("big", "Play", "OK"), (play.Title, play.Friend!.text, view.Find("quit")!.Get<TemplateProbe>()!.Friend!.text));
        Assert.Equal(["label", "badge"], play.Node.Children.Select(child => child.Name));
    }

    [Fact]
    public void Nodes_that_a_user_adds_go_where_the_template_has_a_slot()
    {
        // The question hands its own slot on to the dialog's slot. A node given to the question
        // thus lands in the panel before yes, and close follows because it stands after the
        // dialog's slot.
        Open("parts",
            ("ui/dialog.xml", "<node name='dialog'><node name='panel'><slot /><use template='ui/close' name='close' /></node></node>"),
            ("ui/close.xml", "<node><TemplateProbe title='x' /></node>"),
            ("ui/question.xml", "<use template='ui/dialog'><slot /><node name='yes' /></use>"));
        // The probe sits on the root, yet finds the text node that the slots have moved into the
        // panel.
        var view = Make("<use template='ui/question'><TemplateProbe friend='#text' /><node name='text'><TemplateProbe /></node></use>");
        Assert.Equal(["text", "yes", "close"], view.Find("panel")!.Children.Select(child => child.Name));
        Assert.Equal("text", view.Get<TemplateProbe>()!.Friend!.Node.Name);
        // With nothing to add, the slot leaves no node behind. The attribute close.title reaches
        // into a template used inside the template.
        Assert.Equal(["close"], Make("<use template='ui/dialog' close.title='X' />").Find("panel")!.Children.Select(child => child.Name));
    }

    [Theory]
    [InlineData("<node>\n<TemplateProb />\n</node>", 2, "TemplateProb")]
    [InlineData("<node>\n<TemplateProbe\nspeeed='1' />\n</node>", 3, "speeed")]
    [InlineData("<node>\n<TemplateProbe speed='0,5' />\n</node>", 2, "0,5")]
    [InlineData("<node>\n<TemplateProbe suit='Flower' />\n</node>", 2, "Flower")]
    [InlineData("<node\nposition='1' size='1 2 3' />", 2, "1 2 3")]
    [InlineData("<node>\n<TemplateProbe friend='#lost' />\n</node>", 2, "#lost")]
    [InlineData("<node>\n<TemplateProbe friend='#bare' /><node name='bare' />\n</node>", 2, "#bare")]
    [InlineData("<node>\n<TemplateProbe nodes='#twin' /><node name='twin' /><node name='twin' />\n</node>", 2, "#twin")]
    [InlineData("<node>\n<TemplateProbe><rewards\namont='1' /></TemplateProbe>\n</node>", 3, "amont")]
    [InlineData("<node>\n<use template='nowhere' />\n</node>", 2, "nowhere")]
    [InlineData("<node>\n<use template='wrong' />\n</node>", 2, "wrong")] // itself
    [InlineData("<node>\n</nod>", 2, "nod")]
    public void An_error_names_file_and_line(string xml, int line, string what)
    {
        Open("views", ("wrong.xml", xml));
        // A template with an error isn't loaded at all, rather than in part.
        Assert.Null(Assets.Load<Template>("wrong"));
        Assert.Contains(Logged, entry => entry.Message.Contains($"wrong.xml({line}): ") && entry.Message.Contains(what));
    }

    [Fact]
    public void A_missing_asset_is_told_with_its_place_and_found_once_its_bundle_is_open()
    {
        Open("views", ("view.xml", "<node>\n<TemplateProbe row='late' />\n</node>"));
        var template = Assets.Load<Template>("view")!;
        // A missing asset, unlike a missing node, leaves the template usable with the field at
        // null.
        Assert.Null(template.Make<TemplateProbe>().row);
        Assert.Contains("view.xml(2)", Assert.Single(Logged).Message);
        Open("more", ("late.xml", "<node />"));
        // The same template now finds the asset, so the earlier failure wasn't kept.
        Assert.NotNull(template.Make<TemplateProbe>().row);
    }

    [Fact]
    public void A_scene_is_made_from_its_template()
    {
        Open("scenes", ("Scenes/Meadow.xml", "<node name='Meadow' fills='true' />"));
        Scenes.Load("Meadow");
        // The scene is looked for only after a frame has run. Since it fills its parent, it has
        // the size of the screen.
        Frame();
        Assert.Equal(Screen.Size, Scenes.Root.Find("Meadow")!.Size);
    }

    private Node Make(string xml)
    {
        // The first bundle opened wins when names are equal, so each call needs a name of its own;
        // otherwise a second Make in one test would get the first view again.
        var name = $"view{Guid.NewGuid():N}";
        Open(name, ($"{name}.xml", xml));
        return Assets.Load<Template>(name)!.Make();
    }
}

/*
 * Drives the static Input by hand and checks which behaviours hear of a press, a click, a drag or
 * a hover. Input tells its handlers within the call itself, so most tests run no frame; frames
 * come in where something moves by itself, such as rolling content, or where a node moves under a
 * resting pointer. Nodes are built with Place, handlers write to the shared notes list, and the
 * tests compare that list, order included. xUnit makes a new instance for each test, so notes
 * starts empty.
 */
using System.Numerics;

namespace LanternTiles.Engine.Tests;

[Collection("Engine")]
public class PointerTests : EngineTest
{
    /// <summary>
    /// Notes each call with the name of the node that was pressed, which can be a child of the one
    /// that handles it. BeginDrag returns takesOver: true claims the press, so no click follows,
    /// and false lets the click through beside the drag.
    /// </summary>
    private sealed class Noting(List<string> notes, string name, bool takesOver = false) : Behaviour, IPress, IClick, IDrag
    {
        public void Press(PointerEvent pointer) => notes.Add($"{name} down on {pointer.Pressed!.Name}");
        public void Release(PointerEvent pointer) => notes.Add($"{name} up");
        public void Click(PointerEvent pointer) => notes.Add($"{name} click on {pointer.Pressed!.Name}");
        public bool BeginDrag(PointerEvent pointer)
        {
            notes.Add($"{name} drag");
            return takesOver;
        }
        public void Drag(PointerEvent pointer) { }
        public void EndDrag(PointerEvent pointer) => notes.Add($"{name} drop");
    }

    private sealed class Hovered(List<string> notes) : Behaviour, IHover
    {
        public void Enter(PointerEvent pointer) => notes.Add($"in {Node.Name}");
        public void Exit(PointerEvent pointer) => notes.Add($"out {Node.Name}");
    }

    private readonly List<string> notes = [];

    /// <summary>
    /// The position is the middle of the node: a width of 100 at x 100 covers 50 to 150. The Image
    /// is what a hit test finds; a node without one, like the group further down, only passes its
    /// settings on.
    /// </summary>
    private static Node Place(string name, Node parent, float x, float y, float width, float height)
    {
        var node = new Node(name, parent) { Position = new Vector2(x, y), Size = new Vector2(width, height) };
        node.Add<Image>();
        return node;
    }

    private static void Drag(Vector2 from, Vector2 to)
    {
        Input.MoveTo(from);
        Input.Press(PointerButton.Left);
        Input.MoveTo(to);
        Input.Release(PointerButton.Left);
    }

    /// <summary>
    /// The tile covers 275 to 325 and handles nothing, so its parent does. The move by 5 stays a
    /// plain click; the move by 40 leaves the tile and becomes a drag, yet still clicks, since the
    /// layer doesn't take over. The drop comes last.
    /// </summary>
    [Fact]
    public void A_press_goes_to_the_nearest_handler_above_what_is_hit()
    {
        var layer = Place("layer", Scenes.Root, 300, 300, 400, 400);
        layer.Add(new Noting(notes, "layer"));
        Place("tile", layer, 0, 0, 50, 50);

        Drag(new(300, 300), new(305, 300));
        Drag(new(300, 300), new(340, 300)); // still over the layer

        Assert.Equal(["layer down on tile", "layer up", "layer click on tile",
            "layer down on tile", "layer drag", "layer up", "layer click on tile", "layer drop"], notes);
    }

    /// <summary>
    /// The press belongs to the button, while the drag goes to the list, the nearest node above
    /// that handles one. A move of 9 is still a click and one of 11 is a drag, which costs the
    /// button its click.
    /// </summary>
    [Fact]
    public void A_drag_that_takes_the_press_over_is_no_click()
    {
        var list = Place("list", Scenes.Root, 300, 300, 400, 400);
        list.Add(new Noting(notes, "list", takesOver: true));
        var clicks = 0;
        Place("button", list, 0, 0, 200, 200).Add(new Button()).Clicked += () => clicks++;

        Drag(new(300, 300), new(309, 300));
        Assert.Equal(1, clicks);
        Drag(new(300, 300), new(311, 300));
        Assert.Equal(1, clicks);
        Assert.Equal(["list drag", "list drop"], notes);
    }

    /// <summary>
    /// Two presses and two releases of the same button overlap here and count as one click. The
    /// plain click afterwards shows that no press was left hanging.
    /// </summary>
    [Fact]
    public void A_finger_and_the_mouse_together_leave_nothing_pressed()
    {
        var clicks = 0;
        Place("button", Scenes.Root, 300, 300, 200, 200).Add(new Button()).Clicked += () => clicks++;
        Input.MoveTo(new(300, 300));
        foreach (var act in (Action<PointerButton>[])[Input.Press, Input.Press, Input.Release, Input.Release])
            act(PointerButton.Left);
        Assert.Equal(1, clicks);
        Drag(new(300, 300), new(300, 300));
        Assert.Equal(2, clicks);
    }

    /// <summary>
    /// With IsInteractable off the button still swallows the press, so the panel hears nothing.
    /// With IsEnabled off only the behaviour drops out: the node's Image is still hit, which is why
    /// the panel's click names the button.
    /// </summary>
    [Fact]
    public void A_button_can_be_switched_off_in_two_ways()
    {
        var panel = Place("panel", Scenes.Root, 300, 300, 400, 400);
        panel.Add(new Noting(notes, "panel"));
        var button = Place("button", panel, 0, 0, 100, 100).Add(new Button());
        button.Clicked += () => notes.Add("button");

        button.IsInteractable = false; // takes the press and does nothing
        Drag(new(300, 300), new(300, 300));
        Assert.Empty(notes);

        button.IsInteractable = true;
        button.IsEnabled = false; // as if it weren't there
        Drag(new(300, 300), new(300, 300));
        Assert.Contains("panel click on button", notes);
    }

    /// <summary>
    /// Both group settings reach the button through its parent, until IgnoresGroupsAbove cuts it
    /// off from them.
    /// </summary>
    [Fact]
    public void A_group_can_take_touches_and_use_from_all_that_does_not_ignore_it()
    {
        var group = new Node("group", Scenes.Root) { TakesHits = false, IsInteractable = false };
        var button = Place("button", group, 100, 100, 50, 50).Add(new Button());
        Assert.Equal((null, false), (Renderer.HitTest(new(100, 100)), button.Reacts));
        button.Node.IgnoresGroupsAbove = true;
        Assert.Equal((button.Node, true), (Renderer.HitTest(new(100, 100)), button.Reacts));
    }

    [Fact]
    public void The_pointer_enters_and_leaves_the_nearest_handler()
    {
        var panel = Place("panel", Scenes.Root, 100, 100, 100, 100);
        panel.Add(new Hovered(notes));
        Place("icon", panel, 30, 0, 20, 20); // has no handler of its own
        Place("button", panel, 0, 0, 20, 20).Add(new Hovered(notes));
        // The panel covers 50 to 150, the icon 120 to 140 and the button 90 to 110. Going from 60
        // to 130 tells nothing, because the icon's nearest handler is still the panel.
        foreach (var x in (float[])[60, 130, 100, 300])
            Input.MoveTo(new(x, 100));
        Assert.Equal(["in panel", "out panel", "in button", "out button"], notes);

        Input.MoveTo(new(60, 100));
        panel.Position = new(400, 400); // the pointer stands still
        // The frame tests the resting pointer again, so the panel hears that it was left without
        // any move of the pointer.
        Frame();
        Assert.Equal(["in panel", "out panel"], notes[4..]);
    }

    /// <summary>
    /// A scale of zero has no inverse, so a point can't be carried into such a node. It must count
    /// as missed and not stand in the way of the button.
    /// </summary>
    [Fact]
    public void What_has_no_size_takes_no_touch()
    {
        var button = Place("button", Scenes.Root, 100, 100, 50, 50);
        Place("gone", Scenes.Root, 300, 300, 50, 50).Scale = Vector2.Zero;
        Assert.Equal(button, Renderer.HitTest(new(100, 100)));
    }

    /// <summary>
    /// Value is set before the range it belongs to, so it may be limited and rounded only in view
    /// of all the fields: 12.4 becomes 12 between 10 and 20, and 30 later becomes 20.
    /// </summary>
    [Fact]
    public void A_slider_takes_its_fields_in_any_order()
    {
        var slider = new Node().Add(new Slider { Value = 12.4f, IsWhole = true, Max = 20, Min = 10 });
        Assert.Equal(12, slider.Value);
        slider.Value = 30;
        Assert.Equal(20, slider.Value);
    }

    [Fact]
    public void Moving_over_hundreds_of_controls_makes_hardly_any_garbage()
    {
        for (var i = 0; i < 600; i++)
            Place("button", Scenes.Root, 20 * (i % 30), 20 * (i / 30), 18, 18).Add(new Button());
        // One move before the measurement keeps the cost of the first one out of it. The limit is
        // 1000 bytes per move, averaged over 100 moves across a grid of 30 by 20 buttons.
        Input.MoveTo(new(1, 1));
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++)
            Input.MoveTo(new(5 * i, 3 * i));
        Assert.InRange((GC.GetAllocatedBytesForCurrentThread() - before) / 100, 0, 1000);
    }

    [Fact]
    public void A_toggle_tells_each_change_and_leaves_one_of_its_group_on()
    {
        var group = Scenes.Root.Add<ToggleGroup>();
        var toggles = new[] { "a", "b" }.Select(name =>
        {
            var toggle = new Node(name, Scenes.Root).Add(new Toggle { Group = group });
            toggle.Changed += isOn => notes.Add($"{name} {isOn}");
            return toggle;
        }).ToArray();

        // Setting the same value again tells nothing. Turning b on turns a off first, and b, as
        // the last one on, refuses to go off and stays silent.
        toggles[0].IsOn = true;
        toggles[0].IsOn = true;
        toggles[1].IsOn = true;
        toggles[1].IsOn = false;

        Assert.Equal(["a True", "a False", "b True"], notes);
        Assert.True(toggles[1].IsOn);
    }

    [Fact]
    public void Scrolled_content_follows_the_drag_and_the_wheel_rolls_on_and_springs_back()
    {
        var view = Place("view", Scenes.Root, 360, 640, 400, 600);
        // The content hangs by its top edge, which 300 puts at the top of a view 600 high. Of its
        // 1600 a full 1000 are hidden, so its place is 300 + 1000 * (1 - NormalisedPosition.Y).
        var content = new Node("content", view) { Pivot = new(0.5f, 1), Position = new(0, 300), Size = new(400, 1600) };
        var scroll = view.Add(new ScrollView { Content = content });
        Frame(0.02f);
        Assert.Equal(1, scroll.NormalisedPosition.Y, 3);

        Input.MoveTo(new(360, 500));
        Input.Press(PointerButton.Left);
        for (var i = 1; i <= 10; i++)
        {
            Input.MoveTo(new(360, 500 + 20 * i));
            Frame(0.02f);
        }
        Assert.Equal(300 + 190, content.Position.Y, 1); // the first 10 made it a drag
        // Another button goes down and up during the drag and must not end it.
        Input.Press(PointerButton.Right);
        Input.MoveTo(new(360, 720));
        Input.Release(PointerButton.Right);
        Assert.True(scroll.IsDragged);
        Input.MoveTo(new(360, 700));
        Input.Release(PointerButton.Left);
        Frames(100, 0.02f);
        Assert.True(content.Position.Y > 600, "rolls on");

        // From the very top a pull down by 200 leaves the content below 300 until the frames bring
        // it back.
        scroll.NormalisedPosition = new(0, 1);
        Drag(new(360, 700), new(360, 500));
        Assert.True(content.Position.Y < 300, "can be pulled past its end");
        Frames(200, 0.02f);
        Assert.Equal(1, scroll.NormalisedPosition.Y, 3);

        var places = new List<float>();
        scroll.Moved += place => places.Add(place.Y);
        // The wheel's way is covered over the next frames. It ends 200 further on, and 1 - 200 /
        // 1000 gives 0.8.
        Input.Turn(-2);
        Frames(100, 0.02f);
        Assert.Equal(300 + 2 * scroll.WheelStep, content.Position.Y, 1f);
        Assert.Equal(0.8f, places[^1], 0.01f);
        // StopMovement drops the way still to go, so the second turn changes nothing.
        Input.Turn(-2);
        scroll.StopMovement();
        Frames(10, 0.02f);
        Assert.Equal(0.8f, scroll.NormalisedPosition.Y, 0.01f);

        scroll.Play(content.MoveYTo(900, 60));
        Drag(new(360, 500), new(360, 550));
        Assert.False(Tweens.IsMoving(content.PlaceTarget()), "the player has taken hold of it");
    }
}

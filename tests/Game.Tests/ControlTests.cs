/*
 * Works the choice list, the text field and the slider by simulated taps, keys and drags, and
 * compares their values and events with what a player would expect. Make hangs a control from its
 * template below the root of the scenes, and the test then drives it through Host. A text field
 * takes typing only between the tap that opens it and Enter or a tap elsewhere, so each test of
 * typing starts with a tap. Host.InOneFrame gathers several inputs into one frame, where their
 * order could get lost.
 */
using System.Numerics;

namespace LanternTiles.Tests;

/// <summary>The controls as the templates make them.</summary>
public class ControlTests : GameTest
{
    /// <summary>
    /// The control stands at x 360, so that a tap at (10, 10) lands beside it.
    /// </summary>
    private static T Make<T>(string name, float y) where T : Behaviour
    {
        var control = Assets.Load<Template>($"ui/{name}")!.Make<T>(Scenes.Root);
        control.Node.Position = new Vector2(360, y);
        return control;
    }

    [Fact]
    public void A_choice_is_made_from_the_open_list()
    {
        var list = Make<ChoiceList>("choice", 1000);
        var chosen = new List<int>();
        // Listening starts before the options are added, so the list [1] below also shows that
        // adding them raises no event.
        list.Changed += chosen.Add;
        list.Add(Enumerable.Range(0, 12).Select(i => $"Option {i}"));

        Host.Tap(list.Node);
        Host.Step();
        SavePicture("choice-list");
        Host.Tap(list.Row!.Node.Parent!.Children[2]); // after the template of the rows comes option 0

        Assert.Equal([1], chosen);
        Assert.Equal("Option 1", list.Label!.Value);
        Assert.False(list.Sheet!.IsActive);

        Host.Tap(list.Node);
        Host.Tap(new Vector2(10, 10)); // a press elsewhere closes it
        Assert.False(list.Sheet.IsActive);
    }

    [Fact]
    public void An_open_list_stays_open_while_its_bar_scrolls_it()
    {
        var list = Make<ChoiceList>("choice", 1000);
        list.Add(Enumerable.Range(0, 12).Select(i => $"Option {i}"));
        Host.Tap(list.Node);
        Host.Step();
        var bar = list.Node.GetBelow<ScrollBar>()!;
        // Position 1 is the start of the list and 0 its end.
        Assert.Equal(1, bar.View!.NormalisedPosition.Y, 0.01);

        // This point lies just inside the corner of the bar, at the end that stands for position
        // 0.
        Host.Tap(bar.Node.ToWorld(bar.Node.Rect.Min + new Vector2(14, 5)));

        Assert.True(list.Sheet!.IsActive);
        Assert.Equal(0, bar.View.NormalisedPosition.Y, 0.01);
        Host.Tap(new Vector2(10, 10));
        Assert.False(list.Sheet.IsActive);
    }

    [Fact]
    public void Pasted_lines_become_one_in_a_text_field()
    {
        var field = Make<TextField>("text-field", 1000);
        Host.Tap(field.Node);
        // Line breaks and tabs are dropped, not turned into spaces.
        Host.Type("lan\r\ntern\t\n");
        Assert.Equal("lantern", field.Text);
    }

    [Fact]
    public void A_text_field_keeps_signs_of_several_letters_whole()
    {
        var field = Make<TextField>("text-field", 1000);
        // The limit counts UTF-16 units: 1 + 5 + 1 + 2 fill the 9 exactly, and another owl would
        // make 11.
        field.MaxLength = 9;
        Host.Tap(field.Node);
        Host.Type("a👩‍🚀b🦉🦉"); // 1, 5, 1, 2 letters, and no room for the last
        Assert.Equal("a👩‍🚀b🦉", field.Text);
        // The first Backspace takes the owl, Left steps before the b, and the second takes all 5
        // units of the astronaut.
        Host.Press(Key.Backspace);
        Host.Press(Key.Left);
        Host.Press(Key.Backspace);
        Assert.Equal("ab", field.Text);
        // A text that is set is cut as well: five owls are 10 units, and four with 8 stay, without
        // half of the fifth.
        field.Text = "🦉🦉🦉🦉🦉";
        Assert.Equal("🦉🦉🦉🦉", field.Text);
        Host.Press(Key.Home);
        Host.Press(Key.Delete);
        Host.Press(Key.Right);
        Host.Type("c");
        Assert.Equal("🦉c🦉🦉", field.Text);
        field.Text = "🦉🦉"; // the cursor stood where its second sign is now
        // The cursor was at 3, after an owl of 2 units and the c, which is now between the halves
        // of the second owl. Backspace must still remove a whole sign.
        Host.Press(Key.Backspace);
        Assert.Equal("🦉", field.Text);
    }

    [Fact]
    public void What_is_typed_in_one_slow_frame_keeps_its_order()
    {
        var field = Make<TextField>("text-field", 1000);
        var finished = "";
        field.Finished += text => finished = text;
        Host.Tap(field.Node);
        // Letters and keys have to be worked off in one sequence. With all letters first, "tehhe"
        // less two would leave "teh".
        Host.InOneFrame(() =>
        {
            Host.Type("teh");
            Host.Press(Key.Backspace);
            Host.Press(Key.Backspace);
            Host.Type("he");
        });
        Assert.Equal("the", field.Text);
        // The tap ends the input after the n, so what follows it in the same frame must not get
        // in.
        Host.InOneFrame(() =>
        {
            Host.Type("n");
            Host.Tap(new Vector2(10, 10));
            Host.Type("ignored");
        });
        Assert.Equal("then", finished);
    }

    [Fact]
    public void Unfinished_letters_of_an_input_method_stand_at_the_cursor()
    {
        var field = Make<TextField>("text-field", 1000);
        field.Text = "小明";
        Host.Tap(field.Node);
        Host.Press(Key.Home);
        Host.Compose("ch");
        Host.Press(Key.Backspace); // belongs to the input method
        Host.Compose("chen");
        SavePicture("text-field-composing");
        // The label shows the unfinished letters, while Text holds only what is finished.
        Assert.Equal(("chen小明", "小明"), (field.Label!.Value, field.Text));
        Host.InOneFrame(() =>
        {
            // The input method clears its unfinished letters and hands over the finished sign,
            // which takes their place at the cursor.
            Host.Compose("");
            Host.Type("陳");
        });
        Assert.Equal(("陳小明", "陳小明"), (field.Label!.Value, field.Text));

        Host.Press(Key.End);
        Host.Compose("준");
        Host.Tap(new Vector2(10, 10)); // some finish a letter only with the next one
        Assert.Equal("陳小明준", field.Text);
    }

    /// <summary>
    /// The whole text is chosen by the first tap. Typing or Backspace removes it, while End or a
    /// second tap only gives up the choice and leaves the cursor behind "Player".
    /// </summary>
    [Theory]
    [InlineData(false, null, "Ann")]
    [InlineData(false, Key.Backspace, "Ann")]
    [InlineData(false, Key.End, "PlayerAnn")]
    [InlineData(true, null, "PlayerAnn")]
    public void What_is_typed_takes_the_place_of_a_chosen_text(bool isTappedAgain, Key? key, string text)
    {
        var field = Make<TextField>("text-field", 1000);
        field.ChoosesAll = true;
        field.Text = "Player";
        Host.Tap(field.Node);
        SavePicture("text-field-chosen");
        if (isTappedAgain)
            Host.Tap(field.Node);
        if (key is { } pressed)
            Host.Press(pressed);
        Host.Type("An");
        // The second part must be added to the first; if the text still counted as chosen, only
        // "n" would remain.
        Host.Type("n");
        Assert.Equal(text, field.Text);
    }

    [Fact]
    public void A_text_field_takes_what_is_typed_at_its_cursor()
    {
        var field = Make<TextField>("text-field", 1000);
        var finished = "";
        field.Finished += text => finished = text;
        Host.Type("ignored");

        Host.Tap(field.Node);
        Host.Type("lantrn");
        // Two steps left of the end of "lantrn" is the gap between t and r, where the e belongs.
        Host.Press(Key.Left);
        Host.Press(Key.Left);
        Host.Type("e");
        Host.Press(Key.End);
        Host.Press(Key.Backspace);
        Host.Type("n 灯笼");
        SavePicture("text-field");
        Host.Press(Key.Enter);
        Host.Type("ignored");

        Assert.Equal("lantern 灯笼", field.Text);
        Assert.Equal(field.Text, finished);

        // The text has 10 letters, so "s " fills the 12 and the rest is refused. The "a" at the
        // start finds no room either, until Delete makes some.
        field.MaxLength = 12;
        Host.Tap(field.Node);
        Host.Type("s in the wood");
        Host.Press(Key.Home);
        Host.Type("a");
        Assert.Equal("lantern 灯笼s ", field.Text);
        Host.Press(Key.Delete);
        Host.Type("L");
        Assert.Equal("Lantern 灯笼s ", field.Text);
        Assert.True(Input.IsTyping);
        // The field is open when it goes, and must give up the typing state that Input holds for
        // the whole game.
        field.Node.Destroy();
        Assert.False(Input.IsTyping);
    }

    [Fact]
    public void A_slider_follows_the_pointer()
    {
        var slider = Make<Slider>("slider", 1000);
        slider.Max = 10;
        slider.IsWhole = true;
        // The drag ends 100 to the right of the slider's position, and IsWhole rounds the value
        // there to a whole number.
        Host.Drag(slider.Node.WorldPosition, slider.Node.WorldPosition + new Vector2(100, 0));
        SavePicture("slider");
        Assert.Equal(7, slider.Value);
    }
}

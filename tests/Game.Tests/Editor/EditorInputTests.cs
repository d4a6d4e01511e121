/*
 * Plays the designer at the level editor with simulated clicks, drags, wheel and keys, and checks
 * what ends up on the board. The constructor saves an empty map called new and opens it, so the
 * units a test finds are those it placed, unless it opens another level. Cell turns a board cell
 * into a screen point for Host, and Units turns the board back into text to compare. Several tests
 * also watch Time.Scale, which is 0 while the editor's question waits for an answer and 1 again
 * afterwards.
 */
using System.Numerics;

namespace LanternTiles.Tests;

/// <summary>The map editor as the designer uses it, with mouse and keys.</summary>
public class EditorInputTests : EditorTest
{
    /// <summary>
    /// A point beside the board, where a click places nothing.
    /// </summary>
    private static readonly Vector2 OnSettings = new(1300, 100);

    private readonly MapInfo map;

    /// <summary>
    /// The base constructor has already started the editor, which saving and showing the map need.
    /// </summary>
    public EditorInputTests()
    {
        map = Editor.getMapInfo("new");
        EditorMap.saveMap(map, MapEditorScene2D.createNewMapData());
        Editor.showMap(map);
        Host.Step();
    }

    [Fact]
    public void Clicks_place_and_erase_units_on_the_layer()
    {
        Host.Tap(Cell(4, 6));
        Host.Tap(Cell(5, 6)); // half a tile further there is no room
        // Switches editing to layer 1; layers count from 0.
        Host.Press(Key.Digit1);
        Host.Tap(Cell(4, 6, layer: 1));
        Assert.Equal("(5, 0, 6) -1, (5, 1, 6) -1", Units());

        Host.Tap(Cell(4, 6, layer: 1), PointerButton.Right);
        Assert.Equal("(5, 0, 6) -1", Units());
        WithSpace(Key.Z);
        Assert.Equal("(5, 0, 6) -1, (5, 1, 6) -1", Units());
        // Two undos take back both placings, the third finds nothing left and must not count, so a
        // single redo brings back the first tile.
        WithSpace(Key.Z, Key.Z, Key.Z, Key.Y);
        Assert.Equal("(5, 0, 6) -1", Units());
    }

    [Fact]
    public void Quick_clicks_land_where_they_were_made()
    {
        // Each click must keep its own position. The last one lies beside the board, so if it
        // stood for them all nothing would be placed.
        Host.TapAtOnce(Cell(2, 6), Cell(6, 6), Cell(10, 6), OnSettings);
        Assert.Equal("(11, 0, 6) -1, (3, 0, 6) -1, (7, 0, 6) -1", Units());
    }

    /// <summary>Else it would draw on the board that the first click has brought to light.</summary>
    [Fact]
    public void A_double_click_is_meant_for_what_the_first_click_hit()
    {
        // An empty level 6 makes any tile drawn by the second click visible in Units.
        EditorMap.saveMap(Level("6"), MapEditorScene2D.createNewMapData());
        Editor.showChapters();
        Host.Step();
        var card = Editor.goChapterView.AllBelow<EditorLevelIcon>().First(icon => icon.config.MapID!.Path == Level("6").Path).Node.WorldPosition;
        DoubleClick(card);
        Assert.True(Editor.goMapView.IsActive);
        Assert.Equal("", Units());
        // Once the double click is over, a click on the very same spot does draw.
        Host.Run(0.5f);
        Host.Tap(card);
        var drawn = Units();
        Assert.NotEqual("", drawn);

        Host.Tap("btnReturn");
        // The second click falls where the button was; the question must be gone and the board
        // unchanged.
        DoubleClick(Host.Find("ok").WorldPosition);
        Assert.Equal((1f, drawn), (Time.Scale, Units()));

        // The icing shares the drawn tile's place, so each of the two right clicks has one unit to
        // erase. Here both clicks hit the board, and both must count.
        Map.AddUnit(new EditorMJUnit(Map.dump()!.units[0].pos, (int)GameConfig.ICING.IcingHalf));
        DoubleClick(card, PointerButton.Right); // takes the icing, then the tile
        Assert.Equal("", Units());
    }

    [Fact]
    public void List_and_palette_both_show_what_a_click_places()
    {
        var list = Host.Find("dropMJ").Get<ChoiceList>()!;
        var palette = Host.Find("toggleGroupMJs").Get<ToggleGroup>()!;
        Assert.Equal("toggleEmpty", palette.Current!.Node.Name);

        Choose("RockNormal");
        var rock = palette.Current!;
        Assert.Equal("RockNormal", ChoiceOf(rock));
        Choose("HAMMER");
        Assert.Equal("HAMMER", ChoiceOf(palette.Current!));
        // The other direction: a click in the palette has to move the list's choice too.
        Host.Tap(rock.Node);
        Assert.Equal("RockNormal", list.Options[list.Chosen]);
        Host.Tap(Cell(4, 6));
        Assert.Equal($"(5, 0, 6) {(int)GameConfig.ROCK.RockNormal}", Units());

        void Choose(string unit) => list.Chosen = list.Options.ToList().IndexOf(unit);
        // Looks for a list beside the toggle, under the same parent; an entry without one gives an
        // empty text.
        static string ChoiceOf(Toggle toggle) => toggle.Node.Parent!.GetBelow<ChoiceList>() is { } choice ? choice.Options[choice.Chosen] : "";
    }

    [Fact]
    public void A_kind_of_which_nothing_is_offered_has_no_entry()
    {
        var armourers = GameConfig.getAllIDsByColor(GameConfig.COLOR.ARMOURER);
        // Hides every armourer id, which leaves that kind with nothing to offer. The editor must
        // still open a map and return from it.
        var config = new MapEditorScene2D.Config { mapConfig = new() { DropMJColorInfos = [new() { Color = (int)GameConfig.COLOR.ARMOURER, HideValues = armourers }] } };
        File.WriteAllText(Game.getProjectPath(MapEditorScene2D.ConfigPath), Json.Write(config));
        Reopen();
        Editor.showMap(Level("7"));
        Host.Tap("btnReturn");
        Assert.True(Editor.goChapterView.IsActive);
    }

    [Fact]
    public void What_lies_before_the_board_keeps_clicks_and_wheel_for_itself()
    {
        var scale = Map.mjScaleRoot.Scale;
        Host.Tap(OnSettings);
        Host.TurnWheel(3);
        Assert.Equal(("", scale), (Units(), Map.mjScaleRoot.Scale));

        // An open list takes the next click anywhere to close itself; only the second click on the
        // same cell reaches the board.
        Host.Tap("dropOper");
        Host.Tap(Cell(12, 6)); // closes the list
        Assert.Equal("", Units());
        Host.Tap(Cell(12, 6));
        Assert.Equal("(13, 0, 6) -1", Units());

        Host.MoveTo(Cell(4, 6));
        Host.TurnWheel(1);
        // One notch of the wheel adds 0.05 to the scale, compared to 4 decimals because of float
        // rounding.
        Assert.Equal(scale.X + 0.05f, Map.mjScaleRoot.Scale.X, 4);
    }

    [Fact]
    public void A_selection_is_pasted_where_it_shows()
    {
        foreach (var x in (int[])[2, 4, 6])
            Host.Tap(Cell(x, 6));
        // The drag covers the tiles at x 3 and 5 and leaves out the one at 7.
        Host.Hold(Key.Space, () => Host.Drag(Cell(2, 6), Cell(4, 6)));
        Assert.Equal(2, Map.clipboard.Count);

        Host.MoveTo(Cell(10, 12));
        // The preview's places are collected before the click, to be held against the pasted
        // tiles.
        var shown = Scenes.Root.FindBelow("goClipBoard")!.AllBelow<MahjongUnit2D>().Select(mj => mj.Node.WorldPosition).ToList();
        Host.Tap(Cell(10, 12));
        // Both tiles move by the same step, 8 in x and 6 in z: 3 becomes 11 and 5 becomes 13,
        // while the sources stay.
        Assert.Equal("(11, 0, 12) -1, (13, 0, 12) -1, (3, 0, 6) -1, (5, 0, 6) -1, (7, 0, 6) -1", Units());
        var pasted = Map.mjLayer.AllBelow<MahjongUnit2D>().Where(mj => mj.Pos.z == 12).Select(mj => mj.Node.WorldPosition);
        Assert.All(pasted.Zip(shown), pair => Assert.Equal(0, Vector2.Distance(pair.First, pair.Second), 0.1f));

        Host.Tap(Cell(10, 12), PointerButton.Right); // empties the clipboard alone
        Assert.Equal((0, 5), (Map.clipboard.Count, Map.dump()!.units.Length));
    }

    /// <summary>The count of edits knows neither of settings nor of what was undone beyond the last save.</summary>
    [Fact]
    public void Changed_work_is_not_left_unasked()
    {
        // Nothing has been changed yet, so the editor leaves without a question.
        Host.Tap("btnReturn");
        Assert.True(Editor.goChapterView.IsActive);

        Editor.showMap(map);
        Host.Tap("inputComment");
        Host.Type("a note");
        Host.Tap("btnReturn");
        Assert.Equal(0, Time.Scale);
        SavePicture("editor-question");
        Host.Tap("ok");
        Assert.Equal((1f, "a note"), (Time.Scale, MapEditorScene2D.getMapData(map)!.comment));

        foreach (var x in (int[])[2, 4])
            Host.Tap(Cell(x, 6));
        // The save falls between the edits and their undoing, so the board no longer matches the
        // file although isModified says false. Closing the window must ask nevertheless.
        WithSpace(Key.S, Key.Z, Key.Z); // counts one step each way
        Assert.False(Map.isModified);
        Host.CloseWindow();
        Host.Step();
        Assert.False(Loop.IsQuitWanted);
        Host.Tap("cancel");
        // Cancel gives up the changes and lets the wish to quit through.
        Assert.True(Loop.IsQuitWanted);
    }

    [Fact]
    public void A_field_without_a_number_is_named_and_nothing_is_written()
    {
        Host.Tap("limitTime");
        Host.Type("x");
        Host.Tap("btnSave");
        Assert.Equal("Time limit, seconds: \"x\" is no whole number", Assert.Single(Host.Errors));
        Host.Tap("btnReturn");
        // Saving from the question fails for the same reason; time must run on and the log must
        // show the message.
        Host.Tap("ok");
        Assert.Equal(1, Time.Scale);
        Host.Run(0.1f);
        Assert.Contains("Time limit", Host.Find("log").GetBelow<Text>()!.Value);
    }

    private void DoubleClick(Vector2 place, PointerButton button = PointerButton.Left)
    {
        // No time is run between the two taps, which makes them a double click.
        Host.Tap(place, button);
        Host.Tap(place, button);
    }

    /// <summary>Its upper left cell.</summary>
    private static Vector2 Cell(int x, int z, int layer = 0) => PlaceOf(x, z, layer) + new Vector2(4, 4);

    /// <summary>
    /// Sorted as text, so the order of the units in the map doesn't matter and (11 comes before (3.
    /// A plain tile from a click on cell 4, 6 reads (5, 0, 6) -1.
    /// </summary>
    private static string Units() => string.Join(", ", Map.dump()!.units.Select(unit => $"{unit.pos} {unit.v}").Order());

    private void WithSpace(params Key[] keys) => Host.Hold(Key.Space, () => Array.ForEach(keys, Host.Press));
}

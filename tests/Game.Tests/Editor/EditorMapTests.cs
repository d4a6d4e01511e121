/*
 * Opens levels, edits them through the map's own methods and compares the result with the files or
 * with an earlier state. Content gives the board as sorted text for that, and Edit makes one
 * random change. Other tests write to a level's file behind the editor's back or make a save fail,
 * to see which version is kept. All of it happens in the project copy made by the base class.
 */
namespace LanternTiles.Tests;

/// <summary>Maps that are opened, changed and saved.</summary>
public class EditorMapTests : EditorTest
{
    /// <summary>
    /// Both the number of edits that took effect and the number of undos and redos, so the history
    /// must hold at least this many steps.
    /// </summary>
    private const int Edits = 200;

    [Fact]
    public void Every_shipped_level_saved_untouched_gives_the_same_file()
    {
        // Names are gathered instead of failing at once, so that a failure lists every level
        // concerned.
        List<string> changed = [];
        foreach (var file in Directory.GetFiles(MapEditorScene2D.findDefaultMapDirectory()))
        {
            var before = File.ReadAllText(file);
            Editor.showMap(new MapInfo(file));
            Map.save();
            if (File.ReadAllText(file) != before)
                changed.Add(Path.GetFileName(file));
        }
        // A refused save leaves the file alone too and would look like success, but it reports an
        // error.
        Assert.Empty(Host.Errors);
        Assert.Empty(changed);
    }

    /// <summary>The clipboard goes on from map to map.</summary>
    [Fact]
    public void All_edits_can_be_undone_and_done_again()
    {
        // A fixed seed repeats the same edits in each run.
        var chance = new Random(7);
        PutPointerOnBoard();
        foreach (var level in (string[])["31", "7", "50", "66"])
        {
            Editor.showMap(Level(level));
            var first = Content();
            for (var edits = 0; edits < Edits;)
            {
                var before = Content();
                Edit(chance);
                // Only edits that change the board count. Undoing exactly 200 steps must then
                // reach the first state, so an edit without effect may not leave a step in the
                // history.
                edits += Content() == before ? 0 : 1; // many find no room
            }
            var last = Content();
            Assert.NotEqual(first, last);

            for (var i = 0; i < Edits; i++)
                Map.undo();
            Assert.Equal(first, Content());
            for (var i = 0; i < Edits; i++)
                Map.redo();
            Assert.Equal(last, Content());
            Assert.Empty(Host.Errors);
        }
    }

    [Fact]
    public void Saved_under_a_new_name_a_map_leaves_the_old_one_as_its_file_has_it()
    {
        Editor.showMap(Level("7"));
        var first = Content();
        Map.changeUnitToFlop(Map.dump()!.units[0]);
        Map.saveAs();
        Assert.NotEqual(first, Content());

        // Opening the level again must not bring up the unit that was flopped before saving under
        // the new name.
        Editor.showMap(Level("7"));
        Assert.Equal(first, Content());
    }

    /// <summary>As a pull does while the editor is open.</summary>
    [Fact]
    public void A_level_that_somebody_else_has_changed_is_read_again_or_asked_about()
    {
        Editor.showMap(Level("7"));
        WriteOutside("theirs");
        // Gives the editor time to notice the file; as nothing was changed in it, it reads the
        // level again without asking.
        Host.Run(1.5f);
        Assert.Equal("theirs", Map.dump()!.comment);

        // Ok keeps the designer's text over the outside one, cancel takes the outside one.
        foreach (var (mine, answer, kept) in new[] { ("mine", "ok", "mine"), ("mine again", "cancel", "theirs again") })
        {
            Host.Find("inputComment").Get<TextField>()!.Text = mine;
            WriteOutside("theirs again");
            Host.Tap("btnSave");
            SavePicture("editor-changed-outside");
            Host.Tap(answer);
            // After the answer a second save must go through and write the version that was
            // chosen.
            Host.Tap("btnSave");
            Assert.Equal(kept, MapEditorScene2D.getMapData(Level("7"))!.comment);
        }
        Assert.Empty(Host.Errors);

        static void WriteOutside(string comment)
        {
            // Goes straight to the file, past the maps the editor remembers.
            var data = Json.Read<EditorData>(File.ReadAllText(Level("7").Path));
            data.comment = comment;
            File.WriteAllText(Level("7").Path, Json.Write(data));
        }
    }

    [Fact]
    public void A_refused_save_under_a_new_name_leaves_the_map_its_own()
    {
        Editor.showMap(Level("7"));
        var (guid, files) = (Map.dump()!.guid, Directory.GetFiles(Game.getProjectPath(MapEditorScene2D.MissionPath)).Length);
        var unit = Map.dump()!.units[0];
        // One tile less leaves an odd number, which makes the save under a new name fail.
        Map.clearUnits([unit]);
        Map.saveAs();
        Map.AddUnits([unit]);
        Map.save();
        Assert.Equal((guid, "Map: _7"), (Map.dump()!.guid, Host.Find("txtMapID").Get<Text>()!.Value));
        Assert.Equal(files + 1, Directory.GetFiles(Game.getProjectPath(MapEditorScene2D.MissionPath)).Length); // the level's map in the pool
    }

    private static void Edit(Random chance)
    {
        var ids = GameConfig.getAllIds();
        // Two times in three a unit is attached; otherwise any operation is drawn, attaching among
        // them.
        var op = chance.Next(3) > 0 ? EditorMap.OPType.Attach : (EditorMap.OPType)chance.Next(Enum.GetValues<EditorMap.OPType>().Length);
        // Upper bounds are exclusive: x 3 to 17, layer 0 to 2, z 2 to 18. Half of the units get id
        // 0, the others any known id.
        var unit = new EditorMJUnit(
            new Int3(chance.Next(3, 18), chance.Next(3), chance.Next(2, 19)), chance.Next(2) == 0 ? 0 : ids[chance.Next(ids.Count)]);
        if (unit.v != (int)GameConfig.GROUP_UNIT.GroupUnit)
            Map.doOp(op, unit);
    }

    /// <summary>
    /// Covers position, id and flop setting only, sorted because undoing may bring units back in
    /// another order.
    /// </summary>
    private static string Content() => string.Join('\n', Map.dump()!.units.Select(unit => $"{unit.pos} {unit.v} {unit.flopBackForver}").Order());

    /// <summary>Most edits need the cursor, which stands where the pointer is.</summary>
    private void PutPointerOnBoard()
    {
        Editor.showMap(Level("31"));
        Host.Tap(PlaceOf(5, 5));
    }
}

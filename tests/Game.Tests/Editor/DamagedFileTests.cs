/*
 * Damages files of a test project and checks that the map editor reports the file by name, does
 * not overwrite it, and still edits, saves and exports the rest. Damage cuts a file in half or
 * puts merge markers before it; Reopen or a cleared cache then makes the editor meet the damaged
 * text. The other tests cover tables that change on disk while the editor is open, whether mended
 * or extended by somebody else, whose rows must survive the next save.
 */
namespace LanternTiles.Tests;

/// <summary>Files that were cut off or hold a merge conflict: the editor names them, leaves them, and works on with the others.</summary>
public sealed class DamagedFileTests : EditorTest
{
    /// <summary>
    /// Markers without content between them, placed before a whole table: it no longer parses, yet
    /// its rows are all still there.
    /// </summary>
    private const string Conflict = "<<<<<<< HEAD\n=======\n>>>>>>> other\n";

    [Theory]
    [InlineData("Assets/Update/Data/mission/7.json.txt")]
    [InlineData("Assets/Update/Data/config/mission.json.txt")]
    [InlineData("Assets/Update/Data/config/chapter.json.txt")]
    [InlineData("Assets/Update/Data/config/gameDifficultyDis.json.txt")]
    [InlineData("Assets/Update/Data/config/pet.json.txt")]
    [InlineData("Assets/Update/LuaScripts/ui/map/MapView.lua.txt")]
    [InlineData("Resources/ui/panel.svg")]
    [InlineData("MapEditor/config.json")]
    [InlineData("MapEditor/config/StageRuins.json")]
    [InlineData("MapEditor/mission_meta.json")]
    [InlineData("MapEditor/map_meta.json")]
    [InlineData("MapEditor/history_meta.json")]
    public void One_of_them_stops_nothing_but_itself(string name)
    {
        // Writes the meta tables first, so that those cases damage real rows and not the "{}" that
        // Damage uses for a missing file.
        Host.Tap("btnGenerateMeta");
        var damaged = Damage(name);
        Reopen();
        Assert.Contains(name, Host.Find("log").GetBelow<Text>()!.Value);

        var levels = Directory.GetFiles(MapEditorScene2D.findDefaultMapDirectory()).Length;
        Host.Tap("btnCreateMap");
        // Asking for a new map must not write a file yet, whichever file is damaged.
        Assert.Equal(levels, Directory.GetFiles(MapEditorScene2D.findDefaultMapDirectory()).Length);
        Editor.showMap(Level("8"));
        var tiles = Map.dump()!.units.Length;
        // Level 8 is not among the damaged files, so its save has to work and hold exactly two
        // tiles more.
        Map.AddUnits([new(new Int3(1, 8, 1), -1), new(new Int3(5, 8, 1), -1)]);
        Map.save();
        Assert.Equal(tiles + 2, MapEditorScene2D.getMapData(Level("8"))!.units.Length);
        Editor.showChapters();
        Host.Step();
        foreach (var button in (string[])["btnGenerateMeta", "btnExportMission", "btnBathExport", "btnCreateChapter"])
            Host.Tap(button);
        // A time scale of 0 means that a dialog has stopped the editor. Whether one opens depends
        // on the damaged file, so it is confirmed only if it is there.
        if (Time.Scale == 0)
            Host.Tap("ok");
        // Compared after saving and all the exports, since any of them could have written over the
        // file and lost what a person might still mend.
        Assert.Equal(damaged, File.ReadAllText(Game.getProjectPath(name)));
        // Errors that report a FormatException are the expected notice of unreadable text; any
        // other exception means that the damage spread.
        Assert.DoesNotContain(Host.Errors, error => error.Contains("Exception") && !error.Contains("FormatException"));
    }

    /// <summary>The mended table has a line that somebody else has added.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_table_that_is_mended_is_used_at_once(bool wasDamagedAtStart)
    {
        const string Name = "MapEditor/mission_meta.json";
        Host.Tap("btnGenerateMeta");
        var table = File.ReadAllText(Game.getProjectPath(Name));
        Damage(Name);
        // Without reopening, the editor has good rows in memory and a damaged file on disk; with
        // it, the editor never read the table whole.
        if (wasDamagedAtStart)
            Reopen();
        Editor.showMap(Level("7"));
        // The first save meets the damaged table. Before the second the file is mended, with a row
        // for level 300 put right after the opening bracket, and the save must take that row over.
        foreach (var (comment, content) in new[] { ("one", null), ("two", table.Replace("[", """[{"LevelID":300,"guid":"other"},""")) })
        {
            if (content is not null)
                File.WriteAllText(Game.getProjectPath(Name), content);
            Host.Find("inputComment").Get<TextField>()!.Text = comment;
            Map.save();
        }
        // One line more than the generated text is expected, for the row of level 300; the new
        // comment changes the row of level 7 and adds none.
        Assert.Equal(table.Split('\n').Length + 1, File.ReadAllLines(Game.getProjectPath(Name)).Length);
        Assert.NotNull(Editor.pool.tryGetMapMeta(7));
    }

    /// <summary>Somebody else's lines come by a pull while the editor is open.</summary>
    [Fact]
    public void A_table_keeps_what_others_add_to_it()
    {
        Host.Tap("btnGenerateMeta");
        // Puts a foreign row before the first one, after the editor has already read the table.
        Write("MapEditor/mission_meta.json", """{"LevelID":""", """{"LevelID":300,"guid":"other"},{"LevelID":""");
        Editor.showMap(Level("7"));
        Host.Find("inputComment").Get<TextField>()!.Text = "mine";
        Map.save();
        Assert.Contains("\"other\"", File.ReadAllText(Game.getProjectPath("MapEditor/mission_meta.json")));

        Write("Assets/Update/Data/config/chapter.json.txt", "\"ChapterName\": \"", "\"ChapterName\": \"other ");
        Editor.askForChapter();
        // No dialog has opened, as time still runs: the editor refuses to ask for a chapter while
        // its file differs from what it read, and names the file.
        Assert.Equal(1, Time.Scale);
        Assert.Contains("chapter.json.txt", Assert.Single(Host.Errors));

        static void Write(string name, string old, string changed)
        {
            var (path, text) = (Game.getProjectPath(name), File.ReadAllText(Game.getProjectPath(name)));
            // Only the first occurrence is replaced. If the text is not found, the index is -1 and
            // the range below throws, so a changed file format cannot pass unnoticed.
            var at = text.IndexOf(old);
            File.WriteAllText(path, text[..at] + changed + text[(at + old.Length)..]);
        }
    }

    [Fact]
    public void A_range_is_tested_beyond_a_damaged_level()
    {
        Damage("Assets/Update/Data/mission/2.json.txt");
        // The level may have been read already; without clearing the cache the test would run on
        // the good copy in memory.
        MapEditorScene2D.removeMapCache(Level("2"));
        Host.Find("ToggleUseChapter").Get<Toggle>()!.IsOn = true;
        Host.Find("inputEnd").Get<TextField>()!.Text = "3";
        Host.Find("inputTimes").Get<TextField>()!.Text = "1";
        Host.Tap("btnBathTest");
        Host.WaitFor(() => Host.Find("btnBathTest").Get<Button>()!.IsInteractable);
        Host.Step();
        var report = File.ReadAllLines(Game.getProjectPath("MapEditor/export/ChapterLevelTestInfo.csv"));
        // The first line is the header and the second column the level. All three rows must be
        // there, so the run went on past level 2.
        Assert.Equal(["1", "2", "3"], report.Skip(1).Select(line => line.Split(',')[1]));
        // Index 2 is the row of level 2, because the header has index 0.
        Assert.Contains("damaged", report[2]);
        Assert.Contains("ChapterLevelTestInfo.csv", Host.Find("log").GetBelow<Text>()!.Value);
    }

    /// <summary>
    /// Returns the text it wrote, for comparison later. Names with "meta" get the conflict before
    /// their whole content; others keep their first half, so that "{}" becomes "{".
    /// </summary>
    private static string Damage(string name)
    {
        var path = Game.getProjectPath(name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        var whole = File.Exists(path) ? File.ReadAllText(path) : "{}";
        var damaged = name.Contains("meta") ? Conflict + whole : whole[..(whole.Length / 2)];
        File.WriteAllText(path, damaged);
        return damaged;
    }
}

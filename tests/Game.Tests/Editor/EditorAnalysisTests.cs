/*
 * Drives the running level editor through its fields, buttons and export calls, then reads back
 * what it says about maps. The base class opens the editor on a copy of the project for each test,
 * so files may be broken or deleted here. Test games and table runs go on over several frames: a
 * test starts them by a tap or Editor.Run and lets Host carry time forward before it looks at the
 * outcome. Results are read from the open map's dump, from saved map data, or from the CSV files
 * in the export folder.
 */
namespace LanternTiles.Tests;

/// <summary>What the editor tells about maps: counts, test games, spreadsheets.</summary>
public class EditorAnalysisTests : EditorTest
{
    private static readonly string LevelInfo = "LevelInfo.csv";

    [Fact]
    public void Test_games_fill_the_figures_and_leave_deals_that_are_saved()
    {
        Editor.showMap(Level("7"));
        Field("testTimesArg").Text = "6";
        Field("inputMaxPrebuildNum").Text = "2";
        Host.Tap("btnTest");
        // The button can't be pressed while a run is going on, so its coming back marks the end of
        // the run.
        Host.WaitFor(() => Button("btnTest").IsInteractable);
        var tested = Map.dump()!;
        // Six test games were asked for but at most 2 deals kept, so the list stops at 2 while the
        // rate still covers all six: 6/6 = 1.
        Assert.Equal((2, 1f), (tested.prebuildInfo!.units.Length, tested.genRate));
        Assert.Equal("6/6\n100.00%", Host.Find("txtTestGenResult").Get<Text>()!.Value);
        Map.save();
        Assert.Equal(2, MapEditorScene2D.getMapData(Level("7"))!.prebuildInfo!.units.Length);

        // The run goes on while the designer types a number anew.
        Host.Tap("btnTest");
        // An empty field is no number; the run must still come to its end. The 2 is put back
        // afterwards for the next run.
        Field("inputMaxPrebuildNum").Text = "";
        Host.WaitFor(() => Button("btnTest").IsInteractable);
        Field("inputMaxPrebuildNum").Text = "2";

        // The deals of a run that goes on while the map is changed don't fit it any more.
        Field("testTimesArg").Text = "60";
        // Sixty games keep the run busy long enough for the tile to be removed in the middle of
        // it.
        Host.Tap("btnTest");
        Map.clearUnits([Map.dump()!.units[0]]);
        Host.Run(0.1f);
        Assert.Empty(Map.dump()!.prebuildInfo!.units);

        Editor.showMap(Level("8"));
        var before = Map.dump()!.passRate;
        // Two more seconds give a leftover of level 7's run the time to show up; level 8's pass
        // rate must not move.
        Host.Run(2);
        Assert.True(Button("btnTest").IsInteractable);
        Assert.Equal(before, Map.dump()!.passRate);
    }

    /// <summary>
    /// 44 tiles are 22 pairs. With no special and at most 2 equal pairs to a face that takes 22 / 2
    /// = 11 faces; one Season special brings it down to 10, and allowing 3 equal pairs to 7.
    /// </summary>
    [Theory]
    [InlineData(44, 1, 2, 10)]
    [InlineData(44, 1, 3, 7)]
    [InlineData(44, 0, 2, 11)]
    public void The_faces_that_a_deal_needs_are_worked_out(int tiles, int specialCount, int samePairs, int faces)
    {
        Editor.showMap(Level("7"));
        Host.Find("specialType").Get<ChoiceList>()!.Chosen = (int)MahjongLayout.SpecialType.Season;
        Field("specialCount").Text = $"{specialCount}";
        Field("samePairMaxCount").Text = $"{samePairs}";
        Assert.Equal(faces, Map.calcPairsCount(Enumerable.Range(0, tiles).Select(_ => new EditorMJUnit())));
    }

    [Fact]
    public void Runes_get_faces_in_pairs()
    {
        // Of 32 units 31 are runes, and the tile 11 at index 2 must be passed over without
        // breaking a pair: the runes around it get 2049, 2049, 2050, 2050. Faces run from 2049 to
        // 2063, 15 pairs for 30 runes, so the 31st rune starts again at 2049.
        EditorMJUnit[] units = [.. Enumerable.Range(0, 32).Select(i => new EditorMJUnit(default, i == 2 ? 11 : (int)GameConfig.RUNE.Rune9))];
        EditorMap.replaceRune(units);
        Assert.Equal([2049, 2049, 11, 2050, 2050, 2051], units.Take(6).Select(unit => unit.v));
        Assert.Equal([2063, 2049], units.TakeLast(2).Select(unit => unit.v));
    }

    [Fact]
    public void The_torch_darkens_what_cannot_be_taken()
    {
        Editor.showMap(Level("31"));
        Host.Tap("toggleTorch");
        // The lookup is filled at once, so it keeps the state from before the second tap.
        var dark = Map.mjLayer.AllBelow<MahjongUnit2D>().ToLookup(mj => mj.mask.Node.IsActive);
        Assert.Contains(dark[false], mj => mj.Pos.y == 2);
        Assert.Contains(dark[true], mj => mj.Pos.y == 0);
        SavePicture("editor-torch");
        Host.Tap("toggleTorch");
        Assert.DoesNotContain(Map.mjLayer.AllBelow<MahjongUnit2D>(), mj => mj.mask.Node.IsActive);
    }

    [Fact]
    public void Settings_come_back_changed_from_the_spreadsheet()
    {
        Editor.ExportAllMaps(isChapter: true);
        var file = Game.getProjectPath($"MapEditor/export/Chapter{LevelInfo}");
        var lines = File.ReadAllLines(file);
        Assert.Equal(1 + Directory.GetFiles(MapEditorScene2D.findDefaultMapDirectory()).Length, lines.Length);
        // A plain split at commas must give 44 cells in each line, so no cell may hold a comma
        // itself; lists such as the stars use | instead.
        Assert.All(lines, line => Assert.Equal(44, line.Split(',').Length));

        var before = MapEditorScene2D.getMapData(Level("7"))!;
        var cells = lines[7].Split(',');
        Assert.Equal("7", cells[1]);
        (cells[11], cells[18]) = ("10|20|30", "90");
        // One good row and one short row: the good one must be taken over although the other is
        // refused.
        File.WriteAllLines(file, [lines[0], string.Join(',', cells), "too,short"]);
        Editor.ImportAllMaps(isChapter: true);

        var after = MapEditorScene2D.getMapData(Level("7"))!;
        Assert.Equal([10, 20, 30], after.star);
        Assert.Equal(90, after.limitTime);
        // What the edited cells don't touch has to survive the import.
        Assert.Equal((before.units.Length, before.comment, before.pairsCount), (after.units.Length, after.comment, after.pairsCount));
        Assert.Contains("ImportMapInfo: unexpect info: too,short", Host.Errors);

        cells[18] = "soon";
        File.WriteAllLines(file, [lines[0], string.Join(',', cells), lines[8]]);
        Editor.ImportAllMaps(isChapter: true);
        // The message names the column, the text and the start of the row, here 0,7, from its
        // first two cells.
        Assert.Contains(Host.Errors, error => error.StartsWith("ImportMapInfo: limitTime: \"soon\" can't be read in 0,7,"));
    }

    /// <summary>A folder made in its place would keep the project from coming back there.</summary>
    [Theory]
    [InlineData("btnBathExport", "LevelInfo.csv")]
    [InlineData("btnBathTest", "LevelTestInfo.csv")]
    public void Tables_are_written_only_while_the_project_is_there(string button, string table)
    {
        Directory.Move(Project, Project + "-away");
        Host.Tap(button);
        Host.Run(0.1f);
        Assert.Contains(table, Assert.Single(Host.Errors));
        Assert.False(Directory.Exists(Project));

        // Moving the folder back works only if nothing was made in its place, and Dispose needs it
        // there to delete it.
        Directory.Move(Project + "-away", Project);
        Host.Tap(button);
        Host.Run(0.1f);
        Assert.True(File.Exists(Game.getProjectPath($"MapEditor/export/{table}")));
    }

    [Fact]
    public void A_range_with_gaps_is_tested_to_its_end()
    {
        File.Delete(Level("2").Path);
        // Without this the deleted level would still be served from memory.
        MapEditorScene2D.removeMapCache(Level("2"));
        var broken = MapEditorScene2D.getMapData(Level("4"))!;
        // Changes the remembered map itself, not its file, so the run meets level 4 with one tile
        // too few. It must be reported all the same.
        broken.units = broken.units[1..];
        List<string> tested = [];
        var isDone = false;
        Editor.Run(Editor.getTestAllMaps(1, 4, 4, isChapter: true, skipSimulate: true, () => isDone = true, info => tested.Add(info.FileName)));
        Host.WaitFor(() => isDone);
        Assert.Equal(["1", "3", "4"], tested);
        var report = File.ReadAllLines(Game.getProjectPath("MapEditor/export/ChapterLevelTestInfo.csv"));
        // A header and one row for each of the three levels found.
        Assert.Equal(4, report.Length);
        Assert.StartsWith("0,1,4,4,", report[1]);
        Assert.All(report, line => Assert.Equal(12, line.Split(',').Length));
    }

    [Fact]
    public void A_range_of_the_pool_counts_as_its_panel_does()
    {
        foreach (var name in (string[])["Normal_10", "Normal_9", "Normal_Rock_4"])
            File.Copy(Level("7").Path, Editor.getMapInfo(name).Path);
        Editor.pool.RefreshPage();
        List<string> tested = [];
        // 1 to 2 are places in the pool's list, not numbers in file names. The list orders by
        // number, so Normal_9 comes before Normal_10, which plain text order would turn round.
        Editor.Run(Editor.getTestAllMaps(1, 2, 1, isChapter: false, skipSimulate: true, cb: info => tested.Add(info.FileName)));
        Host.WaitFor(() => tested.Count == 2);
        Assert.Equal(["Normal_9", "Normal_10"], tested);
    }

    private TextField Field(string name) => Host.Find(name).Get<TextField>()!;
    private Button Button(string name) => Host.Find(name).Get<Button>()!;
}

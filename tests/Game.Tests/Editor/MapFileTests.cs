/*
 * Follows maps between their files, the editor's memory of them and the tables that list levels
 * and chapters. A map is read through getMapData, which hands out one remembered object until
 * saveMap checks the map, writes it and replaces what is remembered. The later tests look at file
 * numbering and at createChapter, which adds levels and rewrites both tables. Every test works on
 * the project copy of the base class.
 */
namespace LanternTiles.Tests;

public class MapFileTests : EditorTest
{
    /// <summary>
    /// The name is cut at its last underscore, so a_b_7 is prefix a_b with number 7. Without a
    /// prefix the text form still starts with an underscore, as in _12, and a name without a number
    /// counts as 0, so the next one is 1.
    /// </summary>
    [Theory]
    [InlineData("map_12", "map", 12, "map_13.json.txt")]
    [InlineData("12.json.txt", "", 12, "13.json.txt")]
    [InlineData("a_b_7", "a_b", 7, "a_b_8.json.txt")]
    [InlineData("x", "", 0, "1.json.txt")]
    public void A_map_is_known_by_the_prefix_and_number_of_its_file(string name, string prefix, int index, string next)
    {
        var map = Level(name);
        Assert.Equal((prefix, index, $"{prefix}_{index}"), (map.NamePrefix, map.Index, $"{map}"));
        Assert.Equal(Level(next).Path, map.GetNewMapInfo(1).Path);
    }

    [Fact]
    public void A_map_is_read_once_until_it_is_saved()
    {
        var known = MapEditorScene2D.getMapData(Level("7"))!;
        // With or without its ending a name leads to the same remembered object; a missing file
        // gives null.
        Assert.Same(known, MapEditorScene2D.getMapData(Level("7.json.txt")));
        Assert.Null(MapEditorScene2D.getMapData(Level("777")));

        var saved = new List<string>();
        EditorMap.OnMapSaved += (map, _, text) => saved.Add($"{map} {text}");
        known.comment = "changed";
        Assert.True(EditorMap.saveMap(Level("7"), known));

        var wrap = MapEditorScene2D.getMapDataWrap(Level("7"))!;
        // Saving puts a newly read object in place of the old one, so a reference held from before
        // is out of date.
        Assert.NotSame(known, wrap.data);
        Assert.Equal("changed", wrap.data.comment);
        Assert.Equal($"_7 {wrap.jsonStr}", saved[^1]); // its copy in the pool came first
    }

    [Fact]
    public void A_map_that_cannot_be_played_or_written_leaves_its_file_alone()
    {
        var before = File.ReadAllText(Level("7").Path);
        // The copy keeps the remembered map whole while the tile is taken from the broken one.
        var broken = MapEditorScene2D.getMapData(Level("7"))!.ShallowCopy();
        broken.units = broken.units[1..];
        Assert.False(EditorMap.saveMap(Level("7"), broken));
        Assert.Contains(Host.Errors, error => error.StartsWith("save map:_7, illegal pair"));
        Assert.Equal(before, File.ReadAllText(Level("7").Path));

        // Writing a file into a missing folder throws, while saveMap turns the same failure into
        // false and a reported error.
        Assert.ThrowsAny<IOException>(() => MapEditorScene2D.saveFile(Level("no/folder").Path, ""));
        Assert.False(EditorMap.saveMap(Level("no/folder"), MapEditorScene2D.createNewMapData()));
        Assert.Contains(Host.Errors, error => error.StartsWith("save map:_0, Could not find"));
    }

    [Fact]
    public void The_highest_number_counts_only_maps_called_by_one()
    {
        var folder = Directory.CreateDirectory(Game.getProjectPath("MapEditor/missions/some")).FullName;
        Editor.updateWorkDirectory("some");
        Assert.Equal(0, Editor.findMaxMapID());
        // The files are empty, so only names can count: map_40 has a prefix and notes no number,
        // which leaves 12 as the highest.
        foreach (var name in (string[])["3.json.txt", "12.json.txt", "map_40.json.txt", "notes.txt"])
            File.WriteAllText(Path.Combine(folder, name), "");
        Assert.Equal(12, Editor.findMaxMapID());
        Editor.updateWorkDirectory("missing");
        Assert.Equal(0, Editor.findMaxMapID());
        // One error in all, from the missing folder; the empty one before it is none.
        Assert.Single(Host.Errors);
    }

    [Fact]
    public void The_tables_are_shipped_as_the_editor_writes_them()
    {
        var game = Game.getInstance();
        // Compared as whole text, so a change in the writing of either table shows here, as does a
        // shipped file edited into another layout.
        Assert.Equal(Game.ReadConfig("Assets/Update/Data/config/mission.json.txt"), MapEditorScene2D.encodeMissionConfig(game.missionConfig));
        Assert.Equal(Game.ReadConfig("Assets/Update/Data/config/chapter.json.txt"), Json.Write(game.chapterConfig, isIndented: true));
    }

    [Fact]
    public void A_new_chapter_keeps_the_maps_that_are_there()
    {
        var game = Game.getInstance();
        var (chapters, levels) = (game.chapterConfig.data.Length, game.missionConfig.units.Length);
        // This number falls among the 25 levels the new chapter adds, so createChapter meets a
        // file that is already there.
        var existing = Level($"{levels + 2}");
        File.Copy(Level("7").Path, existing.Path, overwrite: true);

        Editor.createChapter();

        Assert.Equal((chapters + 1, levels + 25), (game.chapterConfig.data.Length, game.missionConfig.units.Length));
        Assert.Equal(File.ReadAllText(Level("7").Path), File.ReadAllText(existing.Path));
        Assert.Equal(34, MapEditorScene2D.getMapData(Level($"{levels + 25}"))!.pairsCount);
        var table = Game.ReadConfig("Assets/Update/Data/config/mission.json.txt")!;
        // The table has one line for each level and 4 more around them.
        Assert.Equal(levels + 25 + 4, table.Split('\n').Length);
        // Chapters are numbered from 0, so the old count is the new chapter's number.
        Assert.Equal($"{chapters}", Json.Read<MissionConfig>(table).units[^1].ChapterID);
        Assert.Equal("Unknow", Json.Read<ChapterConfig>(Game.ReadConfig("Assets/Update/Data/config/chapter.json.txt")!).data[^1].ChapterName);
    }
}

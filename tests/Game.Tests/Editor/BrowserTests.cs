/*
 * Tests the browser of the map editor, where the files of the levels and the files of the map pool
 * are kept alike through guids and the tables in "MapEditor". Many tests first click
 * btnGenerateMeta, which copies the levels into the pool and writes the tables that PoolMapOf and
 * Meta read. They then change files directly, as a pull or another designer would, save, export or
 * drag cards in the editor, and compare the texts on both sides. Where the editor asks before it
 * overwrites, a tap on "ok" or "cancel" gives the answer, and the files are checked before it as
 * well as after.
 */
using System.Runtime.InteropServices;

namespace LanternTiles.Tests;

/// <summary>The levels of the game and the map pool, and what passes between them.</summary>
public class BrowserTests : EditorTest
{
    /// <summary>
    /// Looked up on each use, below the chapter view of the current editor.
    /// </summary>
    private static EditorTarget Pool => Editor.goChapterView.GetBelow<EditorTarget>()!;

    private static string PoolFolder => Game.getProjectPath(MapEditorScene2D.MissionPath);

    [Fact]
    public void All_levels_go_into_the_pool_and_stay_as_they_are()
    {
        var levels = Directory.GetFiles(MapEditorScene2D.findDefaultMapDirectory());
        // The texts are read before the click; afterwards the levels are read in the same order,
        // so a change in any of them shows.
        string[] before = [.. levels.Select(File.ReadAllText)];

        Click("btnGenerateMeta");

        Assert.Equal(before, levels.Select(File.ReadAllText));
        // Maps have other file names than levels, so both sides are sorted by their text before
        // they are compared.
        Assert.Equal(before.Order(), Directory.GetFiles(PoolFolder).Select(File.ReadAllText).Order());
        // The tables hold one entry per line, so lines count entries. The history stops at 100.
        Assert.Equal(levels.Length, Meta("map_meta").Split('\n').Length);
        Assert.Equal(levels.Length, Meta("mission_meta").Split('\n').Length);
        Assert.Equal(Math.Min(levels.Length, 100), Meta("history_meta").Split('\n').Length);
        Assert.Equal(Enumerable.Range(1, 9).Select(number => $"{number}"), Cards("game").Select(card => card.config.MissionConfig!.LevelID));
        Assert.Empty(Host.Errors);

        // A map that is in the table but has lost its file is written again from its level.
        File.Delete(PoolMapOf("7").Path);
        Click("btnGenerateMeta");
        Assert.Equal(File.ReadAllText(Level("7").Path), File.ReadAllText(PoolMapOf("7").Path));
    }

    /// <summary>From the level into the clipboard, onto another level, and edited in the pool under a name that follows.</summary>
    [Fact]
    public void A_map_takes_the_place_of_a_level_which_then_follows_it()
    {
        Click("btnGenerateMeta");
        // The cards begin with level 1, so element 6 is level 7 and element 7 is level 8.
        var card = Cards("game").ElementAt(6);
        Host.Drag(card.Node.WorldPosition, Cards("game").ElementAt(7).Node.WorldPosition);
        Assert.Null(Clipboard); // it was dropped beside the slot
        Host.Drag(card.Node.WorldPosition, Editor.goChapterView.FindBelow("goClipboard")!.WorldPosition);
        Assert.Equal(Level("7").Path, Clipboard!.config.MapID!.Path);
        SavePicture("levels");

        var map = PoolMapOf("7");
        // The map is edited after it went into the clipboard. Level 8 must get the edited text, so
        // the card may not keep a copy from the time of the drag.
        Edit(map, data => data.comment = "edited while its copy waits");
        Host.Drag(Clipboard.Node.WorldPosition, Cards("game").ElementAt(7).Node.WorldPosition);
        Assert.Null(Clipboard);
        Assert.Contains("edited while", File.ReadAllText(Level("8").Path));

        // Level 8 has a new map by now, so its entry in the table is looked up again.
        map = PoolMapOf("8");
        // The name of a file follows from its content: without modes it becomes "Unknow_0". Saving
        // moves the file and updates map itself, so map.Path leads to the new place below.
        Edit(map, data => data.modes = []);
        Assert.Equal("Unknow_0.json.txt", map.RelativePath);
        Assert.Equal(File.ReadAllText(map.Path), File.ReadAllText(Level("8").Path));
        Assert.Empty(Host.Errors);
    }

    /// <summary>Git takes it away on a branch that has no maps there.</summary>
    [Theory]
    [InlineData("a level that never was in the pool")]
    [InlineData("a level")]
    [InlineData("a map")]
    public void Each_map_is_saved_also_without_the_folder_of_the_pool(string kind)
    {
        // Without this click there are no tables either, and saving has to enter the level's map
        // by itself, or PoolMapOf would find nothing at the end.
        if (kind != "a level that never was in the pool")
            Click("btnGenerateMeta");
        Editor.showMap(kind == "a map" ? PoolMapOf("7") : Level("7"));
        // The folder goes only after the map is open, so saving can't rely on what was there when
        // it was shown.
        Directory.Delete(PoolFolder, recursive: true);
        Host.Find("inputComment").Get<TextField>()!.Text = "mine";
        Host.Tap("btnSave");
        Host.Run(1.5f);
        Assert.Equal(1, Time.Scale);
        // Whichever of the two was opened, the edit has to reach both the level and its map.
        Assert.Contains("mine", File.ReadAllText(Level("7").Path));
        Assert.Contains("mine", File.ReadAllText(PoolMapOf("7").Path));
        Assert.Empty(Host.Errors);
    }

    /// <summary>The project lies on a disk that is unplugged for a while, or in a folder that gets another name.</summary>
    [Theory]
    [InlineData("a level")]
    [InlineData("a map")]
    public void A_map_is_saved_only_while_its_project_is_there(string kind)
    {
        Click("btnGenerateMeta");
        var map = kind == "a map" ? PoolMapOf("7") : Level("7");
        Editor.showMap(map);
        Host.Find("inputComment").Get<TextField>()!.Text = "mine";
        Directory.Move(Project, Project + "-away");
        Host.Tap("btnSave");
        Host.Run(1.5f);
        // The page is refreshed without the project too. The single error below is that of saving,
        // so refreshing must not add another.
        Pool.RefreshPage();
        Assert.Contains(Path.GetDirectoryName(map.Path)!, Assert.Single(Host.Errors));
        // Saving may not create the missing folders, or the project would have a second, nearly
        // empty copy at its old place.
        Assert.False(Directory.Exists(Project));

        Directory.Move(Project + "-away", Project);
        // The edit is still in the open editor and can be saved once the project is back.
        Host.Tap("btnSave");
        Assert.Contains("mine", File.ReadAllText(Level("7").Path));
        Assert.Contains("mine", File.ReadAllText(PoolMapOf("7").Path));
    }

    /// <summary>Two files with one guid would both be the map.</summary>
    [Fact]
    public void A_map_that_is_used_as_a_level_stays_one_file()
    {
        Click("btnGenerateMeta");
        Editor.showMap(PoolMapOf("7"));
        var map = Map.dump()!;
        // An icing unit on a tile of the lowest layer changes the name that the map gets, so
        // saving has to rename its file.
        Map.AddUnit(new EditorMJUnit(map.units.First(unit => unit.y == 0).pos, (int)GameConfig.ICING.IcingHalf));
        Host.Find("inputSetMission").Get<TextField>()!.Text = "990";
        Host.Tap("btnSetMission");
        Host.Tap("btnSave");

        // Exactly one file may hold the guid: the file under the old name must be gone after the
        // new one is written.
        var file = Assert.Single(Directory.GetFiles(PoolFolder), file => File.ReadAllText(file).Contains(map.guid));
        Assert.Contains("Icing", file);
        Assert.Equal(File.ReadAllText(file), File.ReadAllText(Level("990").Path));
        Assert.Empty(Host.Errors);
    }

    /// <summary>Files beside the levels whose names only hold a number must not be taken for the level of that number.</summary>
    [Fact]
    public void A_level_is_called_by_its_number_alone()
    {
        var before = File.ReadAllText(Level("7").Path);
        // Each of the three names contains a 7 but is not "7". They get another guid, so that a
        // mix-up would show in the pool.
        foreach (var name in (string[])["old_7", "7 - Copy", "07"])
            File.WriteAllText(Level(name).Path, before.Replace("\"guid\":\"", "\"guid\":\"other"));
        Click("btnGenerateMeta");
        Assert.Equal(before, File.ReadAllText(PoolMapOf("7").Path));
        // Without this file, the refusal below can only come from level 7, as which "07" is read.
        File.Delete(Level("07").Path);

        Editor.showMap(PoolMapOf("8"));
        Host.Find("inputSetMission").Get<TextField>()!.Text = "07";
        Host.Tap("btnSetMission");
        Assert.Contains(Host.Errors, error => error.Contains("there is such a level already"));
        Host.Tap("btnSave");
        // Saving after the refusal must not write map 8 into level 7.
        Assert.Equal(before, File.ReadAllText(Level("7").Path));
    }

    [Theory]
    [InlineData("-5")]
    [InlineData("0")]
    [InlineData("")]
    [InlineData("abc")]
    [InlineData("99999999999")]
    public void Only_numbers_from_1_are_levels(string input)
    {
        // A map must be open before a level can be set for it.
        Click("btnCreateMap");
        // The list is taken after the map was created, so that only a file made by btnSetMission
        // could change it. The input 99999999999 is beyond the range of an int.
        var levels = Directory.GetFiles(MapEditorScene2D.findDefaultMapDirectory());
        Host.Find("inputSetMission").Get<TextField>()!.Text = input;
        Host.Tap("btnSetMission");
        Assert.StartsWith($"设置关卡参数错误: {input} ", Assert.Single(Host.Errors));
        Assert.Equal(levels, Directory.GetFiles(MapEditorScene2D.findDefaultMapDirectory()));
    }

    [Fact]
    public void A_map_that_became_another_level_does_not_go_back_to_the_first()
    {
        Click("btnGenerateMeta");
        var before = File.ReadAllText(Level("7").Path);
        var map = PoolMapOf("7");
        Editor.showMap(map);
        Host.Find("inputSetMission").Get<TextField>()!.Text = "990";
        Host.Tap("btnSetMission");
        // Back in the browser, the export goes through the pairs of levels and maps. The map now
        // belongs to 990 and must not be written into level 7 again.
        Host.Tap("btnReturn");
        Click("btnExportMission");
        // The edit changes the map's text, so the comparison below shows that level 990 follows it
        // while level 7 keeps the old one.
        Edit(map, data => data.comment = "for level 990");
        Assert.Equal(before, File.ReadAllText(Level("7").Path));
        Assert.Equal(File.ReadAllText(map.Path), File.ReadAllText(Level("990").Path));
    }

    /// <summary>The level was changed outside, so the pool doesn't have it.</summary>
    [Fact]
    public void A_map_that_is_nowhere_else_is_replaced_only_when_asked_to()
    {
        Click("btnGenerateMeta");
        // With another comment the text of level 8 matches no file of the pool, so overwriting it
        // would lose it.
        File.WriteAllText(Level("8").Path, File.ReadAllText(Level("8").Path).Replace("\"comment\":\"", "\"comment\":\"other "));
        // The editor keeps maps that it has read; without this it would go by the old text of
        // level 8.
        MapEditorScene2D.removeMapCache(Level("8"));
        // "cancel" comes first, so the check in the second round also shows that the refusal has
        // left the level as it was.
        foreach (var answer in (string[])["cancel", "ok"])
        {
            Host.Drag(Cards("game").ElementAt(6).Node.WorldPosition, Editor.goChapterView.FindBelow("goClipboard")!.WorldPosition);
            Host.Drag(Clipboard!.Node.WorldPosition, Cards("game").ElementAt(7).Node.WorldPosition);
            SavePicture("editor-replace");
            // Dropping the card only asks; nothing may be written before the answer.
            Assert.Contains("\"comment\":\"other ", File.ReadAllText(Level("8").Path));
            Host.Tap(answer);
        }
        Assert.Equal(File.ReadAllText(Level("7").Path), File.ReadAllText(Level("8").Path));
    }

    /// <summary>A pull has brought the level, and the map of the pool is still the one from which it came.</summary>
    [Fact]
    public void A_map_replaces_a_level_that_has_changed_elsewhere_only_when_asked_to()
    {
        Click("btnGenerateMeta");
        File.WriteAllText(Level("9").Path, File.ReadAllText(Level("9").Path).Replace("\"comment\":\"", "\"comment\":\"other "));
        foreach (var answer in (string[])["cancel", "ok"])
        {
            // Saving the map succeeds in both rounds, while its level waits for the answer. The
            // answer serves as the comment, so that the map differs each time.
            Edit(PoolMapOf("9"), data => data.comment = answer);
            SavePicture("editor-replace-level");
            Assert.Contains("\"comment\":\"other ", File.ReadAllText(Level("9").Path));
            Host.Tap(answer);
        }
        // After "ok" the level holds the map with the comment of the second round.
        Assert.Equal(File.ReadAllText(PoolMapOf("9").Path), File.ReadAllText(Level("9").Path));
    }

    /// <summary>A pull has brought the map, its level and the tables. The map's old name is free, or that of a new one.</summary>
    [Theory]
    [InlineData(false, "cancel", "theirs")]
    [InlineData(true, "ok", "mine")]
    public void A_map_that_was_renamed_elsewhere_is_asked_about(bool isNameTaken, string answer, string kept)
    {
        Click("btnGenerateMeta");
        var map = PoolMapOf("7");
        var before = File.ReadAllText(map.Path);
        // The guid now begins with "other", so this is a different map with the same content.
        var other = before.Replace("\"guid\":\"", "\"guid\":\"other");
        Editor.showMap(map);
        Host.Find("inputComment").Get<TextField>()!.Text = "mine";

        var theirs = before.Replace("\"comment\":\"", "\"comment\":\"theirs");
        var renamed = Editor.getMapInfo("Normal_990", PoolFolder).Path;
        // The table is changed as the pull would change it, with the checksum of their text and
        // the new name, so that it fits the files on disk. The quote before the name and the dot
        // after it keep "Normal_7" from also matching "Normal_70".
        File.WriteAllText(Game.getProjectPath("MapEditor/map_meta.json"), Meta("map_meta")
            .Replace(EditorTarget.getMD5(before), EditorTarget.getMD5(theirs)).Replace($"\"{map.Name}.", "\"Normal_990."));
        File.WriteAllText(Level("7").Path, theirs);
        File.WriteAllText(renamed, theirs);
        File.Delete(map.Path);
        if (isNameTaken)
            File.WriteAllText(map.Path, other);

        Host.Tap("btnSave");
        // The first save only asks. Both files still hold their text at this point.
        Assert.Equal((theirs, theirs), (File.ReadAllText(renamed), File.ReadAllText(Level("7").Path)));
        Host.Tap(answer);
        // After "ok" my text is in both files. After "cancel" theirs has to outlast this second
        // save as well.
        Host.Tap("btnSave");
        Assert.Contains($"\"comment\":\"{kept}", File.ReadAllText(renamed));
        Assert.Equal(File.ReadAllText(renamed), File.ReadAllText(Level("7").Path));
        // The new map under the old name is there if and only if the test put it there, and its
        // text is untouched.
        Assert.Equal(isNameTaken, Directory.GetFiles(PoolFolder).Any(file => File.ReadAllText(file) == other));
        Assert.Empty(Host.Errors);
    }

    /// <summary>A pull has deleted the map, and another one is called like it by now.</summary>
    [Fact]
    public void A_map_whose_name_was_given_away_goes_on_under_a_free_one()
    {
        Click("btnGenerateMeta");
        // Path and text are kept from before, since the entry of level 7 may lead to another file
        // after saving.
        var (path, before) = (PoolMapOf("7").Path, File.ReadAllText(PoolMapOf("7").Path));
        Editor.showMap(PoolMapOf("7"));
        Host.Find("inputComment").Get<TextField>()!.Text = "mine";
        var other = before.Replace("\"guid\":\"", "\"guid\":\"other");
        File.WriteAllText(path, other);

        Host.Tap("btnSave");
        SavePicture("editor-name-taken");
        Host.Tap("ok");
        Host.Tap("btnSave");
        // The file under the old name belongs to the other map, so it keeps its text and mine goes
        // into exactly one other file.
        Assert.Equal(other, File.ReadAllText(path));
        Assert.Single(Directory.GetFiles(PoolFolder), file => File.ReadAllText(file).Contains("\"comment\":\"mine"));
        Assert.Empty(Host.Errors);
    }

    /// <summary>
    /// Two designers have each added a map, and both files got the next free name. The merge has left it to one of them, and has
    /// also changed a level. The other map has a new name, or no file at all.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_map_whose_name_belongs_to_another_one_by_now_leaves_that_alone(bool hasFile)
    {
        Click("btnGenerateMeta");
        var (map, mine) = (PoolMapOf("7"), File.ReadAllText(Level("7").Path));
        // The other map differs from mine in its guid alone, so only the guid can tell whose the
        // file is.
        var (guid, other) = (MapEditorScene2D.getMapData(map)!.guid, mine.Replace("\"guid\":\"", "\"guid\":\"other"));
        var merged = mine.Replace("\"comment\":\"", "\"comment\":\"merged ");
        // My map moves to a free name, which the table doesn't know. Otherwise its file is
        // overwritten below, and the guid lives on in the level alone.
        if (hasFile)
            File.Move(map.Path, Editor.getMapInfo("Normal_990", PoolFolder).Path);
        File.WriteAllText(map.Path, other);
        File.WriteAllText(Level("7").Path, merged);

        Click("btnExportMission");
        Host.Tap("ok");
        // With a file, the export puts the pool's text back into the level. Without one there is
        // nothing to bring, and the merged level stays.
        Assert.Equal(hasFile ? mine : merged, File.ReadAllText(Level("7").Path));
        // The map is found by its guid although the path given leads to the other one. If no file
        // has that guid, the result is null and not the other map.
        Assert.Equal(hasFile ? guid : null, Pool.ReadNewest(guid, map)?.guid);

        Edit(Level("7"), data => data.comment = "saved");
        Assert.Equal(other, File.ReadAllText(map.Path));
        // Saving the level writes to the file with its guid, or makes one if there is none, and
        // never to the one that bears its old name.
        var file = Assert.Single(Directory.GetFiles(PoolFolder), file => File.ReadAllText(file).Contains($"\"{guid}\""));
        Assert.Equal(File.ReadAllText(Level("7").Path), File.ReadAllText(file));
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void A_new_map_gets_a_name_that_is_free_on_each_system()
    {
        // Some file systems take "normal_7" and "Normal_7" for the same file, so the 7 counts as
        // used in either spelling and the next name is "Normal_8".
        File.WriteAllText(Editor.getMapInfo("normal_7", PoolFolder).Path, "{}");
        Click("btnCreateMap");
        Assert.True(File.Exists(Editor.getMapInfo("Normal_8", PoolFolder).Path));
    }

    [Fact]
    public void A_map_of_the_pool_is_replaced_with_the_level_that_plays_it()
    {
        Click("btnGenerateMeta");
        var (source, target) = (Cards("pool").First(), Cards("pool").ElementAt(1));
        // Guid and level of the target are noted before the drop, which changes its data.
        var (guid, level) = (target.data!.guid, target.config.MissionConfig!.MapID);
        Host.Drag(source.Node.WorldPosition, Editor.goChapterView.FindBelow("goClipboard")!.WorldPosition);
        Host.Drag(Clipboard!.Node.WorldPosition, target.Node.WorldPosition);
        Host.Tap("ok");

        var replaced = MapEditorScene2D.getMapData(Level(level))!;
        // The target gets the units of the source but keeps its own guid, by which its level stays
        // tied to it.
        Assert.Equal((guid, source.data!.units.Length), (replaced.guid, replaced.units.Length));
        // Each guid is still in one file: the source remains in the pool, and the target has not
        // been doubled.
        Assert.Single(Directory.GetFiles(PoolFolder), file => File.ReadAllText(file).Contains(guid));
        Assert.Single(Directory.GetFiles(PoolFolder), file => File.ReadAllText(file).Contains(source.data.guid));
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void A_level_that_was_changed_elsewhere_gets_the_map_of_the_pool()
    {
        Click("btnGenerateMeta");
        var before = File.ReadAllText(Level("9").Path);
        File.WriteAllText(Level("9").Path, before.Replace("\"comment\":\"", "\"comment\":\"other "));
        MapEditorScene2D.removeMapCache(Level("9"));

        // The export meets a level whose text is not that of its map, and asks before it writes
        // the map over it.
        Click("btnExportMission");
        SavePicture("editor-replace-levels");
        Host.Tap("ok");
        Assert.Equal(before, File.ReadAllText(Level("9").Path));
    }

    /// <summary>
    /// With other words allowed, a map needs all chosen filters and may have more: "Normal" would
    /// also find "Normal-Sprite_0". Without them, the words must be just those chosen. Filters
    /// match whole words, so "Armour" doesn't find "Armourer". Numbers sort by value, so 9 comes
    /// before 10.
    /// </summary>
    [Theory]
    [InlineData("", true, "Normal_9, Normal_10, Normal-Sprite_0, Normal-Sprite_Rock_1, Normal_Icing-Rock_4")]
    [InlineData("", false, "Normal_9, Normal_10, Normal-Sprite_0")]
    [InlineData("Sprite Normal", true, "Normal-Sprite_0, Normal-Sprite_Rock_1")]
    [InlineData("Normal", false, "Normal_9, Normal_10")]
    [InlineData("Rock", true, "Normal-Sprite_Rock_1, Normal_Icing-Rock_4")]
    [InlineData("Rock Icing", false, "Normal_Icing-Rock_4")]
    [InlineData("Timing", true, "Normal_10")]
    [InlineData("Using", true, "")]
    [InlineData("Armour", true, "Collect_Rock-Armour_0")]
    [InlineData("Armourer", true, "Collect_Armourer_0")]
    public void Filters_narrow_the_pool_down(string filters, bool andOthers, string expected)
    {
        // These two files exist only in the rows about armour, so that the other rows need not
        // list them.
        string[] armoured = filters.StartsWith("Armour") ? ["Collect_Rock-Armour_0", "Collect_Armourer_0"] : [];
        // "Normal_10" has a time limit in its content, which is how the filter "Timing" finds it
        // although its name says nothing of it.
        foreach (var name in (string[])["Normal_10", "Normal_9", "Normal_Icing-Rock_4", "Normal-Sprite_Rock_1", "Normal-Sprite_0", .. armoured])
            File.WriteAllText(Path.Combine(PoolFolder, name + ".json.txt"), name == "Normal_10" ? """{"limitTime":60}""" : "{}");
        Pool.RefreshPage();
        foreach (var toggle in (string[])["goDirectoryFuzzyToggle", "goAttributeFuzzyToggle"])
            Editor.goChapterView.FindBelow(toggle)!.Get<Toggle>()!.IsOn = andOthers;
        foreach (var filter in filters.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            Pool.Node.AllBelow<Toggle>().First(toggle => toggle.Node.GetBelow<Text>()!.Value == filter).IsOn = true;

        Assert.Equal(expected, string.Join(", ", Pool.RealLevels.Select(map => map.Name)));
        Click("btnReset");
        // The reset clears the filters but leaves the two toggles, so the count still depends on
        // andOthers.
        Assert.Equal(andOthers ? 5 + armoured.Length : 3, Pool.RealLevels.Count);
    }

    [Theory]
    [InlineData(LevelType.Trail)]
    [InlineData(LevelType.Adventure)]
    public void Each_map_of_the_side_roads_is_known_as_their_level(LevelType mode)
    {
        Click("btnGenerateMeta");
        var game = Game.getInstance();
        // Both tables are brought into one form, the number of a level with its maps, so that one
        // loop serves both modes.
        var levels = mode == LevelType.Trail
            ? game.trailConfig!.levelConfig.data.Select(level => (Number: level.Level, level.Maps))
            : game.adventureConfig.LevelMap.Select(level => (Number: level.times, Maps: level.level));
        // With no levels the loop below would check nothing and pass.
        Assert.NotEmpty(levels);
        foreach (var (number, map) in levels.SelectMany(level => level.Maps, (level, map) => (level.Number, map)))
        {
            var level = Pool.GetLevelConfig(Level($"{map}"));
            // The number comes from the trail's table if the map is known there, otherwise from
            // that of the adventure.
            var known = (level.LevelType, level.TrialConfig?.Level ?? level.AdventureConfig?.times);
            Assert.True((mode, number) == known, $"Map {map} is level {number} of {mode}, and the editor knows it as {known}");
        }
    }

    /// <summary>A level has one map, and a map one level.</summary>
    [Fact]
    public void Levels_and_maps_are_told_apart_by_their_last_pairing()
    {
        var table = new EditorTarget.MissionMeta();
        // Each new pair undoes the older ones of either side: G takes level 5 from H, and leaves
        // it free when it moves to 9, so that K can have it.
        table.updateUnit("H", 5);
        table.updateUnit("G", 5);
        Assert.False(table.tryGetUnit("H", out int _));
        table.updateUnit("G", 9);
        Assert.False(table.tryGetUnit(5, out string _));
        table.updateUnit("K", 5);
        table.prepareForSave();
        Assert.Equal("G 9, K 5", string.Join(", ", table.units.Select(unit => $"{unit.guid} {unit.LevelID}").Order()));

        // Two designers have each put a map into level 5, and their tables were joined.
        table.units = [.. table.units, new() { guid = "L", LevelID = 5 }];
        // Reading the units in order has the same effect: L stands after K with level 5, so L
        // keeps the level and K has none.
        table.init();
        Assert.True(table.tryGetUnit(5, out string guid));
        Assert.Equal(("L", false), (guid, table.tryGetUnit("K", out int _)));
    }

    [Fact]
    public void A_new_chapter_has_its_tab_and_its_levels()
    {
        var levels = Game.getInstance().missionConfig.units.Length;
        Click("btnCreateChapter");
        SavePicture("editor-new-chapter");
        Host.Tap("cancel");
        // A cancelled dialog must not have added levels.
        Assert.Equal(levels, Game.getInstance().missionConfig.units.Length);
        Click("btnCreateChapter");
        Host.Tap("ok");
        var tabs = Editor.goChapterView.FindBelow("goChapterToggles")!.AllBelow<Toggle>().ToList();
        // The new chapter has the last tab, and switching it on fills the panel with its cards.
        tabs[^1].IsOn = true;
        Assert.Equal("Unknow", tabs[^1].Node.GetBelow<Text>()!.Value.Split('-')[1]);
        Assert.All(Cards("game"), card => Assert.Empty(card.data!.units));
        Assert.Empty(Host.Errors);
    }

    /// <summary>Windows reads the record of a dialog byte by byte.</summary>
    [Fact]
    public void File_dialogs_are_those_of_Windows()
    {
        // The numbers hold where a pointer has 8 bytes. A field that is added, moved or given
        // another size shifts them, and Windows would then read the wrong bytes.
        Assert.Equal((152, 152), (Marshal.SizeOf<OpenFileDlg>(), Marshal.SizeOf<SaveFileDlg>()));
        Assert.Equal((24, 48, 96), (OffsetOf("filter"), OffsetOf("file"), OffsetOf("flags")));
        if (!OperatingSystem.IsWindows())
            Assert.Throws<PlatformNotSupportedException>(new FileController().OpenProject);

        static int OffsetOf(string field) => (int)Marshal.OffsetOf<FileDlog>(field);
    }

    /// <summary>
    /// Null while the slot is empty, which is how tests tell whether a drop was taken.
    /// </summary>
    private static EditorLevelIcon? Clipboard => Editor.goChapterView.FindBelow("goClipboard")!.GetBelow<EditorLevelIcon>();

    /// <summary>
    /// Searches the panel on each call, so that cards made since the last one are found.
    /// </summary>
    private static IEnumerable<EditorLevelIcon> Cards(string panel) => Editor.goChapterView.FindBelow(panel)!.AllBelow<EditorLevelIcon>();

    private static string Meta(string name) => File.ReadAllText(Game.getProjectPath($"MapEditor/{name}.json"));

    /// <summary>
    /// Goes from the number of the level through the table to the file, since the name of a map
    /// says nothing about its level. It needs an entry for the level and fails without one.
    /// </summary>
    private static MapInfo PoolMapOf(string level) => Editor.getMapInfo(Pool.tryGetMapMeta(int.Parse(level))!.path, PoolFolder);

    /// <summary>
    /// Calls the button directly, without a pointer, so it also works where a tap would not reach
    /// the button.
    /// </summary>
    private static void Click(string name) => Editor.goChapterView.FindBelow(name)!.Get<Button>()!.Click();

    /// <summary>
    /// Changes the data of a map and saves it as the editor does, which may rename the file, update
    /// its partner or ask a question. The test fails if the saving is refused.
    /// </summary>
    private static void Edit(MapInfo map, Action<EditorData> change)
    {
        var data = MapEditorScene2D.getMapData(map)!;
        change(data);
        Assert.True(EditorMap.saveMap(map, data));
    }
}

/*
 * Follows a designer from an empty map to a played level, using the editor's own buttons and
 * drags. A map of sixteen tiles is drawn, placed into a new chapter through the clipboard, then
 * extended and tested from the pool, and the level must take over the change. Play then restarts
 * the game on the project's files and opens that level with a stored deal.
 */
using System.Numerics;

namespace LanternTiles.Tests;

/// <summary>A designer's whole way, by mouse: from a new map to a new chapter and into play.</summary>
public class DesignerRoadTests : EditorTest
{
    [Fact]
    public void A_new_map_becomes_a_level_that_follows_it_and_is_played()
    {
        // A new chapter's levels are numbered on from the existing ones, so its first is the count
        // plus one.
        var newLevel = Game.getInstance().missionConfig.units.Length + 1;
        Host.Tap(Editor.goChapterView.FindBelow("btnCreateMap")!);
        Draw(z: 6);
        Draw(z: 10);
        SaveAndReturn();

        Host.Tap("btnCreateChapter");
        Host.Tap("ok");
        Host.Tap(Host.Find("goChapterToggles").AllBelow<Toggle>().Last().Node);
        // The map is recognised by its 2 * 8 = 16 tiles; Single requires that no other card in the
        // pool has that many.
        var card = Cards("pool").Single(icon => icon.data!.units.Length == 16);
        Host.Drag(card.Node.WorldPosition, Host.Find("goClipboard").WorldPosition);
        Host.Drag(Host.Find("goClipboard").GetBelow<EditorLevelIcon>()!.Node.WorldPosition, Cards("game").First().Node.WorldPosition);
        Assert.Equal(16, Cards("game").First().data!.units.Length);

        // The pool's map is edited, not the level. The third row makes 24 tiles, which the level
        // must then show too.
        Host.Tap(Cards("pool").Single(icon => icon.data!.units.Length == 16).Node);
        Draw(z: 14);
        Host.Find("testTimesArg").Get<TextField>()!.Text = "3";
        Host.Find("inputMaxPrebuildNum").Get<TextField>()!.Text = "2";
        Host.Tap("btnTest");
        // The button is disabled during the test runs, and the deals they produce are wanted
        // before saving.
        Host.WaitFor(() => Host.Find("btnTest").Get<Button>()!.IsInteractable);
        SaveAndReturn();
        var level = MapEditorScene2D.getMapData(Level($"{newLevel}"))!;
        Assert.Equal((24, 2), (level.units.Length, level.prebuildInfo!.units.Length));
        Assert.Empty(Host.Errors);

        Play(newLevel);
        // The stored deal, with some faces exchanged for others.
        var faces = level.prebuildInfo.units[1].tiles.Select(tile => (tile.value, Board.mjList.Single(mj => mj.Pos == tile.pos).id)).Distinct();
        // Pairs of stored value and shown face are counted without repeats. If the count equals
        // that of the values alone, each value has become one face throughout, so matching tiles
        // still match.
        Assert.Equal(level.prebuildInfo.units[1].tiles.DistinctBy(tile => tile.value).Count(), faces.Count());
        Host.Run(2);
        // The pair is copied before the first tap, since tapping changes the board. Removing it
        // leaves 24 - 2 = 22 tiles.
        foreach (var mj in Board.getFreePairMJ().Take(2).ToArray())
            Host.Tap(mj.Node);
        Host.WaitFor(() => Board.mjList.Count == 22);
        Assert.Empty(Host.Errors);
    }

    /// <summary>A row of eight tiles.</summary>
    private void Draw(int z)
    {
        // x runs over 2, 4 up to 16, as a tile is two cells wide; the offset moves the tap off the
        // cell's corner.
        for (var x = 2; x < 18; x += 2)
            Host.Tap(PlaceOf(x, z) + new Vector2(4, 4));
    }

    private void SaveAndReturn()
    {
        Host.Tap("btnSave");
        Host.Tap("btnReturn");
        Assert.True(Editor.goChapterView.IsActive);
    }

    /// <summary>
    /// Inactive cards are left out, so only those on show are counted or dragged.
    /// </summary>
    private static IEnumerable<EditorLevelIcon> Cards(string panel) =>
        Editor.goChapterView.FindBelow(panel)!.AllBelow<EditorLevelIcon>().Where(icon => icon.Node.IsActive);

    /// <summary>The game starts anew, with the project's files where it has its bundle of levels.</summary>
    private void Play(int level)
    {
        Restart(Directory.CreateDirectory(Path.Combine(Project, "player")).FullName);
        Game.ProjectFolder = Project;
        GameStart.makeServices();
        // Every bundle is opened but the levels' one, so that levels are read from the project
        // folder set above.
        GameStart.openContent(except: "data");
        Scenes.Load("init");
        // The listener is in place before the wait below lets the game finish its start. Guides
        // are skipped so that they do not stand in the way of the taps.
        EventManager.GetInstance().AddEventListener(EventConfig.GAME.GAME_INIT_FINISHED, this, _ =>
        {
            Game.getInstance().guide.skipAll();
            QuickStart.OpenLevel(level);
        });
        // Picks the second stored deal, the one the caller compares the board with.
        SecretDoor.prebuildIndex = 1;
        WaitForPlay();
    }
}

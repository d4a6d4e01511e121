/*
 * Shows the levels of one chapter at a time, with a tab for each chapter and a grid filled page by
 * page. Call init first: it stores the target that GetConfig asks, and wires the buttons and the
 * editor's events. A tab that goes on runs switchChapter, which fetches the levels and ends in
 * switchPage; the page buttons and RefreshPage go straight to switchPage.
 */
namespace LanternTiles;

/// <summary>The levels that players get, chapter by chapter.</summary>
public sealed class EditorChapter : Behaviour
{
    private readonly ToggleGroup goChapterToggles = null!;
    private readonly Template goChapterTogglePb = null!;
    private readonly LevelGrid lstLevels = null!;
    private readonly Node goClipboard = null!;
    private readonly Button btnPrevPage = null!, btnNextPage = null!, btnCreateChapter = null!;

    private EditorTarget editorTarget = null!;
    private IReadOnlyList<MissionConfigUnit> levels = [];
    private int chapterID, page;

    private static MapEditorScene2D editor => MapEditorScene2D.getInstance()!;

    /// <param name="target">Knows which map each level was made from.</param>
    public void init(EditorTarget target)
    {
        editorTarget = target;
        btnPrevPage.Clicked = () => switchPage(page - 1);
        btnNextPage.Clicked = () => switchPage(page + 1);
        btnCreateChapter.Clicked = editor.askForChapter;
        editor.ChaptersChanged += initChapters;
        editor.ChaptersShown += RefreshPage;
        initChapters();
    }

    public void RefreshPage()
    {
        Util.Log("chapter refresh");
        switchPage(page);
    }

    private void initChapters()
    {
        goChapterToggles.Node.DestroyChildren();
        // The spread makes all tabs, handlers included, before the first one goes on, so that
        // turning it on can load its chapter.
        Toggle[] tabs = [.. Game.getInstance().chapterConfig.data.Select(addChapter)];
        if (tabs.Length > 0)
            tabs[0].IsOn = true;
    }

    private Toggle addChapter(ChapterConfigUnit chapter)
    {
        var tab = goChapterTogglePb.Make<Toggle>(goChapterToggles.Node);
        foreach (var label in tab.Node.AllBelow<Text>())
            label.Value = $"C{chapter.ChapterID}-{chapter.ChapterName}";
        tab.Group = goChapterToggles;
        tab.Changed += isOn =>
        {
            // The tab that goes off reports a change too, and must not load its chapter again.
            if (isOn)
                switchChapter(chapter.ChapterID);
        };
        return tab;
    }

    public void switchChapter(int id)
    {
        Util.LogF("switchChapter {0} -> {1}", chapterID, id);
        chapterID = id;
        levels = Game.getInstance().missionConfig.getUnitListByChapterID(id);
        switchPage(0);
    }

    public void switchPage(int pageID)
    {
        if (pageID < 0)
            return;
        // Pages count from 0. With 10 levels to a page and 20 levels, page 1 begins at 10 and is
        // shown, while page 2 would begin at 20 and is refused, leaving the current page as it is.
        if (pageID * LevelGrid.PAGE_SIZE >= levels.Count)
        {
            Util.LogF(LogLevel.Warning, "unexpect page: {0}, level count: {1}", pageID, levels.Count);
            return;
        }
        page = pageID;
        lstLevels.Show(page, levels, GetConfig, goClipboard);
    }

    private LevelConfig GetConfig(MissionConfigUnit level) => new()
    {
        MapID = editor.getMapInfo(level.MapID, MapEditorScene2D.findDefaultMapDirectory()),
        MissionConfig = level,
        RefMapID = editorTarget.tryGetMapMeta(Util.parseInt(level.LevelID)) is { } map ? new MapInfo(map.path) : null,
    };
}

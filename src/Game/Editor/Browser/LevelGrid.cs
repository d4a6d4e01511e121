/*
 * Makes its icons once, when created, and reuses them: Show fills them with one page of a list and
 * hides those past its end.
 */
namespace LanternTiles;

/// <summary>A page of levels.</summary>
public sealed class LevelGrid : Behaviour
{
    public const int PAGE_SIZE = 9;

    private readonly Template levelPb = null!;
    private EditorLevelIcon[] icons = [];

    protected override void Created() => icons = [.. Enumerable.Range(0, PAGE_SIZE).Select(_ => levelPb.Make<EditorLevelIcon>(Node))];

    /// <param name="clipboard">Where a level can be dragged to.</param>
    public void Show<T>(int page, IReadOnlyList<T> levels, Func<T, LevelConfig> getConfig, Node clipboard)
    {
        foreach (var (i, icon) in icons.Index())
        {
            // Pages count from 0: with 20 levels, page 2 starts at place 18 and shows two icons.
            var place = page * PAGE_SIZE + i;
            icon.Node.IsActive = place < levels.Count;
            if (!icon.Node.IsActive)
                continue;
            // Skipped for hidden icons, which keep what they were last given.
            icon.init(getConfig(levels[place]));
            icon.Get<EditorLevelDrag>()!.goTarget = clipboard;
        }
    }
}

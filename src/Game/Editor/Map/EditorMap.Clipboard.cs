using System.Numerics;

namespace LanternTiles;

// How the clipboard shows: its units are marked on the board, and a preview of them follows the cursor.
public partial class EditorMap
{
    public readonly Clipboard clipboard = new();

    /// <summary>Holds the preview.</summary>
    private readonly Node goClipBoard = null!;
    private readonly Template pbSelectEffect = null!;
    private readonly List<Node> goSelectEffecs = [];

    private void initClipboard() => clipboard.OnContentChanged += () =>
    {
        unselectAllUnits();
        selectUnits(clipboard.content);
        goClipBoard.DestroyChildren();
        addClipboardUnits(clipboard.content);
        updateCursor();
    };

    private void addClipboardUnits(IEnumerable<EditorMJUnit> units)
    {
        foreach (var unit in units)
        {
            var copy = unit.Clone();
            copy.y = 0;
            createUnit(copy, goClipBoard);
        }
    }

    /// <summary>Marks those of the units that are on this board.</summary>
    private void selectUnits(IEnumerable<EditorMJUnit> units)
    {
        foreach (var unit in units)
        {
            if (!dictUnits.TryGetValue(unit, out var view))
                continue;
            var mark = pbSelectEffect.Make(view.Node);
            GameConfig.getMJWL(unit.v, out var width, out var length);
            mark.Scale = new Vector2(width, length) * UnitGenerator.DefaultScale / view.Node.Scale;
            goSelectEffecs.Add(mark);
        }
    }

    private void unselectAllUnits()
    {
        goSelectEffecs.ForEach(mark => mark.Destroy());
        goSelectEffecs.Clear();
    }
}

namespace LanternTiles;

/// <summary>
/// Units that wait to be pasted: the placed ones themselves, not copies. They stay when another map is opened.
/// </summary>
public sealed class Clipboard
{
    private readonly HashSet<EditorMJUnit> m_content = [];

    /// <summary>Where a selection was begun, as (x, z); null while there is none.</summary>
    public (int x, int z)? StartSelectedPos { get; set; }

    public event Action? OnContentChanged;

    public IReadOnlyCollection<EditorMJUnit> content => m_content;
    public int Count => m_content.Count;
    public int Left => m_content.Select(unit => unit.x).DefaultIfEmpty().Min();
    public int Top => m_content.Select(unit => unit.z).DefaultIfEmpty().Max();

    public void Clear() => save([]);

    public void add(IEnumerable<EditorMJUnit> units)
    {
        m_content.UnionWith(units);
        OnContentChanged?.Invoke();
    }

    /// <summary>Holds these units instead of the old ones.</summary>
    public void save(IEnumerable<EditorMJUnit> units)
    {
        m_content.Clear();
        add(units);
    }

    public string dump() => $"clipboard: {string.Join(", ", m_content.Select(unit => $"{unit.pos}:{unit.v}"))}";
}

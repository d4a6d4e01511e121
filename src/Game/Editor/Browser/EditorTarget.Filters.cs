/*
 * Turns the toggles of the map browser into the list of maps to show. Each toggle first changes
 * modes, attributes or extraFilters and then calls updateFilter. There applyFilter builds the name
 * rules in levelFilter, sifts levels into realLevels, and the first page is shown. A map must meet
 * the name rules and all extra filters that are on.
 */
namespace LanternTiles;

// What narrows the pool down. Goals and what a map holds are read from its name, the rest from its file and its level.
public partial class EditorTarget
{
    private readonly Node goDirectoryToggles = null!, goAttributeToggles = null!, goExtraFilterToggles = null!;
    private readonly Template filterPb = null!;

    /// <summary>While these are on, maps pass that have more than what is chosen.</summary>
    private readonly Toggle goDirectoryFuzzyToggle = null!, goAttributeFuzzyToggle = null!;

    /// <summary>
    /// Sorted, so that the name built from the modes doesn't depend on the order in which they were
    /// clicked.
    /// </summary>
    private readonly SortedSet<int> modes = [];
    private readonly HashSet<string> attributes = [];
    private readonly List<Predicate<EditorData?>> extraFilters = [];
    private readonly LevelFilter levelFilter = new();

    private sealed class LevelFilter
    {
        /// <summary>While many toggles change at once.</summary>
        public bool isLock;

        public string start = "";

        /// <summary>Words of the name, or whole parts of it.</summary>
        public string[] contains = [], excepts = [];

        public bool Passes(string name)
        {
            // Holds the parts and also their pieces. If the separators were / and -, the name
            // A/B-C/7 would give A, B-C, 7, B and C. So "B-C" is found as a whole part, and B and
            // C as single words; in A/B-C-D/7 the single words are still found, but "B-C" is not.
            string[] parts = name.Split(LEVEL_SPLIT), words = [.. parts, .. parts.SelectMany(part => part.Split(LEVEL_INNER_SPLIT))];
            return name.StartsWith(start, StringComparison.Ordinal) && contains.All(words.Contains) && !excepts.Any(words.Contains);
        }
    }

    private void initFilters()
    {
        foreach (var mode in Enum.GetValues<MissionMode>())
            AddFilter(goDirectoryToggles, $"{mode}", isOn => Put(modes, (int)mode, isOn));
        foreach (var (name, _) in attributeNameInfos)
            AddFilter(goAttributeToggles, name, isOn => Put(attributes, name, isOn));
        AddExtraFilter("Timing", data => data?.limitTime > 0);
        AddExtraFilter("Using", data => data is not null && hasLevelID(data.guid));
        // A noted number that no table of levels knows leaves the config unfilled, so the mission
        // is asked for as well.
        AddExtraFilter("MainLine", data => FindLevel(data) is { LevelType: LevelType.Normal, MissionConfig: not null });
        foreach (var type in Enum.GetValues<LevelType>().Where(type => type != LevelType.Normal))
            AddExtraFilter($"{type}", data => FindLevel(data)?.LevelType == type);
        goDirectoryFuzzyToggle.Changed += _ => updateFilter();
        goAttributeFuzzyToggle.Changed += _ => updateFilter();

        LevelBaseConfig? FindLevel(EditorData? data) => data is null ? null : GetLevelBaseConfig(data.guid);
    }

    private void AddExtraFilter(string name, Predicate<EditorData?> filter) =>
        AddFilter(goExtraFilterToggles, name, isOn => Put(extraFilters, filter, isOn));

    private void AddFilter(Node container, string name, Action<bool> choose)
    {
        var toggle = filterPb.Make<Toggle>(container);
        foreach (var label in toggle.Node.AllBelow<Text>())
            label.Value = name;
        toggle.Changed += isOn =>
        {
            choose(isOn);
            updateFilter();
        };
    }

    private static void Put<T>(ICollection<T> chosen, T item, bool isOn)
    {
        if (isOn)
            chosen.Add(item);
        else
            chosen.Remove(item);
    }

    public void resetFilter()
    {
        // Each toggle that goes off still removes its choice, but updateFilter returns at once.
        // The maps are thus filtered once at the end, not once for each toggle.
        levelFilter.isLock = true;
        foreach (var container in (Node[])[goDirectoryToggles, goAttributeToggles, goExtraFilterToggles])
        {
            foreach (var toggle in container.AllBelow<Toggle>())
                toggle.IsOn = false;
        }
        levelFilter.isLock = false;
        updateFilter();
    }

    /// <summary>Shows the first page of what the filters let through.</summary>
    public void updateFilter()
    {
        if (levelFilter.isLock)
            return;
        applyFilter();
        // The page may have been 0 before, while the list behind it has changed.
        switchPage(0, forceUpdate: true);
    }

    private void applyFilter()
    {
        List<string> contains = [];
        levelFilter.start = "";
        // Fuzzy asks for each chosen mode somewhere in the name. Strict asks for a name that
        // begins with exactly the chosen modes; the separator at the end keeps a longer mode name
        // from matching. With no mode chosen, both let every mode pass.
        if (goDirectoryFuzzyToggle.IsOn)
            contains.AddRange(modes.Select(mode => $"{(MissionMode)mode}"));
        else if (modes.Count > 0)
            levelFilter.start = getLevelModeName(modes) + LEVEL_SPLIT;

        string[] names = [.. attributeNameInfos.Select(info => info.Name)];
        string[] chosen = [.. names.Where(attributes.Contains)];
        if (goAttributeFuzzyToggle.IsOn)
            contains.AddRange(chosen);
        else if (chosen.Length > 0)
            contains.Add(getLevelAttributeName(chosen));
        // Unlike with modes, choosing no attribute is a condition of its own in strict mode: maps
        // with any of the attributes are left out. In fuzzy mode it sets no condition.
        levelFilter.excepts = chosen.Length == 0 && !goAttributeFuzzyToggle.IsOn ? names : [];
        levelFilter.contains = [.. contains];

        realLevels = [.. levels.Where(filterLevel)];
        txtTotalPage.Value = $"/{LastPage}";
        // Tells a pool that is empty from one where the filters let nothing through.
        txtNoMap.Value = realLevels.Count > 0 ? "" : levels.Count > 0 ? "No map is like that." : "There are no maps yet. “New map” begins one, “Into the pool” brings the levels of the game.";
    }

    /// <summary>Reads the map only when its name alone can't tell.</summary>
    private bool filterLevel(MapInfo map) =>
        levelFilter.Passes(map.RelativePath) && (extraFilters.Count == 0 || extraFilters.TrueForAll(filter => filter(MapEditorScene2D.getMapData(map))));
}

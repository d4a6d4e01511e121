namespace LanternTiles;

/// <summary>Tells the designer how large the shipped levels are and how often they are won.</summary>
public static class LevelTable
{
    private const int Deals = 200;

    /// <summary>One level, measured. The shares are in percent.</summary>
    /// <param name="Dealt">Of all attempts at a deal, those that could be cleared.</param>
    /// <param name="Careful">Games won by somebody who always takes the pair that frees most tiles.</param>
    /// <param name="Careless">Games won by somebody who takes any pair.</param>
    private record Row(float Dealt, float Careful, float Careless);

    public static void Print()
    {
        var data = OpenData();
        var config = ReadDifficulties(data);
        Console.WriteLine("Played without bosses and dessert time: levels that have them are won more often than it says here.");
        Console.WriteLine("level                 tiles  layers  width x height  dealt  careful  careless");
        foreach (var line in ReadLevels(data).AsParallel().AsOrdered().WithMergeOptions(ParallelMergeOptions.NotBuffered)
            .Select(file => Describe(file.Id, file.Level, config)))
            Console.WriteLine(line);
        foreach (var fault in FindGuideFaults(data))
            Console.WriteLine($"The tutorial: {fault}");
        Assets.Close(data, withAssets: true);
    }

    /// <summary>What the tutorial asks for and the levels or texts don't have. Only the running game knows its pictures.</summary>
    public static IEnumerable<string> FindGuideFaults(Bundle data)
    {
        var (levels, missions) = (ReadLevels(data).ToDictionary(file => file.Id, file => file.Level), Json.Read<MissionConfig>(data.Load<string>("mission.json")!));
        missions.init();
        var texts = Json.Read<LanguageConfig>(data.Load<string>("English.json")!).languages.Select(text => text.key).ToHashSet();
        var (guides, boosters) = (Json.Read<GuideData>(data.Load<string>("guide.json")!), Json.Read<PregameConfig>(data.Load<string>("pregame.json")!));
        return new GuideCheck(guides, boosters, FindLevel, texts.Contains, pictures: int.MaxValue).FindFaults();

        EditorData? FindLevel(GuideMission guide) => levels.GetValueOrDefault(missions.getMapId(guide.chapterId, guide.missionId));
    }

    /// <summary>The figures of a level, or why it can't be played.</summary>
    private static string Describe(int id, EditorData level, MahjongLayout.Config config)
    {
        var (units, name) = (level.units, level.comment.Split(':')[0]);
        if (LevelCheck.FindLevelFaults(level, config) is { Count: > 0 } faults)
            return $"{id,5} {name,-16} {string.Join(' ', faults)}";
        var row = Measure(level, config, Deals);
        var (left, right, bottom, top, layer) = MapEditorScene2D.calBoundary(units);
        return FormattableString.Invariant($"{id,5} {name,-16}{units.Length,5}{layer + 1,8}{
            (right - left) / 2f,9} x {(top - bottom) / 2f,-6}{row.Dealt,5:0} %{row.Careful,7:0} %{row.Careless,8:0} %");
    }

    /// <summary>Whether a normal level of that running number is shipped.</summary>
    public static bool HasLevel(int number)
    {
        var data = OpenData();
        var levels = Json.Read<MissionConfig>(data.Load<string>("mission.json.txt")!).units.Length;
        Assets.Close(data, withAssets: true);
        return number > 0 && number <= levels;
    }

    private static Bundle OpenData() => Assets.Open(Path.Combine(Assets.Folder, "AssetBundle", "data"))!;

    public static MahjongLayout.Config ReadDifficulties(Bundle data) =>
        Json.Read<MahjongLayout.Config>(data.Load<string>("gameDifficultyDis.json")!);

    /// <summary>The level files by their numbers.</summary>
    public static IReadOnlyList<(int Id, EditorData Level)> ReadLevels(Bundle data) =>
    [
        .. from file in data.Files
           where file.StartsWith(Mission.getMapPath())
           let map = new MapInfo(file)
           where map.IsLevel
           orderby map.Index
           select (map.Index, Json.Read<EditorData>(data.Load<string>(file)!)),
    ];

    private static Row Measure(EditorData level, MahjongLayout.Config config, int times)
    {
        List<PrebuildInfoUnit> deals = [];
        var reports = LevelTest.Test(config, level, times, new() { SkipSimulate = true }, deals.Add).ToList();
        return new Row(
            100f * deals.Count / (deals.Count + reports.Sum(report => report.failTimes)),
            100f * deals.Count(deal => IsWonWithCare(level, deal)) / times,
            100f * reports.Count(report => report.win) / times);
    }

    /// <summary>Somebody who always takes the pair that frees most tiles plays a deal.</summary>
    public static bool IsWonWithCare(EditorData level, PrebuildInfoUnit deal)
    {
        List<Tile> units = [.. level.units.Select(unit => MahjongLayout.Unit2Tile(unit, true))];
        var sprites = units.FindAll(unit => GameConfig.isSprite(unit.value));
        var layout = new MahjongLayout(units, 0, level, null);
        layout.AddMJTile(null, deal.tiles);
        while (!MahjongLayout.CheckWin(layout, sprites))
        {
            if (FindBestMove(layout) is not { } move || !layout.MakeFreeTiles(move))
                return false;
        }
        return true;
    }

    private static Tile[]? FindBestMove(MahjongLayout layout)
    {
        List<Tile> free = [.. layout.Tiles.Values.Where(tile => layout.IsTileFree(tile))];
        var single = free.Find(tile => GameConfig.isSingleMj(tile.value));
        if (single != Tile.Empty)
            return [single];

        var rest = new OrderedDictionary<Int3, Tile>(layout.Tiles);
        var pairs =
            from i in Enumerable.Range(0, free.Count)
            from other in free.Skip(i + 1)
            where MahjongLayout.IsPair(free[i].value, other.value)
            select new[] { free[i], other };
        return pairs.Shuffle().MaxBy(CountFreed);

        int CountFreed(Tile[] pair)
        {
            foreach (var tile in pair)
                rest.Remove(tile.pos);
            layout.updateRockGroup(); // groups of rocks remember whether they were free
            var count = pair.SelectMany(FindHeld).Distinct().Count(tile => layout.IsTileFree(tile, rest));
            foreach (var tile in pair)
                rest.Add(tile.pos, tile);
            layout.updateRockGroup();
            return count;
        }

        IEnumerable<Tile> FindHeld(Tile tile) =>
            from dir in new[] { MahjongLayout.DIR.LEFT, MahjongLayout.DIR.RIGHT, MahjongLayout.DIR.BOTTOM }
            from pos in layout.depSetInfo[tile.pos].GetDeps(dir)
            where rest.ContainsKey(pos) && !free.Contains(rest[pos])
            select rest[pos];
    }
}

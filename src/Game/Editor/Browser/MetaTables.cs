namespace LanternTiles;

// What the editor knows of all maps, by the guid in each. A map keeps its guid when its file gets another name. Where the
// joined tables of two designers name something twice, the later line counts.
public partial class EditorTarget
{
    public interface IMeta
    {
        /// <summary>Makes everything that is looked up of the units.</summary>
        void init();
    }

    public sealed class HistoryMetaUnit
    {
        public string guid = "", path = "";

        /// <summary>In seconds since 1970: when the map came, and when its file got the name that it has.</summary>
        public long createAt, updateAt;
    }

    /// <summary>"history_meta.json": the newest maps.</summary>
    public sealed class HistoryMeta : IMeta
    {
        private const int MaxHistoryNum = 100;

        public HistoryMetaUnit[] units = [];
        private Dictionary<string, HistoryMetaUnit> dictUnits = [];

        public bool HasModified { get; private set; }

        public void init() => dictUnits = units.GroupBy(unit => unit.guid).ToDictionary(map => map.Key, map => map.Last());

        public void AddUnit(MapMetaUnit map)
        {
            var now = getNow();
            if (!dictUnits.TryGetValue(map.guid, out var unit))
                dictUnits[map.guid] = unit = new HistoryMetaUnit { guid = map.guid, createAt = now };
            Update(unit, map, now);
        }

        public void UpdateUnit(MapMetaUnit map)
        {
            if (dictUnits.TryGetValue(map.guid, out var unit))
                Update(unit, map, getNow());
        }

        public void prepareForSave()
        {
            units = [.. dictUnits.Values.OrderByDescending(unit => unit.createAt).Take(MaxHistoryNum)];
            HasModified = false;
        }

        public static long getNow() => new DateTimeOffset(Time.LocalNow).ToUnixTimeSeconds();

        private void Update(HistoryMetaUnit unit, MapMetaUnit map, long now)
        {
            if (unit.path == map.path)
                return;
            (unit.updateAt, unit.path, HasModified) = (now, map.path, true);
        }
    }

    public sealed class MapMetaUnit
    {
        /// <summary>The digest is that of the file as the editor wrote it last; the path is the bare name in the pool.</summary>
        public string guid = "", md5 = "", path = "";
    }

    /// <summary>"map_meta.json": the maps of the pool.</summary>
    public sealed class MapMeta : IMeta
    {
        public MapMetaUnit[] units = [];
        private Dictionary<string, MapMetaUnit> dictUnits = [];

        public bool NeedRestore { get; private set; }

        public void init() => dictUnits = units.GroupBy(unit => unit.guid).ToDictionary(map => map.Key, map => map.Last());

        public MapMetaUnit? GetUnit(string guid) => dictUnits.GetValueOrDefault(guid);

        public void EnsureUnitExist(string guid, MapMetaUnit? unit) =>
            NeedRestore |= dictUnits.TryAdd(guid, unit ?? new MapMetaUnit { guid = guid });

        public void prepareForSave()
        {
            units = [.. dictUnits.Values];
            NeedRestore = false;
        }
    }

    public sealed class MissionMetaUnit
    {
        public int LevelID;
        public string guid = "";
    }

    /// <summary>"mission_meta.json": which map a level of the game plays. A level has one map, and a map one level.</summary>
    public sealed class MissionMeta : IMeta
    {
        public MissionMetaUnit[] units = [];
        private Dictionary<string, MissionMetaUnit> dictUnits = [];
        private Dictionary<int, MissionMetaUnit> dictMissionUnits = [];

        public bool NeedRestore { get; private set; }

        public void init()
        {
            (dictUnits, dictMissionUnits) = ([], []);
            foreach (var unit in units)
                updateUnit(unit.guid, unit.LevelID);
            NeedRestore = false;
        }

        public bool tryGetUnit(string guid, out int levelID)
        {
            var unit = dictUnits.GetValueOrDefault(guid);
            levelID = unit?.LevelID ?? 0;
            return unit is not null;
        }

        public bool tryGetUnit(int levelID, out string guid)
        {
            var unit = dictMissionUnits.GetValueOrDefault(levelID);
            guid = unit?.guid ?? "";
            return unit is not null;
        }

        public void updateUnit(string guid, int levelID)
        {
            if (dictUnits.TryGetValue(guid, out var unit))
                dictMissionUnits.Remove(unit.LevelID);
            else
                dictUnits[guid] = unit = new MissionMetaUnit { guid = guid };
            if (dictMissionUnits.TryGetValue(levelID, out var former))
                dictUnits.Remove(former.guid);
            unit.LevelID = levelID;
            dictMissionUnits[levelID] = unit;
            NeedRestore = true;
        }

        public void prepareForSave()
        {
            units = [.. dictUnits.Values];
            NeedRestore = false;
        }
    }
}

namespace LanternTiles;

// The levels beside the chapters, by the maps that they play. The editor only reads them.
public partial class EditorTarget
{
    /// <summary>The levels of a mode. Of two that play one map, the later one counts.</summary>
    public abstract class LevelMeta<T> : IMeta where T : class
    {
        private readonly Dictionary<int, T> dictUnits = [];

        public IReadOnlyList<T> Units { get; set; } = [];

        public void init()
        {
            dictUnits.Clear();
            foreach (var unit in Units)
            {
                foreach (var key in GetUnitKeys(unit))
                    dictUnits[key] = unit;
            }
        }

        public T? GetLevelUnit(int levelID) => dictUnits.GetValueOrDefault(levelID);

        protected abstract int[] GetUnitKeys(T unit);
    }

    public sealed class AdventureMeta : LevelMeta<AdventureLevelMapUnit>
    {
        protected override int[] GetUnitKeys(AdventureLevelMapUnit unit) => unit.level;
    }

    /// <summary>Of the stages, and of the trail.</summary>
    public sealed class ActivityMeta : LevelMeta<ActivityLevelConfigUnit>
    {
        protected override int[] GetUnitKeys(ActivityLevelConfigUnit unit) => unit.Maps;
    }

    public sealed class ClimbTowerMeta : LevelMeta<ClimbTowerLevelConfigUnit>
    {
        protected override int[] GetUnitKeys(ClimbTowerLevelConfigUnit unit) => [unit.Map_ID];
    }
}

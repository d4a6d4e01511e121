using static LanternTiles.GameBuffSys;
using static LanternTiles.Player;

namespace LanternTiles;

// Tiles of the board become item tiles: for boosters that the player takes along, for wins in a row, as help after losses.
public partial class GameScene2D
{
    private const int groupNum = 4, pairNum = 2;

    /// <summary>Pairs for one of each gift; the others give one.</summary>
    private const int DessertPairsOfStreak = 4;

    /// <summary>The tile that each item becomes.</summary>
    private static readonly Dictionary<PROP_KEY, int> replaceItems = new()
    {
        [PROP_KEY.K_TABLET_HAMMER] = (int)GameConfig.ITEM_TABLET.HAMMER,
        [PROP_KEY.K_TABLET_DASH] = (int)GameConfig.ITEM_TABLET.DASH,
        [PROP_KEY.K_TABLET_TIPS] = (int)GameConfig.ITEM_TABLET.TIPS,
        [PROP_KEY.K_TABLET_TIMER] = (int)GameConfig.ITEM_TABLET.TIMER,
        [PROP_KEY.K_TABLET_DESSERT] = (int)GameConfig.ITEM_REPLACE_DESSERT.Candy,
    };

    /// <summary>Pairs of tiles for each item that was taken along.</summary>
    private static readonly Dictionary<PROP_KEY, int> replaceItemNums = new()
    {
        [PROP_KEY.K_TABLET_HAMMER] = 1,
        [PROP_KEY.K_TABLET_DASH] = 2,
        [PROP_KEY.K_TABLET_TIPS] = 1,
        [PROP_KEY.K_TABLET_TIMER] = 1,
        [PROP_KEY.K_TABLET_DESSERT] = 6,
    };

    private static readonly Predicate<int>[] suits = [GameConfig.isTiao, GameConfig.isTong, GameConfig.isWan, GameConfig.isZi];

    /// <summary>They still show their old faces.</summary>
    private readonly List<MahjongUnit2D> replacedItemMjs = [];

    public bool IsReplacedByItem(Int3 pos) => replacedItemMjs.Exists(mj => mj.Pos == pos);

    private void handlePreGameReplaceItem()
    {
        var tiles = new Dictionary<PROP_KEY, int>();
        var gifts = getStreakRewardItems(); // which can light the torch
        foreach (var item in lstItem.Where(replaceItemNums.ContainsKey))
            add(item, pairNum * replaceItemNums[item]);
        foreach (var item in getNewFailRedress())
            add(game.isItemLocked(item, levelInfo) ? PROP_KEY.K_TABLET_TIPS : item, 1);
        foreach (var gift in gifts)
            add(gift, pairNum * (gift == PROP_KEY.K_TABLET_DESSERT ? DessertPairsOfStreak : 1));
        replacedItemMjs.AddRange(replaceItemMJ_New(tiles, ignoreSprite: true));

        void add(PROP_KEY item, int count)
        {
            item = missionInfo.getUsefulItem(item);
            tiles[item] = tiles.GetValueOrDefault(item) + count;
        }
    }

    /// <summary>Help for somebody who loses the newest level again and again.</summary>
    private IEnumerable<PROP_KEY> getNewFailRedress()
    {
        var config = game.dynamicItemConfig;
        if (levelInfo.LevelType != LevelType.Normal || !isNewestLevel || config.data.Length == 0
            || getLevelID(levelInfo.Normal.Chapter, levelInfo.Normal.Mission) < config.UnlockLevel)
            return [];
        var losses = game.player.getPropInt(PROP_KEY.K_NEW_LEVEL_FAIL_TIMES, 0);
        return config.GetUnit(losses) is { item.Length: > 0 } help
            ? Util.parseInts(help.item[Util.RandomIndex(help.weight)], '|').Select(key => (PROP_KEY)key).Where(replaceItems.ContainsKey)
            : [];
    }

    /// <summary>What wins in a row give. A torch is used at once.</summary>
    private List<PROP_KEY> getStreakRewardItems()
    {
        if (!hasStreakGifts)
            return [];
        List<PROP_KEY> gifts = [.. game.player.getStreakRewards(game.player.streakInfo.streak).Select(gift => (PROP_KEY)gift)];
        if (gifts.Remove(PROP_KEY.K_ITEM_TORCH) && !isUseTorch())
            lstItem.Add(PROP_KEY.K_ITEM_TORCH);
        return gifts.FindAll(replaceItems.ContainsKey);
    }

    /// <summary>Turns tiles of the board into item tiles and gives them. The others can still be matched.</summary>
    /// <param name="needReplaceItemNums">Tiles of each item.</param>
    /// <param name="ignoreSprite">They still show their old faces.</param>
    private List<MahjongUnit2D> replaceItemMJ_New(Dictionary<PROP_KEY, int> needReplaceItemNums, bool ignoreSprite)
    {
        List<PROP_KEY> wanted = [.. needReplaceItemNums.SelectMany(item => Enumerable.Repeat(item.Key, item.Value))];
        var replaced = chooseReplacedTiles(wanted.Count);
        foreach (var (mj, item) in replaced.Zip(wanted))
            SetMJID(mj, replaceItems[item], ignoreSprite);
        return replaced;
    }

    /// <summary>Whole groups of one face, then pairs. What the level has fixed comes last.</summary>
    private List<MahjongUnit2D> chooseReplacedTiles(int count)
    {
        if (count < pairNum)
            return [];
        var candidates = mjCommonList.FindAll(mj => GameConfig.isCommonMJ(mj.id) && !GameConfig.isSeason(mj.id));
        if (candidates.Count < count)
            return candidates;
        var chosen = new List<MahjongUnit2D>();
        foreach (var isFixed in (ReadOnlySpan<bool>)[false, true])
        {
            foreach (var size in (ReadOnlySpan<int>)[groupNum, pairNum])
            {
                while (takeOfEachSuit(isFixed, size))
                {
                }
            }
        }
        return chosen;

        bool takeOfEachSuit(bool isFixed, int size)
        {
            var before = chosen.Count;
            foreach (var isSuit in suits)
            {
                var groups = candidates.Where(mj => mj.generateFix == isFixed && isSuit(mj.id)).GroupBy(mj => mj.id).Where(group => group.Count() >= size).ToArray();
                if (groups.Length == 0 || chosen.Count + size > count)
                    continue;
                MahjongUnit2D[] taken = [.. groups[Util.Random(0, groups.Length)].Take(size)];
                chosen.AddRange(taken);
                candidates.RemoveAll(taken.Contains);
            }
            return chosen.Count > before;
        }
    }

    /// <summary>Appends how they show themselves, one after the other.</summary>
    private void tryAddReplaceItemAnim(Sequence s, bool isLock)
    {
        if (replacedItemMjs.Count == 0)
            return;
        var isCut = false;
        var changes = new Sequence();
        foreach (var mj in replacedItemMjs)
            changes.AppendCallback(() => mj.Play(DOItemReplaceAnim(mj, isPlayAudio: !isCut))).AppendInterval(0.17f);
        s.AppendCallback(() => Play(changes));
        sights.Append(s, changes.Duration + 0.17f, () =>
        {
            isCut = true; // the others change at once: their sounds would be one noise
            changes.Complete();
        });
        s.AppendCallback(() =>
        {
            Util.Log("道具牌替换完毕");
            charms.TriggerBuff(BuffTrigger.CreateItem, isLock, null, null);
        });
    }

    /// <summary>A tile shrinks and comes back with its new face.</summary>
    public Sequence DOItemReplaceAnim(MahjongUnit2D mj, bool isPlayAudio) => new Sequence()
        .Append(mj.Node.ScaleTo(8 / 15f, 0.1f))
        .AppendCallback(() =>
        {
            if (isPlayAudio)
                playChangeTileAudio();
            mj.setId(mj.id);
        })
        .Append(mj.Node.ScaleTo(11 / 15f, 2 / 15f))
        .Append(mj.Node.ScaleTo(MahjongUnit2D.DEFAULT_SCALE, 0.1f));
}

using System.Runtime.InteropServices;
using static LanternTiles.GameConfig;

namespace LanternTiles;

// Which faces a board gets, and how often. Where they lie is decided by the deal.
public partial class MahjongLayout
{
    /// <summary>The source of all chance in deals.</summary>
    public static readonly RandomSource DefaultRandom = new();

    /// <summary>How many special faces a level deals.</summary>
    public static readonly IReadOnlyDictionary<SpecialType, int> typeCount = new Dictionary<SpecialType, int>
    {
        [SpecialType.Neither] = 0,
        [SpecialType.Season] = 4,
        [SpecialType.Flower] = 4,
        [SpecialType.Both] = 8,
    };

    /// <summary>A level with few faces takes them from the first suits.</summary>
    private static readonly COLOR[] suitOrder = [COLOR.TIAO, COLOR.TONG, COLOR.WAN, COLOR.ZI];

    /// <summary>
    /// Loads units into the board, without those that only stand on a tile, and gives faces to its open cells.
    /// When that is impossible the answer is false and the board stays as it was.
    /// </summary>
    public bool ResetTiles(IEnumerable<Tile> tiles, bool updateFree, bool isGenerate)
    {
        List<Tile> units = [.. tiles.Where(tile => isRealBodyMj(tile.value))];
        if (!randomValue_New(units, isGenerate))
            return false;

        var board = new OrderedDictionary<Int3, Tile>(units.Count);
        foreach (var tile in units)
        {
            if (!board.TryAdd(tile.pos, tile))
            {
                Log.Error($"repeat tile: {tile.pos}");
                return false;
            }
        }

        LoadTiles(board);
        if (updateFree)
            updateFreeTiles();
        return true;
    }

    /// <summary>Deals faces to the open cells of a list, in pairs.</summary>
    private bool randomValue_New(List<Tile> units, bool isGenerate)
    {
        var open = units.Count(unit => isEmptyMj(unit.value));
        if (open == 0)
            return true;

        Dictionary<int, int> placed = units.CountBy(unit => unit.value).ToDictionary();
        if (isGenerate && !CheckFaceSettings(open + placed.Sum(face => isCommonMJ(face.Key) ? face.Value : 0)))
            return false;

        var faces = new List<int>(open);
        if (specialType != SpecialType.Neither)
        {
            addSpecialTypeToList(faces, COLOR.JIJIE, placed, open);
            addSpecialTypeToList(faces, COLOR.HUA, placed, open);
        }

        if (ChoosePairs(placed, (open - faces.Count) / 2, isGenerate) is not { } pairs)
            return false;

        faces.AddRange(pairs);
        faces.AddRange(pairs);
        if (faces.Count < open)
        {
            Log.Error($"generate failed: odd tile num: {open}");
            return false;
        }

        faces.Sort();
        var next = 0;
        foreach (ref var unit in CollectionsMarshal.AsSpan(units))
        {
            if (isEmptyMj(unit.value))
                unit.value = faces[next++];
        }
        return true;
    }

    private bool CheckFaceSettings(int faceCount)
    {
        if (specialType == SpecialType.Neither && specailCount > 0)
        {
            Log.Error("季节牌到底上不上呢想咋地 (there is a number of specials, but \"Neither\" is chosen)");
            return false;
        }

        var ordinary = faceCount - specailCount * typeCount[SpecialType.Both];
        if (pairCount > 0 && ordinary / pairCount > 2 * samePairMaxCount)
        {
            Log.Error("牌的数量配置有误不满足(s - y*8)/x<=n*2 (too many tiles for so few faces)");
            return false;
        }
        if (ordinary < 2 * pairCount)
        {
            Log.Error("剩余普通牌的数量不足以满足不同牌对数 (too few tiles for so many faces)");
            return false;
        }
        return true;
    }

    /// <summary>Fills up each flower or season to the level's number of them, while there are open cells.</summary>
    private void addSpecialTypeToList(List<int> faces, COLOR color, Dictionary<int, int> placed, int open)
    {
        for (var i = 0; i < specailCount; i++)
        {
            foreach (var face in getAllIDsByColor(color))
            {
                if (i >= placed.GetValueOrDefault(face) && faces.Count < open)
                    faces.Add(face);
            }
        }
    }

    /// <summary>
    /// Chooses the suit and honour faces, one entry for each pair. The first round decides which faces are in use,
    /// every further one gives them one more pair, until there are enough. Pairs that the level places count as dealt.
    /// </summary>
    private List<int>? ChoosePairs(Dictionary<int, int> placed, int count, bool isGenerate)
    {
        var already = suitOrder.Sum(suit => getAllIDsByColor(suit).Count(placed.ContainsKey));
        var last = getMaxColorIndex(already, out var isAll);
        var pairs = new List<int>(count);
        HashSet<int> chosen = [];
        for (var round = 1; pairs.Count < count; round++)
        {
            if (isGenerate && round > samePairMaxCount)
            {
                Log.Error($"randomValue: 牌对数量配置有误，不满足最大牌对数: {samePairMaxCount} 无法正常生成 (more pairs of one face are needed)");
                return null;
            }

            if (last < 0 || (round > 1 && last == 0 && chosen.Count == 0))
            {
                Log.Error($"randomValue: no face can take another pair, pairsCount: {pairCount}");
                return null;
            }

            for (var suit = 0; suit <= last; suit++)
            {
                List<int> faces = getAllIDsByColor(suitOrder[suit]);
                if (round == 1)
                {
                    chosen.UnionWith(faces.Where(HasPairs));
                    faces.RemoveAll(HasPairs);
                    if (suit == last && !isAll)
                        faces = Draw(faces, pairCount - already - pairs.Count);
                    chosen.UnionWith(faces);
                }
                else
                {
                    faces.RemoveAll(face => HasPairs(face) || (suit == last && !chosen.Contains(face)));
                    faces = Draw(faces, count - pairs.Count);
                }
                pairs.AddRange(faces);
            }

            bool HasPairs(int face) => placed.GetValueOrDefault(face) / 2 >= round;
        }
        return pairs;
    }

    private static List<int> Draw(List<int> faces, int count)
    {
        CollectHelper.Shuffle(faces, DefaultRandom);
        return [.. faces.Take(count)];
    }

    /// <summary>
    /// The last suit that is needed for the level's number of faces, −1 when all together have too few.
    /// <paramref name="isAll"/>: all of its faces are needed.
    /// </summary>
    private int getMaxColorIndex(int aleardyCount, out bool isAll)
    {
        var sum = 0;
        for (var i = 0; i < suitOrder.Length; i++)
        {
            sum += getColorNum((int)suitOrder[i]);
            if (sum >= pairCount)
            {
                isAll = sum == pairCount - aleardyCount;
                return i;
            }
        }
        isAll = false;
        return -1;
    }

    /// <summary>
    /// Exchanges the suit and honour faces of a board at random: what matched still matches. Only a board with
    /// faces fixed by its level needs it, so that they don't look the same each time.
    /// </summary>
    private static void exchangeTileValue(OrderedDictionary<Int3, Tile> tiles, bool force)
    {
        List<Tile> faced = [.. tiles.Values.Where(tile => isTiaoWanTong(tile.value) || isZi(tile.value))];
        if (!force && !faced.Exists(tile => tile.generateFix))
            return;

        List<int> ids = [.. faced.Select(tile => tile.value).Distinct()];
        List<int> images = [.. ids];
        CollectHelper.Shuffle(images, DefaultRandom);
        foreach (var tile in faced)
            tiles[tile.pos] = tile with { value = images[ids.IndexOf(tile.value)] };
    }

    public void updateFreeTiles()
    {
        if (SkipUpdateFreeTiles)
            return;

        freeTiles.Clear();
        freeTiles.AddRange(tiles.Values.Where(tile => IsTileFree(tile)));
    }
}

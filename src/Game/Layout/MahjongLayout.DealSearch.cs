using System.Diagnostics;
using static LanternTiles.MahjongLayoutTools;

namespace LanternTiles;

// Deals a board so that it can be cleared, when a level starts and again in play.
public partial class MahjongLayout
{
    /// <summary>Deals the level and makes the deal the board. Nothing when that is impossible.</summary>
    /// <param name="fix">The level keeps its placement: open cells get faces, but no order is searched.</param>
    public ShuffleResult? Generate(bool fix, ShuffleParam param)
    {
        // Playing the last deal has used up rules and blockers.
        UpdateDeps(srcData);
        reset();

        var prebuilt = param.PrebuildInfoUnit;
        if (!ResetTiles(prebuilt?.tiles ?? (IEnumerable<Tile>)srcData, updateFree: false, isGenerate: true))
            return null;
        initSpriteHomeOpenStatus();

        Log.Info($"Generate: fix:{fix}, prebuild:{prebuilt is not null}");
        if (prebuilt is not null)
            exchangeTileValue(tiles, force: true);
        if (fix || prebuilt is not null)
        {
            updateFreeTiles();
            var placed = GetCurrentShuffleResult();
            placed.IsFillAll = true;
            return placed;
        }

        var result = Shuffle(param with { IsGenerate = true });
        if (result is not null)
            result.TileDeps = new(tileDeps);
        else if (!param.Cancel.IsCancellationRequested)
            Log.Error("生成不了，请报异常！ (no deal was found)");
        return result;
    }

    /// <summary>Deals the faces of the given tiles anew, during play. All but runes and boss tiles may move.</summary>
    public ShuffleResult? refreshLayout(IEnumerable<Tile> newList, bool updateFree, ShuffleParam param)
    {
        if (!ResetTiles(newList.Select(tile => tile with { generateFix = false }), updateFree, isGenerate: false))
            return null;
        return Shuffle(param with { IsGenerate = false });
    }

    /// <summary>The tiles that may move are not all alike, so that they can lie in another order.</summary>
    public bool HasOtherOrder
    {
        get
        {
            List<Tile> moving = [.. tiles.Values.Where(tile => !IsFaceFixed(tile, isGenerate: false))];
            return moving.Exists(tile => !IsAlike(tile.value, moving[0].value));
        }
    }

    /// <summary>To the player it is the same which of the two lies where.</summary>
    public static bool IsAlike(int a, int b) => a == b || IsPair(a, b);

    /// <summary>Searches a deal of the board's tiles and applies it, also one that relaxed selectors helped with.</summary>
    public ShuffleResult? Shuffle(ShuffleParam param)
    {
        if (GetShuffleResult(param) is not { IsFillAll: true } result)
            return null;

        ApplyShuffleResult(result);
        return result;
    }

    /// <summary>Searches a deal of the board's tiles and leaves the board as it is. The best attempt wins.</summary>
    public ShuffleResult? GetShuffleResult(ShuffleParam param)
    {
        LastGenerateFailTimes = 0;
        var start = Stopwatch.GetTimestamp();
        ShuffleResult? best = null;
        for (var i = 0; i < MaxShuffleTimes || MaxShuffleTimes < 0; i++)
        {
            if (param.Cancel.IsCancellationRequested)
                return null;

            // What is not complete yet is beaten by any attempt.
            var stepToBeat = best is { IsFillAll: true } ? Math.Max(best.Step, param.MinStep) : -1;
            var result = TryDeal(param, stepToBeat);
            if (param.IsAccepted(result))
            {
                best = result;
                break;
            }
            if (result.Step > stepToBeat)
                best = result;

            if (MaxShuffleTime > 0 && Stopwatch.GetElapsedTime(start).TotalSeconds > MaxShuffleTime)
                break;
            LastGenerateFailTimes++;
        }

        if (best is not null && param.IsGenerate)
            exchangeTileValue(best.Result, force: false);
        return best;
    }

    /// <summary>Makes a result the board. It can be applied again, and later.</summary>
    public void ApplyShuffleResult(ShuffleResult result)
    {
        load(result);
        if (result.TileDeps is not null)
            tileDeps = new(result.TileDeps);
        LoadTiles(new(result.Result));
        updateFreeTiles();
    }

    /// <summary>The board as it is now, for <see cref="ApplyShuffleResult"/> to restore.</summary>
    public ShuffleResult GetCurrentShuffleResult()
    {
        var result = new ShuffleResult { Result = new(tiles), TileDeps = new(tileDeps) };
        save(result);
        return result;
    }

    private void LoadTiles(OrderedDictionary<Int3, Tile> board)
    {
        tiles = board;
        depSetInfo = new DepSetInfo(board);
        updateRockGroup();
    }

    /// <summary>Back to the first step, with every jar empty, every lock closed and every key unused.</summary>
    private void reset()
    {
        ProgressStep = 0;
        goblins = SeatGoblins();
        ISaveLoadable[] infos = [.. keyInfos.Values, .. lockDeps.Values, .. spriteHomeInfos.Values];
        foreach (var info in infos)
            info.Reset();
    }

    private void save(Memoment memoment)
    {
        memoment.CurrentStep = ProgressStep;
        memoment.KeyMemoments = save(keyInfos);
        memoment.LockMemoments = save(lockDeps);
        memoment.SpriteHomeMemoments = save(spriteHomeInfos);
        memoment.Goblins = new(goblins);
    }

    private void load(Memoment memoment)
    {
        ProgressStep = memoment.CurrentStep;
        load(keyInfos, memoment.KeyMemoments, "key");
        load(lockDeps, memoment.LockMemoments, "lock");
        load(spriteHomeInfos, memoment.SpriteHomeMemoments, "sprite home");
        goblins = memoment.Goblins is null ? SeatGoblins() : new(memoment.Goblins);
    }

    private static OrderedDictionary<Int3, MahjongLayoutTools.Memoment> save<T>(OrderedDictionary<Int3, T> infos)
        where T : ISaveLoadable => new(infos.Select(info => KeyValuePair.Create(info.Key, info.Value.Save())));

    /// <summary>Without saved states everything returns to its start.</summary>
    private static void load<T>(
        OrderedDictionary<Int3, T> infos, OrderedDictionary<Int3, MahjongLayoutTools.Memoment>? memoments, string kind)
        where T : ISaveLoadable
    {
        foreach (var (pos, info) in infos)
        {
            if (memoments is null)
                info.Reset();
            else if (memoments.TryGetValue(pos, out MahjongLayoutTools.Memoment? memoment))
                info.Load(memoment);
            else
                Log.Info($"can`t load {kind} memoment: {pos}");
        }
    }

    private void initSpriteHomeOpenStatus()
    {
        foreach (var home in spriteHomeInfos.Values)
            home.OpenStep = home.IsCanRecieve(tiles) ? 0 : -1;
    }
}

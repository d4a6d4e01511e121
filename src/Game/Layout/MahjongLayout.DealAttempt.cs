using static LanternTiles.GameConfig;

namespace LanternTiles;

// One attempt at a deal: it takes tiles off as a player would and gives each pair its faces as it goes.
public partial class MahjongLayout
{
    /// <summary>Which tiles may go next: free ones as in play; when there are none, a relaxed deal goes on with the others.</summary>
    private enum FillsSelector { Free, Covered, Any }

    private DefaultPosSelector PosSelector => field ??= difficultyArithmetic == DifficultyArithmetic.PhysicsDistance
        ? new PhysicsDistancePosSelector(config)
        : new DefaultPosSelector();

    /// <summary>Deals the board's tiles once and leaves the board as it was.</summary>
    /// <param name="stepToBeat">The attempt ends early when it can't get further than this.</param>
    private ShuffleResult TryDeal(ShuffleParam param, int stepToBeat)
    {
        var result = new ShuffleResult();
        save(result);
        var boardDeps = depSetInfo;
        var rest = new OrderedDictionary<Int3, Tile>(tiles);
        depSetInfo = new DepSetInfo(rest);
        updateRockGroup();

        var selector = FillsSelector.Free;
        var last = param.IsGenerate && !param.IsIgnoreFillAll ? FillsSelector.Free : FillsSelector.Any;
        while (rest.Count > 0)
        {
            List<Tile> fills = [.. rest.Values.Where(tile => MayGo(tile, rest, selector))];
            if (PlaceNext(fills, rest, param.IsGenerate) is { } placed)
            {
                foreach (var tile in placed)
                {
                    rest.Remove(tile.pos);
                    result.Result.Add(tile.pos, tile);
                }
                AfterPlaced(placed, rest);
                if (!result.IsUseOptional)
                    result.Step = ProgressStep - result.CurrentStep;
                selector = FillsSelector.Free;
                continue;
            }

            if (selector == last)
                break;
            result.IsUseOptional = true;
            if (result.Step <= stepToBeat && !param.IsStepAccepted(result.Step))
                break;
            selector++;
        }
        result.IsFillAll = rest.Count == 0;

        load(result);
        depSetInfo = boardDeps;
        updateRockGroup();
        return result;
    }

    private bool MayGo(Tile tile, OrderedDictionary<Int3, Tile> rest, FillsSelector selector) => selector switch
    {
        FillsSelector.Free => IsTileFreeGen(tile, rest),
        FillsSelector.Covered => IsTileOutside(tile, rest),
        _ => true,
    };

    /// <summary>
    /// The unit or the pair that goes next: single units first, then pairs whose faces are fixed, then the others.
    /// </summary>
    private List<Tile>? PlaceNext(List<Tile> fills, OrderedDictionary<Int3, Tile> rest, bool isGenerate)
    {
        List<Tile> singles = fills.FindAll(tile => isSingleMj(tile.value));
        if (singles.Count > 0)
            return [singles[PosSelector.SelectOne(singles.Count, Difficulty)]];

        List<Tile> fixedFaces = fills.FindAll(tile => IsFaceFixed(tile, isGenerate));
        if (FindPairs(fixedFaces) is { } matching)
            return PosSelector.SelectPair(matching, Difficulty);

        fills.RemoveAll(tile => IsFaceFixed(tile, isGenerate));
        if (fills.Count < 2)
            return null;
        List<Tile> picked = PosSelector.SelectPair(fills, Difficulty);
        return selectUptTileValue(picked, rest, isGenerate) ? picked : null;
    }

    private static bool IsFaceFixed(Tile tile, bool isGenerate) =>
        isRune(tile.value) || isBoss(tile.value) || isSingleMj(tile.value)
        || (isGenerate && (isCommonMJFix(tile) || isItemReplacedDessertMJ(tile.value)));

    /// <summary>All tiles that match one another, for a random face of which there are two.</summary>
    private static List<Tile>? FindPairs(List<Tile> fills)
    {
        var start = DefaultRandom.Next(Math.Max(fills.Count, 1));
        for (var i = 0; i < fills.Count; i++)
        {
            var face = fills[(start + i) % fills.Count].value;
            List<Tile> matching = fills.FindAll(tile => IsPair(tile.value, face));
            if (matching.Count >= 2)
                return matching;
        }
        return null;
    }

    /// <summary>
    /// Gives the picked tiles the face of the first free-faced tile that is left. Faces only change places,
    /// so their numbers stay.
    /// </summary>
    private static bool selectUptTileValue(List<Tile> picked, OrderedDictionary<Int3, Tile> rest, bool isGenerate)
    {
        var face = rest.Values.First(tile => !IsFaceFixed(tile, isGenerate)).value;
        List<Tile> donors = [.. rest.Values.Where(tile =>
            IsPair(tile.value, face) && !IsFaceFixed(tile, isGenerate) && !picked.Contains(tile)).Take(picked.Count)];
        if (donors.Count < picked.Count(tile => !IsPair(tile.value, face)))
            return false;

        var next = 0;
        for (var i = 0; i < picked.Count; i++)
        {
            if (IsPair(picked[i].value, face))
                continue;
            var donor = donors[next++];
            rest[donor.pos] = donor with { value = picked[i].value };
            picked[i] = picked[i] with { value = donor.value };
        }
        return true;
    }

    /// <summary>What play would do after such a removal.</summary>
    private void AfterPlaced(List<Tile> placed, OrderedDictionary<Int3, Tile> rest)
    {
        Int3[] positions = [.. placed.Select(tile => tile.pos)];
        depSetInfo.RemoveAll(null, positions);
        updateSpriteHomeOpenStatus(rest);
        foreach (var tile in placed)
        {
            if (isHomeSprite(tile.value))
                receiveHomeSprite(tile, rest);
        }
        updateDisposeLock(isForce: true, positions);
        updateRockGroup();
        if (!placed.Exists(needSkipStep))
            ProgressStep++;
    }
}

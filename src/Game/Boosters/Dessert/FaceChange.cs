namespace LanternTiles;

/// <summary>
/// Gives the ordinary tiles of the board other faces for a while, in an order that can be cleared, and their own ones back.
/// Dessert time and boss time live on it.
/// </summary>
public sealed class FaceChange(GameScene2D board)
{
    /// <summary>The deal chooses the face.</summary>
    private const int OpenFace = -1;

    private readonly List<int> record = [];
    private List<Tile> prepared = [];
    private MahjongLayout.ShuffleResult? arrangement;

    /// <summary>Searches an order for the new faces. False when there is none; then they can only be laid out flat.</summary>
    /// <param name="faces">The new ones, of which each gets as many tiles.</param>
    /// <param name="isChanged">Tells which ids change.</param>
    public bool Prepare(IReadOnlyList<int> faces, Predicate<int> isChanged)
    {
        prepared = Repaint(faces, isChanged);
        var copy = board.layout.Copy();
        arrangement = copy.ResetTiles(prepared, updateFree: true, isGenerate: false) ? copy.GetShuffleResult(new()) : null;
        if (arrangement is not { Step: > 0 })
            arrangement = null;
        return arrangement is not null;
    }

    /// <summary>A face for each of so many tiles: the first half gets the first one, the second half the next, in whole pairs.</summary>
    public static int[] Spread(IReadOnlyList<int> faces, int count)
    {
        var half = count / 2;
        var block = Math.Max(half + half % 2, 1);
        return [.. Enumerable.Range(0, count).Select(i => faces[i / block % faces.Count])];
    }

    /// <summary>The tiles that change get the new faces; their own are noted.</summary>
    private List<Tile> Repaint(IReadOnlyList<int> faces, Predicate<int> isChanged)
    {
        var tiles = board.getCurrentMJTile();
        var spread = Spread(faces, tiles.Count(tile => isChanged(tile.value)));
        record.Clear();
        var repainted = tiles.ConvertAll(tile =>
        {
            if (!isChanged(tile.value))
                return tile;
            record.Add(tile.value);
            return tile with { value = spread[record.Count - 1] };
        });
        record.RemoveAll(GameConfig.isMagic); // magic lasts no longer than its time
        return repainted;
    }

    /// <summary>The tiles for which the order was found are still those of the board.</summary>
    public bool IsUpToDate => prepared.Count > 0 && prepared.Select(tile => tile.pos).ToHashSet().SetEquals(board.getCurrentMJTile().Select(tile => tile.pos));

    /// <summary>Shows the new faces.</summary>
    public void Apply()
    {
        if (arrangement is null)
            board.layOutFlat(prepared);
        else
            board.arrange(arrangement);
        (prepared, arrangement) = ([], null);
    }

    /// <summary>The tiles get their old faces back, shuffled among them.</summary>
    /// <param name="minDelay">Seconds until that is seen.</param>
    /// <param name="isChanged">Tells which ids were given.</param>
    /// <param name="cb">Called when the board can be played again.</param>
    public void Recover(float minDelay, Predicate<int> isChanged, Action cb)
    {
        var faces = TakeRecord();
        board.findOrder(Restore, board.getDTShuffleParam(), Time.Now + minDelay, (result, tiles) =>
        {
            if (result is not null)
            {
                board.arrange(result);
                cb();
                return;
            }
            board.layout.ResetTiles(tiles, updateFree: false, isGenerate: false);
            board.updateMJTile(board.layout.Tiles.Values, updatePos: false);
            board.handleShuffle(false, cb);
        });

        List<Tile> Restore(List<Tile> tiles)
        {
            var next = 0;
            return tiles.ConvertAll(tile => isChanged(tile.value) ? tile with { value = next < faces.Count ? faces[next++] : OpenFace } : tile);
        }
    }

    /// <summary>Pairs stay together, also those of two different flowers or seasons. A tile that has lost its partner is dealt anew.</summary>
    private List<int> TakeRecord()
    {
        var matching = record.GroupBy(face => record.Find(other => MahjongLayout.IsAlike(face, other)));
        List<int> pairs = [.. matching.SelectMany(faces => faces.Take(faces.Count() / 2 * 2))];
        CollectHelper.ShuffleGroup(pairs, 2);
        record.Clear();
        return pairs;
    }
}

public partial class GameScene2D
{
    /// <summary>Puts the tiles into a new order, which the board takes over.</summary>
    public void arrange(MahjongLayout.ShuffleResult result)
    {
        layout.ApplyShuffleResult(result);
        updateMJTile(result.Result.Values, updatePos: true);
        Settle();
    }

    /// <summary>Without an order that could be cleared, the tiles lie side by side and all are free.</summary>
    public void layOutFlat(List<Tile> tiles)
    {
        const float time = 0.5f;
        expandTils(tiles);
        updateMJTile(tiles, updatePos: false);
        Settle(isFlat: true);
        foreach (var mj in mjList)
            Play(mj.Node.MoveTo(MahjongUnit2D.getPos(mj.Pos), time));
        var climbs = new Sequence().AppendInterval(time);
        updateSpriteDepFrees(climbs);
        Play(climbs);
        updateTargetNum();
        setMJToCenter(false, time, null, isForce: true);
    }

    /// <summary>After dessert time the board is as hard as it was dealt; for payers a little easier.</summary>
    public MahjongLayout.ShuffleParam getDTShuffleParam()
    {
        var successRate = genSuccessRate;
        if (successRate < 1 && game.player.getProp(Player.PROP_KEY.K_PURCHASE_TYPE, "") != "" && game.player.GetPurchaseTypeConfig() is { } type
            && game.inGameConfig.GetPurchaseShuffleRate(type.PurchaseType, getDifficult()) is { Length: > 0 } rates)
            successRate = rates[Math.Min(manualShuffleTimes, rates.Length - 1)];
        return new() { IsIgnoreFillAll = Util.DefaultRandom.NextSingle() > successRate, MinStep = SHUFFLE_STEP };
    }
}

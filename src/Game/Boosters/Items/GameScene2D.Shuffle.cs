using System.Numerics;
using ShuffleParam = LanternTiles.MahjongLayout.ShuffleParam;
using ShuffleResult = LanternTiles.MahjongLayout.ShuffleResult;

namespace LanternTiles;

// The tiles that are left change their places. A worker looks for an order that can be played, on a copy of the board;
// meanwhile the tiles are on their way.
public partial class GameScene2D
{
    /// <summary>Steps that an order must allow at least which doesn't clear the board.</summary>
    private const int SHUFFLE_STEP = 8;

    private const float FadeTime = 0.25f; // of the whirlwind

    /// <summary>The tiles circle about the middle; otherwise they leave upwards and fall in again.</summary>
    public bool isNewShuffle;
    public PuppetData shuffleAnimPb = null!;

    /// <summary>The tiles are on their way.</summary>
    public bool isInShuffle;

    /// <summary>Shuffles that the player has used in this level.</summary>
    public int manualShuffleTimes;

    /// <summary>Shuffles the board.</summary>
    /// <param name="isManually">The player wants it.</param>
    /// <param name="finishCB">Called when the board can be played again.</param>
    public void handleShuffle(bool isManually, Action? finishCB)
    {
        isInShuffle = true;
        state.Resume();
        StopClocks("shuffle");
        lockTouch("shuffle");
        hideHelpFrame();
        unSelectMahjong(false);
        game.audioManager.PlayEffect("shuffle");
        var effect = new Node("shuffle", mjScaleRoot) { Alpha = 0 }.Add(new Particles { Data = shuffleAnimPb });
        Play(effect.Node.FadeTo(1, FadeTime));

        var param = chooseShuffleParam(isManually);
        var middle = mjLayer.ToLocal(mjScaleRoot.ToWorld(centerVec2));
        var readyAt = Time.Now + (isNewShuffle ? shuffleAnimation.whirlUp(middle) : shuffleAnimation.liftOff());
        findOrder(tiles => tiles, param, readyAt, (result, tiles) =>
        {
            Play(effect.Node.FadeTo(0, FadeTime)).OnCompleted(effect.Node.Destroy);
            applyShuffle(result, tiles);
            releaseShuffled(isNewShuffle ? shuffleAnimation.flyBack() : shuffleAnimation.fallIn(), finishCB);
        });
    }

    /// <summary>Searches an order for the tiles of the board, and once more when a charm or a rule has changed them meanwhile.</summary>
    /// <param name="change">Gives them other faces first.</param>
    /// <param name="readyAt">The order is wanted then.</param>
    /// <param name="found">Gets the order, if there is any, and the tiles for which it was searched.</param>
    public void findOrder(Func<List<Tile>, List<Tile>> change, ShuffleParam param, double readyAt, Action<ShuffleResult?, List<Tile>> found)
    {
        var (there, board) = (getCurrentMJTile(), layout.Copy());
        var tiles = change(there);
        Worker.Run(() => searchOrder(board, tiles, param), result => After((float)Math.Max(readyAt - Time.Now, 0), () =>
        {
            if (there.SequenceEqual(getCurrentMJTile()))
                found(result, tiles);
            else
                findOrder(change, param, readyAt, found);
        }), this);
    }

    /// <summary>
    /// Searches again when the few tiles of a small board would lie as they did before: a shuffle has to change something.
    /// </summary>
    private static ShuffleResult? searchOrder(MahjongLayout board, List<Tile> tiles, ShuffleParam param)
    {
        const int searches = 20;
        var order = tiles;
        for (var search = 1; ; search++)
        {
            var result = board.refreshLayout(order, false, param);
            if (result is null || search == searches || tiles.Exists(tile => !MahjongLayout.IsAlike(result.Result[tile.pos].value, tile.value)))
                return result;
            order = [.. tiles];
            CollectHelper.Shuffle(order); // the search depends on the order of the list
        }
    }

    /// <summary>For players who rather buy, the first shuffles of a level are the better ones.</summary>
    private ShuffleParam chooseShuffleParam(bool isManually)
    {
        var param = new ShuffleParam();
        if (!isManually || game.player.getProp(Player.PROP_KEY.K_PURCHASE_TYPE, "") == "" || game.player.GetPurchaseTypeConfig() is not { } type)
            return param;
        if (game.inGameConfig.GetPurchaseShuffleRate(type.PurchaseType, getDifficult()) is not { Length: > 0 } rates)
            return param;
        param.MinStep = SHUFFLE_STEP;
        param.IsIgnoreFillAll = rates[Math.Min(manualShuffleTimes, rates.Length - 1)] < Util.DefaultRandom.NextSingle();
        return param;
    }

    private void applyShuffle(ShuffleResult? result, List<Tile> tiles)
    {
        if (result is not null)
        {
            layout.ApplyShuffleResult(result);
            tiles = [.. result.Result.Values];
        }
        else
        {
            expandTils(tiles);
        }
        if (isNewShuffle)
            updateFixedMJTile(tiles, updatePos: false);
        else
            updateMJTile(tiles, updatePos: true, new Vector2(0, mjStageOffsetY));
        Settle(isFlat: result is null);
        setMJToCenter(isImmediately: !isNewShuffle, shuffleAnimation.shuffleFinishTime, null, isForce: true);
    }

    /// <summary>The board is decided at once; it can be played when the tiles lie still.</summary>
    private void releaseShuffled(float flightTime, Action? finishCB)
    {
        game.audioManager.PlayEffect("shuffle");
        var release = new Sequence().AppendInterval(flightTime).AppendCallback(() =>
        {
            unlockTouch("shuffle");
            RunClocks("shuffle");
            isInShuffle = false;
            finishCB?.Invoke();
        });
        updateSpriteDepFrees(release);
        updateTargetNum();
        if (checkGameOver(false) is { } endCb)
            release.AppendCallback(endCb);
        Play(release);
    }
}

namespace LanternTiles;

// How tiles leave the board, and what a turn is.
public partial class GameScene2D
{
    // TODO: all of this

    /// <summary>Removes a pair. True when that ends the level.</summary>
    /// <param name="skipRevive">The removal can't lose the level.</param>
    public bool handleDispelExt(
        MahjongUnit2D tile1, MahjongUnit2D tile2, float animDelay, bool skipRevive, DisposeAnimType animType, Action? finishCb) =>
        handleDispelExtNew([tile1, tile2], animDelay, skipRevive, animType, false, false, finishCb);

    /// <summary>Removes a single tile. True when that ends the level.</summary>
    public bool handleDispelOneExt(MahjongUnit2D tile, float animDelay, bool skipRevive, DisposeAnimType animType, Action? finishCb) =>
        handleDispelExtNew([tile], animDelay, skipRevive, animType, false, false, finishCb);

    public bool handleDispelExtNew(
        List<MahjongUnit2D> initMjs, float animDelay, bool skipRevive, DisposeAnimType animType,
        bool isForceSkipTurn, bool useSelfAnim, Action? finishCb)
    {
        finishCb?.Invoke();
        return false;
    }

    /// <summary>Looks what the board releases by itself.</summary>
    public bool handleDispelCheck(bool useBubble, Action? cb) => false;

    /// <summary>Removes given tiles by n blows, as the hammer does.</summary>
    public void HandleMultiDisposel(List<MahjongUnit2D> mjs, int n, bool skipStep, DisposeAnimType animType, Action? finishCb) { }

    /// <summary>One turn: armour opens and closes.</summary>
    public void IncreaseStep() { }

    /// <summary>What the mechanics do at the end of a turn.</summary>
    public void DoDelayTurn(Sequence? sequence, bool isItem) { }
}

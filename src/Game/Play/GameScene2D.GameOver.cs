namespace LanternTiles;

// Whether the level has ended.
public partial class GameScene2D
{
    /// <summary>The goals are met.</summary>
    public bool checkPass() => getTargetNum().TrueForAll(left => left <= 0);

    /// <summary>Decides whether the level ends now. Gives what shows it, to be called when the board has come to rest.</summary>
    /// <param name="forbidBreak">The pet gives no advice now.</param>
    /// <param name="isLossIgnored">More tiles will go or come: only a win counts yet.</param>
    public Action? checkGameOver(bool forbidBreak, bool isLossIgnored = false) =>
        isGameOver || !isGameStarted ? null : decide(findEnd(), forbidBreak, isLossIgnored);

    /// <summary>What would show the end of the level as the board stands; null while it goes on.</summary>
    private Action? findEnd()
    {
        if (checkPass())
            return pass;
        if (checkNoWay())
            return noway;
        return checkRevive() ? revive : null;
    }

    /// <summary>A charm is about to strike, or dessert time to begin. Both bring new matches, and look for the end themselves.</summary>
    private bool isRescueDue => charms.IsDue || dessertTime.IsDue;

    private Action? decide(Action? end, bool forbidBreak, bool isLossIgnored)
    {
        if (end is not null && (isWinCb(end) || !isLossIgnored && !isRescueDue))
        {
            setGameOver(isWinCb(end));
            return end;
        }
        if (end is null && !forbidBreak)
            petLessons.TryTeach();
        return null;
    }

    public bool isWinCb(Action? cb) => cb == pass;
    public bool isNowayCb(Action? cb) => cb == noway;

    /// <summary>The board is lost as it stands.</summary>
    public bool hasNoMove => checkNoWay() || checkRevive();

    /// <summary>No tile can be taken.</summary>
    public bool checkNoWay() => mjCommonList.TrueForAll(mj => mj.isFixed()) && !hasUnfixItemMJ();

    /// <summary>Tiles are free, but no two match.</summary>
    public bool checkRevive() => help().Count == 0;

    public bool hasUnfixItemMJ() => mjItemList.Exists(mj => !mj.isFixed());

    /// <summary>Without these tiles no match would be left.</summary>
    public bool isNextNomatch(params ReadOnlySpan<Int3> positions)
    {
        var board = new OrderedDictionary<Int3, Tile>(layout.Tiles);
        foreach (var pos in positions)
            board.Remove(pos);

        if (mjItemList.Exists(IsFreeThere) || positions.Length >= mjCommonList.Count)
            return false;
        var free = mjCommonList.FindAll(IsFreeThere);
        return !free.Exists(mj => free.Exists(other => other != mj && MahjongUnit2D.isCouple(mj, other)));

        bool IsFreeThere(MahjongUnit2D mj) => board.ContainsKey(mj.Pos) && layout.IsTileFree(mj.tile, board);
    }
}

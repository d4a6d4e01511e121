namespace LanternTiles;

// Whether the level has ended.
public partial class GameScene2D
{
    // TODO: all of this

    /// <summary>The goals are met.</summary>
    public bool checkPass() => getTargetNum().TrueForAll(num => num <= 0);

    /// <summary>Decides whether the level ends now. Gives what shows it, to be called when the board has come to rest.</summary>
    /// <param name="forbidBreak">Shows no hint for the pet.</param>
    public Action? checkGameOver(bool forbidBreak) => null;

    public bool isWinCb(Action? cb) => cb == pass;
    public bool isNowayCb(Action? cb) => cb == noway;
    public bool checkNoWay() => false;
    public bool checkRevive() => false;
    public bool hasUnfixItemMJ() => mjItemList.Exists(mj => !mj.isFixed());

    /// <summary>Without these tiles no match would be left.</summary>
    public bool isNextNomatch(params ReadOnlySpan<Int3> positions) => false;
}

/*
 * Checks a running game and yields each fault as a line of text. FindFaults passes on the host's
 * new errors, then, on the map or in a game, compares purse and board with what they should hold.
 * It ends in LookForWay, which compares the state with that of the pass before and sets IsStuck.
 * As FindFaults is an iterator, IsStuck is renewed only when the caller reads to the end.
 */
namespace LanternTiles.Tests;

/// <summary>What must hold at every moment of every game.</summary>
internal sealed class Rules(HeadlessHost host, Purse purse)
{
    /// <summary>Seconds, and steps of the player, after which something must have happened.</summary>
    private const double LongestRest = 60;
    private const int MostSteps = 2500;

    private string lastState = "";
    private int errors, sameSteps;
    private double restsSince;

    public static GameScene2D? Board =>
        Game.instance?.mahjong is { } mahjong && mahjong.Exists() && mahjong.scene2D is { } board && board.Exists() ? board : null;

    /// <summary>The player can't go on, whatever he does.</summary>
    public bool IsStuck { get; private set; }

    public IEnumerable<string> FindFaults()
    {
        foreach (var error in host.Errors.Skip(errors))
        {
            // Counted before it is handed out, so a caller that stops reading here isn't told the
            // same error again.
            errors++;
            yield return error;
        }
        if (Game.instance is not { } game || Scenes.Current is not ("Map" or "Game"))
        {
            LookForWay("");
            yield break;
        }
        foreach (var difference in purse.Compare(game.player))
            yield return difference;
        if (Board is { isGameStarted: true, isGameOver: false } board && !board.isTouchLock() && FindOddTile(board) is { } odd)
            yield return odd;
        LookForWay($"{game.player.getMaxLevel()} {Board?.mjList.Count} {Board?.isGameOver}");
    }

    private static string? FindOddTile(GameScene2D board)
    {
        // Flowers count as one kind and seasons as another: two different flowers make an even 2,
        // but three tiles of one plain id leave 3 % 2 = 1.
        var lonely = board.mjCommonList.Select(mj => mj.id).Where(GameConfig.isCommonMJ)
            .CountBy(id => GameConfig.isFlower(id) ? "a flower" : GameConfig.isSeason(id) ? "a season" : id.ToString())
            .Where(kind => kind.Value % 2 != 0).Select(kind => kind.Key).ToList();
        if (lonely.Count > 0)
            return "Without a partner: " + string.Join(' ', lonely);
        return board.mjList.Exists(mj => !board.layout.Tiles.TryGetValue(mj.Pos, out var tile) || tile.value != mj.id)
            ? "The board shows other tiles than the rules know"
            : null;
    }

    /// <summary>Something can be pressed, and what the player does changes something sooner or later.</summary>
    private void LookForWay(string state)
    {
        state = $"{Scenes.Current} {state}";
        // A new state gives 0, so the 2501st repeat in a row means stuck, even while something can
        // be pressed.
        sameSteps = state == lastState ? sameSteps + 1 : 0;
        // The clock runs on only while the state stays the same and nothing can be pressed.
        if (state != lastState || HasWay())
            restsSince = Time.UnscaledNow;
        lastState = state;
        IsStuck = sameSteps > MostSteps || Time.UnscaledNow - restsSince > LongestRest;
    }

    private static bool HasWay() => Scenes.Root.GetBelow<GuideMaskView>(alsoHidden: false) is not null || FindPressable().Any();

    public static IEnumerable<Control> FindPressable() =>
        new[] { Scenes.Survivors, Scenes.Root }.SelectMany(root => root.AllBelow<Control>(alsoHidden: false)).Where(CanBePressed);

    /// <summary>All but the door to the testers' console, which players don't know.</summary>
    private static bool CanBePressed(Control control) => control.Reacts && control.Node.Name != "btnSecretDoor"
        && control.Node.WorldPosition is { X: > 0 and < 720, Y: > 0 and < 1280 } place && Renderer.HitTest(place)?.IsBelow(control.Node) == true;
}

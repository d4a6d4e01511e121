namespace LanternTiles.Tests;

/// <summary>Keeps its own books of hearts, coins and boosters, over many starts of the program, from what the game tells of each change.</summary>
internal sealed class Purse
{
    private readonly Dictionary<string, int> counts = [];
    private bool isClosed;

    public void Listen()
    {
        isClosed = false;
        EventManager.GetInstance().AddEventListener<EVTPropChange>(EventConfig.GAME.PROP_CHANGE, this, change =>
        {
            if (!isClosed && counts.ContainsKey(change!.key))
                counts[change.key] += change.changeValue;
        });
    }

    /// <summary>Ignores further changes: they never reach the disk.</summary>
    public void Close() => isClosed = true;

    /// <summary>Where the game has another number than the books, which then take it over.</summary>
    public IEnumerable<string> Compare(Player player)
    {
        foreach (var key in Player.IAPCareProps)
        {
            var (name, real) = (key.ToString(), player.getItemNum(key));
            if (counts.TryGetValue(name, out var due) && due != real)
                yield return $"{name} doesn't add up: {real} in place of {due}";
            counts[name] = real;
        }
    }
}

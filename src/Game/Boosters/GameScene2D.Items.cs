using static LanternTiles.Player;

namespace LanternTiles;

// Boosters, used by a button, by taking a tile or by the offer to go on.
public partial class GameScene2D
{
    /// <summary>What each item tile does.</summary>
    public static readonly Dictionary<int, PROP_KEY> mj2prop = new()
    {
        [71] = PROP_KEY.K_TABLET_HAMMER, [72] = PROP_KEY.K_TABLET_DASH, [73] = PROP_KEY.K_TABLET_TIPS,
        [74] = PROP_KEY.K_TABLET_WAND, [75] = PROP_KEY.K_TABLET_TIMER,
    };

    // TODO: all of this

    public void handleUserItem(PROP_KEY item, Int3 tilePos) { }

    /// <summary>Adds seconds to the level's clock.</summary>
    /// <param name="ignoreEffect">Without the seconds that fly to it.</param>
    public void handleTimer(int secs, bool ignoreEffect) { }

    public void handleHotCombo(Int3 pos) { }

    /// <summary>What an item costs now; it gets dearer with each one bought in this level.</summary>
    public int getItemExchangeCoin(PROP_KEY key, bool isDiscount) => 0;

    /// <summary>One more of this item was bought with coins.</summary>
    public void increaseGoldItemTimes(PROP_KEY key) { }
}

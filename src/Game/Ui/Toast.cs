/*
 * Holds the text of a short message and plays its way out. A message comes either as a ToastType,
 * which is looked up in tips and translated, or as finished text; both end in setText(string),
 * which also makes the text node visible.
 */
namespace LanternTiles;

/// <summary>A short message that comes from below the screen.</summary>
public class Toast : Behaviour
{
    public enum ToastType
    {
        /// <summary>
        /// The order is that of tips, since the value serves as its index: TimeUp is 2 and finds
        /// toast_timeUp. A new type needs its entry at the same place there.
        /// </summary>
        NoMoney, NoMatch, TimeUp, NoProductAvailable, UnableConnectNetwork, CollectTilesetInTheAdventure, ComingSoon,
        UnlockTheAdventuretoCollectit, PleaseComeBackTomorrow, SubScribeVIPToUnlock, YourHeartsAreFull, NO_AD,
        YouHaveCompleteLevel,
    }

    /// <summary>The text of each type, with its key.</summary>
    private static readonly (string Key, string Tip)[] tips =
    [
        ("toast_noMoney", "Not Enough Money!"),
        ("toast_noMatch", "No more matches!"),
        ("toast_timeUp", "Time's Up!"),
        ("toast_noProduct", "No products available at present."),
        ("toast_noNetwork", "Unable to connect to the network."),
        ("toast_adventureTile", "Collect this tileset in the adventure."),
        ("toast_comingSoon", "Coming soon..."),
        ("toast_unlockAdventureTile", "Unlock the adventure to collect it."),
        ("toast_comeBackTomorrow", "Please come back tomorrow."),
        ("toast_unlockVipTile", "Subscribe VIP service to unlock it."),
        ("toast_heartFull", "Your hearts are full!"),
        ("toast_noAD", "No ads available,please try again later."),
        ("toast_completeLevel", "you have completed this level!"),
    ];

    public Text goText = null!;

    public void setText(ToastType t)
    {
        // A number outside the enum would miss the table, so it is dropped and the text shown
        // before stays.
        if (!Enum.IsDefined(t))
            return;
        var (key, tip) = tips[(int)t];
        setText(LanguageMgr.getInstance().GetText(key, tip));
    }

    public void setText(string txt)
    {
        goText.Value = txt;
        setTextEnable(true);
    }

    /// <summary>
    /// Switches the node of the text only, not the toast itself.
    /// </summary>
    public void setTextEnable(bool enable) => goText.Node.IsActive = enable;

    /// <summary>Goes back below the screen.</summary>
    public void leave() => Get<StateAnimation>()?.Play("toast_end");
}

using static LanternTiles.Player.SPECIAL_PROP_KEY;

namespace LanternTiles;

// Whether the player is here, and what he does. Else he may be playing on another computer.
public partial class Player
{
    /// <summary>Without an input for so long he counts as gone.</summary>
    private static readonly TimeSpan longestPause = TimeSpan.FromMinutes(1);

    private DateTime lastSeen, lastInput;
    private bool isAway;

    /// <summary>K_LAST_LOGIN_TIME of the start or return since which he did something last.</summary>
    private string lastPlayed = "";

    private bool changesByItself;

    /// <summary>What changes meanwhile is not the player's doing: at a start or a return, by a new day, or as time goes by.</summary>
    internal void ByItself(Action change)
    {
        var before = changesByItself;
        changesByItself = true;
        try
        {
            change();
        }
        finally
        {
            changesByItself = before;
        }
    }

    private void noteDeed()
    {
        Store.Delete(nameof(K_CLOUD_HAS_ALL));
        lastPlayed = getProp(PROP_KEY.K_LAST_LOGIN_TIME, "");
    }

    /// <summary>Not the start or return of now, at which he has done nothing yet, unless there is no other.</summary>
    public string getLastPlayed() => lastPlayed != "" ? lastPlayed : getProp(PROP_KEY.K_LAST_LOGIN_TIME, "");

    /// <summary>By the date: the machine may have slept.</summary>
    private void lookForPlayer()
    {
        if (Input.LastInput != lastInput)
            lastInput = lastSeen = Input.LastInput;
        var isGone = (Time.UtcNow - lastSeen).Duration() > longestPause;
        if (isAway && !isGone)
            comeBack();
        else if (isGone)
            isAway = true;
    }

    private void comeBack()
    {
        isAway = false;
        lastSeen = Time.UtcNow;
        ByItself(initLogin);
        if (cloudCopy is not CloudCopy.None)
            askForCopy();
    }

    /// <summary>The window goes, or the program ends. The player may go on at another computer.</summary>
    private void leave()
    {
        lookForPlayer();
        if (!isAway)
            sendLastChanges();
        isAway = true;
    }
}

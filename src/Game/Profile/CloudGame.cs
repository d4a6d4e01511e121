using static LanternTiles.EventConfig;
using static LanternTiles.Player;
using static LanternTiles.Player.PROP_KEY;
using static LanternTiles.Player.SPECIAL_PROP_KEY;

namespace LanternTiles;

/// <summary>
/// Keeps the copy in the cloud the same as this game. After a login each change goes up: coins and the like at once, the rest every
/// two seconds. Another computer may play on with that copy, and what goes up from here would replace what was won there: whenever
/// that can have happened, the copy is looked at first, and nothing goes up before. The states are those of <see cref="CloudCopy"/>,
/// <see cref="flushCloud"/> leads from one to the next, and <see cref="chooseGame"/> says which game stays and when the player is asked.
///
/// Three login times tell where the copy comes from. K_LAST_LOGIN_TIME is the mark of a game: it changes with each start and each
/// return of the player, and goes up with the first thing that he does then. K_CLOUD_LOGIN_TIME is the mark of the copy as this device
/// knows it, K_SENT_LOGIN_TIME the last one that went up, as an upload can arrive although its answer doesn't. A copy with any other
/// mark was played on elsewhere. Clocks differ, so marks are compared for equality only; just at the first login on a device, which
/// knows none yet, the later one can decide. They are times because the player sees them when he chooses between two games.
/// </summary>
public sealed partial class CloudGame(Game game)
{
    private const int AskAgainSecs = 30;

    /// <summary>Without an input for so long he counts as gone.</summary>
    private static readonly TimeSpan longestPause = TimeSpan.FromMinutes(1);

    /// <summary>What this device knows of the copy in the cloud.</summary>
    private enum CloudCopy
    {
        /// <summary>Nobody has logged in, or it can't be had.</summary>
        None,

        /// <summary>Another computer may have changed it: it is asked for.</summary>
        Unsure,

        /// <summary>It is another game. It waits for the end of a level, or the player is asked which one stays.</summary>
        Other,

        /// <summary>This whole game is on its way there.</summary>
        Replaced,

        /// <summary>It is this game, and changes are enough.</summary>
        Same,
    }

    private int lastAskTime;
    private DateTime lastSeen, lastInput;
    private bool isAway;

    private static CloudStorage Cloud => CloudStorage.Instance;
    private static EventManager Bus => EventManager.GetInstance();

    private Player player => game.player;

    private CloudCopy cloudCopy
    {
        get;
        set
        {
            field = value;
            Cloud.isDataSyn = value is CloudCopy.Same;
        }
    }

    /// <summary>To be called before the profile is read, which notes this start.</summary>
    public void init()
    {
        Bus.AddEventListener(GAME.GAME_FORGROUND, this, _ => comeBack());
        Bus.AddEventListener(GAME.GAME_BACKGROUND, this, _ => leave());
        Bus.AddEventListener(GAME.APPLICATION_QUIT, this, _ => leave());
        Bus.AddEventListener<EVT_HTTP_DATA>(LOGIN.THIRD_PLATFORM_LOGIN_RESP, this, mergeCloud);
        Bus.AddEventListener(HTTP.HTTP_THIRD_LOGIN_FAILED, this, _ => askAgainLater());
        Bus.AddEventListener<NetworkManager.HttpRespData>(HTTP.HTTP_LOGIN_SYN_USERINFO_FINISHED, this, afterWholeUpload);
        Bus.AddEventListener<NetworkManager.HttpRespData>(HTTP.HTTP_SET_USERINFO_FINISHED, this, afterChanges);
        loginTimeBefore = lastPlayed = player.getProp(K_LAST_LOGIN_TIME, "");
        lastSeen = Time.UtcNow;
    }

    public void everySecond()
    {
        Guard.Call(noteAbsenceOrReturn, this);
        Guard.Call(lookAtWaitingCopy, this);
        Guard.Call(flushCloud, this);
    }

    private void flushCloud()
    {
        if (isAway)
        {
            if (cloudCopy is CloudCopy.Same)
                cloudCopy = CloudCopy.Unsure; // he may go on elsewhere
        }
        else if (cloudCopy is CloudCopy.Unsure && IsOver(lastAskTime, AskAgainSecs))
        {
            askForCopy();
        }
        else if (IsOver(lastSynTime, httpSynTimeoutInSec))
        {
            lastSynTime = Now;
            sendChanges();
        }
    }

    // --- Asking

    private void askForCopy()
    {
        askAgainLater();
        waitingCopy = "";
        Cloud.fetchAgain();
    }

    private void askAgainLater()
    {
        cloudCopy = CloudCopy.Unsure;
        lastAskTime = Now;
    }

    // --- Whether the player is here, and what he does. Else he may be playing on another computer.

    /// <summary>The player has changed something, as opposed to what changes by itself.</summary>
    public void noteDeed()
    {
        Store.Delete(nameof(K_CLOUD_HAS_ALL));
        lastPlayed = player.getProp(K_LAST_LOGIN_TIME, "");
    }

    /// <summary>After a long pause he is away, and his next input brings him back. By the date: the machine may have slept.</summary>
    private void noteAbsenceOrReturn()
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
        player.ByItself(player.initLogin);
        if (cloudCopy is not CloudCopy.None)
            askForCopy();
    }

    /// <summary>The window goes, or the program ends. The player may go on at another computer.</summary>
    private void leave()
    {
        noteAbsenceOrReturn();
        if (!isAway)
            sendLastChanges();
        isAway = true;
    }
}

using System.Text.Json.Nodes;
using static LanternTiles.EventConfig;
using static LanternTiles.Player;
using static LanternTiles.Player.PROP_KEY;
using static LanternTiles.Player.SPECIAL_PROP_KEY;

namespace LanternTiles;

// This device and the cloud may have different games: one of them replaces the other one whole.
public sealed partial class CloudGame
{
    /// <summary>
    /// K_LAST_LOGIN_TIME of this device's game as it was before this start: each start and each return to the window changes that key.
    /// </summary>
    private string loginTimeBefore = "";

    /// <summary>K_LAST_LOGIN_TIME of the start or return since which he did something last.</summary>
    private string lastPlayed = "";

    /// <summary>A copy that is to be taken when the level has ended; empty when there is none.</summary>
    private string waitingCopy = "";

    /// <summary>The copy that the player is asked about; empty when he isn't.</summary>
    private string copyInQuestion = "";

    /// <summary>The answer to the login has come; all others bring the copy again.</summary>
    private bool hasConnected;

    /// <summary>The player has chosen to play, and the answer to his login leads on.</summary>
    private static bool opensMap => !Cloud.isQuiet && Scenes.Current is ("init" or "Start");

    private bool isInLevel => game.isInGameScene() || game.preGame.isGoing;

    /// <summary>Not the start or return of now, at which he has done nothing yet, unless there is no other.</summary>
    public string getLastPlayed() => lastPlayed != "" ? lastPlayed : player.getProp(K_LAST_LOGIN_TIME, "");

    /// <summary>This device's game stays, and replaces the copy in the cloud.</summary>
    public void localUploadCloud()
    {
        if (copyInQuestion != "")
            noteCopy(copyInQuestion); // the player has decided against this one, and isn't asked about it again
        copyInQuestion = "";
        changesAreEnough = false;
        if (cloudCopy is not CloudCopy.Unsure) // else he may have played on elsewhere, and is asked about that
            uploadWhole();
    }

    /// <summary>Takes over the copy of the cloud.</summary>
    /// <param name="cloudData">The reply to the login.</param>
    public void cloudOverwriteLocal(string cloudData) => player.ByItself(() =>
    {
        var copy = ReadCopy(cloudData);
        foreach (var key in Enum.GetValues<PROP_KEY>())
        {
            if (copy[key.ToString()]?.ToString() is { Length: > 0 } text)
                player.TryStore(key, text);
            else
                Store.Delete(key.ToString()); // uploads send an empty text for what a game never had
        }
        noteCopy(cloudData);
        Store.Set(nameof(K_CLOUD_HAS_ALL), "1");
        copyInQuestion = "";
        changesAreEnough = true;
        dicPropCache.Clear(); // they belong to the game that was replaced
        lastPlayed = player.getProp(K_LAST_LOGIN_TIME, "");
        player.ReloadData();
        if (Store.IsLeftAlone)
            cloudCopy = CloudCopy.None; // a copy that can't be read must not be overwritten in the cloud
        else if (cloudCopy is not CloudCopy.Unsure) // else he may have played on elsewhere since, and a newer copy is awaited
            cloudCopy = CloudCopy.Same;
    });

    /// <summary>Whether the copy has the stored texts of all these keys.</summary>
    public bool isKeyFieldsSameValue(string[] arrFields, string cloudData)
    {
        var copy = ReadCopy(cloudData);
        return arrFields.All(name => copy[name] is JsonValue value && value.TryGetValue<string>(out var text) && text == Store.Get(name));
    }

    /// <summary>The copy has come, after a login or because another computer may have changed it.</summary>
    private void mergeCloud(EVT_HTTP_DATA? reply)
    {
        var copy = ReadCopy(reply!.jsonText);
        var isNew = copy["isNew"]!.GetValue<bool>();
        if (copy[nameof(K_HAS_FACEBOOK_REWARD)] is { } hasReward)
        {
            Store.Set(nameof(K_HAS_FACEBOOK_REWARD), hasReward.ToString()); // it is paid once for each account, not for each game
            player.initFacebookReward();
        }
        Util.Log($"^^^^^^^^^^^^^^^^^^^^^^^^^^^^^ isNew = {isNew}");
        if (!hasConnected)
            Bus.DispachEvent(LOGIN.FACEBOOK_CONNECT, new EVTFacebookConnect { isNew = isNew });
        hasConnected = true;
        if (isNew)
        {
            Store.Delete(nameof(K_CLOUD_HAS_ALL));
            changesAreEnough = false;
            keepGame(reply.jsonText);
        }
        else
        {
            chooseGame(reply.jsonText);
        }
    }

    /// <summary>
    /// Each time the player goes on with his game somewhere its K_LAST_LOGIN_TIME changes. A copy that has another one than this
    /// device knows comes from another computer. The player is asked when he has also done something here that the cloud doesn't have.
    /// </summary>
    private void chooseGame(string cloudData)
    {
        cloudCopy = CloudCopy.Other; // until it is decided; Unsure would mean that an answer is awaited
        if (!Store.Has(nameof(K_CLOUD_LOGIN_TIME)))
        {
            chooseFirstGame(cloudData);
            return;
        }
        var loginTime = loginTimeOf(cloudData);
        if (loginTime == Store.Get(nameof(K_CLOUD_LOGIN_TIME)) || loginTime == Store.Get(nameof(K_SENT_LOGIN_TIME)))
        {
            keepGame(cloudData);
        }
        else if (Store.Has(nameof(K_CLOUD_HAS_ALL)))
        {
            takeCopy(cloudData);
        }
        else
        {
            askPlayer(cloudData);
        }
    }

    /// <summary>
    /// The first login on this device. Where the key fields agree, the player would see no difference between the two games, and
    /// the later one stays.
    /// </summary>
    private void chooseFirstGame(string cloudData)
    {
        var fields = ScriptHost.Find("GameConfig.CloudKeyFields").TryRead<string>(out var names) ? names.Split('|', StringSplitOptions.RemoveEmptyEntries) : [];
        if (!isKeyFieldsSameValue(fields, cloudData))
            askPlayer(cloudData);
        else if (string.CompareOrdinal(loginTimeOf(cloudData), loginTimeBefore) <= 0)
            keepGame(cloudData);
        else
            takeCopy(cloudData);
    }

    private void askPlayer(string cloudData)
    {
        if (copyInQuestion == cloudData)
            return;
        copyInQuestion = cloudData;
        Bus.DispachEvent(LOGIN.SAVE_USER_TO_CHOOSE, cloudData);
        Bus.DispachLuaEvent(LOGIN.SAVE_USER_TO_CHOOSE, cloudData);
    }

    private void keepGame(string cloudData)
    {
        noteCopy(cloudData);
        if (changesAreEnough)
            cloudCopy = CloudCopy.Same;
        else
            uploadWhole();
        if (opensMap)
            showMap();
    }

    private void takeCopy(string cloudData)
    {
        if (isInLevel)
        {
            waitingCopy = cloudData;
            return;
        }
        cloudOverwriteLocal(cloudData);
        if (opensMap || Scenes.Current != "Start")
            showMap(); // what is shown belongs to the other game
    }

    /// <summary>The level has ended. What the player did there, the cloud doesn't have.</summary>
    private void lookAtWaitingCopy()
    {
        if (waitingCopy == "" || isInLevel)
            return;
        (var copy, waitingCopy) = (waitingCopy, "");
        chooseGame(copy);
    }

    private void showMap()
    {
        Util.closeLoadingIndicate();
        if (!isInLevel) // who has logged in on the map may play on by now
            StartModule.EnterMapScene();
    }

    private static void noteCopy(string cloudData) => Store.Set(nameof(K_CLOUD_LOGIN_TIME), loginTimeOf(cloudData));

    private static string loginTimeOf(string cloudData) => ReadCopy(cloudData)[nameof(K_LAST_LOGIN_TIME)]?.ToString() ?? "";

    private static JsonObject ReadCopy(string cloudData) => JsonNode.Parse(cloudData)!["userInfo"]!.AsObject();
}

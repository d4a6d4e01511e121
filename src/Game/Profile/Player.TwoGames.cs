using System.Text.Json.Nodes;
using static LanternTiles.EventConfig;
using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles;

// After a login this device and the cloud may have different games: one of them replaces the other one whole.
public partial class Player
{
    /// <summary>K_LAST_LOGIN_TIME of this device's game as it was before this start. Each start and each return to the window changes it.</summary>
    private string loginTimeBefore = "";

    /// <summary>The reply to a login that came within a level; empty when there is none.</summary>
    private string waitingCopy = "";

    private bool isInLevel => game.isInGameScene() || game.preGame.isGoing;

    /// <summary>Takes over the copy of the cloud.</summary>
    /// <param name="cloudData">The reply to the login.</param>
    public void cloudOverwriteLocal(string cloudData)
    {
        var copy = ReadCopy(cloudData);
        foreach (var key in Enum.GetValues<PROP_KEY>())
        {
            if (copy[key.ToString()]?.ToString() is { Length: > 0 } text)
                TryStore(key, text);
            else
                Store.Delete(key.ToString()); // uploads send an empty text for what a game never had
        }
        Store.Set(nameof(SPECIAL_PROP_KEY.K_CLOUD_LOGIN_TIME), getProp(K_LAST_LOGIN_TIME, ""));
        dicPropCache.Clear(); // they belong to the game that was replaced
        ReloadData();
        Cloud.isDataSyn = !Store.IsLeftAlone; // a copy that can't be read must not be overwritten in the cloud
    }

    /// <summary>Whether the copy has the stored texts of all these keys.</summary>
    public bool isKeyFieldsSameValue(string[] arrFields, string cloudData)
    {
        var copy = ReadCopy(cloudData);
        return arrFields.All(name => copy[name] is JsonValue value && value.TryGetValue<string>(out var text) && text == Store.Get(name));
    }

    /// <summary>A login has brought the copy.</summary>
    private void mergeCloud(EVT_HTTP_DATA? reply)
    {
        var copy = ReadCopy(reply!.jsonText);
        var isNew = copy["isNew"]!.GetValue<bool>();
        if (copy[nameof(K_HAS_FACEBOOK_REWARD)] is { } hasReward)
        {
            Store.Set(nameof(K_HAS_FACEBOOK_REWARD), hasReward.ToString()); // it is paid once for each account, not for each game
            hasFacebookReward = ReadFlag(K_HAS_FACEBOOK_REWARD);
        }
        Util.Log($"^^^^^^^^^^^^^^^^^^^^^^^^^^^^^ isNew = {isNew}");
        Bus.DispachEvent(LOGIN.FACEBOOK_CONNECT, new EVTFacebookConnect { isNew = isNew });
        if (isNew)
            keepGame();
        else
            chooseGame(reply.jsonText);
    }

    /// <summary>
    /// Where the key fields agree, the player would see no difference between the two games, but pets, pieces and boosters may differ.
    /// Then the one stays that was played since both were the same. He is asked when that is true of both, or when key fields differ.
    /// </summary>
    private void chooseGame(string cloudData)
    {
        var fields = ScriptHost.Find("GameConfig.CloudKeyFields").TryRead<string>(out var names) ? names.Split('|', StringSplitOptions.RemoveEmptyEntries) : [];
        var isAlike = isKeyFieldsSameValue(fields, cloudData);
        var loginTimeThere = ReadCopy(cloudData)[nameof(K_LAST_LOGIN_TIME)]?.ToString() ?? "";
        var earlier = new[] { loginTimeThere, loginTimeBefore }.Min(StringComparer.Ordinal)!;
        var commonLoginTime = Store.Get(nameof(SPECIAL_PROP_KEY.K_CLOUD_LOGIN_TIME), earlier); // at the first login here the later game stays
        if (isAlike && (loginTimeThere == commonLoginTime || loginTimeThere == loginTimeBefore))
        {
            keepGame();
        }
        else if (isAlike && loginTimeBefore == commonLoginTime)
        {
            takeCopy(cloudData);
        }
        else
        {
            Bus.DispachEvent(LOGIN.SAVE_USER_TO_CHOOSE, cloudData);
            Bus.DispachLuaEvent(LOGIN.SAVE_USER_TO_CHOOSE, cloudData);
        }
    }

    private void keepGame()
    {
        localUploadCloud();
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
        showMap();
    }

    /// <summary>The level has ended. It may have been won, and the games are no longer alike.</summary>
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

    private static JsonObject ReadCopy(string cloudData) => JsonNode.Parse(cloudData)!["userInfo"]!.AsObject();
}

using static LanternTiles.Player;

namespace LanternTiles;

// Messages from the makers to all who want them, and what the back end calls a player who has no account.
public partial class FirebaseManager
{
    private enum TOPIC { Push_VersionUpdate, Push_ActivityStart, Push_ShopNew }

    /// <summary>Empty until the player is signed in.</summary>
    public string firebaseUserId { get; private set; } = "";

    public void subscribeTopic(string topic) => SetTopic(topic, true);

    public void unsubscribeTopic(string topic) => SetTopic(topic, false);

    private void SetTopic(string topic, bool isWanted)
    {
        var name = "/topics/" + topic;
        if (isAnalyticsEnable)
            Cloud.SetTopic(name, isWanted, () => Util.Log($"{(isWanted ? "subscribeTopic" : "unsubscribeTopic")} [{name}] success"));
    }

    private void initFirebaseMessaging()
    {
        Util.Log("initFirebaseMessaging");
        Cloud.Listen(
            () => Util.Log("Received a registration token"),
            sender => Util.Log("Received a new message from: " + sender));
        foreach (var topic in Enum.GetNames<TOPIC>())
            subscribeTopic(topic);
    }

    /// <summary>Signs the player in without an account, once for each installation.</summary>
    private void initFirebaseUserId()
    {
        if (Store.Get(nameof(SPECIAL_PROP_KEY.K_FIREBASE_UID)) is { Length: > 0 } known)
            SetUserId(known, "Firebase_saved_userId");
        else
            Cloud.SignIn(id =>
            {
                if (id is null)
                {
                    Util.Log("The anonymous sign-in has failed", LogLevel.Error);
                    return;
                }
                Util.Log($"User signed in successfully: {id}");
                Store.Set(nameof(SPECIAL_PROP_KEY.K_FIREBASE_UID), id);
                SetUserId(id, "Firebase_userId");
            });
    }

    private void SetUserId(string id, string mark)
    {
        firebaseUserId = id;
        AmplitudeManager.setUserProps(new() { ["FirebaseUserId"] = id });
        MJPeformance.Record(mark);
    }
}

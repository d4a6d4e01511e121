using static LanternTiles.EventConfig;

namespace LanternTiles;

// A slip in an update can close the way to the map, for all players at once. So after two starts without a map the game goes
// on with its packaged content, and never fetches that update again.
public static partial class VersionManager
{
    private const int MostStartsWithoutMap = 2;

    /// <summary>
    /// Seconds from the first script to the map, or from the answer to a login, and some more. A player who ends the program
    /// within them has changed his mind; later he has waited in vain, unless he was asked something, such as which of two
    /// saved games stays.
    /// </summary>
    private const float MapPatience = 3;

    /// <summary>With the digest of an update's list behind it: how many starts in a row have led to no map.</summary>
    private const string STARTS_WITHOUT_MAP = "STARTS_WITHOUT_MAP_";

    /// <summary>The downloaded version that is open, until the map has opened with it.</summary>
    private static VersionElementData? unproven;

    /// <summary>Whoever ends the program from then on has waited in vain.</summary>
    private static double patienceEnd;

    /// <summary>The scripts are about to start. This counts as a start without a map until there is one, as the update may even end the program.</summary>
    public static void beginProof()
    {
        if (unproven is not { Digest: var digest })
            return;
        var before = Store.GetInt(STARTS_WITHOUT_MAP + digest);
        patienceEnd = Time.UnscaledNow + MapPatience;
        Store.Set(STARTS_WITHOUT_MAP + digest, before + 1);
        Store.Flush();
        Loop.Quitting += () =>
        {
            if (unproven is not null && (Time.UnscaledNow < patienceEnd || UIDepth.IsDialogOpen))
                Store.Set(STARTS_WITHOUT_MAP + digest, before);
        };
    }

    /// <summary>The cloud is asked for the player's game before there is a map. How long that takes is no fault of the update.</summary>
    public static void awaitLogin() => patienceEnd = double.PositiveInfinity;

    /// <summary>
    /// Hears when the cloud has answered. To be called before the services are made, as what they do then can fail by the
    /// update, and nobody after them hears of the answer.
    /// </summary>
    public static void listenToLogin() => EventManager.GetInstance().AddEventListener(HTTP.HTTP_THIRD_LOGIN, typeof(VersionManager),
        _ => patienceEnd = Math.Min(patienceEnd, Time.UnscaledNow + MapPatience));

    /// <summary>The map has opened: the update is a good one.</summary>
    public static void endProof()
    {
        if (unproven is not null)
            Store.Delete(STARTS_WITHOUT_MAP + unproven.Digest);
        unproven = null;
    }

    private static bool HasFailed(VersionElementData update) => Store.GetInt(STARTS_WITHOUT_MAP + update.Digest) >= MostStartsWithoutMap;
}

using System.Text.Json.Nodes;
using static LanternTiles.EventConfig;

namespace LanternTiles;

// The game's clock, and what becomes of the program: put away, brought back, ended.
public partial class Game
{
    /// <summary>Seconds until the server is asked again after a sleep.</summary>
    private const float TimeRetry = 10;

    /// <summary>The date at which the program started, in milliseconds; by the server where that has answered.</summary>
    private static long? startTime;

    /// <summary>By how much the device's clock is ahead of the time since the start, in milliseconds.</summary>
    private long deviceStart;
    private float lastbackgroundAt;
    private Tween? asking;

    public static bool isInBackground { get; private set; }

    /// <summary>The clock runs on the server's time, not on the device's.</summary>
    public bool IsServerTime { get; private set; }

    /// <summary>
    /// The date can be trusted with what comes once a day: the server has told it, or there is none to ask. One that
    /// should have answered and did not closes the daily gift for this run.
    /// </summary>
    public bool initStartTimeSuccess => IsServerTime || IPConfig.GetString(IPConfig.UrlTimeEx) == "";

    /// <summary>Seconds that the program was put away.</summary>
    public float backgroundTime { get; private set; }

    private static long SinceStart => (long)(Time.SinceStart * 1000);

    /// <summary>The game clock, in seconds or milliseconds since 1970-01-01 UTC.</summary>
    public static long now(bool isSecond)
    {
        if (SecretDoor.isTimeTest)
            return Util.getTimeStamp(isSecond) + SecretDoor.timeTestDelta * (isSecond ? 1 : 1000L);
        if (startTime is not { } start)
            return Util.getTimeStamp(isSecond);
        return (start + SinceStart) / (isSecond ? 1000 : 1);
    }

    public void Update() => deviceStart = Util.getTimeStamp(false) - SinceStart;

    private void requestServerTime()
    {
        Bus.AddEventListener<NetworkManager.HttpRespData>(HTTP.HTTP_SYSTEM_TIME, this, handleServerTime);
        askServerTime();
        FirebaseManager.LogLoadingEvent("GetServerTimeBegin");
    }

    private static void askServerTime() => NetworkManager.GetInstance()!
        .HttpsPostAsyn(IPConfig.GetString(IPConfig.UrlTimeEx), nameof(HTTP.HTTP_SYSTEM_TIME), "version=" + VersionManager.resVersion);

    /// <summary>Without a usable answer the game runs on the device's clock. It goes on in the next frame.</summary>
    private void handleServerTime(NetworkManager.HttpRespData? resp)
    {
        var serverTime = resp is { isSuccess: true } ? readServerTime(resp.text) : null;
        if (startTime is not null)
        {
            putRight(serverTime); // the game has started long ago
            return;
        }
        FirebaseManager.LogEvent("GetServerTimeEnd", Parameter.Create("result", (resp is { isSuccess: true }).ToString()));
        IsServerTime = serverTime is not null;
        Util.LogF("initStartTime finish: {0}", IsServerTime);
        startTime = (serverTime ?? Util.getTimeStamp(false)) - SinceStart;
        MainThread.Post(initComponent);
    }

    /// <summary>After a sleep the network is often not back yet: the server is asked until it answers.</summary>
    private void putRight(long? serverTime)
    {
        if (!IsServerTime)
            return;
        asking?.Kill();
        if (serverTime is not { } now)
        {
            (asking = After(TimeRetry, askServerTime)).IsUnscaled = true;
            return;
        }
        startTime = now - SinceStart;
        player.initIncreaseHeartEndTime();
    }

    /// <summary>Null for what is no time: the profile keeps its times in 32 bits, and a wrong unit goes far beyond them.</summary>
    private static long? readServerTime(string text) => Util.readObject(text)?["time"] is JsonValue time
        && time.TryGetValue<double>(out var ms) && ms is > 0 and < int.MaxValue * 1000.0 ? (long)ms : null;

    /// <summary>Time and sound stand still.</summary>
    public void pause()
    {
        audioManager.PauseAll();
        Time.Scale = 0;
    }

    public void resume()
    {
        audioManager.UnPauseAll();
        Time.Scale = 1;
    }

    public void ExitApp() => Loop.Quit();

    private void listenToProgram()
    {
        Loop.Minimised += handleBackground;
        Loop.Restored += handleForeground;
        Loop.Quitting += handleQuit;
    }

    private void handleBackground()
    {
        isInBackground = true;
        lastbackgroundAt = (float)Time.SinceStart;
        Tell(GAME.GAME_BACKGROUND);
    }

    private void handleForeground()
    {
        addSleep();
        isInBackground = false;
        backgroundTime += (float)Time.SinceStart - lastbackgroundAt;
        Util.LogF("backgroundTime: {0}", backgroundTime);
        Tell(GAME.GAME_FORGROUND);
    }

    /// <summary>
    /// The time since the start may stand still while the machine sleeps; hearts are to grow all the same. That somebody has
    /// put the device's clock right looks just the same, which only a server can tell apart.
    /// </summary>
    private void addSleep()
    {
        var asleep = Util.getTimeStamp(false) - SinceStart - deviceStart;
        if (asleep <= 1000)
            return;
        if (IsServerTime)
            askServerTime();
        else
            startTime += asleep;
    }

    private void handleQuit()
    {
        var total = (float)Time.SinceStart;
        var evt = new EVTApplicationQuit { total_time = total, background_time = backgroundTime, elapse_time = total - backgroundTime };
        Util.LogF("total time: {0}, background: {1}", total, backgroundTime);
        Tell(GAME.APPLICATION_QUIT, evt);
    }

    /// <summary>Tells an event to the game, then to the scripts. An error in one of them doesn't keep it from the other.</summary>
    internal void Tell(Enum name, object? evt = null)
    {
        Guard.Call(() => Bus.DispachEvent(name, evt), this);
        Guard.Call(() => Bus.DispachLuaEvent(name, evt is null ? null : Json.Write(evt)), this);
    }
}

using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace LanternTiles;

/// <summary>What is reported of the device, and of how long the game was played on it.</summary>
public class LoftwingPerformance : Behaviour, IUpdate
{
    private const string INSTALL_TIME_KEY = "INSTALL_TIME", LOFTWING_SESSIONINFO_KEY = "LOFTWING_SESSIONINFO_KEY";
    private const float updateInterval = 0.5f;

    private static LoftwingPerformance? instance;

    private LoftwingSessionInfo sessionInfo = new();
    private double lastFrameAt;
    private long reportedTime;

    // The frames of the running half second.
    private float fps = 60, accum, timeleft = updateInterval;
    private int frames;

    /// <summary>What advertising calls the device, and its short form. Empty: unknown.</summary>
    public static string aid = "", vid = "";

    /// <summary>When the player agreed to the terms, in seconds; empty where he wasn't asked about advertising.</summary>
    public static string agreeAdTime = "";

    /// <summary>The first start on this device, in seconds.</summary>
    public static int installTime { get; private set; }

    /// <summary>Seconds since the program started in which it wasn't minimised.</summary>
    public static double sessionTime { get; private set; }

    public static void initInstallTime()
    {
        if (!Store.Has(INSTALL_TIME_KEY))
            Store.Set(INSTALL_TIME_KEY, (int)Util.getTimeStamp(true));
        installTime = Store.GetInt(INSTALL_TIME_KEY);
    }

    /// <summary>The player has accepted the terms.</summary>
    public static void init()
    {
        vid = Convert.ToHexStringLower(MD5.HashData(Encoding.ASCII.GetBytes(aid)));
        agreeAdTime = Store.Get(LWConsent.LOFTWING_AD_AGREETIME_KEY);
    }

    /// <summary>Begins to report how long the first day is played.</summary>
    public static void startSkan() => Skan.Begin();

    /// <summary>Frames a second, by the mean of half a second.</summary>
    public static float getFPS() => instance?.fps ?? 60;

    /// <summary>What the program takes, in MB.</summary>
    public static string getMemory() => (Environment.WorkingSet >> 20).ToString(CultureInfo.InvariantCulture);

    protected override void Started()
    {
        instance = this;
        if (Store.Get(LOFTWING_SESSIONINFO_KEY) is { Length: > 0 } stored)
            Game.TryParse(LOFTWING_SESSIONINFO_KEY, stored, text => sessionInfo = Json.Read<LoftwingSessionInfo>(text));
        if (!IsOfToday())
            BeginDay();
        lastFrameAt = Time.SinceStart;
        Loop.Minimised += report;
        Loop.Restored += () => lastFrameAt = Time.SinceStart;
        Loop.Quitting += report;
    }

    public void Update()
    {
        sessionTime += Time.SinceStart - lastFrameAt;
        lastFrameAt = Time.SinceStart;
        if (Time.UnscaledDelta > 0)
            countFrame(Time.UnscaledDelta);
    }

    private void countFrame(float seconds)
    {
        timeleft -= seconds;
        accum += Time.Scale / seconds;
        frames++;
        if (timeleft > 0)
            return;
        fps = accum / frames;
        (timeleft, accum, frames) = (updateInterval, 0, 0);
    }

    private void report()
    {
        if (!IsOfToday())
            BeginDay();
        var played = (long)sessionTime;
        sessionInfo.totalSessionSecs += played - reportedTime;
        reportedTime = played;
        Save();
        FirebaseManager.LogEvent("session", Text("v1", played), Text("v2", sessionInfo.totalSessionSecs),
            Parameter.Create("v3", getMemory()), Text("v4", fps), Text("v5", 60));

        static Parameter Text(string name, IFormattable value) => Parameter.Create(name, value.ToString(null, CultureInfo.InvariantCulture));
    }

    private bool IsOfToday() => Util.isSameDay(sessionInfo.dateTime, Util.getTimeStamp(true));

    private void BeginDay()
    {
        sessionInfo = new() { dateTime = Util.getTimeStamp(true) };
        Save();
    }

    private void Save() => Store.Set(LOFTWING_SESSIONINFO_KEY, Json.Write(sessionInfo));
}

/// <summary>How long the game was played on one day.</summary>
public class LoftwingSessionInfo
{
    /// <summary>When the record began, in seconds.</summary>
    public long dateTime;
    public long totalSessionSecs;
}

using System.Globalization;

namespace LanternTiles;

/// <summary>
/// Tells, on the first day after the installation, how long the game has been played: as numbers that grow ever more slowly,
/// each reported once.
/// </summary>
public class Skan : Behaviour
{
    private const string CONVERSION_VALUE_KEY = "ConversionValue", SESSION_TIME_KEY = "24SessionTime";
    private const int LastValue = 63;

    private double savedAt;

    public static void Begin() => new Node(nameof(Skan), Scenes.Survivors).Add<Skan>();

    protected override void Started()
    {
        Loop.Minimised += save;
        Loop.Quitting += save;
        savedAt = LoftwingPerformance.sessionTime;
        Every(1, () =>
        {
            if (!CheckPlayTime())
                StopAll();
        }, firstAfter: 0).IsUnscaled = true;
    }

    /// <summary>Reports what has been reached; false when there is nothing more to come.</summary>
    public bool CheckPlayTime()
    {
        var next = Store.GetInt(CONVERSION_VALUE_KEY, 1);
        if (Util.getTimeStamp(true) - LoftwingPerformance.installTime > Util.SECONDS_PER_DAY || next > LastValue)
            return false;
        var reached = Math.Min(GetPlayConversionValue(GetTotalSeconds()), LastValue);
        for (; next <= reached; next++)
        {
            SendConversionValue(next);
            Store.Set(CONVERSION_VALUE_KEY, next + 1);
        }
        return true;
    }

    public float GetTotalSeconds()
    {
        var saved = float.TryParse(Store.Get(SESSION_TIME_KEY), CultureInfo.InvariantCulture, out var seconds) ? seconds : 0;
        return saved + (float)(LoftwingPerformance.sessionTime - savedAt);
    }

    /// <summary>The minutes, up to ten; then each further number takes a tenth longer than the one before.</summary>
    public static int GetPlayConversionValue(float totalSeconds)
    {
        var minutes = (int)(totalSeconds / 60);
        return minutes <= 10 ? minutes : (int)MathF.Floor(MathF.Log(minutes, 1.1f) - 14);
    }

    public static void SendConversionValue(int value)
    {
        var name = $"AEO_SKAN_{value}";
        FirebaseManager.LogEvent(name, Parameter.Create("v1", "1"));
        AppsFlyerManager.track(name, "v1", "1");
    }

    private void save()
    {
        Store.Set(SESSION_TIME_KEY, GetTotalSeconds().ToString(CultureInfo.InvariantCulture));
        savedAt = LoftwingPerformance.sessionTime;
    }
}

/*
 * Holds the player's dungeon results and the day's challenge counts. The methods that read or
 * change a count first call UpdateChallengeTimes, which clears both on a new date, whereas the
 * public fields may still show an earlier day. Results live in units, which init fills from data
 * and which must be filled before GetInfo is used.
 */
namespace LanternTiles;

/// <summary>The player's way through the dungeons.</summary>
public class AdventureInfo : IInitable
{
    public AdventureUnit[] data = [];

    /// <summary>Challenges used today, and extra ones granted today.</summary>
    public int challengeTimes;
    public long lastChallengeTime;
    public int extraChallengeTimes;

    public List<AdventureUnit> units { get; private set; } = [];

    public void init() => units = [.. data];

    /// <summary>A new day begins with fresh challenges.</summary>
    public void UpdateChallengeTimes(long now)
    {
        // Compares calendar dates, not elapsed time: 23:59 and 00:01 are two days.
        if (Util.unixTimeToDateTime(now).Date == Util.unixTimeToDateTime(lastChallengeTime).Date)
            return;
        lastChallengeTime = now;
        challengeTimes = 0;
        extraChallengeTimes = 0;
    }

    public int GetChallengeTimes(long now)
    {
        UpdateChallengeTimes(now);
        return challengeTimes;
    }

    public int GetExtraChallengeTimes(long now)
    {
        UpdateChallengeTimes(now);
        return extraChallengeTimes;
    }

    public void AddChallengeTimes(long now, int delta)
    {
        UpdateChallengeTimes(now);
        challengeTimes += delta;
    }

    public void AddExtraChallengeTimes(long now, int delta)
    {
        UpdateChallengeTimes(now);
        extraChallengeTimes += delta;
    }

    public AdventureUnit? GetInfo(int id, bool needCreate)
    {
        var unit = units.Find(unit => unit.id == id);
        if (unit is null && needCreate)
        {
            units.Add(unit = new AdventureUnit { id = id });
            // Only adding needs this copy, since both collections hold the same AdventureUnit
            // objects. Without init, it would replace the results in data.
            data = [.. units];
        }
        return unit;
    }
}

/// <summary>The player's results in one dungeon.</summary>
public class AdventureUnit
{
    public int id;
    public int winTimes;
    public bool hasCheckUnlock, hasCheckReward;
    public int score, star;
}

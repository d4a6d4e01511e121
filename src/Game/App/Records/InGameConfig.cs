namespace LanternTiles;

/// <summary>"ingame.json.txt": how hard the deal tries, levels that block, and how kind a shuffle is.</summary>
public class InGameConfig : IInitable
{
    /// <summary>Limits of the search while a level is dealt: attempts, and seconds.</summary>
    public int MaxGenerateShuffleTimes = MahjongLayout.DEFAULT_MAX_SHUFFLE_TIMES;
    public float MaxGenerateShuffleTime;

    /// <summary>The same for every later shuffle.</summary>
    public int MaxNoGenerateShuffleTimes = MahjongLayout.DEFAULT_MAX_SHUFFLE_TIMES;
    public float MaxNoGenerateShuffleTime;

    /// <summary>How many of its prebuilt deals a level may use.</summary>
    public int MaxPrebuildNum;

    /// <summary>Normal levels below this one always get a deal that can be cleared.</summary>
    public int FailLayoutUnlockLevel;
    public FailLayoutConfigUnit[] FailLayoutUnits = [];

    /// <summary>By rising streak.</summary>
    public FailLayoutStreakConfigUnit[] FailLayoutStreakUnits = [];
    public PurchaseShuffleRateConfigUnit[] PurchaseShuffleRateUnits = [];

    public void init()
    {
        foreach (var unit in PurchaseShuffleRateUnits)
            unit.init();
    }

    public FailLayoutConfigUnit? GetFailLayoutConfigUnit(int difficulty) =>
        FailLayoutUnits.FirstOrDefault(unit => unit.DifficultLevel == difficulty);

    /// <summary>The ends of the table serve all streaks beyond them; between, only an exact streak has a unit.</summary>
    public FailLayoutStreakConfigUnit? GetFailLayoutStreakConfigUnit(int streak)
    {
        if (FailLayoutStreakUnits.Length == 0)
            return null;
        streak = Math.Clamp(streak, FailLayoutStreakUnits[0].Streak,
            Math.Max(FailLayoutStreakUnits[0].Streak, FailLayoutStreakUnits[^1].Streak));
        return FailLayoutStreakUnits.FirstOrDefault(unit => unit.Streak == streak);
    }

    public PurchaseShuffleRateConfigUnit? GetPurchaseShuffleRateConfig(int purchaseType) =>
        PurchaseShuffleRateUnits.FirstOrDefault(unit => unit.PurchaseType == purchaseType);

    public float[]? GetPurchaseShuffleRate(int purchaseType, int difficulty) =>
        GetPurchaseShuffleRateConfig(purchaseType)?.GetShuffleRate(difficulty);
}

public class FailLayoutConfigUnit
{
    public int DifficultLevel;

    /// <summary>Chance of a deal that blocks before its end.</summary>
    public float FailProbability;

    /// <summary>Where it blocks, as shares of the number of pairs.</summary>
    public float MinStepRate, MaxStepRate;
}

public class FailLayoutStreakConfigUnit
{
    public int Streak;
    public float ProbabilityCorrection;
}

/// <summary>
/// Entry k is the chance that the (k+1)-th shuffle by hand leaves a board that can be cleared; the last entry serves
/// all later ones.
/// </summary>
public class ShuffleRateConfigUnit
{
    public float[] ShuffleRate = [];
}

public class DifficultShuffleRateConfigUnit : ShuffleRateConfigUnit
{
    public int Difficult;

    public void init()
    {
        if (ShuffleRate.Length == 0)
            Log.Error("invalid DifficultShuffleRateConfigUnit");
    }
}

/// <summary>The shuffle rates of one payer segment, with others for single difficulties.</summary>
public class PurchaseShuffleRateConfigUnit
{
    public int PurchaseType;
    public float[] ShuffleRate = [];
    public DifficultShuffleRateConfigUnit[] DifficultShuffleRates = [];

    public void init()
    {
        if (DifficultShuffleRates.Length == 0)
            Log.Error("invalid PurchaseShuffleRateConfigUnit");
        foreach (var unit in DifficultShuffleRates)
            unit.init();
    }

    public float[] GetShuffleRate(int difficulty) =>
        DifficultShuffleRates.FirstOrDefault(unit => unit.Difficult == difficulty)?.ShuffleRate ?? ShuffleRate;
}

/// <summary>The payer segments.</summary>
public class PurchaseTypeConfig() : ConfigTable<PurchaseTypeConfigUnit>(nameof(PurchaseTypeConfig))
{
    public override void init()
    {
        base.init();
        foreach (var unit in data)
            unit.init();
    }

    public PurchaseTypeConfigUnit? GetUnitByName(string name) => data.FirstOrDefault(unit => unit.Name == name);
}

public class PurchaseTypeConfigUnit
{
    public int PurchaseType;
    public string Name = "";
    public float[] ShuffleRate = [];

    public void init()
    {
        if (ShuffleRate.Length == 0)
            Log.Error("invalid PurchaseTypeConfigUnit");
    }
}

public class DynamicTileSetConfig
{
    /// <summary>Level from which tile sets are downloaded unasked.</summary>
    public int AutoDownloadLevel;
}

public class InterstitialConfig
{
    public bool enable;
    public int unlockLevel;
}

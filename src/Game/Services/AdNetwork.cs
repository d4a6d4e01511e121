namespace LanternTiles;

/// <summary>Where advertisements come from.</summary>
public interface IAdNetwork
{
    /// <param name="ready">Told once, when advertisements can be loaded.</param>
    void Init(Action ready);

    /// <param name="kind">What it is to be.</param>
    /// <param name="unitId">The place in the game, as the network calls it.</param>
    /// <param name="told">Hears what becomes of it, on any thread.</param>
    IAd Create(AdKind kind, string unitId, Action<AdNews> told);

    /// <summary>Shows testers whether the network works.</summary>
    void OpenTestSuite();

    /// <summary>Names the devices on which advertisements are only tried out.</summary>
    void SetTestDevices(IReadOnlyList<string> ids);
}

/// <summary>One advertisement, to be loaded and shown once.</summary>
public interface IAd
{
    bool IsReady { get; }

    void Load();

    /// <summary>Ends in every case with <see cref="AdStep.Closed"/> or <see cref="AdStep.ShowFailed"/>.</summary>
    void Show();

    void Destroy();
}

public enum AdKind
{
    /// <summary>Between two levels, unasked.</summary>
    Interstitial,

    /// <summary>The player chooses it, for a reward.</summary>
    Video,
}

public enum AdStep
{
    Loaded, LoadFailed, Opened, ShowFailed,

    /// <summary>The player has seen enough for the reward.</summary>
    Earned,
    Closed,

    /// <summary>The network pays for it.</summary>
    Paid,
}

public readonly record struct AdNews(AdStep Step, string Fault = "", AdPayment? Payment = null);

/// <summary>What one advertisement has brought in.</summary>
/// <param name="Micros">Millionths of the currency.</param>
/// <param name="Precision">How sure the network is of the value.</param>
/// <param name="Adapter">Who has delivered the advertisement.</param>
/// <param name="ResponseId">The network's name for this one; may be empty.</param>
public record AdPayment(long Micros, string Currency, string Precision, string Adapter, string ResponseId);

namespace LanternTiles;

/// <summary>
/// The cloud back end: values that can be changed after a release. Answers come on the main thread, never
/// inside the call that asks.
/// </summary>
public interface ICloudBackend
{
    /// <summary>Asks whether the back end can be used; null when it can, else what is wrong.</summary>
    void CheckDependencies(Action<string?> answer);

    /// <summary>Texts for the keys that have no remote value.</summary>
    void SetDefaults(IReadOnlyDictionary<string, string> defaults, Action done);

    /// <summary>Gets the remote values anew; what is wrong, or null.</summary>
    void Fetch(Action<string?> answer);

    /// <summary>Answers with the fetched values from now on.</summary>
    void Activate(Action done);

    /// <summary>The value in force, empty when there is none.</summary>
    string GetValue(string key);
}

/// <summary>Stands in without a network: all values are as released.</summary>
public class LocalCloud : ICloudBackend
{
    private IReadOnlyDictionary<string, string> defaults = new Dictionary<string, string>();

    /// <summary>What a remote service would answer with.</summary>
    public Dictionary<string, string> RemoteValues { get; } = [];

    public void CheckDependencies(Action<string?> answer) => MainThread.Post(() => answer(null));

    public void SetDefaults(IReadOnlyDictionary<string, string> defaults, Action done)
    {
        this.defaults = defaults;
        MainThread.Post(done);
    }

    public virtual void Fetch(Action<string?> answer) => MainThread.Post(() => answer(null));

    public virtual void Activate(Action done) => MainThread.Post(done);

    public string GetValue(string key) => RemoteValues.GetValueOrDefault(key) ?? defaults.GetValueOrDefault(key, "");
}

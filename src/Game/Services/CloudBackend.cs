using System.Text.Json.Nodes;

namespace LanternTiles;

/// <summary>
/// The cloud back end: values that can be changed after a release, messages, players without an account, and files.
/// Answers come on the main thread, never inside the call that asks.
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

    /// <summary>Listens for messages to this device until the program ends.</summary>
    /// <param name="registered">The device can be reached.</param>
    /// <param name="received">Gets the sender of each message.</param>
    void Listen(Action registered, Action<string> received);

    /// <summary>Subscribes to the messages of a topic, or ends that.</summary>
    void SetTopic(string topic, bool isWanted, Action done);

    /// <summary>Gives an id to a player who has no account; null when that fails.</summary>
    void SignIn(Action<string?> answer);

    /// <summary>Gets a file; null when that fails or is cancelled.</summary>
    /// <param name="bucket">Which of the places for files.</param>
    /// <param name="path">Below that place.</param>
    /// <param name="progress">Gets the bytes that have arrived, and all.</param>
    void Download(string bucket, string path, Action<int, int>? progress, CancellationToken cancel, Action<byte[]?> answer);
}

/// <summary>
/// Stands in without a network: remote values are those that the game ships with, nobody sends messages, and files lie in folders
/// beside the player's progress unless a setting names another place.
/// </summary>
public class LocalCloud : ICloudBackend
{
    private Dictionary<string, string> defaults = [];

    /// <summary>What a remote service would answer with.</summary>
    public Dictionary<string, string> RemoteValues { get; } = [];

    public void CheckDependencies(Action<string?> answer) => MainThread.Post(() => answer(null));

    public void SetDefaults(IReadOnlyDictionary<string, string> defaults, Action done)
    {
        this.defaults = new Dictionary<string, string>(defaults);
        foreach (var (key, value) in JsonNode.Parse(Assets.Load<string>("remote")!)!.AsObject())
            this.defaults[key] = value!.ToJsonString();
        MainThread.Post(done);
    }

    public virtual void Fetch(Action<string?> answer) => MainThread.Post(() => answer(null));

    public virtual void Activate(Action done) => MainThread.Post(done);

    public string GetValue(string key) => RemoteValues.GetValueOrDefault(key) ?? defaults.GetValueOrDefault(key, "");

    public void Listen(Action registered, Action<string> received) { }

    public void SetTopic(string topic, bool isWanted, Action done) => MainThread.Post(done);

    public void SignIn(Action<string?> answer) => MainThread.Post(() => answer(Guid.NewGuid().ToString("N")));

    public void Download(string bucket, string path, Action<int, int>? progress, CancellationToken cancel, Action<byte[]?> answer) =>
        new FileBucket(bucket).Download(path, progress, cancel, answer);
}

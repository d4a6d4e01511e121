using System.Net;
using System.Text;

namespace LanternTiles;

/// <summary>
/// Whole files from the content server. Each download ends with one call, on the main thread in a later frame. Scripts come
/// this way too, so that nobody between here and the server may change a byte: only https counts, and http on this machine.
/// </summary>
public static class AWS3Manager
{
    /// <summary>How often a failed download is tried again. The caller gives the number of tries so far.</summary>
    public const int MAX_TRY_TIMES = 1;

    private const int buffetSize = 10240;

    /// <summary>In bytes. A server that sends or announces more could only fill the memory, so the download fails.</summary>
    private const int LongestText = 4 << 20, LongestFile = 64 << 20;

    /// <summary>The longest wait until a reply begins.</summary>
    private static readonly TimeSpan patience = TimeSpan.FromSeconds(2);

    private static readonly HttpClient client = new() { Timeout = Timeout.InfiniteTimeSpan };

    /// <param name="file">The address that was asked.</param>
    /// <param name="content">The bytes as text.</param>
    public delegate void downloadedFinished(string file, bool isSuccess, string content, byte[] bytes);

    public delegate void downloadProgress(string file, int currentBytes, int totalBytes);

    /// <summary>Where the remote table of addresses lies. That table can change all addresses but its own.</summary>
    public static string DefaultURLRoot => (ServiceSettings.Find(IPConfig.UrlStorage) ?? IPConfig.GetDefaultString(IPConfig.UrlStorage)).TrimEnd('/');

    /// <summary>Where the content lies; empty without a server.</summary>
    public static string getRoot() => FirebaseManager.getConfigValue(
        FirebaseManager.REMOTE_CONFIG_KEY.GoogleCloudHotupdateUrl, IPConfig.GetString(IPConfig.UrlHotUpdateEx)).TrimEnd('/');

    /// <summary>The content is the same on every system, and so is the name of its folder.</summary>
    public static string getPlatformRoot() => getRoot() + (SecretDoor.isHotupdateTest ? "/ANDROID_TEST" : "/ANDROID");

    /// <summary>Downloads a list or another small file.</summary>
    /// <param name="saveFileName">Where to keep the file; nowhere when empty.</param>
    /// <param name="timeoutSecs">For the whole file, however slowly it comes.</param>
    public static void downloadFile(string url, downloadedFinished cb, string saveFileName, int timeoutSecs, int tryTime) =>
        Start(url, new(LongestText, timeoutSecs, IsForAll: true), null, (bytes, _) =>
        {
            if (bytes is null && tryTime < MAX_TRY_TIMES)
                downloadFile(url, cb, saveFileName, timeoutSecs, tryTime + 1);
            else
                Finish(url, bytes, saveFileName, cb);
        });

    /// <summary>Downloads a file of any size, without a second try.</summary>
    /// <param name="timeoutSecs">For the next 10 KB.</param>
    public static void downloadFileAsync(string url, string saveFileName, downloadedFinished cb, downloadProgress? progressCb, int timeoutSecs) =>
        Start(url, new(LongestFile, timeoutSecs), progressCb, (bytes, _) => Finish(url, bytes, saveFileName, cb));

    /// <summary>As <see cref="downloadFileAsync"/>, for a file that isn't kept on the disk.</summary>
    /// <param name="cancel">Ends the download as a failed one.</param>
    /// <param name="then">Gets null when it has failed.</param>
    public static void downloadBytes(string url, int timeoutSecs, downloadProgress? progressCb, CancellationToken cancel, Action<byte[]?> then) =>
        Start(url, new(LongestFile, timeoutSecs), progressCb, (bytes, _) => then(bytes), cancel);

    /// <summary>Downloads a file of a known length.</summary>
    /// <param name="cancel">Ends the download as a failed one.</param>
    /// <param name="then">Gets null when it has failed, and whether that is because the server has another file there or none.</param>
    public static void downloadKnown(string url, long length, int timeoutSecs, CancellationToken cancel, Action<byte[]?, bool> then) =>
        Start(url, new(length, timeoutSecs), null, then, cancel);

    private static void Finish(string url, byte[]? bytes, string saveFileName, downloadedFinished cb)
    {
        var isSuccess = bytes is not null && (saveFileName == "" || Util.writeFileBytes(saveFileName, bytes));
        Util.Log($"downloadFile url = {WithoutQuery(url)} finally isSuccess = {isSuccess}");
        cb(url, isSuccess, Encoding.UTF8.GetString(bytes ?? []).TrimStart('\uFEFF'), bytes ?? []); // some editors begin each text with that mark
    }

    /// <param name="then">Gets null when the download has failed, and whether the server has answered with something else.</param>
    private static void Start(string url, Limit limit, downloadProgress? progressCb, Action<byte[]?, bool> then, CancellationToken cancel = default)
    {
        if (!url.Contains("://")) // no server is set up, and there is nothing to wait for
        {
            MainThread.Post(() => then(null, false));
            return;
        }
        Worker.StartWaiting(async () =>
        {
            var (bytes, isOther) = await Fetch(url, limit, progressCb, cancel);
            MainThread.Post(() => then(bytes, isOther));
        });
    }

    /// <summary>No bytes unless the status is 200 and all that was announced has come.</summary>
    private static async Task<(byte[]? Bytes, bool IsOther)> Fetch(string url, Limit limit, downloadProgress? progressCb, CancellationToken cancel)
    {
        try
        {
            using var all = CancellationTokenSource.CreateLinkedTokenSource(cancel);
            if (limit.IsForAll)
                all.CancelAfter(limit.Time);
            using var next = CancellationTokenSource.CreateLinkedTokenSource(all.Token);
            next.CancelAfter(patience);
            using var reply = await client.GetAsync(Check(url), HttpCompletionOption.ResponseHeadersRead, next.Token);
            if (reply.StatusCode != HttpStatusCode.OK)
                throw new HttpRequestException($"status {(int)reply.StatusCode}", null, reply.StatusCode);
            var length = reply.Content.Headers.ContentLength ?? throw new HttpRequestException("its length is unknown");
            if (length > limit.Bytes)
                throw new HttpRequestException($"it would have {length} bytes, more than {limit.Bytes}", null, reply.StatusCode);

            using var body = await reply.Content.ReadAsStreamAsync(next.Token);
            using var content = new MemoryStream(); // grows with what arrives, whatever was announced
            var part = new byte[buffetSize];
            while (content.Length < length)
            {
                next.CancelAfter(limit.Time);
                var count = await body.ReadAtLeastAsync(part, part.Length, throwOnEndOfStream: false, next.Token);
                if (count == 0)
                    throw new HttpRequestException($"it ended after {content.Length} of {length} bytes");
                content.Write(part, 0, count);
                var current = (int)content.Length;
                if (progressCb is not null)
                    MainThread.Post(() => progressCb(url, current, (int)length));
            }
            return (content.ToArray(), false);
        }
        catch (Exception error) // whatever it is, the file isn't here
        {
            Util.Log($"Can't download {WithoutQuery(url)}: {error.Message}", LogLevel.Warning);
            if (error is not HttpRequestException { StatusCode: HttpStatusCode.NotFound } && !cancel.IsCancellationRequested) // not every file must be there
                ServiceSettings.FailAt(url, error);
            return (null, error is HttpRequestException { StatusCode: not null });
        }
    }

    /// <summary>Throws unless nobody on the way to this address can read or change what is sent.</summary>
    internal static Uri Check(string url)
    {
        var address = new Uri(url);
        return address.Scheme == Uri.UriSchemeHttps || address is { Scheme: "http", IsLoopback: true }
            ? address : throw new NotSupportedException("only https is safe");
    }

    /// <summary>For the log: the query of an address can hold the key to the file.</summary>
    private static string WithoutQuery(string url) => url.Split('?')[0];

    /// <param name="Seconds">For each part.</param>
    /// <param name="IsForAll">The parts have this time together.</param>
    private readonly record struct Limit(long Bytes, int Seconds, bool IsForAll = false)
    {
        public TimeSpan Time => TimeSpan.FromSeconds(Seconds);
    }
}

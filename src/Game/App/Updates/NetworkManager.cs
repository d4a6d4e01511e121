using System.Net;
using System.Net.Http.Headers;
using System.Text;

namespace LanternTiles;

/// <summary>
/// Small requests to the game's own back ends. Each gets exactly one reply, on the main thread in a later frame;
/// nothing is tried again. Addresses and bodies can hold what opens an account, so the log names neither
/// query nor body.
/// </summary>
public class NetworkManager : Behaviour, IUpdate
{
    /// <summary>For a whole request, in milliseconds.</summary>
    public const int CONNECT_TIMEOUT = 2000;

    /// <summary>In bytes.</summary>
    private const int LongestReply = 4 << 20;

    /// <summary>Seconds between two looks at the replies.</summary>
    private const float checkCD = 0.5f;

    private static readonly HttpClient client = new() { Timeout = TimeSpan.FromMilliseconds(CONNECT_TIMEOUT), MaxResponseContentBufferSize = LongestReply };
    private static readonly Task<bool> noPost = Task.FromResult(true);
    private static NetworkManager? instance;

    private readonly Queue<HttpRespData> queue = [];

    /// <summary>The last post to each address, and whether it succeeded.</summary>
    private readonly Dictionary<string, Task<bool>> posts = [];
    private float checkTime = checkCD;

    internal Task Replies => Task.WhenAll(posts.Values);

    /// <summary>A reply, raised on the bus under the name that the caller has chosen.</summary>
    public class HttpRespData
    {
        public string httpEvtName = "";

        /// <summary>Status 200, and the whole body was read.</summary>
        public bool isSuccess;
        public string text = "";

        /// <summary>What was sent.</summary>
        public string strPostData = "";
    }

    public static NetworkManager? GetInstance() => instance;

    protected override void Created()
    {
        instance = this;
        Scenes.Survive(Node);
    }

    /// <summary>
    /// A form-encoded POST. Those to one address go one after the other: an older value must not arrive last. When one fails,
    /// so do those that wait behind it: without a connection they would go up one by one long after the player has left.
    /// </summary>
    /// <param name="token">Proves who asks.</param>
    public void HttpsPostAsyn(string url, string httpName, string strPostData, string token = "")
    {
        var before = posts.GetValueOrDefault(WithoutQuery(url), noPost);
        posts[WithoutQuery(url)] = Ask(HttpMethod.Post, url, httpName, strPostData, token, before.IsCompleted ? noPost : before);
    }

    public void HttpsGetAsyn(string url, string httpName, string strPostData) => Ask(HttpMethod.Get, url, httpName, strPostData, "", noPost);

    /// <summary>A GET whose reply goes to a callback; a failed one carries the error as its text.</summary>
    public void HttpsGetAsyn(string url, string strPostData, Action<HttpRespData> cb) => Worker.StartWaiting(async () =>
    {
        var resp = await Commit(HttpMethod.Get, url, strPostData);
        MainThread.Post(() => cb(resp));
    });

    public void Update()
    {
        checkTime -= Time.UnscaledDelta;
        if (checkTime <= 0)
            TellReplies();
    }

    /// <summary>Tells the replies to all posts as soon as the last one is there, or those that have come by then.</summary>
    public void WaitForReplies(TimeSpan longest)
    {
        Replies.Wait(longest);
        TellReplies();
    }

    private void TellReplies()
    {
        checkTime = checkCD;
        HttpRespData[] replies;
        lock (queue)
        {
            replies = [.. queue];
            queue.Clear();
        }
        foreach (var resp in replies)
            Guard.Call(Tell, resp, this);
    }

    private static void Tell(HttpRespData resp)
    {
        EventManager.GetInstance().DispachEvent(resp.httpEvtName, resp);
        EventManager.GetInstance().DispachLuaEvent(resp.httpEvtName, Json.Write(resp));
    }

    private Task<bool> Ask(HttpMethod method, string url, string httpName, string strPostData, string token, Task<bool> before)
    {
        if (url == "") // there is no such back end, and nothing to wait for
        {
            MainThread.Post(() => Tell(new HttpRespData { httpEvtName = httpName, strPostData = strPostData }));
            return noPost;
        }
        return Task.Run(async () =>
        {
            var resp = await before ? await Commit(method, url, strPostData, token) : new HttpRespData { strPostData = strPostData };
            resp.httpEvtName = httpName;
            if (!resp.isSuccess)
                resp.text = "";
            lock (queue)
                queue.Enqueue(resp);
            return resp.isSuccess;
        });
    }

    private static async Task<HttpRespData> Commit(HttpMethod method, string url, string strPostData, string token = "")
    {
        var resp = new HttpRespData { strPostData = strPostData };
        var address = WithoutQuery(url);
        Util.Log($"{method} {address}");
        try
        {
            using var request = new HttpRequestMessage(method, url);
            if (method == HttpMethod.Post)
                request.Content = new StringContent(strPostData, Encoding.UTF8, "application/x-www-form-urlencoded");
            if (token != "")
            {
                request.RequestUri = AWS3Manager.Check(url);
                request.Headers.Authorization = new AuthenticationHeaderValue("Bearer", token);
            }
            using var reply = await client.SendAsync(request);
            if (reply.StatusCode == HttpStatusCode.OK)
            {
                resp.text = await reply.Content.ReadAsStringAsync();
                resp.isSuccess = true;
            }
            else
            {
                Util.Log($"{method} {address}: status {(int)reply.StatusCode}", LogLevel.Warning);
                ServiceSettings.FailAt(url, new HttpRequestException($"status {(int)reply.StatusCode}"));
            }
        }
        catch (Exception error)
        {
            resp.text = error.Message;
            Util.Log($"{method} {address}: {error.GetType().Name}", LogLevel.Warning);
            ServiceSettings.FailAt(url, error);
        }
        return resp;
    }

    private static string WithoutQuery(string url) => url.Split('?')[0];
}

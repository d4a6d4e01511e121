using System.Globalization;
using static LanternTiles.EventConfig;

namespace LanternTiles;

/// <summary>
/// The account that the player has connected. A login renews itself for some weeks, so that he is asked only once.
/// </summary>
public class FaceBookManager : Behaviour
{
    /// <summary>The setting that names the provider's address, and more that he can want.</summary>
    public const string SETTING = "Login", CLIENT_SETTING = "LoginClient", SECRET_SETTING = "LoginSecret", SCOPE_SETTING = "LoginScope";

    /// <summary>Until the player has to log in again unless he comes back before.</summary>
    private const int DaysOfLogin = 60;

    /// <summary>Seconds until a login is given up: nobody tells of a closed page.</summary>
    private const float LongestLogin = 180;

    /// <summary>An identity token must last while others look at it.</summary>
    private static readonly TimeSpan shortestProof = TimeSpan.FromMinutes(1);

    private readonly List<Action<LoginReply>> renewing = [];
    private Account? account;

    private enum PLAYER_PREFS_KEY { FACE_BOOK_UID, IOS_UID, FACEBOOK_LOGIN_EXPIRE_TIME, FACEBOOK_AVATAR_EVER_REPLACED_STATUS }

    /// <summary>Before the program has made its services it knows nobody.</summary>
    public static FaceBookManager Instance { get; private set; } = new();

    /// <summary>The one place that chooses whom to log in with.</summary>
    internal static ILoginService Service { get; set; } = new NoLogin();

    /// <summary>There is a service to log in to.</summary>
    public static bool IsAvailable => Service is not NoLogin;

    /// <summary>The player has logged in since the program started.</summary>
    public bool isLogin { get; private set; }

    /// <summary>An account was connected on this device.</summary>
    public bool isUserIdStorage { get; internal set; }
    public string userId { get; private set; } = "";

    /// <summary>Empty until the service has told them.</summary>
    public string userName { get; private set; } = "";
    public string headUrl { get; private set; } = "";

    /// <summary>The end of the login, in seconds since 1970.</summary>
    public long expireTime { get; private set; }

    private static long Now => new DateTimeOffset(Time.UtcNow).ToUnixTimeSeconds();

    protected override void Created()
    {
        Instance = this;
        Scenes.Survive(Node);
        initSDK();
    }

    private void initSDK()
    {
        if (ServiceSettings.Get(SETTING) is { Length: > 0 } provider)
            Service = new BrowserLogin(provider, ServiceSettings.Get(CLIENT_SETTING), ServiceSettings.Get(SECRET_SETTING),
                ServiceSettings.Find(SCOPE_SETTING) ?? BrowserLogin.DefaultScope);
        if (!IsAvailable)
            return;
        userId = Store.Get(nameof(PLAYER_PREFS_KEY.FACE_BOOK_UID));
        isUserIdStorage = userId != "";
        expireTime = long.TryParse(Store.Get(nameof(PLAYER_PREFS_KEY.FACEBOOK_LOGIN_EXPIRE_TIME)), CultureInfo.InvariantCulture, out var time) ? time : 0;
    }

    // --- Logging in

    /// <summary>Logs the player in; FACEBOOK_LOGIN_FINISED tells that it is done.</summary>
    /// <param name="failCb">Called, in a later frame, when it could not be done or the player didn't want to.</param>
    public void login(Action? failCb)
    {
        if (isUserIdStorage && Now + Util.SECONDS_PER_DAY <= expireTime)
            handleLoginFinished();
        else if (isUserIdStorage)
            renew(reply =>
            {
                if (reply.Result == LoginResult.Refused)
                    askPlayer(failCb);
                else
                    checkLogin(reply, failCb);
            });
        else
            askPlayer(failCb);
    }

    private void askPlayer(Action? failCb)
    {
        var view = Util.showView(Assets.Load<Template>("view/login-wait"))?.Get<LoginWaitView>();
        view?.cancelled = Service.Cancel;
        var end = After(LongestLogin, Service.Cancel);
        end.IsUnscaled = true;
        Service.Login(() => view?.tellOpened(), reply =>
        {
            end.Kill();
            if (view.Exists())
                view.close();
            take(reply);
            checkLogin(reply, failCb);
        });
    }

    private void checkLogin(LoginReply reply, Action? failCb)
    {
        Util.Log($"{reply.Result} - Check log for details");
        if (reply.Result == LoginResult.Success)
        {
            handleLoginFinished();
            return;
        }
        Util.showToast(Toast.ToastType.UnableConnectNetwork);
        failCb?.Invoke();
    }

    private void take(LoginReply reply)
    {
        if (reply.Result != LoginResult.Error)
            account = reply.Account;
        if (reply.Account is { } known)
        {
            saveFacebookUID(known.UserId, known.IsKept);
            saveFacebookExpireTime(Now + DaysOfLogin * Util.SECONDS_PER_DAY);
            ReadInfo(known);
        }
        else if (reply.Result == LoginResult.Refused)
            saveFacebookExpireTime(0); // the next login asks the player
        else if (reply.Result == LoginResult.Cancelled)
            saveFacebookUID("", isKept: true); // who has said no is not asked again at each start
    }

    /// <param name="isKept">The next start knows it too.</param>
    private void saveFacebookUID(string uid, bool isKept)
    {
        userId = uid;
        isUserIdStorage = uid != "";
        Store.Set(nameof(PLAYER_PREFS_KEY.FACE_BOOK_UID), isKept ? uid : "");
    }

    private void saveFacebookExpireTime(long time)
    {
        expireTime = time;
        Store.Set(nameof(PLAYER_PREFS_KEY.FACEBOOK_LOGIN_EXPIRE_TIME), time.ToString(CultureInfo.InvariantCulture));
    }

    private void handleLoginFinished()
    {
        isLogin = true;
        EventManager.GetInstance().DispachEvent(LOGIN.FACEBOOK_LOGIN_FINISED);
        EventManager.GetInstance().DispachLuaEvent(LOGIN.FACEBOOK_LOGIN_FINISED);
        getAccount(_ => { }); // brings name and picture, unless they are known
    }

    // --- What is known of the player

    /// <summary>
    /// Gives what proves to other services who the player is, renewed in time; empty without a login. It answers on the main
    /// thread, at once when nothing has to be renewed.
    /// </summary>
    public void getIdentityToken(Action<string> answer) => getAccount(account => answer(account?.IdentityToken ?? ""));

    /// <summary>The account's picture becomes the player's once on this device, as soon as it is known.</summary>
    private void ReadInfo(Account account)
    {
        if (account.Name != "")
            userName = account.Name;
        if (account.Picture.StartsWith("https"))
            headUrl = account.Picture;
        if (headUrl == "" || Store.Has(nameof(PLAYER_PREFS_KEY.FACEBOOK_AVATAR_EVER_REPLACED_STATUS)))
            return;
        Store.Set(nameof(PLAYER_PREFS_KEY.FACEBOOK_AVATAR_EVER_REPLACED_STATUS), 1);
        Player.setAvatarProp(headUrl);
        Game.instance?.player.setAvatar(headUrl);
    }

    /// <summary>
    /// Gives an account that can still prove itself; null without a login. When the clock was put back, nobody knows how long it can.
    /// </summary>
    private void getAccount(Action<Account?> answer)
    {
        var now = Time.UtcNow;
        if (account is { } known && known.TokenStart <= now && now + shortestProof < known.TokenEnd)
            answer(known);
        else
            renew(reply => answer(reply.Account));
    }

    /// <summary>One renewal answers all who wait: a second request could come with a token that the first has used up.</summary>
    private void renew(Action<LoginReply> answer)
    {
        renewing.Add(answer);
        if (renewing.Count > 1)
            return;
        Service.Renew(reply =>
        {
            take(reply);
            Action<LoginReply>[] waiting = [.. renewing];
            renewing.Clear();
            foreach (var call in waiting)
                Guard.Call(call, reply, this);
        });
    }
}

using System.Reflection;
using System.Runtime.Loader;
using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles.Tests;

/// <summary>
/// One of several computers whose programs run side by side. A program keeps much in static fields, so each computer has
/// assemblies of its own, and others reach it only by "dynamic".
/// </summary>
public sealed class OtherComputer(string folder, string address, string token)
{
    private HeadlessHost host = null!;

    /// <summary>The window may be minimised.</summary>
    public bool IsOn { get; private set; }
    public bool IsMinimised { get; private set; }

    public bool IsInLevel => Scenes.Current == "Game";

    /// <summary>The player sees the question which of two games stays.</summary>
    public bool IsAsked => Scenes.Root.FindBelow("SaveChoice") is not null;

    /// <summary>What the player has won in this game.</summary>
    public string[] Won => WonIn(key => Store.Get(key));

    /// <summary>What he has won in the game that he is asked about.</summary>
    public string[] WonInCloud
    {
        get
        {
            var copy = Util.readObject(ScriptHost.Run("return require('ui.save.SaveModule').reply", "test").Read<string>())!["userInfo"]!;
            return WonIn(key => copy[key]?.ToString() ?? "");
        }
    }

    private static Player Player => Game.getInstance().player;

    /// <summary>Makes a computer with its own copy of the program.</summary>
    internal static dynamic Make(string folder, string address, string token) => Activator.CreateInstance(
        new OwnAssemblies().LoadFromAssemblyName(typeof(OtherComputer).Assembly.GetName()).GetType(typeof(OtherComputer).FullName!)!,
        Directory.CreateDirectory(folder).FullName, address, token)!;

    internal static string[] WonIn(Func<string, string> read) =>
        [.. $"{read(nameof(K_TEAM_INFO))},{read(nameof(K_NICK))}".Split(',', StringSplitOptions.RemoveEmptyEntries)];

    /// <summary>The player is logged in since long ago.</summary>
    public void Start(DateTime now)
    {
        File.WriteAllText(Path.Combine(folder, ServiceSettings.FILE), $$"""{"CloudSave": "{{address}}"}""");
        host = new(folder: folder) { FrameTime = 0.1f, UtcNow = now };
        (IsOn, IsMinimised) = (true, false);
        FaceBookManager.Service = new KnownPlayer(token, "ann");
        Store.Set(LWConsent.TOS_Agreed, 1);
        Store.Set("FACE_BOOK_UID", "ann");
        Store.Set("FACEBOOK_LOGIN_EXPIRE_TIME", $"{int.MaxValue}");
        GameStart.makeServices();
        GameStart.openContent();
        FaceBookManager.Instance.login(null);
        Scenes.Load("init");
        for (var i = 0; i < 600 && !IsAsked && Scenes.Current != "Map"; i++)
            Run(0.1f);
        Assert.True(IsAsked || Scenes.Current == "Map");
    }

    public void Quit()
    {
        host.Dispose();
        IsOn = false;
    }

    /// <summary>The program ends without a goodbye.</summary>
    public void Kill()
    {
        Store.Close();
        IsOn = false;
    }

    public void Minimise()
    {
        host.Minimise();
        IsMinimised = true;
    }

    /// <summary>The player sits down before a program that he has left running.</summary>
    public void ComeBack(DateTime now)
    {
        StandBy(now);
        if (IsMinimised)
            host.Restore();
        IsMinimised = false;
        Touch();
    }

    /// <summary>He is elsewhere.</summary>
    public void StandBy(DateTime now)
    {
        if (IsOn && !IsMinimised)
            Run((float)Math.Clamp((now - host.UtcNow).TotalSeconds, 0, 70));
        if (IsOn && now > host.UtcNow)
            host.UtcNow = now;
    }

    public void Touch() => host.MoveTo(Screen.Size / 2);

    public void Run(float seconds)
    {
        for (var i = 0; i < seconds * 10; i++)
        {
            host.Step();
            NetworkManager.GetInstance()?.Replies.Wait();
        }
    }

    /// <param name="isSentAtOnce">As coins are; boosters go up with the next batch.</param>
    public void Win(string what, bool isSentAtOnce)
    {
        Touch();
        if (isSentAtOnce)
            Player.savePropForceHttp(K_NICK, Player.getProp(K_NICK, "") + "," + what);
        else
            Player.saveProp(K_TEAM_INFO, Player.getProp(K_TEAM_INFO, "") + "," + what);
    }

    public void OpenLevel()
    {
        Touch();
        host.WaitFor(() => !Game.isLoadingScene); // another game may have come just now, and its map
        QuickStart.OpenLevel(2);
        host.WaitForScene("Game");
    }

    public void LeaveLevel()
    {
        Touch();
        host.WaitFor(() => !Game.isLoadingScene);
        StartModule.EnterMapScene();
        host.WaitForScene("Map");
    }

    /// <summary>The player keeps the game "here" or that of the "cloud".</summary>
    public void Keep(string game)
    {
        Run(1);
        host.Tap(host.Find(game).Find("button")!);
        Run(1);
        host.Tap("btnRight");
        Run(3);
    }

    private sealed class OwnAssemblies : AssemblyLoadContext
    {
        protected override Assembly? Load(AssemblyName name) =>
            name.Name!.StartsWith(nameof(LanternTiles)) ? LoadFromAssemblyPath(Path.Combine(AppContext.BaseDirectory, name.Name + ".dll")) : null;
    }
}

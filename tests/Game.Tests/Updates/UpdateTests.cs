/*
 * Starts the game against a local content server and checks which bundles it downloads, keeps,
 * repairs or gives up. A typical test publishes a version.json with altered bundles, presses play,
 * and then looks at the requests in server.Asked, at the bundles that are loaded and at the files
 * in the user folder. That folder outlives Restart, so a later start within a test meets what an
 * earlier one left on the disk. What the server offers or how it misbehaves has to be set before
 * the step that asks for it, and Asked has to be cleared before the requests that a test counts.
 */
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;
using static LanternTiles.EventConfig;

namespace LanternTiles.Tests;

/// <summary>Players start the game while a server has something new, or something odd.</summary>
public sealed partial class UpdateTests : GameTest
{
    private static readonly string release = Json.Read<VersionElementData>(File.ReadAllText(Path.Combine(Assets.Folder, "version.json"))).resVersion;
    /// <summary>
    /// Must stay below release: static fields are initialised in the order of the text, and above
    /// it the path would be built from null.
    /// </summary>
    private static readonly string Package = $"/ANDROID/{release}/package/";

    private readonly ContentServer server = new();
    /// <summary>
    /// xUnit makes a new instance for each test case, so neither downloads nor progress pass from
    /// one case to another.
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory("lantern-updates-").FullName;

    public UpdateTests()
    {
        PlayAsShipped();
        Restart();
    }

    public override void Dispose()
    {
        // The folder goes last, after the server and the base class, which was handed it by
        // Restart(folder), have ended.
        server.Dispose();
        base.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Starts afresh on the same folder, as a player does who comes back. The addresses and the
    /// consent are set again after every such start, so a test that wants another configuration has
    /// to load it after this call.
    /// </summary>
    private void Restart()
    {
        Restart(folder);
        IPConfig.LoadConfig(new JsonObject { ["HotUpdateEx"] = server.Address, ["ActivityEx"] = server.Address + "/activity.json" });
        Store.Set(LWConsent.TOS_Agreed, 1);
    }

    /// <summary>Publishes the packaged content with some bundles changed.</summary>
    private void Publish(string root, params string[] changed) => Publish(root, changed, "new.txt", "");

    /// <param name="name">The file in them that is new or has another text.</param>
    private void Publish(string root, string[] changed, string name, string text)
    {
        // Starting from the packaged list leaves the unchanged bundles with their packaged
        // checksums, so the game sees a difference in the changed ones alone. With nothing in
        // changed, the list offers nothing new.
        var version = JsonNode.Parse(File.ReadAllText(Path.Combine(Assets.Folder, "version.json")))!;
        // A name that the packaged list lacks is passed over silently, so a misspelt bundle shows
        // up later as an update that never came.
        foreach (var element in version["data"]!.AsArray().Where(element => changed.Contains((string)element!["file"]!)))
        {
            var file = (string)element!["file"]!;
            server.Files[root + file] = Change(Path.Combine(Assets.Folder, file), name, text);
            // Checksum and length come from the altered bytes, so list and file agree. A test that
            // wants them to disagree replaces the file in server.Files afterwards.
            element["md5"] = Convert.ToHexString(MD5.HashData(server.Files[root + file]));
            element["length"] = server.Files[root + file].Length;
        }
        server.Files[root + "version.json"] = Encoding.UTF8.GetBytes(version.ToJsonString());
    }

    private static byte[] Change(string bundle, string name, string text)
    {
        // Filled by writing, because a MemoryStream made over the array itself could not grow when
        // the entry is added.
        using var stream = new MemoryStream();
        stream.Write(File.ReadAllBytes(bundle));
        // The archive writes its directory when it is disposed, so this block has to end before
        // ToArray, or the bundle would be unreadable.
        using (var zip = new ZipArchive(stream, ZipArchiveMode.Update, leaveOpen: true))
        {
            // A zip may hold two entries of one name, so the old one has to go before its
            // successor is created.
            zip.GetEntry(name)?.Delete();
            var entry = zip.CreateEntry(name);
            entry.LastWriteTime = new(2026, 1, 1, 0, 0, 0, default); // the same file whenever it is made
            using var file = new StreamWriter(entry.Open());
            file.Write(text);
        }
        return stream.ToArray();
    }

    /// <summary>
    /// Stops at the scene Loading, while the update may still be under way, so that a test can
    /// interfere with it or watch it. Who needs the map waits for it himself.
    /// </summary>
    private void PressPlay()
    {
        InitializeOnLoad.Initialize();
        Host.WaitForScene("Start");
        Host.Run(2);
        Host.Tap("btnPlay");
        Host.WaitForScene("Loading");
    }

    /// <summary>
    /// Recognises a bundle by the file that the short Publish adds; one published with another file
    /// name counts as old. The bundle must be loaded already, so callers wait for the map first.
    /// </summary>
    private static bool IsNew(string bundle) => Game.getAssetBundleByName(bundle)!.Files.Contains("new.txt");

    /// <summary>
    /// Leaves out version.json and the other small files, and keeps the order in which the bundles
    /// were asked for.
    /// </summary>
    private string[] AskedFiles() => [.. server.Asked.Where(path => path.Contains("/AssetBundle/"))];

    [Fact]
    public void Players_get_what_has_changed_at_their_next_start_and_only_once()
    {
        Publish(Package, "AssetBundle/common", "AssetBundle/luascripts");
        server.Files["/activity.json"] = """{"Trail": false}"""u8.ToArray();
        PressPlay();
        var left = new List<int>();
        // Added once Loading has begun and before time runs on, so that it hears of both files.
        EventManager.GetInstance().AddEventListener<EVTDownloadPerConfig>(GAME.DOWNLOAD_PER_CONFIG_FINISHED, this, evt => left.Add(evt!.leftCount));
        Host.WaitForScene("Map");
        Assert.Equal([Package + "AssetBundle/common", Package + "AssetBundle/luascripts"], AskedFiles());
        // Two files are fetched: after the first, one is left, after the second, none.
        Assert.Equal([1, 0], left);
        Assert.True(IsNew("common") && IsNew("luascripts") && !IsNew("data"));
        // The server's activity.json closes Trail and doesn't mention Festival, which therefore
        // has to stay open.
        Assert.Equal("false true", ScriptHost.Run("""
            local Activity = require('ui.activity.Activity')
            return tostring(Activity.isOpen('Trail')) .. ' ' .. tostring(Activity.isOpen('Festival'))
            """, "test").ToString());
        Assert.Empty(Host.Errors);

        AssertAllIsThere();
    }

    /// <summary>
    /// Starts once more and expects no bundle to be asked for. It also looks for the new common, so
    /// the caller must have published that one and reached the map before.
    /// </summary>
    private void AssertAllIsThere()
    {
        Restart();
        server.Asked.Clear();
        PressPlay();
        Host.WaitForScene("Map");
        Assert.Empty(AskedFiles());
        Assert.True(IsNew("common"));
    }

    [Fact]
    public void Those_whom_a_remote_value_names_get_another_plan()
    {
        // The usual place offers nothing new, so a new common can have come from plan_b alone.
        Publish(Package);
        Publish($"/ANDROID/{release}/plan_b/", "AssetBundle/common");
        InitializeOnLoad.Initialize();
        Host.WaitForScene("Start");
        // Has to be set between the scene Start and the tap on play, which is why PressPlay isn't
        // used here.
        SetRemote(FirebaseManager.REMOTE_CONFIG_KEY.MissionPlan, "B");
        Host.Run(2);
        Host.Tap("btnPlay");
        Host.WaitForScene("Map");
        Assert.True(IsNew("common"));
    }

    /// <summary>As whoever runs the server may write it: with a slash, and in an editor that begins texts with a mark.</summary>
    [Theory]
    [InlineData("https://example.com/new", true)]
    [InlineData("", false)]
    public void Who_must_update_is_led_to_a_page_and_plays_on_while_there_is_none(string page, bool isHeld)
    {
        Servers.SetStorage(server.Address + "/");
        File.WriteAllText(Path.Combine(folder, ServiceSettings.FILE), $$"""{"HotUpdateEx": "{{server.Address}}/"}""");
        server.Files["/other/ipconfig.json"] = Encoding.UTF8.GetBytes("\uFEFF" + $$"""{"DownloadPage": "{{page}}"}""");
        // The range from 1.0 to 99 takes in the running version, so the update is compulsory in
        // both cases, and the page alone decides whether the player is held.
        server.Files["/force-update/android_release.json"] = Encoding.UTF8.GetBytes("\uFEFF" + """[{"minVersion": "1.0", "maxVersion": "99"}]""");
        InitializeOnLoad.Initialize();
        Host.WaitForScene("Start");
        Host.Run(2);
        // The page is asked for before the versions, and the slash at the end of the address must
        // not lead to a double one in the paths.
        Assert.Equal(["/other/ipconfig.json", "/force-update/android_release.json"], server.Asked);
        // A set, so a page that is asked for repeatedly counts once.
        var pages = new HashSet<string>();
        Browser.Asked += pages.Add;
        Host.Tap(isHeld ? "btnUpdate" : "btnPlay");
        Assert.Equal(isHeld ? [page] : [], pages);
    }

    [Fact]
    public void A_changed_file_that_cannot_be_had_holds_the_player_until_he_tries_again()
    {
        Publish(Package, "AssetBundle/common", "AssetBundle/data");
        (server.Faulty, server.Behaviour) = ("/data", ContentServer.Fault.HangsUp);
        PressPlay();
        WaitForFault("toast_noNetwork");
        server.Behaviour = ContentServer.Fault.None;
        // Takes the file away for the first round and keeps its bytes to make the two wrong ones
        // from.
        server.Files.TryRemove(Package + "AssetBundle/data", out var data);
        // The second has one byte too many, so its length gives it away. The third has the right
        // length and the bytes in reverse, so it takes the checksum to find it out.
        foreach (var other in (byte[]?[])[null, [.. data!, 0], [.. data!.Reverse()]]) // none, and two that aren't what the list says
        {
            if (other is not null)
                server.Files[Package + "AssetBundle/data"] = other;
            Host.Tap("btnOK");
            WaitForFault("update_unfinished");
        }
        // Common comes out with the same bytes as before and isn't fetched again. Start is new in
        // this list, so asking for it proves that another try reads the list anew.
        Publish(Package, "AssetBundle/common", "AssetBundle/data", "AssetBundle/start"); // the upload has ended
        server.Asked.Clear();
        Host.Tap("btnOK");
        Host.WaitForScene("Map");
        Assert.True(IsNew("common") && IsNew("data"));
        Assert.Equal([Package + "AssetBundle/data", Package + "AssetBundle/start"], AskedFiles());
    }

    [Fact]
    public void Without_room_on_the_disk_the_player_goes_on_with_what_he_has()
    {
        Publish(Package, "AssetBundle/common", "AssetBundle/data");
        PressPlay();
        // A folder under the name of the partial file makes writing fail, whatever room the disk
        // really has.
        Directory.CreateDirectory(Path.Combine(folder, "AssetBundle/data.remote.part")); // nothing can be written there
        WaitForFault("update_disk");
        SavePicture("update-disk");
        Host.Tap("btnSkip");
        Host.WaitForScene("Map");
        Assert.False(IsNew("common"));
        // Common could be written, yet it mustn't stay either: the update is taken whole or not at
        // all. GetFiles doesn't count the obstacle, which is a folder.
        Assert.Empty(Directory.GetFiles(Path.Combine(folder, "AssetBundle")));
    }

    [Fact]
    public void Over_a_slow_connection_the_player_waits_or_goes_on_without_the_update()
    {
        Publish(Package, "AssetBundle/common", "AssetBundle/data");
        (server.Faulty, server.Behaviour) = ("/data", ContentServer.Fault.Rests);
        WaitForSlowDownload();
        Host.Tap("btnOK");
        // After the choice to wait, the message has to stay away for these 20 seconds and come
        // back later if the server still rests.
        Host.Run(20);
        Assert.Null(ShownFault);
        WaitForFault("update_slow");
        Host.Tap("btnSkip");
        Host.WaitsForWorkers = true; // the download has been ended
        Host.WaitForScene("Map");
        Assert.False(IsNew("common"));

        Restart();
        WaitForSlowDownload();
        // The same download now goes on, and the message has to vanish without a tap.
        server.Behaviour = ContentServer.Fault.None;
        Host.WaitsForWorkers = true;
        Host.WaitFor(() => ShownFault is null);
        // Proves that the message went because data arrived, and not because the scene that held
        // it was left.
        Assert.Equal("Loading", Scenes.Current);
        Host.WaitForScene("Map");
        Assert.True(IsNew("common") && IsNew("data"));
    }

    private void WaitForSlowDownload()
    {
        server.Asked.Clear();
        // The server lets the request for data rest, so a host that waits for its workers would
        // not let the game's time run on to the message.
        Host.WaitsForWorkers = false;
        PressPlay();
        // The request has to be on its way before the clock runs towards the message, or the test
        // would measure something else.
        WaitForNetwork(() => server.Asked.Contains(Package + "AssetBundle/data"));
        WaitForFault("update_slow");
        SavePicture("update-slow");
    }

    /// <summary>
    /// Three ways to miss the map: a script that can't be parsed, one that fails when the map
    /// starts, and data that the game can't use.
    /// </summary>
    [Theory]
    [InlineData("AssetBundle/luascripts", "Assets/Update/LuaScripts/GameMain.lua.txt", "local Map = = 1")]
    [InlineData("AssetBundle/luascripts", "Assets/Update/LuaScripts/ui/map/MapView.lua.txt", "function Start() Mpa.open() end")]
    [InlineData("AssetBundle/data", "Assets/Update/Data/config/mission.json.txt", """{"units": [{"Difficult": "hard"}]}""")]
    public void An_update_without_a_way_to_the_map_is_given_up_at_the_third_start(string bundle, string file, string text)
    {
        Publish(Package, [bundle], file, text);
        // Two starts fail with the update in place; the third, in AssertMapOpens below, has to do
        // without it.
        for (var start = 0; start < 2; start++)
        {
            PressPlay();
            Host.WaitFor(() => StartModule.Instance.IsLoaded);
            // Time enough for the start to count as failed.
            // Who_ends_the_program_before_the_map_opens_keeps_the_update leaves this out, and
            // there the update stays.
            Host.Run(5);
            Assert.Null(Scenes.Root.FindBelow("now")); // the level to play
            Restart();
        }
        server.Behaviour = ContentServer.Fault.HangsUp; // no way to get anything else now
        AssertMapOpens();
        server.Behaviour = ContentServer.Fault.None;
        server.Asked.Clear();
        Restart();
        AssertMapOpens();
        // The list is still read, so a later update can be noticed, but the bundle that was given
        // up isn't fetched a second time.
        Assert.Contains(Package + "version.json", server.Asked);
        Assert.Empty(AskedFiles());

        // This list has the packaged checksum for the broken bundle again and a new one for
        // common, so it is another update and has to be accepted.
        Publish(Package, "AssetBundle/common");
        Restart();
        AssertMapOpens();
        Assert.True(IsNew("common"));
    }

    [Fact]
    public void Who_ends_the_program_before_the_map_opens_keeps_the_update()
    {
        Publish(Package, "AssetBundle/common");
        // One start more than it takes to give up a broken update. Each ends as soon as the
        // content is loaded, which must not count as a failure.
        for (var start = 0; start < 3; start++)
        {
            PressPlay();
            Host.WaitFor(() => StartModule.Instance.IsLoaded);
            Restart();
        }
        AssertMapOpens();
        Assert.True(IsNew("common"));
    }

    /// <summary>As when two saved games wait for his choice before there is a map.</summary>
    [Fact]
    public void Who_leaves_a_question_unanswered_keeps_the_update()
    {
        // The script asks its question and then fails, so there is no map, but a dialog waits for
        // the player.
        Publish(Package, ["AssetBundle/luascripts"], "Assets/Update/LuaScripts/ui/map/MapView.lua.txt", """
            function Start()
                Util.showInfoView('{"showLeft": true}')
                error('no map yet')
            end
            """);
        for (var start = 0; start < 3; start++)
        {
            PressPlay();
            Host.WaitForScene("Map");
            Host.Run(5);
            // The third round matters: had the update been given up after two, the packaged script
            // would run and this dialog would be missing.
            Assert.NotNull(Scenes.Root.FindBelow("infoView"));
            Restart();
        }
    }

    /// <summary>Who has an account waits for the cloud before there is a map.</summary>
    [Theory]
    [InlineData(null, false, true)] // the provider never answers
    [InlineData(1f, false, true)]
    [InlineData(5f, false, false)]
    [InlineData(null, true, false)] // the program was killed, perhaps by the update
    public void The_time_that_a_login_takes_is_no_fault_of_an_update(float? secondsAfterAnswer, bool isKilled, bool isKept)
    {
        // The script fails just when the game wants to go from the start to the map, so this
        // update can never open one.
        Publish(Package, ["AssetBundle/luascripts"], "Assets/Update/LuaScripts/GameMain.lua.txt",
            "EventCenter = {sendLua = function(_, name) assert(name ~= 'STARTSCENE_TO_MAPSCENE') end}");
        for (var start = 0; start < 2; start++)
        {
            // Needed in each round, since the restart at its end begins without this provider.
            var provider = ConnectAccount();
            var isAnswered = false;
            EventManager.GetInstance().AddEventListener(HTTP.HTTP_THIRD_LOGIN, this, _ => isAnswered = true);
            PressPlay();
            Host.WaitFor(() => provider.Asked is not null && StartModule.Instance.IsLoaded);
            // Ten seconds without an answer must not be held against the update; the time after
            // the answer is what counts. One second is too short to blame it, five are enough.
            Host.Run(10);
            if (secondsAfterAnswer is { } seconds)
            {
                // Even an error is an answer and ends the wait for the login.
                provider.Asked!(new(LoginResult.Error));
                WaitForNetwork(() => isAnswered);
                Host.Run(seconds);
            }
            // Whatever the game would save about this start from here on is lost, so the next one
            // can't know that a login was still pending.
            if (isKilled)
                Store.StopSaving();
            Restart();
        }
        // The third start goes no further than its services, by which time it is decided whether
        // the update stays in use.
        GameStart.makeServices();
        Assert.Equal(isKept, VersionManager.isDownloadWhole);
    }

    private SlowProvider ConnectAccount()
    {
        IPConfig.LoadConfig(new JsonObject { ["CloudSave"] = server.Address });
        Store.Set("FACE_BOOK_UID", "hazel-7");
        // The latest possible end, so the login doesn't count as expired and the game asks the
        // provider at its start.
        Store.Set("FACEBOOK_LOGIN_EXPIRE_TIME", int.MaxValue);
        var provider = new SlowProvider();
        FaceBookManager.Service = provider;
        return provider;
    }

    /// <summary>
    /// Answers nothing by itself: it keeps the callback, and the test calls it when it likes, or
    /// never. A later question replaces the earlier one.
    /// </summary>
    private sealed class SlowProvider : ILoginService
    {
        /// <summary>Takes the answer to the last question.</summary>
        public Action<LoginReply>? Asked { get; private set; }

        public void Login(Action opened, Action<LoginReply> answer) => Asked = answer;
        public void Cancel() { }
        public void Renew(Action<LoginReply> answer) => Asked = answer;
    }

    /// <summary>
    /// Reaching the scene isn't enough, since a broken map script leaves it empty; the level to
    /// play has to be there too.
    /// </summary>
    private void AssertMapOpens()
    {
        PressPlay();
        Host.WaitForScene("Map");
        Host.Run(1);
        Assert.NotNull(Scenes.Root.FindBelow("now"));
    }

    /// <summary>
    /// The button may exist while it is hidden, so it counts only when it and all above it are
    /// active.
    /// </summary>
    private static Node? ShownFault => Scenes.Root.FindBelow("btnOK") is { IsActiveInTree: true } button ? button : null;

    /// <summary>
    /// Waits for whatever message comes and then compares its text in the current language, so a
    /// wrong message fails here with both texts instead of running into the time limit.
    /// </summary>
    private void WaitForFault(string key)
    {
        Host.WaitFor(() => ShownFault is not null, 40);
        Host.Run(1);
        Assert.Equal(LanguageMgr.getInstance().GetText(key), Host.Find("reason").Get<Text>()!.Value);
    }

    /// <summary>
    /// The names leave the folder, are absolute, hit files of the game itself, use the separators
    /// of another system, or differ from a good one by a letter's case, a suffix or a line break.
    /// </summary>
    [Theory]
    [InlineData("../store.db")]
    [InlineData("/etc/cron.d/new")]
    [InlineData("store.db")]
    [InlineData("version.json")]
    [InlineData("AssetBundle/../store.db")]
    [InlineData("AssetBundle/./../../x")]
    [InlineData(@"AssetBundle\..\..\store.db")]
    [InlineData(@"\\server\share")]
    [InlineData("C:/Windows/new")]
    [InlineData("AssetBundle/common:hidden")]
    [InlineData("AssetBundle/common.remote")]
    [InlineData("AssetBundle/new\n")]
    [InlineData("AssetBundle//new")]
    [InlineData("assetbundle/new")]
    [InlineData("AssetBundle")]
    [InlineData("")]
    public void A_list_with_a_hostile_name_writes_nothing(string name)
    {
        // Checksum and length are well formed, so the name is the one reason to refuse the entry.
        var hostile = new JsonObject { ["file"] = name, ["md5"] = Convert.ToHexString(MD5.HashData("x"u8)), ["length"] = 1 };
        AssertNothingIsWritten(new JsonObject { ["resVersion"] = release, ["data"] = new JsonArray(hostile) }.ToJsonString());
    }

    /// <summary>
    /// Attributes take constants only, so RELEASE stands in the text until the test runs. The names
    /// a and A are one file on a disk that ignores case.
    /// </summary>
    [Theory]
    [InlineData("""{"resVersion": "0.0", "data": [{"file": "AssetBundle/new", "md5": "9dd4e461268c8034f5c8564e155c67a6"}]}""")] // of another release
    [InlineData("""{"resVersion": "RELEASE", "data": [{"file": "AssetBundle/a", "md5": ""}, {"file": "AssetBundle/A", "md5": ""}]}""")]
    [InlineData("""{"resVersion": "RELEASE", "data": [null, {"file": null}]}""")]
    [InlineData("""{"resVersion": "RELEASE"}""")]
    [InlineData("[]")]
    [InlineData("<html>")]
    public void What_is_no_list_writes_nothing(string text) => AssertNothingIsWritten(text.Replace("RELEASE", release));

    /// <summary>
    /// Runs the update without any scene. Either event counts as its end, and the list has to be
    /// the last thing asked for, so no file was requested because of it.
    /// </summary>
    private void AssertNothingIsWritten(string list)
    {
        GameStart.makeServices();
        server.Files[Package + "version.json"] = Encoding.UTF8.GetBytes(list);
        var ends = 0;
        foreach (var end in (GAME[])[GAME.CONFIG_HOTUPDATE_FAILED, GAME.ASSETBUNDLE_HOTUPDATE_FAILED])
            EventManager.GetInstance().AddEventListener(end, this, _ => ends++);
        var before = FilesInUserFolder();
        VersionManager.dealLocalVersion();
        Host.WaitFor(() => ends > 0);
        // Gives a late write the time to show itself.
        Host.Run(0.5f);
        Assert.Equal(before, FilesInUserFolder());
        Assert.Equal(Package + "version.json", server.Asked.Last());
    }

    /// <summary>
    /// Sorted, because the order in which a folder is listed isn't fixed and two lists are
    /// compared.
    /// </summary>
    private string[] FilesInUserFolder() =>
        [.. Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories).Where(file => !file.Contains("store.")).Order()]; // which the game itself writes

    /// <summary>
    /// For damage, null removes the file, 0 leaves it empty, and a number overwrites that many
    /// bytes at its beginning with zeros.
    /// </summary>
    [Theory]
    [InlineData("version.json", null, 2)] // the program ended while the files were moved
    [InlineData("AssetBundle/luascripts", 0, 1)] // after a power cut a file is empty
    [InlineData("AssetBundle/luascripts", 20_000, 1)] // some of its scripts can still be read
    public void Damage_is_mended_by_the_next_start(string file, int? damage, int fetched)
    {
        Publish(Package, "AssetBundle/luascripts", "AssetBundle/start");
        PressPlay();
        Host.WaitForScene("Map");

        Restart();
        var path = Path.Combine(folder, file);
        var whole = File.ReadAllBytes(path);
        File.Delete(path);
        // With 20,000 the length stays the same and the end is whole. A zip has its directory
        // there, so it still opens, and later entries can be read.
        if (damage is { } length)
            File.WriteAllBytes(path, length == 0 ? [] : [.. new byte[length], .. whole[length..]]);
        server.Behaviour = ContentServer.Fault.HangsUp; // no way to get it now
        PressPlay();
        Host.WaitForScene("Map");
        // Without a server the game has to fall back on the packaged scripts rather than run the
        // damaged ones.
        Assert.False(IsNew("luascripts"));

        Restart();
        server.Behaviour = ContentServer.Fault.None;
        server.Asked.Clear();
        PressPlay();
        Host.WaitForScene("Map");
        // Without version.json nothing tells that the two bundles are good, so both are fetched;
        // otherwise just the damaged one.
        Assert.Equal(fetched, AskedFiles().Length);
        Assert.True(IsNew("luascripts"));
        Assert.Contains("new.txt", Game.loadAssetBundle("start")!.Files);
    }

    [Fact]
    public void A_file_that_cannot_be_put_in_its_place_is_no_success()
    {
        Publish(Package, "AssetBundle/common");
        PressPlay();
        // The download itself succeeds, but a folder bars the name that the finished file has to
        // take.
        var obstacle = Directory.CreateDirectory(Path.Combine(folder, "AssetBundle/common")); // as a file that another program holds
        Host.WaitFor(() => Scenes.Root.FindBelow("btnOK") is { IsActiveInTree: true });
        Host.Run(1);
        // The list may be written only when the files are in place, or the next start would
        // believe in an update that isn't there.
        Assert.False(File.Exists(Path.Combine(folder, "version.json")));
        Host.Tap("btnOK"); // fails again, and shows it again
        Host.Run(1);
        // Works on an empty folder alone, so it would also fail if the game had put something
        // inside.
        obstacle.Delete();
        Host.Tap("btnOK");
        Host.WaitForScene("Map");
        Assert.True(IsNew("common"));
    }

    [Fact]
    public void A_script_fetches_a_tile_set_and_the_board_shows_it()
    {
        const string place = "dynamic-tileset/AssetBundle/dynamic-tileset-sea";
        server.Files["/sea"] = MakeTileSet();
        PressPlay();
        Host.WaitForScene("Map");
        // The script checks that progress grows and never passes the total. Seen is the share that
        // has arrived, so it ends at 1.
        ScriptHost.Run($"""
            seen = 0
            AWS3Manager.downloadFileAsync('{server.Address}/sea', '{place}', function(_, isSuccess) done = isSuccess end,
                function(_, current, total) assert(current > seen and current <= total); seen = current / total end, 5)
            """, "test");
        Host.WaitFor(() => ScriptHost.Find("done").ToBoolean());
        Assert.Equal("1", ScriptHost.Find("seen").ToString());

        Assert.True(MahjongImage.SelectTile(MahjongUnit2D.TileSetId.Sea));
        QuickStart.OpenLevel(7);
        WaitForPlay();
        Assert.Equal(MahjongUnit2D.TileSetId.Sea, MahjongImage.CurrentTileInfo!.ID);
        SavePicture("downloaded-tiles");
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void A_damaged_tile_set_costs_nothing_else()
    {
        Publish(Package, "AssetBundle/common");
        PressPlay();
        Host.WaitForScene("Map");
        var tiles = Path.Combine(folder, "dynamic-tileset/AssetBundle/dynamic-tileset-sea");
        // No zip at all, so the tile set can't be opened. It has to be refused and deleted, while
        // the installed update stays as it is.
        File.WriteAllText(tiles, "half of it");
        Assert.False(MahjongImage.SelectTile(MahjongUnit2D.TileSetId.Sea));
        Assert.False(File.Exists(tiles));
        AssertAllIsThere();
    }

    /// <summary>A copy of a packaged one.</summary>
    private static byte[] MakeTileSet()
    {
        using var stream = new MemoryStream();
        using (var source = ZipFile.OpenRead(Path.Combine(Assets.Folder, "AssetBundle/mj_pet")))
        using (var copy = new ZipArchive(stream, ZipArchiveMode.Create, leaveOpen: true))
            foreach (var entry in source.Entries)
            {
                using var from = entry.Open();
                // Moves the pictures to the folder of the other set. When creating a zip, one
                // entry has to be closed before the next is made, which the end of each turn sees
                // to.
                using var to = copy.CreateEntry(entry.FullName.Replace("Game/Mj/Textures/Pet/", "Dynamic/TileSet/Dynamic-TileSet-Sea/Textures/")).Open();
                from.CopyTo(to);
            }
        return stream.ToArray();
    }

    /// <summary>
    /// Progress, the list and the scripts are barred, also when written in another case or reached
    /// by way of an allowed folder.
    /// </summary>
    [Theory]
    [InlineData("store.db")]
    [InlineData("version.json")]
    [InlineData("AssetBundle/luascripts")]
    [InlineData("assetbundle/luascripts")]
    [InlineData("dynamic-tileset/../store.db")]
    public void A_script_can_write_neither_progress_nor_scripts(string place)
    {
        server.Files["/x"] = [1];
        PressPlay();
        Host.WaitForScene("Map");
        var before = FilesInUserFolder();
        // Done becomes true when the download is refused, so the wait below ends on the failure
        // that is wanted.
        ScriptHost.Run($"AWS3Manager.downloadFile('{server.Address}/x', function(_, isSuccess) done = not isSuccess end, '{place}', 5, 1)", "test");
        Host.WaitFor(() => ScriptHost.Find("done").ToBoolean());
        Assert.Equal(before, FilesInUserFolder());
        // The place is judged before anything is sent, so the server never hears of it.
        Assert.DoesNotContain("/x", server.Asked);
    }
}

/*
 * Checks how texts and avatar pictures reach the game from a content server or from folders beside
 * the save. A test fills server.Files or those folders, starts the game with the storage setting
 * in place, asks through FirebaseManager, a script or an Avatar node, and steps the host until the
 * answers have come. Two clocks matter: Host.Run moves the game's time, while the network needs
 * real time, so some waits sleep between steps. The server's Behaviour makes it fall silent where
 * a test needs an answer that stays away.
 */
using SkiaSharp;
using static LanternTiles.EventConfig;

namespace LanternTiles.Tests;

public class BucketTests : GameTest
{
    private readonly ContentServer server = new();

    public override void Dispose()
    {
        base.Dispose();
        server.Dispose();
    }

    /// <param name="place">The setting for both buckets; folders beside the save without one.</param>
    private void Start(string? place)
    {
        // The setting has to be on the disk before StartMap. Both buckets get the same address, so
        // server.Files holds texts and pictures together.
        if (place is not null)
            File.WriteAllText(Path.Combine(UserFolder.Current, ServiceSettings.FILE), $$"""{"Files": "{{place}}", "Pictures": "{{place}}"}""");
        StartMap();
    }

    private static byte[] Paint(SKColor colour)
    {
        using var pixels = new SKBitmap(60, 40);
        pixels.Erase(colour);
        return pixels.Encode(SKEncodedImageFormat.Png, 100).ToArray();
    }

    private static SKColor MiddleOf(Picture picture)
    {
        using var pixels = picture.ToBitmap();
        Assert.Equal(0, pixels.GetPixel(2, 2).Alpha); // it is round
        return pixels.GetPixel(pixels.Width / 2, pixels.Height / 2);
    }

    private static string Run(string script) => ScriptHost.Run(script, "test").ToString();

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_script_gets_a_text_with_progress_and_the_picture_of_a_player(bool isOnServer)
    {
        // The last letter is one character but two bytes in UTF-8, which makes 30001 characters
        // and 30002 bytes. Progress is expected in bytes and the length of the content in
        // characters, so a mix-up of the two shows.
        var text = new string('x', 30000) + "é";
        Start(isOnServer ? server.Address : null);
        if (isOnServer)
        {
            server.Files["/news.txt"] = System.Text.Encoding.UTF8.GetBytes(text);
            server.Files["/avatar/7.png"] = Paint(SKColors.Red);
        }
        else
        {
            Directory.CreateDirectory(Path.Combine(UserFolder.Current, "pictures/avatar"));
            Directory.CreateDirectory(Path.Combine(UserFolder.Current, "files"));
            File.WriteAllText(Path.Combine(UserFolder.Current, "files/news.txt"), text);
            File.WriteAllBytes(Path.Combine(UserFolder.Current, "pictures/avatar/7.png"), Paint(SKColors.Red));
        }
        ScriptHost.Run("""
            answers, steps, face = {}, {}, Game.getCurrentCanvas():add('view/count')
            local function keep(file, isSuccess, content) table.insert(answers, file .. tostring(isSuccess) .. #content) end
            FirebaseManager.downloadInLua('news.txt', 'news/today.txt', keep, function(name, now, all) table.insert(steps, now .. '/' .. all) end)
            FirebaseManager.downloadInLua('news.txt', '', keep)
            FirebaseManager.downloadInLua('none.txt', '', keep)
            FirebaseManager.downloadInLua('news.txt', '../LuaScripts/news.txt', keep)
            FirebaseManager.downloadInLua('../profile.db', '', keep)
            EventCenter:on('FIREBASE_AVATAR_DOWNLOAD_FINISHED', function(data) shown = data.id .. data.avatarStr end)
            FirebaseManager.downloadAvatar(7, 'avatar/7.png')
            """, "test");
        Host.WaitFor(() => ScriptHost.Find("shown").ToString() != "nil" && Run("return #answers") == "5");
        Assert.Equal("7avatar/7.png", ScriptHost.Find("shown").ToString());
        Assert.Equal("30002/30002", Run("return steps[#steps]"));
        // A folder gives the text in a single step, the server in several.
        Assert.Equal(isOnServer, Run("return #steps") != "1");
        // The answers may come in any order, so they are sorted by character code, which puts '.'
        // before 'n'. A path that climbs out with '..' fails both as source and as target, and a
        // failure brings an empty content.
        Assert.Equal(
            ["../profile.dbfalse0", "news.txtfalse0", "news.txttrue30001", "news.txttrue30001", "none.txtfalse0"],
            Run("return table.concat(answers, ' ')").Split(' ').Order(StringComparer.Ordinal));
        Assert.Equal(text, File.ReadAllText(Path.Combine(UserFolder.Current, "news/today.txt")));
    }

    [Fact]
    public void A_text_that_does_not_come_within_a_minute_is_given_up()
    {
        server.Behaviour = ContentServer.Fault.SilentWithin;
        server.Files["/news.txt"] = new byte[100];
        Start(server.Address);
        Host.WaitsForWorkers = false;
        List<(bool IsSuccess, string Content)> answers = [];
        FirebaseManager.GetInstance()!.downloadInLua("news.txt", "", (_, isSuccess, content) => answers.Add((isSuccess, content)), null);
        // The game's clock may move only once the request has reached the server, or the minute
        // could be over before anything was asked.
        Assert.True(SpinWait.SpinUntil(() => !server.Asked.IsEmpty, 5000));
        Host.Run(59);
        Assert.Empty(answers);
        Host.Run(1.1f);
        // By now 60.1 seconds of game time have passed, but with WaitsForWorkers off the answer
        // may still need real time to arrive, so this steps on for a second or more before it
        // gives up.
        for (var i = 0; i < 500 && answers.Count == 0; i++, Thread.Sleep(2))
            Host.Step();
        Assert.Equal([(false, "")], answers);
    }

    [Fact]
    public void Of_pictures_for_the_same_place_only_the_latest_comes()
    {
        Start(server.Address);
        foreach (var name in new[] { "a", "b", "c" })
            server.Files[$"/avatar/{name}.png"] = Paint(SKColors.Blue);
        List<string> come = [];
        EventManager.GetInstance().AddEventListener<EvtFirebaseAvatarDone>(GAME.FIREBASE_AVATAR_DOWNLOAD_FINISHED, this, evt => come.Add(evt!.avatarStr));
        var firebase = FirebaseManager.GetInstance()!;
        firebase.downloadAvatar(1, "avatar/a.png");
        firebase.downloadAvatar(1, "avatar/b.png");
        firebase.downloadAvatar(2, "avatar/c.png");
        EventManager.GetInstance().DispachEvent(GAME.FIREBASE_AVATAR_DESTROY, 2);
        // Player 1 asked for a and then b, so a is dropped, and the destroy event cancels c for
        // player 2. One picture is left.
        Host.Run(0.5f);
        Assert.Equal(["avatar/b.png"], come);
    }

    [Fact]
    public void A_face_is_that_of_the_player_who_was_meant_last()
    {
        Servers.SetStorage(server.Address);
        StartMap();
        server.Files["/avatar/red.png"] = Paint(SKColors.Red);
        var node = new Node("face", Util.getCurrentCanvas()!);
        var image = node.Add<Image>();
        var avatar = node.Add<Avatar>();

        avatar.setAvatar("avatar/red.png");
        avatar.setAvatar("tx_1.png");
        var own = image.Picture;
        WaitForNetwork();
        // The red picture was asked for first and may arrive after the player's own choice, but
        // must not replace it.
        Assert.Same(own, image.Picture);

        avatar.setAvatar("avatar/red.png");
        Assert.NotSame(own, image.Picture); // nobody's face, until the right one is there
        WaitForNetwork();
        Assert.Equal(SKColors.Red, MiddleOf(image.Picture!));

        server.Behaviour = ContentServer.Fault.SilentAtOnce;
        avatar.setAvatar("avatar/green.png");
        Host.Run(3.1f);
        avatar.setAvatar("?");
        var nobody = image.Picture;
        avatar.setAvatar("avatar/red.png"); // known by now
        // The server is silent and no step has run since the call, so the red picture can come
        // only from what the game has kept.
        Assert.Equal(SKColors.Red, MiddleOf(image.Picture!));
        Assert.NotSame(nobody, image.Picture);
    }

    private void WaitForNetwork()
    {
        // Waits at least 300 milliseconds whatever happens, because one caller checks that a
        // picture does not change and so has no event to wait for.
        for (var i = 0; i < 100; i++, Thread.Sleep(3))
            Host.Step();
    }
}

/*
 * Opens the settings from the map and follows what leads out of them: the help with its mail, the
 * support desk, the camera, and the back key. Nothing reaches the system, as handlers on the
 * browser and the clipboard and a recording desk catch what would be handed over. They are
 * attached before StartMap so that nothing is missed. The two Open helpers tap a button and let a
 * second pass, which leaves the next view ready for the following step.
 */
using SkiaSharp;

namespace LanternTiles.Tests;

public class SettingsTests : GameTest
{
    private static Player Player => Game.getInstance().player;

    public override void Dispose()
    {
        Assert.Empty(Host.Errors);
        base.Dispose();
    }

    [Theory]
    [InlineData("English", "No more pairs. What now?")]
    [InlineData("Chinese", "没有能消的牌了，怎么办？")]
    public void Questions_are_answered_without_a_connection(string language, string second)
    {
        // A set, so asking for the same address again would not show, whereas the list of copied
        // texts below would reveal a repetition.
        HashSet<string> pages = [];
        List<string> copied = [];
        Browser.Asked += pages.Add;
        SharedClipboard.TextCopied += copied.Add;
        StartMap();
        // Chosen while the map is already open, so the views opened afterwards must pick up the
        // new language.
        LanguageMgr.getInstance().SelectLanguage(language);
        Open("btnSettings");
        SavePicture($"settings-{language}");
        // Found through its row, because the row of the camera has a button of the same name.
        Open(Host.Find("help").Find("button")!);
        SavePicture($"help-{language}");
        var questions = Host.Find("questions").Children;
        Assert.Equal((10, second), (questions.Length, TextOf(questions[1], "text")));
        Host.Tap(questions[1]);
        Host.Step();
        // Opening one question must leave the other nine closed.
        Assert.Equal([questions[1]], questions.Where(question => question.FindBelow("answer")!.IsActive));
        SavePicture($"help-open-{language}");
        // Clicks the button itself instead of a place on the screen, since the last question may
        // lie below the visible part of the list.
        questions[^1].Get<Button>()!.Click();
        Host.Run(0.1f);
        // The opened answer must have been scrolled into sight: its lower edge may not lie below
        // that of the view, with one unit of tolerance.
        Assert.InRange(LowerEdge(questions[^1]), LowerEdge(Host.Find("view")) - 1, 1280);
        Host.Tap("btnWrite");
        Host.Run(1);
        // Read from the same settings as the game uses, so the test need not repeat the address.
        var address = Json.Read<LWConsentSetting>(Assets.Load<string>("loftwing")!).emailAddressForCRM;
        var mail = Assert.Single(pages);
        Assert.StartsWith($"mailto:{address}?", Uri.UnescapeDataString(mail));
        Assert.Contains("?subject=Lantern%20Tiles%20", mail);
        SavePicture($"help-written-{language}");
        // The address is copied as well, once, for players who have no mail program.
        Assert.Equal([address], copied);

        static float LowerEdge(Node node) => node.ToWorld(node.Rect.Min).Y;
    }

    [Fact]
    public void A_support_desk_learns_who_would_ask()
    {
        var desk = new RecordedDesk();
        // Set before the map starts, because the user is handed over during the start and no view
        // has to be opened for it.
        HelpShiftManager.Support = desk;
        StartMap();
        var id = FirebaseManager.GetInstance()!.firebaseUserId;
        Assert.NotEmpty(id);
        Assert.Equal(new Dictionary<string, string> { ["adid"] = "", ["vid"] = "", ["reback_id"] = id }, desk.User);
    }

    /// <summary>
    /// Keeps the latest data it was given, and stays null if nobody has called it.
    /// </summary>
    private sealed class RecordedDesk : ISupportDesk
    {
        public IReadOnlyDictionary<string, string>? User { get; private set; }

        public void SetUser(IReadOnlyDictionary<string, string> metadata) => User = metadata;
        public void ShowFAQs() { }
    }

    [Fact]
    public void The_camera_hands_over_a_picture_of_the_map()
    {
        IReadOnlyDictionary<string, byte[]> copied = new Dictionary<string, byte[]>();
        SharedClipboard.Copied += files => copied = files;
        StartMap();
        Player.setMaxMission(2, 10, true, true);
        ScriptHost.Run("MapModule.show()", "test");
        Host.Run(2);
        Open("btnSettings");
        SavePicture("settings");
        Open(Host.Find("camera").Find("button")!);
        SavePicture("camera");
        // The finger moves up by 360, but the frame stops at its limit of 280. The second drag
        // goes down by 280 and takes it off that limit again.
        Host.Drag(new(360, 640), new(360, 1000));
        Assert.Equal(280, Host.Find("photoFrame").Position.Y);
        Host.Drag(new(360, 900), new(360, 620));
        Host.Tap("btnShutter");
        // Short enough to catch the flash in the picture before it fades.
        Host.Run(0.05f);
        SavePicture("camera-flash");
        Host.Run(1);
        SavePicture("camera-share");
        Host.Tap("btnShare");
        Host.Run(1);
        SavePicture("camera-after");
        // The views that were hidden for the picture must be fully visible again, and no dialog
        // may remain open over the map.
        Assert.Equal(1, Host.Find("btnSettings").AlphaInTree);
        Assert.Null(Util.getCurrentCanvas()!.GetBelow<ViewAction>());
        // The order is part of the check, not only the two formats. Both must decode to a card of
        // the same size.
        Assert.Equal(["image/bmp", "image/png"], copied.Keys); // Windows gets the first one
        foreach (var type in copied.Keys)
        {
            using var card = SKBitmap.Decode(copied[type]);
            Assert.Equal((678, 796), (card.Width, card.Height));
        }
        // Saves the card for a look by eye, but only if the variable names a folder. An ordinary
        // run writes nothing here.
        if (Environment.GetEnvironmentVariable("PICTURES") is { } folder)
            File.WriteAllBytes(Path.Combine(folder, "camera-card.png"), copied["image/png"]);
    }

    [Theory]
    [InlineData("choice", "sheet")]
    [InlineData("name", "frame")]
    public void The_back_key_first_leaves_the_list_or_the_field(string control, string seenWhileOpen)
    {
        StartMap();
        Open("btnSettings");
        var open = Host.Find("SettingsView").FindBelow(control)!;
        Host.Tap(open);
        Host.Run(0.1f);
        Assert.True(open.FindBelow(seenWhileOpen)!.IsActive);
        // The first press may close only the list or the field. The second one then closes the
        // settings, after which no view is left on the canvas.
        Host.Press(Key.Escape);
        Host.Run(1);
        Assert.False(open.FindBelow(seenWhileOpen)!.IsActive);
        Host.Press(Key.Escape);
        Host.Run(1);
        Assert.Null(Util.getCurrentCanvas()!.GetBelow<ViewAction>());
    }

    private void Open(string name) => Open(Host.Find(name));

    private void Open(Node button)
    {
        Host.Tap(button);
        Host.Run(1);
    }

    private static string TextOf(Node node, string name) => node.FindBelow(name)!.Get<Text>()!.Value;
}

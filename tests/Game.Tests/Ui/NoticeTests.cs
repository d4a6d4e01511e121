/*
 * Tests the short messages laid over a scene: toasts, the loading indicator, tips, the sign with
 * the goal of a level and the information dialog. No scene is loaded; the constructor sets up
 * services, content and language and adds a bare canvas for Util to put the messages on. Most
 * checks then run the clock to just before or just after a limit and look at which text is there.
 */
namespace LanternTiles.Tests;

public class NoticeTests : GameTest
{
    public NoticeTests()
    {
        GameStart.makeServices();
        GameStart.openContent();
        LanguageMgr.getInstance().Init();
        // The node joins the scene through its parent, so the reference can be dropped.
        _ = new Node("Canvas", Scenes.Root) { Fills = true, Position = Screen.Size / 2 };
    }

    [Fact]
    public void One_toast_at_a_time()
    {
        Util.showToast("first");
        Util.showToast("second");
        Host.Run(0.5f);
        Assert.Equal("first", Host.Find("toast").GetBelow<Text>()!.Value);
        // After 2.7 in all the first toast is over. The next one shows its own text at once, so
        // "second" was dropped and not queued.
        Host.Run(2.2f);
        Util.showToast(Toast.ToastType.NoMatch);
        Host.Run(0.5f);
        Assert.Equal("No more pairs!", Host.Find("toast").GetBelow<Text>()!.Value);
    }

    [Fact]
    public void The_loading_indicator_counts_its_time_from_the_last_call()
    {
        Util.showLoadingIndicate("one", 5);
        Host.Run(3);
        Util.showLoadingIndicate("two", 5);
        // At 7.9 the 5 of the first call are long over, but the second call is 4.9 old. Another
        // 0.2 brings it to 5.1, and the indicator goes.
        Host.Run(4.9f);
        Assert.Equal("two", Host.Find("loadingIndicate").GetBelow<Text>()!.Value);
        Host.Run(0.2f);
        Assert.Null(Scenes.Root.FindBelow("loadingIndicate"));
    }

    [Fact]
    public void A_tip_gives_way_to_the_next_one_and_goes_with_its_dialog()
    {
        Util.showInfoView("""{"titleKey":"common_info","showClose":true}""", null, null, null);
        Host.Run(0.5f);
        Util.showBubble("first", default);
        Util.showBubble("second", default);
        // Fails if both tips are there as well as if neither is.
        Assert.Equal("second", Assert.Single(Scenes.Root.AllBelow<Text>(), text => text.Value is "first" or "second").Value);
        Host.Press(Key.Escape);
        // No frame runs after the key, so the tip has to go together with the dialog and not a
        // moment later.
        Assert.Null(Scenes.Root.FindBelow("BubbleToast"));
    }

    /// <summary>
    /// One jar and several are worded differently, and a level that is done has its own text. The
    /// last row adds mode 1 to mode 5, and two goals share one general sentence.
    /// </summary>
    [Theory]
    [InlineData(5, 1, false, "Fill the jar with embers")]
    [InlineData(5, 2, false, "Fill all jars with embers")]
    [InlineData(5, 1, true, "All embers home!")]
    [InlineData(7, 0, false, "Clear all tiles")]
    [InlineData(5, 1, false, "Reach all goals", 1)]
    public void The_goal_is_told_in_words(int mode, int jars, bool isDone, string text, params int[] moreModes)
    {
        var view = Assets.Load<Template>("board/goal")!.Make<GoalView>(Util.getCurrentCanvas());
        // The jars stand 8 apart so that they do not overlap.
        EditorMJUnit[] units = [.. Enumerable.Range(0, jars).Select(i => new EditorMJUnit(new Int3(8 * i, 0, 0), (int)GameConfig.SPRITE_HOME.JarSmall))];
        view.init(new EditorData { mode = mode, modes = [mode, .. moreModes], units = units }, isDone, hasBoss: false);
        Assert.Equal(text, view.txtGoal.Value);
    }

    [Theory]
    [InlineData("English")]
    [InlineData("Chinese")]
    public void Two_goals_and_their_words_share_the_sign(string language)
    {
        LanguageMgr.getInstance().SelectLanguage(language);
        var view = Assets.Load<Template>("board/goal")!.Make<GoalView>(Util.getCurrentCanvas());
        view.init(new EditorData { mode = 5, modes = [5, 1], units = [] }, complete: false, hasBoss: false);
        Host.Run(1);
        var (words, icons) = (view.txtGoal, view.goUncomplete);
        var left = words.Node.ToWorld(words.Node.Rect.Min).X;
        // The words must begin to the right of the icons and, by their written width, end before
        // the edge of the sign. Both languages are tried because their texts differ in length.
        Assert.InRange(left, icons.ToWorld(icons.Rect.Max).X, float.MaxValue);
        Assert.InRange(left + words.WrittenSize.X, 0, view.Node.ToWorld(view.Node.Rect.Max).X);
    }

    /// <summary>
    /// The row without a button answers with Escape, which has to count as closing.
    /// </summary>
    [Theory]
    [InlineData("btnLeft", "left")]
    [InlineData("btnRight", "right")]
    [InlineData("close", "close")]
    [InlineData(null, "close")]
    public void The_information_dialog_calls_back_for_the_answer_given(string? button, string expected)
    {
        List<string> answers = [];
        var texts = """{"titleKey":"common_info","content":"Is this it?","showLeft":true,"isShowRight":true,"showClose":true}""";
        Util.showInfoView(texts, () => answers.Add("left"), () => answers.Add("right"), () => answers.Add("close"));
        // Were this key accepted, the list of answers would start with a "close" that nobody
        // expects.
        Host.Press(Key.Escape); // too early
        Host.Run(0.5f);
        Assert.Equal("Info", Host.Find("title").Get<Text>()!.Value);
        Host.Tap("btnRight"); // nobody has read yet what he would agree to
        // The tap just before came too soon to count. Waiting 0.4 more lets the second one
        // through, and the list must still hold a single "right".
        if (button == "btnRight")
            Host.Run(0.4f);
        if (button is null)
            Host.Press(Key.Escape);
        else
            Host.Tap(button);
        Host.Run(0.5f);
        Assert.Equal([expected], answers);
        Assert.Null(Scenes.Root.FindBelow("infoView"));
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void Who_is_only_told_something_can_go_on_at_once()
    {
        var answers = 0;
        Util.showInfoView("""{"titleKey":"common_info","content":"It is."}""", null, () => answers++, null);
        Host.Run(0.5f);
        // Here there is nothing to choose, so the same early tap that the dialog with two answers
        // ignores must count.
        Host.Tap("btnRight");
        Host.Run(0.3f);
        Assert.Equal(1, answers);
    }
}

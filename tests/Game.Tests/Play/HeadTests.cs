/*
 * Makes single views from their board templates, feeds them by direct calls and lets Host.Run move
 * the time on before it reads what they show. Nothing else drives them, so a test must do by hand
 * what a board would do, such as pausing or resetting. Expected values lie just before and just
 * after a limit, so a change in how long something lasts shows up here. Callbacks write into a
 * list, which checks their order as well as their number.
 */
namespace LanternTiles.Tests;

/// <summary>Combo, score, wand, clock and goals: the views in the head of the board, without a board.</summary>
public class HeadTests : GameTest
{
    /// <summary>
    /// xUnit makes a new instance for every test, so an audio manager is there before any view is
    /// made.
    /// </summary>
    public HeadTests() => new Node("game").Add<AudioManager>();

    /// <summary>
    /// The view hangs below the scene root. Missing templates are not handled: the test simply
    /// fails here.
    /// </summary>
    private static T Make<T>(string template) where T : Behaviour => Assets.Load<Template>($"board/{template}")!.Make<T>(Scenes.Root);

    [Theory]
    [InlineData("x4", 4, 5.9f)] // three removals: four times the points, for 6 seconds
    [InlineData("x1", 1, 6.1f)]
    public void A_combo_waits_so_long_for_the_next_removal(string label, int combo, float seconds)
    {
        var meter = Make<Combo>("combo");
        for (var i = 0; i < 3; i++)
            meter.increaseCombo(false);
        // The limit of 6 seconds lies between the two rows. The label falls back to x1, while both
        // rows expect the same totals, which outlive the combo.
        Host.Run(seconds);

        Assert.Equal((combo, label), (meter.getComboNum(), meter.text.Value));
        Assert.Equal((2, 6), (meter.TotalComboNum, meter.ComboXNum));
    }

    [Fact]
    public void A_removal_in_time_keeps_the_combo_though_it_is_shown_later()
    {
        var meter = Make<Combo>("combo");
        meter.increaseCombo(false);
        Host.Run(7.9f);
        // This removal comes at 7.9 seconds and the check at 8.1. The true argument marks one that
        // is shown later, yet it must count from now: 1 + 1 + 1 = 3.
        meter.increaseCombo(true);
        Host.Run(0.2f); // the tile turns over
        Assert.Equal(3, meter.getComboNum());
    }

    [Theory]
    [InlineData(0.5f)] // ends exactly on 0
    [InlineData(0.3f)]
    public void A_hot_combo_holds_the_highest_level_for_its_time(float frameTime)
    {
        // With frames of 0.5 the 3 seconds are used up to exactly 0; with 0.3 rounding may leave a
        // small rest. Both must end the hot time.
        Host.FrameTime = frameTime;
        var meter = Make<Combo>("combo");
        meter.hotCombo(3);
        Host.Run(2);
        Assert.Equal(10, meter.increaseCombo(false));
        // Now 3.5 seconds have gone, so the hot time is over, but the removal at 2 seconds still
        // holds the level. At 5.5 seconds the combo is lost.
        Host.Run(1.5f);
        Assert.Equal(10, meter.getComboNum()); // from here on as after any removal
        Host.Run(2);
        Assert.Equal(1, meter.getComboNum());
    }

    [Fact]
    public void A_hot_combo_ends_when_the_combo_begins_anew()
    {
        var meter = Make<Combo>("combo");
        meter.hotCombo(3);
        meter.resetCombo(); // another board
        // One removal after the reset gives 2. If the hot time had outlived the reset, it would
        // give 10.
        meter.increaseCombo(false);
        Assert.Equal(2, meter.getComboNum());
    }

    [Fact]
    public void A_combo_stands_still_in_a_pause()
    {
        var meter = Make<Combo>("combo");
        meter.increaseCombo(false);
        // Two ways lead to a pause: the direct call and the events of the pause view. Ten seconds
        // would end this combo, so 2 proves that neither lets time pass, and 1 that closing the
        // view sets it going again.
        meter.setPause(true);
        Host.Run(10);
        meter.setPause(false);
        EventManager.GetInstance().DispachEvent(EventConfig.UI.PAUSEVIEW_OPEN);
        Host.Run(10);
        Assert.Equal(2, meter.getComboNum());
        EventManager.GetInstance().DispachEvent(EventConfig.UI.PAUSEVIEW_CLOSED);
        Host.Run(10);
        Assert.Equal(1, meter.getComboNum());
    }

    [Theory]
    [InlineData("100 200 300", 0, 0, 0f)]
    [InlineData("100 200 300", 50, 0, 0.1321f)] // half way to the first star
    [InlineData("100 200 300", 100, 1, 0.2642f)]
    [InlineData("100 200 300", 250, 2, 0.7254f)] // two stars at once: the bar goes on from the first
    [InlineData("100 200 300", 1000, 3, 1f)]
    [InlineData("", 500, 0, 0f)]
    public void The_bar_tells_the_way_to_the_next_star(string stars, int points, int reached, float fill)
    {
        var score = Make<Score>("score");
        score.setStarLevelList(Util.parseInts(stars, ' '), 1);
        // Points are added without a removal, then a second is left for the bar to move. At 50 of
        // 100 points it stands at half of 0.2642, the place of the first star, and 1000 points
        // stop at 1.
        score.addScoreDirectly(points);
        Host.Run(1);

        Assert.Equal(reached, score.getStar());
        Assert.Equal(fill, score.progressBar.FillAmount, 0.001f);
        // The maximum is a tenth above the last level: 300 gives 330. Without levels it is 0, and
        // no number of points reaches a star.
        Assert.Equal(stars == "" ? 0 : 330, score.getMaxScore());
    }

    [Fact]
    public void Each_score_shows_one_new_star()
    {
        var score = Make<Score>("score");
        score.setStarLevelList([100, 200, 300], 1.1f);
        score.addScore(25, false);
        Assert.Equal("x2 x1 x1", Shown());
        score.addScore(1, true);
        Assert.Equal("x2 x2 x1", Shown());

        // Lists what the stars are playing, from left to right. A call to addScore turns one x1
        // into x2, so two calls are needed for two stars.
        string Shown() => string.Join(' ', score.starList.Select(star => star.Playing()!.Movement));
    }

    [Fact]
    public void The_clock_counts_seconds_and_rings()
    {
        var clock = Make<Timer>("timer");
        var told = new List<string>();
        clock.init(90, () => told.Add("end"), left => told.Add($"{left}"));
        // Time that passes before startCountdown must neither change the text nor call back.
        Host.Run(3);
        Assert.Equal(("01:30", 0), (clock.txtTime.Value, told.Count));

        clock.startCountdown();
        Host.Run(2);
        clock.setPause(true);
        Host.Run(5);
        clock.setPause(false);
        Assert.Equal("89 88", string.Join(' ', told));

        // Seconds are added while the text is coloured for 0.5 seconds: at 0.45 it is still
        // coloured, at 0.65 white again. The duration grows as well, 90 + 5 = 95.
        clock.AddCountdownWithAnim(5, 0.5f);
        Host.Run(0.45f);
        Assert.NotEqual(SkiaSharp.SKColors.White, clock.txtTime.Colour);
        Host.Run(0.2f);
        Assert.Equal((95, SkiaSharp.SKColors.White), (clock.duration, clock.txtTime.Colour));

        clock.playTipsTimes(2, () => told.Add("rung"));
        // Two rings are still going on after 1.5 seconds and have ended after 2.5, when the
        // callback has come.
        Host.Run(1.5f);
        Assert.True(clock.goAnim.Node.IsActive);
        Host.Run(1);
        Assert.False(clock.goAnim.Node.IsActive);
        Assert.Contains("rung", told);

        Host.Run(100);
        // The 0 is told before the end, and nothing is told after it, though time runs on.
        Assert.Equal(["1", "0", "end"], told[^3..]);
    }

    [Fact]
    public void Points_make_dessert_time_longer()
    {
        var wand = Make<Wand>("wand");
        wand.Node.IsActive = true;
        var told = new List<string>();
        wand.OnStarted = () => told.Add("started");
        wand.OnEnding = () => told.Add("ending");
        wand.OnEnded = () => told.Add("ended");
        wand.init(10, 4, [100, 200, 300], [1, 2, 3]);
        // A full bar starts dessert time, which lasts 4 seconds as given to init.
        wand.setProgress(1, 0);
        Host.Run(1);
        Assert.Equal(["started"], told);

        // 250 points pass the levels 100 and 200, which return their entries 1 and 2. The next
        // call returns nothing, since 260 passes no further level.
        Assert.Equal([1, 2], wand.SetScore(250));
        Assert.Empty(wand.SetScore(260));
        wand.AddDessertTime(3);
        // The end moves from 4 to 4 + 3 = 7 seconds. One second has gone already, so the checks
        // are at 6.9 and 7.1.
        Host.Run(5.9f);
        Assert.True(wand.IsInDessertTime);
        Host.Run(0.2f);
        Assert.Equal(["started", "ending"], told);
        Host.Run(1);
        Assert.Equal(["started", "ending", "ended"], told);
    }

    [Fact]
    public void Dessert_time_can_be_ended_at_once()
    {
        var wand = Make<Wand>("wand");
        wand.Node.IsActive = true;
        wand.init(10, 60, [], []);
        wand.setProgress(1, 0);
        Host.Run(1);
        // Of 60 seconds only one has gone, so nothing but this call can end it and empty the bar.
        // The empty lists mean that no score brings a reward.
        wand.SetDessertTimeHardOver();
        Host.Run(1);
        Assert.Equal((false, 0), (wand.IsInDessertTime, wand.imgFill.FillAmount));
    }

    [Theory]
    [InlineData(3, "10 1 2563 11", "goblin-big x1")]
    [InlineData(3, "2561 2562 11", "goblin x2")]
    [InlineData(0, "11 11 12 12 71 3073", "clear x4")]
    [InlineData(7, "11 11", "boss x1")]
    public void A_goal_has_its_picture_and_its_count(int mode, string units, string shown)
    {
        var goal = Make<TargetIcon>("target-icon");
        goal.init(new EditorData { units = [.. Util.parseInts(units, ' ').Select(id => new EditorMJUnit(default, id))] }, mode);
        // Single also demands that exactly one icon is active. The number follows the kind of
        // goal: six units give x4 in the third row, and two give x1 in the last.
        Assert.Equal(shown, $"{goal.lstIcon.Single(icon => icon.IsActive).Name} {goal.textTarget!.Value}");
    }

    [Fact]
    public void A_number_counts_up()
    {
        Host.FrameTime = 0.25f;
        var number = new Node("number", Scenes.Root).Add<Text>().Node.Add<AddScore>();
        var isDone = false;
        number.setTemplate("{0} points");
        // Counts from 100 to 200 in 1 second, so 150 is shown at half time. The second run goes on
        // to 1.1 seconds, where the number must stop at 200 and not overshoot.
        number.targetTo(1, 100, 200, () => isDone = true);
        Host.Run(0.5f);
        Assert.Equal(("150 points", false), (number.Get<Text>()!.Value, isDone));
        Host.Run(0.6f);
        Assert.Equal(("200 points", true), (number.Get<Text>()!.Value, isDone));
    }
}

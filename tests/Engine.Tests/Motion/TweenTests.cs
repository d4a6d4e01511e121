/*
 * Checks tweens, sequences, delayed calls and routines, which an Owner behaviour plays and which
 * end with it. Each test builds its motion on the shared node, steps frames and compares the
 * node's position or the lines in log. Many expected values follow from the time passed: a linear
 * move has covered a quarter of its way after a quarter of its length.
 */
using System.Numerics;

namespace LanternTiles.Engine.Tests;

/// <summary>Frames of a quarter second; times are exact in binary, so results are too.</summary>
[Collection("Engine")]
public class TweenTests : EngineTest
{
    private sealed class Owner : Behaviour, IUpdate
    {
        public Action? AtUpdate { get; set; }
        public void Update() => AtUpdate?.Invoke();
    }

    private readonly Node node = new();
    private readonly Owner owner;
    private readonly List<string> log = [];

    /// <summary>
    /// Field initialisers run before the base constructor, so the node is made before Loop.Reset
    /// and its Owner added after it.
    /// </summary>
    public TweenTests() => owner = node.Add<Owner>();

    private void Say(string what) => log.Add($"{what} at {node.Position.X}");

    [Fact]
    public void A_sequence_runs_values_before_callbacks_in_order_of_time()
    {
        var sequence = owner.Play(new Sequence());
        // The first move takes 0 to 1, the pause 1 to 1.5 with the vertical move joined at its
        // start, and the last move 1.5 to 2. The callback inserted at 0.75 therefore sees 8 * 0.75
        // = 6.
        sequence.Append(node.MoveXTo(8, 1).With(Ease.Linear))
            .JoinCallback(() => Say("join"))
            .AppendCallback(() => Say("end"))
            .AppendInterval(0.5f)
            .Join(node.MoveYTo(4, 0.25f).With(Ease.Linear))
            .Append(node.MoveXTo(0, 0.5f).With(Ease.Linear))
            .InsertCallback(0.75f, () => Say("between"))
            .OnEnded(() => Say("ended"));
        Assert.Empty(log);
        Frames(3);
        Assert.Equal(["join at 0", "between at 6"], log);
        // One long frame goes from 0.75 to 1.75. The callback at 1 still sees 8, the value of its
        // own time, while the frame ends halfway through the way back, at 4.
        Frame(1);
        Assert.Equal(["end at 8"], log[2..]);
        Assert.Equal(new Vector2(4, 4), node.Position);
        Frames(4);
        Assert.Equal(["ended at 0"], log[3..]);
        Assert.False(sequence.IsAlive);
    }

    [Fact]
    public void A_step_of_any_length_is_over_when_the_callback_behind_it_comes()
    {
        for (var tenths = 0; tenths < 1210; tenths++)
        {
            // Runs through 110 pauses from 0 to 10.9 seconds, each with 11 move lengths from 0.1
            // to 1.1, repeated one to three times. Most of these tenths are inexact in binary; if
            // rounding let the move write after the callback, the node would end at 1 and not at
            // 5.
            var steps = new Sequence().AppendInterval(tenths / 11 / 10f).Append(node.MoveXTo(1, 0.1f + tenths % 11 / 10f).Repeat(1 + tenths % 3));
            owner.Play(new Sequence().AppendInterval(0.3f).Append(steps.AppendCallback(() => node.Position = new(5, 0))));
            Frame(60);
            Assert.Equal(5, node.Position.X);
        }
    }

    [Fact]
    public void A_completion_handler_may_complete_the_same_target()
    {
        // By the time the handler runs, the tween must no longer be found under its target, or
        // completing it would call the handler again without end.
        owner.Play(node.MoveXTo(1, 1)).OnCompleted(() =>
        {
            log.Add("completed");
            Tweens.Complete(node.PlaceTarget());
        });
        Tweens.Complete(node.PlaceTarget());
        Assert.Equal(["completed"], log);
    }

    [Fact]
    public void Who_hears_of_a_moved_value_may_complete_its_tween()
    {
        List<float> heard = [];
        // The setter completes the tween that is just calling it. The tween must still deliver its
        // end value, 8, and be gone afterwards.
        owner.Play(new Tween<float>(() => 0, Hear, 8, 1, float.Lerp)).For(owner);
        Frame();
        Assert.Equal(0, Tweens.Count);
        Assert.Equal(8, heard[^1]);

        void Hear(float value)
        {
            heard.Add(value);
            Tweens.Complete(owner);
        }
    }

    /// <summary>
    /// After half a second the first step is over and the second is running. Stopping tells the end
    /// from the inside out, without "completed" and without a second "first".
    /// </summary>
    [Fact]
    public void The_steps_of_a_killed_sequence_have_ended_too()
    {
        var steps = new Sequence()
            .Append(node.MoveXTo(1, 0.25f).OnEnded(() => log.Add("first")))
            .Append(node.MoveXTo(2, 1).OnCompleted(() => log.Add("completed")).OnEnded(() => log.Add("second")));
        owner.Play(new Sequence().Append(steps)).OnEnded(() => log.Add("all"));
        Frames(2);
        Assert.Equal(["first"], log);
        owner.StopAll();
        Assert.Equal(["first", "second", "all"], log);

        log.Clear();
        // Killed before any frame and set to repeat, the same steps still tell their end once
        // each.
        owner.Play(new Sequence().Append(steps.Repeat(3))).Kill();
        Assert.Equal(["first", "second"], log);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_is_shaken_twice_comes_back_to_its_place(bool killsFirst)
    {
        node.Position = new(3, 4);
        var first = owner.Play(node.Shake(1, new(30), 20));
        Frame(0.33f);
        Assert.NotEqual(new(3, 4), node.Position);
        if (killsFirst)
            first.Kill();
        // The node is off its place when the second shake begins. That shake must come back to 3,
        // 4, whether the first one still runs or was killed halfway, and not to where it found the
        // node.
        owner.Play(node.Shake(1, new(30), 20));
        Frames(6);
        Assert.Equal(new(3, 4), node.Position);
    }

    /// <summary>
    /// The start value is read when the step begins: from 10 to 20, half done, is 15. Read when the
    /// step was made, it would be 0 and give 10.
    /// </summary>
    [Fact]
    public void A_step_starts_from_what_the_callback_before_it_has_set()
    {
        owner.Play(new Sequence().AppendInterval(0.25f)
            .AppendCallback(() => node.Position = new Vector2(10, 0))
            .Append(node.MoveXTo(20, 0.5f).With(Ease.Linear)));
        Frames(2);
        Assert.Equal(15, node.Position.X);
    }

    /// <summary>
    /// Time 0 has passed by half a second when b is inserted; it is called in the next frame and
    /// not left out.
    /// </summary>
    [Fact]
    public void What_is_inserted_behind_the_time_of_a_running_sequence_comes_next()
    {
        var sequence = owner.Play(new Sequence().AppendCallback(() => Say("a")).AppendInterval(1));
        Frames(2);
        sequence.InsertCallback(0, () => Say("b"));
        Frames(2);
        Assert.Equal(["a at 0", "b at 0"], log);
    }

    /// <summary>
    /// One of three rounds is over when the end comes. Killing it, or destroying its owner, leaves
    /// it at one step without "completed", while Complete still calls the two missing steps.
    /// </summary>
    public static TheoryData<string, string[]> Ends => new()
    {
        { "kill", ["step", "ended"] },
        { "complete", ["step", "step", "step", "completed", "ended"] },
        { "destroy owner", ["step", "ended"] },
        { "run out", ["step", "step", "step", "completed", "ended"] },
    };

    [Theory]
    [MemberData(nameof(Ends))]
    public void Every_end_is_told_once(string end, string[] expected)
    {
        var tween = owner.Play(new Sequence().AppendInterval(0.25f).AppendCallback(() => log.Add("step")).Repeat(3));
        tween.OnCompleted(() => log.Add("completed")).OnEnded(() => log.Add("ended"));
        Frame();
        switch (end)
        {
            case "kill": tween.Kill(); break;
            case "complete": tween.Complete(); break;
            case "destroy owner": node.Destroy(); break;
        }
        // Long enough for the two remaining rounds to run out, and for an end told twice to show
        // in the other cases.
        Frames(4);
        Assert.Equal(expected, log);
    }

    /// <summary>
    /// The tween made in Update already moves in that frame, to 0.5. It completes in the second
    /// frame at 1, and its successor first moves in the third: 1 + (3 - 1) / 2 = 2.
    /// </summary>
    [Fact]
    public void Update_starts_tweens_that_move_in_the_same_frame_and_callbacks_start_them_for_the_next()
    {
        owner.AtUpdate = () =>
        {
            owner.AtUpdate = null;
            owner.Play(new Sequence().Append(node.MoveXTo(1, 0.5f).With(Ease.Linear)))
                .OnCompleted(() => owner.Play(node.MoveXTo(3, 0.5f).With(Ease.Linear)));
        };
        var places = new List<float>();
        for (var i = 0; i < 4; i++)
        {
            Frame();
            places.Add(node.Position.X);
        }
        Assert.Equal([0.5f, 1, 2, 3], places);
    }

    /// <summary>
    /// The callback still waits for the full half second, so losing a target doesn't speed up the
    /// rest.
    /// </summary>
    [Fact]
    public void A_step_whose_target_is_gone_keeps_its_length()
    {
        var other = new Node();
        owner.Play(new Sequence().Append(other.MoveXTo(1, 0.5f)).AppendCallback(() => log.Add("after")));
        other.Destroy();
        Frame();
        Assert.Empty(log);
        Frame();
        Assert.Equal(["after"], log);
    }

    [Fact]
    public void A_step_that_fails_does_not_hold_up_the_rest()
    {
        var broken = new Tween<float>(() => 0, _ => throw new InvalidOperationException("broken"), 1, 0.5f, float.Lerp);
        owner.Play(new Sequence().Append(broken).AppendCallback(() => log.Add("after")));
        owner.Play(node.MoveXTo(1, 0.5f));
        Frames(2);
        Assert.Equal("after 1", $"{log.Single()} {node.Position.X}");
        // The setter would throw in both frames, but a single entry is logged: the step isn't
        // tried again after its failure, though its time still passes.
        Assert.Contains("broken", Assert.Single(Logged).Message);
    }

    /// <summary>
    /// A step inside a sequence isn't found by its own target. Killing by place therefore hits the
    /// lone tween and leaves the sequence, so one remains. For gives the second sequence a target
    /// by which it can be completed.
    /// </summary>
    [Fact]
    public void Targets_find_tweens_that_run_alone_and_named_sequences_only()
    {
        owner.Play(new Sequence().Append(node.MoveXTo(1, 1)));
        Assert.False(Tweens.IsMoving(node.PlaceTarget()));
        owner.Play(node.MoveXTo(1, 1));
        Assert.True(Tweens.IsMoving(node.PlaceTarget()));
        Assert.False(Tweens.IsMoving(node.AlphaTarget()));
        Tweens.Kill(node.PlaceTarget());
        Assert.Equal(1, Tweens.Count);
        owner.Play(new Sequence().Append(node.FadeTo(0, 1)).For(owner));
        Tweens.Complete(owner);
        Assert.Equal(0, node.Alpha);
    }

    [Fact]
    public void A_running_tween_can_be_sent_elsewhere()
    {
        var tween = owner.Play(node.MoveXTo(4, 1).With(Ease.Linear));
        Frames(2);
        // Starts again from the current value, 2, with a new length: 2 + (6 - 2) / 2 = 4 after one
        // frame and 6 after two.
        tween.Retarget(6, 0.5f);
        Frame();
        Assert.Equal(4, node.Position.X);
        Frame();
        Assert.Equal(6, node.Position.X);
        Assert.False(tween.IsAlive);
    }

    /// <summary>
    /// A round lasts 0.75 seconds. The third frame falls on both its end and the start of the next,
    /// and shows the start: 0 and not 1.
    /// </summary>
    [Fact]
    public void Repeats_begin_where_the_first_round_began()
    {
        owner.Play(new Sequence().AppendInterval(0.25f).Append(node.MoveXTo(1, 0.5f).With(Ease.Linear)).Repeat(Tween.Forever));
        var places = new List<float>();
        for (var i = 0; i < 6; i++)
        {
            Frame();
            places.Add(node.Position.X);
        }
        Assert.Equal([0, 0.5f, 0, 0, 0.5f, 0], places);
    }

    [Fact]
    public void Delayed_calls_repeat_until_taken_off_and_stand_still_with_the_time()
    {
        // With the first call at 0, one second brings calls at 0, 0.5 and 1.
        var calls = owner.Every(0.5f, () => log.Add("call"), firstAfter: 0);
        Frames(4);
        Assert.Equal(3, log.Count);
        Time.Scale = 0;
        // While time stands still, even a delay of 0 waits. Once the node is unscaled, half a
        // second brings this call and one more of the repeating ones.
        owner.After(0, () => log.Add("call"));
        Frames(8);
        Assert.Equal(3, log.Count);
        node.IsUnscaled = true;
        Frames(2);
        Assert.Equal(5, log.Count);
        calls.Kill();
        Frames(8);
        Assert.Equal(5, log.Count);
    }

    [Fact]
    public void Routines_run_to_their_first_wait_at_once()
    {
        System.Collections.IEnumerator Steps()
        {
            log.Add("begin");
            yield return null;
            log.Add("next frame");
            yield return Wait.Seconds(0.5f);
            log.Add("later");
            yield return owner.Run(Inner());
            log.Add("after inner");
            yield return Wait.EndOfFrame;
            log.Add("end of frame");
        }

        System.Collections.IEnumerator Inner()
        {
            yield return null;
            log.Add("inner");
        }

        // Run goes to the first yield before it returns. The wait of 0.5 begins in the first
        // frame, so "later" comes in the third. A routine that yields another goes on only when
        // that one has ended.
        owner.Run(Steps());
        Assert.Equal(["begin"], log);
        Frame();
        Assert.Equal("next frame", log[^1]);
        Frame();
        Assert.Equal("next frame", log[^1]);
        Frame();
        Assert.Equal("later", log[^1]);
        Frames(2);
        Assert.Equal(["inner", "after inner", "end of frame"], log[3..]);
    }

    [Fact]
    public void What_is_started_ends_with_its_owner_and_nothing_starts_after_that()
    {
        System.Collections.IEnumerator Steps()
        {
            log.Add("begin");
            yield return null;
            log.Add("go on");
        }

        // StopAll ends the waiting call without making it, and its end handler starts a new one.
        // That one isn't caught by the same StopAll.
        owner.After(0, () => log.Add("call")).OnEnded(() => owner.After(0, () => log.Add("again")));
        owner.Run(Steps());
        owner.StopAll();
        Frame();
        Assert.Equal(["begin", "again"], log); // that was started later

        // After this the owner starts nothing: the routine doesn't even reach "begin". The same
        // goes for a behaviour added to the destroyed node.
        node.Destroy();
        owner.Run(Steps());
        node.Add<Owner>().After(0, () => log.Add("late"));
        Frames(2);
        Assert.Equal(2, log.Count);
    }
}

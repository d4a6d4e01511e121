/*
 * Drives puppets, state animations, particles and picture sequences by hand-counted frames and
 * compares what the node looks like, or which movements completed, after each. Most puppet tests
 * share the small file read in the constructor; its track "view" moves the node that carries the
 * puppet, so position, scale and rotation can be read without drawing. xUnit makes a new instance
 * for each case, so node, puppet and log start fresh. The times in the texts are multiples of 0.25
 * seconds, so that they fall on whole frames.
 */
using System.Numerics;

namespace LanternTiles.Engine.Tests;

/// <summary>Frames of a quarter second. The puppets have no pictures; what moves is the node itself.</summary>
[Collection("Engine")]
public class PuppetTests : EngineTest
{
    private readonly Node node = new();
    private readonly Puppet puppet;
    private readonly List<string> log = [];

    /// <summary>
    /// Changing a length here shifts the expected frames below: half takes two frames, whole four,
    /// round two for each pass, and half-and-on two before it goes over to round by itself.
    /// </summary>
    public PuppetTests() => puppet = node.Add(new Puppet
    {
        Data = Read("""
            half 0.5 once
            view: 0 move 0 0 | 0.5 move 8 0
            whole 1 once
            view: 0.25 alpha 0 | 0.75 alpha 1 | 1 move 0 4
            round 0.5 loop
            view: 0 turn 0 | 0.25 turn 20
            half-and-on 0.5 once then round
            view: 0 scale 3
            """),
    });

    private static PuppetData Read(string text) => PuppetReader.Read("test.puppet", text);

    private void Note(PuppetPlay play) => play.Completed += () => log.Add(play.Movement);

    /// <summary>
    /// Each array holds one text per frame: the movements that completed in it, or nothing. In
    /// "play half, queue whole, queue half" half ends in frame 2, whole four frames later in 6, and
    /// the second half in 8. A movement that is replaced or cleared does not complete. A missing
    /// one completes in the first frame even when it should loop, and takes no time from the next:
    /// half still ends in frame 2.
    /// </summary>
    public static TheoryData<string, string[]> Timelines => new()
    {
        { "play half", ["", "half", "", ""] },
        { "loop half", ["", "half", "", "half"] },
        { "play round", ["", "", "", ""] }, // loops as the file says, and its handler was taken off
        { "play half, queue whole, queue half", ["", "half", "", "", "", "whole", "", "half"] },
        { "play half, play whole", ["", "", "", "whole"] },
        { "play half, clear", ["", "", ""] },
        { "play half, jump", ["half", "", ""] },
        { "play half, freeze", ["", "", ""] },
        { "play half, slow", ["", "", "", "half"] },
        { "loop missing, queue half", ["missing", "half", ""] },
        { "queue half", ["", "half", ""] },
    };

    [Theory]
    [MemberData(nameof(Timelines))]
    public void Movements_complete_in_their_frame(string steps, string[] frames)
    {
        foreach (var step in steps.Split(", ").Select(step => step.Split(' ')))
        {
            switch (step)
            {
                // This case has to stand before the general play, which would match round too.
                // Fail ends the test if a handler that was taken off is still called.
                case ["play", "round"]:
                    var play = puppet.Play("round");
                    play.Completed += Fail;
                    play.Completed -= Fail;
                    break;
                case ["play", var name]: Note(puppet.Play(name)); break;
                case ["loop", var name]: Note(puppet.Play(name, loops: true)); break;
                case ["queue", var name]: Note(puppet.Queue(name)); break;
                case ["clear"]: puppet.Clear(); break;
                case ["jump"]: puppet.Playing()!.JumpToEnd(); break;
                case ["freeze"]: puppet.IsFrozen = true; break;
                case ["slow"]: puppet.TimeScale = 0.5f; break;
            }
        }
        // Even a jump to the end or a missing movement completes only with the next frame, not
        // inside the call.
        Assert.Empty(log);
        foreach (var expected in frames)
        {
            log.Clear();
            Frame();
            Assert.Equal(expected, string.Join(' ', log));
        }

        static void Fail() => Assert.Fail("was taken off");
    }

    /// <summary>
    /// After one frame half is at 4 of its 8, so x is 100 + 4. A position set from outside
    /// afterwards is kept when the next movement begins. Three frames later half-and-on is over and
    /// round is at 0.25: the scale is back at 1, and turn 20 has become a rotation of -20. Clear
    /// leaves the node as it is; only SetUp puts it back.
    /// </summary>
    [Fact]
    public void What_a_movement_moves_goes_back_to_its_place_with_the_next_one()
    {
        node.Position = new Vector2(100, 0);
        puppet.Play("half");
        Frame();
        Assert.Equal(new Vector2(104, 0), node.Position);
        Frame();
        node.Position = new Vector2(10, 10); // the view has another wish
        puppet.Play("half-and-on");
        Assert.Equal((new Vector2(10, 10), new Vector2(3)), (node.Position, node.Scale));
        Frames(3);
        Assert.Equal((Vector2.One, -20f), (node.Scale, node.Rotation));
        puppet.Clear();
        Assert.Equal(-20, node.Rotation);
        puppet.SetUp();
        Assert.Equal(0, node.Rotation);
    }

    [Fact]
    public void Nothing_is_drawn_when_nothing_moves()
    {
        puppet.Play("half");
        Frames(2);
        Redraw.Done();
        Frame();
        Assert.False(Redraw.IsWanted);
        puppet.Play("round");
        // Takes away the wish that Play itself may have left, so that the one seen below comes
        // from the running frame.
        Redraw.Done();
        Frame();
        Assert.True(Redraw.IsWanted);
    }

    [Fact]
    public void A_missing_movement_names_the_file()
    {
        puppet.Play("dance");
        Assert.Equal("test.puppet has no movement dance", Assert.Single(Logged).Message);
    }

    [Theory]
    [InlineData("view: 0 move 1 1", "test.puppet, line 1: no movement has begun")]
    [InlineData("a 1 once\nview: 0 jiggle 3", "test.puppet, line 2: can't read \"jiggle\"")]
    [InlineData("a 1 once\n\n0.5: tail turn 3", "test.puppet, line 3: there is no part tail")]
    [InlineData("a 1 twice", "test.puppet, line 1: can't read \"a 1 twice\"")]
    public void A_slip_in_a_file_is_told_with_its_line(string text, string message) =>
        Assert.Equal(message, Assert.Throws<InvalidDataException>(() => Read(text)).Message);

    /// <summary>
    /// The first state is applied as soon as the component is added: x is 8 before any frame.
    /// Frames while it is switched off don't count, and surplus frames leave the time at 1.
    /// Switching the node off and on, unlike the component, begins again with the first state and
    /// undoes the alpha of go. Ended comes once for each state that ran out.
    /// </summary>
    [Fact]
    public void A_view_plays_its_first_state_and_keeps_its_time_when_switched_off()
    {
        var states = new StateAnimation { Data = Read("come 0.5 once\nview: 0 move 8 0 | 0.5 move 0 0\ngo 0.25 once\nview: 0.25 alpha 0") };
        states.Ended += log.Add;
        var view = new Node();
        view.Add(states);
        Assert.Equal(("come", 0f, 8f), (states.State, states.NormalisedTime, view.Position.X));
        Frame();
        Assert.Equal((0.5f, 4f), (states.NormalisedTime, view.Position.X));
        states.IsEnabled = false;
        Frames(2);
        Assert.Equal((0.5f, 4f), (states.NormalisedTime, view.Position.X));
        states.IsEnabled = true;
        Frames(3);
        states.IsEnabled = false;
        Assert.Equal(1, states.NormalisedTime);
        states.IsEnabled = true;
        states.Play("go");
        Frame();
        Assert.Equal((1f, 0f), (states.NormalisedTime, view.Alpha));
        view.IsActive = false;
        view.IsActive = true;
        Assert.Equal(("come", 1f), (states.State, view.Alpha));
        Assert.Equal(["come", "go"], log);
    }

    /// <summary>
    /// The emission stops at 0.75 seconds. At 1.5 there are still particles, although the loop of
    /// one second is over; at 2.5 the last are gone.
    /// </summary>
    [Fact]
    public void Particles_that_stop_emitting_live_out_their_time()
    {
        var particles = node.Add(new Particles { Data = Read("snow 1 loop\nview: 0 alpha 1") });
        Frames(3);
        Assert.True(particles.IsPlaying);
        particles.StopEmitting();
        Frames(3);
        Assert.True(particles.IsPlaying);
        Frames(4);
        Assert.False(particles.IsPlaying);
    }

    /// <summary>
    /// At 5 pictures a second each stands for 0.2 seconds, so steps of 0.15 change it every second
    /// time. If the rest of 0.1 were carried over, picture 2 would already show after the third
    /// step, at 0.45. Only the last number depends on looping: it wraps round or stays at the end.
    /// </summary>
    [Theory]
    [InlineData(true, false, "0 0 1 1 2 2 2")]
    [InlineData(true, true, "0 0 1 1 2 2 0")]
    [InlineData(false, true, "2 2 1 1 0 0 2")]
    [InlineData(false, false, "2 2 1 1 0 0 0")]
    public void Frames_follow_each_other(bool isForward, bool loops, string shown)
    {
        using var pixels = new SkiaSharp.SKBitmap(1, 1);
        var frames = new FrameAnimation { Frames = [new Picture(pixels), new Picture(pixels), new Picture(pixels)], FramesPerSecond = 5, Loops = loops };
        var image = node.Add<Image>();
        node.Add(frames);
        // Time that passes before Play must not count, or the first step after it would already
        // show the next picture.
        Frame(0.15f);
        if (isForward)
            frames.Play();
        else
            frames.PlayReverse();
        List<int> seen = [frames.Frame];
        for (var i = 0; i < 6; i++)
        {
            Frame(0.15f); // longer than half a picture's time: what is left over is dropped
            seen.Add(frames.Frame);
            Assert.Same(frames.Frames[frames.Frame], image.Picture);
        }
        Assert.Equal(shown, string.Join(' ', seen));
    }
}

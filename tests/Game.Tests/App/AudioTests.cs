/*
 * Checks what AudioManager lets the player hear, by asking it for music, effects and fades and
 * then reading the result from Music and Sounds. The constructor makes the services before it
 * fetches the manager, and loads the "game" bundle from which some tests take their clips. Music
 * that is asked for starts only when the host steps, so the tests step or run between a request
 * and its check. The switches for music and effects are tested together with what was asked for
 * while they were off.
 */
namespace LanternTiles.Tests;

public class AudioTests : GameTest
{
    private const string BoardMusic = "Assets/Update/Game/Game/Audio/bgm5.mp3";

    private readonly AudioManager sound;

    public AudioTests()
    {
        GameStart.makeServices();
        Game.loadAssetBundle("game");
        sound = AudioManager.getInstance();
    }

    /// <summary>
    /// Steps once before it looks, because a new piece isn't in Music until then. The result is
    /// null when there is no clip.
    /// </summary>
    private string? Playing()
    {
        Host.Step();
        return Path.GetFileNameWithoutExtension(Music.Clip?.Name);
    }

    [Fact]
    public void Music_that_was_asked_for_while_off_plays_when_it_is_switched_on()
    {
        sound.MusicOn = false;
        sound.PlayMusic(BoardMusic, true, "game");
        Assert.Null(Playing());
        sound.MusicOn = true;
        Assert.Equal("bgm5", Playing());
        // This piece doesn't exist, but the next request replaces it before a step, so it isn't
        // looked for and reports no error. Further down it is asked for alone and does.
        sound.PlayMusic("nothing");
        sound.PlayMusic("bgm4");
        Assert.Equal("bgm4", Playing());
        sound.StopMusic();
        Assert.Null(Playing());
        Assert.Empty(Host.Errors);
        sound.PlayMusic("nothing");
        Playing();
        Assert.Equal("can`t find music：nothing", Assert.Single(Host.Errors));
    }

    [Fact]
    public void Music_goes_on_where_it_was_left()
    {
        Play("bgm4", 3);
        Play(BoardMusic, 5);
        // The place of a piece is kept while another one plays: 3 seconds from before and 1 now
        // give 4, and the second spent switched off adds nothing. Only the true further down
        // starts it from the beginning.
        Play("bgm4", 1);
        sound.MusicOn = false;
        Host.Run(1);
        sound.MusicOn = true;
        Host.Step();
        Assert.Equal(4, Music.Place, 0.1f);
        sound.PlayMusic("bgm4", true);
        Host.Step();
        Assert.Equal(0, Music.Place, 0.1f);

        void Play(string piece, float seconds)
        {
            sound.PlayMusic(piece, false, piece == BoardMusic ? "game" : null);
            Host.Run(seconds);
        }
    }

    [Fact]
    public void Effects_overlap_pause_and_end_with_their_switch()
    {
        sound.PlayEffect("button");
        sound.PlayEffect("toast", 0.5f);
        sound.PlayEffect("Assets/Update/Game/Game/Audio/ghost_aim.mp3", "game");
        Host.Step();
        Assert.Equal(3, Sounds.Playing.Count);
        sound.PauseAll();
        Host.Run(20);
        Assert.Equal(3, Sounds.Playing.Count);
        sound.UnPauseAll();
        sound.PlayEffect("create");
        sound.PlayEffect("create", 2);
        sound.FadeEffect("create");
        Host.Run(0.2f);
        Assert.DoesNotContain(Sounds.Playing, voice => voice.Clip.Name.Contains("create"));
        sound.EffectOn = false;
        sound.PlayEffect("button");
        Host.Step();
        Assert.Empty(Sounds.Playing);
        // The default of 1 would show up here if the switch had not been stored.
        Assert.Equal(0, Store.GetInt("effectOn", 1));
    }

    [Fact]
    public void Another_take_of_a_sound_is_heard_each_time()
    {
        var takes = new List<string>();
        for (var i = 0; i < 40; i++)
        {
            sound.PlayEffect("peng");
            takes.Add(Sounds.Playing[^1].Clip.Name);
            Host.Run(0.1f);
        }
        Assert.Equal(4, takes.Distinct().Count());
        Assert.All(takes.Zip(takes.Skip(1)), pair => Assert.NotEqual(pair.First, pair.Second));
    }

    [Fact]
    public void What_happens_to_a_group_at_once_sounds_once()
    {
        // Of the fifteen requests in this test five are heard. The first goblinin and c1 silence
        // their repeats and c2 to c6 in the same moment, a goblincatch with another delay counts
        // apart, and after 0.1 seconds goblinin may sound again.
        for (var i = 1; i <= 6; i++)
        {
            sound.PlayEffect("goblinin");
            sound.PlayEffect($"c{i}");
        }
        sound.PlayEffect("goblincatch");
        sound.PlayEffect("goblincatch", delay: 0.3f);
        Host.Run(0.1f);
        sound.PlayEffect("goblinin");
        Assert.Equal(["goblinin", "c1", "goblincatch", "goblincatch", "goblinin"], Sounds.Playing.Select(voice => Path.GetFileNameWithoutExtension(voice.Clip.Name)));
    }

    /// <summary>Otherwise the piece that still plays would swell while the next one is loaded.</summary>
    [Fact]
    public void A_volume_that_is_set_after_a_change_is_for_the_next_piece()
    {
        sound.PlayMusic("Dessert_Time");
        Host.Step();
        sound.FadeMusic(0.4f, 0);
        sound.PlayMusic("bgm4");
        sound.FadeMusic(1, 0);
        // The manager already tells the new volume, while the old piece keeps 0.4 until the step
        // in Playing changes the clip.
        Assert.Equal((0.4f, 1), (Music.Volume, sound.MusicVolume));
        Assert.Equal("bgm4", Playing());
        Assert.Equal(1, Music.Volume);
    }

    [Fact]
    public void A_fade_takes_the_place_of_the_one_before()
    {
        sound.FadeMusic(0.3f, 0);
        Assert.Equal(0.3f, sound.MusicVolume);
        sound.FadeMusic(1, 1);
        sound.FadeMusic(0, 0.5f);
        Host.Run(0.6f);
        Assert.Equal(0, sound.MusicVolume);
        // The first fade would have reached 1 by now if the second had only covered it instead of
        // ending it.
        Host.Run(1);
        Assert.Equal(0, sound.MusicVolume);
    }

    /// <summary>A fade that ran when music was switched off doesn't leave it quiet.</summary>
    [Fact]
    public void Music_that_is_switched_on_is_as_loud_as_ever()
    {
        sound.FadeMusic(0.6f, 1);
        Host.Run(0.5f);
        sound.MusicOn = false;
        sound.FadeMusic(1, 0);
        Host.Run(1);
        sound.MusicOn = true;
        Assert.Equal(1, sound.MusicVolume);
    }
}

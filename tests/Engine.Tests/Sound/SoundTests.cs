/*
 * Checks voices, music and the loss and return of the sound card, mostly with SDL's dummy driver,
 * so no real card is needed. Two clocks matter: frames move the game's time by whatever the test
 * says, while the driver takes samples and the decoder works in real time. That is why tests wait
 * with SpinUntil for decoding or for the speaker, often with frames of length 0 that let the
 * engine look again without moving time. Speaker is static, so a test that opens it also closes
 * it.
 */
namespace LanternTiles.Engine.Tests;

[Collection("Engine")]
public class SoundTests : EngineTest
{
    private static readonly SoundClip clip = new("button", () => File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "button.ogg")));

    /// <summary>
    /// Delay, from and expected are in lengths of the clip, so the cases hold for a sound of any
    /// length: half the pitch takes 2, and a start at half leaves 0.5.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 0, 1)]
    [InlineData(0.5f, 0, 0, 2)]
    [InlineData(1, 0.5f, 0, 1.5f)]
    [InlineData(1, 0, 0.5f, 0.5f)]
    [InlineData(1, 0, 1, 1)] // no such place in the sound: from its start
    public void A_sound_plays_for_its_time_also_in_silence(float pitch, float delay, float from, float expected)
    {
        var voice = Sounds.Play(clip, 1, pitch, delay * clip.Length, from * clip.Length);
        Frames(4, clip.Length / 10);
        voice.IsPaused = true;
        Frames(50, clip.Length / 10); // don't count
        voice.IsPaused = false;

        var frames = 4;
        for (; voice.IsPlaying; frames++)
            Frame(clip.Length / 10);
        // Counting begins at the 4 frames before the pause, ten to a length. The end may come up
        // to two frames late, but not early.
        Assert.InRange(frames / 10f, expected - 0.01f, expected + 0.21f);
        Assert.Empty(Sounds.Playing);
    }

    /// <summary>
    /// Two frames claim twice the length of the sound in almost no real time. The voice must still
    /// play then, because the speaker has not taken all its samples; it ends once they are gone.
    /// </summary>
    [Fact]
    public void A_sound_is_heard_to_its_end_however_fast_the_frames_run()
    {
        SDL.SDL3.SDL_SetHint("SDL_AUDIO_DRIVER", "dummy"); // takes samples as fast as a real one
        Speaker.Open();
        var voice = Sounds.Play(clip);
        SpinWait.SpinUntil(() => clip.IsDecoded);
        Frames(2, clip.Length);
        Assert.True(voice.IsPlaying);
        Assert.True(SpinWait.SpinUntil(() => { Frame(0); return !voice.IsPlaying; }, 5000));

        voice = Sounds.Play(clip);
        Frame();
        Speaker.IsPaused = true; // as a card that takes nothing any more
        // Without a speaker that takes samples, the voice has to end by the game's time, or it
        // would play for ever.
        Frames(20);
        Assert.False(voice.IsPlaying);
        Speaker.Close();
    }

    /// <summary>
    /// Each of the three quarters, with the card, without it and with it again, moves the music on,
    /// so its place is 3/4 of the length although one of them was silent.
    /// </summary>
    [Fact]
    public void What_plays_runs_on_in_silence_until_the_sound_card_is_back()
    {
        SDL.SDL3.SDL_SetHint("SDL_AUDIO_DRIVER", "dummy");
        Speaker.Open();
        var voice = Sounds.Play(clip);
        Music.Play(clip);
        SpinWait.SpinUntil(() => clip.IsDecoded);
        Frame(clip.Length / 4);
        Speaker.Close();
        Frame(clip.Length / 4);
        Assert.True(voice.IsPlaying);
        Assert.False(Music.IsHeard);

        Speaker.Open();
        Frame(clip.Length / 4);
        Assert.True(Music.IsHeard);
        Assert.Equal(clip.Length * 3 / 4, Music.Place, 0.01f);
        Frames(2, clip.Length / 2);
        Assert.False(voice.IsPlaying);
        Speaker.Close();
    }

    /// <summary>
    /// The first try to open fails. It is not repeated within 4 seconds but is by 6, and it takes
    /// some real time, so the test then waits for the music to be heard.
    /// </summary>
    [Fact]
    public void A_sound_server_that_starts_after_the_game_is_heard()
    {
        SDL.SDL3.SDL_SetHint("SDL_AUDIO_DRIVER", "disk");
        SDL.SDL3.SDL_SetHint("SDL_AUDIO_DISK_OUTPUT_FILE", "/no/such/folder/sound"); // a card that can't be opened
        Speaker.Open();
        Music.Play(clip);
        SDL.SDL3.SDL_SetHint("SDL_AUDIO_DRIVER", "dummy");
        Frame(4);
        Assert.False(Speaker.IsOpen);
        Frame(2);
        Assert.True(SpinWait.SpinUntil(() => { Frame(0); return Music.IsHeard; }, 5000));
        Speaker.Close();
    }

    [Fact]
    public void Sound_starts_anew_only_when_the_lost_card_is_still_known()
    {
        SDL.SDL3.SDL_SetHint("SDL_AUDIO_DRIVER", "dummy");
        Speaker.Open();
        Music.Play(clip);
        using var cards = SDL.SDL3.SDL_GetAudioPlaybackDevices();
        var known = cards![0];
        // A number that is not among the cards SDL lists.
        var forgotten = known + 1000;
        Speaker.Unplug(forgotten);
        Frame(6);
        Assert.True(Music.IsHeard);

        Speaker.Unplug(known);
        // The unknown card comes second on purpose: it must not call off the new start that the
        // known one has asked for.
        Speaker.Unplug(forgotten); // the end of a sound server can take several cards
        Frame(6);
        Assert.False(Music.IsHeard);
        Assert.True(SpinWait.SpinUntil(() => { Frame(0); return Music.IsHeard; }, 5000));
        Speaker.Close();
    }

    /// <summary>
    /// The clips are new ones, so that the shared clip keeps its samples for the other tests. One
    /// voice is stopped; the frames have no length, so the other can't run out before the scene
    /// changes.
    /// </summary>
    [Fact]
    public void Another_scene_keeps_only_the_sounds_that_still_play()
    {
        SoundClip[] clips = [.. Enumerable.Range(0, 2).Select(_ => new SoundClip("button", () => clip.File))];
        var voices = Array.ConvertAll(clips, clip => Sounds.Play(clip));
        Assert.True(SpinWait.SpinUntil(() => clips.All(clip => clip.IsDecoded), 5000));
        voices[0].Stop();
        Frame(0);
        Scenes.Source = _ => _ => { };
        Scenes.Load("map");
        Frames(2, 0);
        Assert.Equal([false, true], clips.Select(clip => clip.HoldsSamples));
    }

    [Fact]
    public void A_broken_sound_is_silent_and_told_by_its_name()
    {
        var file = File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "button.ogg"));
        file.AsSpan(100, 100).Clear();
        var broken = new SoundClip("broken", () => file);
        SDL.SDL3.SDL_SetHint("SDL_AUDIO_DRIVER", "dummy");
        Speaker.Open();
        var voice = Sounds.Play(broken);
        // A failed decoding also counts as decoded, or this wait would not end.
        SpinWait.SpinUntil(() => broken.IsDecoded);
        Frames(2, broken.Length);
        Speaker.Close();
        Assert.False(voice.IsPlaying);
        Assert.StartsWith("broken: ", Assert.Single(Logged).Message);
    }

    /// <summary>
    /// Short pieces are read for two and a half rounds, so the end meets the start twice. Each
    /// sample is compared with the one at its place in a single round.
    /// </summary>
    [Fact]
    public void Music_begins_again_without_a_seam()
    {
        var whole = clip.SamplesFrom(0).ToArray();
        using var music = new MusicReader(clip, 0);
        var heard = new List<short>();
        while (heard.Count < whole.Length * 2.5f)
            heard.AddRange(music.Read(0.07f));

        Assert.Equal(clip.Length, whole.Length / (float)clip.Channels / clip.Rate, 3);
        for (var i = 0; i < heard.Count; i++)
            Assert.Equal(whole[i % whole.Length], heard[i], 33f); // a thousandth of the loudest
    }

    /// <summary>
    /// The reader has to give up with an exception instead of searching on for samples. It runs in
    /// a task with a limit, so that an endless loop fails the test and does not hang it.
    /// </summary>
    [Fact]
    public async Task Music_without_a_sound_is_told_and_the_next_piece_can_follow()
    {
        var file = File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "Boss_Time.ogg"));
        file.AsSpan(8000).Clear(); // only its head is left
        using var music = new MusicReader(new SoundClip("broken", () => file), 0);
        await Assert.ThrowsAsync<InvalidDataException>(() => Task.Run(() => music.Read(0.5f).Length).WaitAsync(TimeSpan.FromSeconds(20), TestContext.Current.CancellationToken));
    }

    /// <summary>
    /// The last 500 samples of the piece read are looked up in the whole sound, which tells where
    /// the reader has got to. From 0.99 a quarter leads past the end to 0.24.
    /// </summary>
    [Theory]
    [InlineData(0.5f)]
    [InlineData(0.99f)] // its start follows
    public void Music_goes_on_where_it_stopped(float part)
    {
        using var music = new MusicReader(clip, part * clip.Length);
        var heard = music.Read(clip.Length / 4)[^500..];
        var end = clip.SamplesFrom(0).IndexOf(heard) + heard.Length;
        Assert.Equal((part + 0.25f) % 1 * clip.Length, end / (float)clip.Channels / clip.Rate, 0.05f);
    }

    /// <summary>The decoder goes round for ever when it jumps to some places.</summary>
    [Fact]
    public async Task Music_goes_on_also_just_before_its_end()
    {
        SoundClip piece = new("Boss_Time", () => File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "Boss_Time.ogg")));
        // The place is counted in samples of one channel, and dividing by the rate gives the
        // seconds the reader wants. It belongs to this piece, so the shared clip would not do.
        using var music = new MusicReader(piece, 3527484f / piece.Rate);
        await Task.Run(() => music.Read(0.5f).Length).WaitAsync(TimeSpan.FromSeconds(20), TestContext.Current.CancellationToken);
    }
}

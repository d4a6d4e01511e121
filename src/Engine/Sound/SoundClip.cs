using NVorbis;

namespace LanternTiles.Engine;

/// <summary>A sound or a piece of music, as it lies in its file (Ogg Vorbis).</summary>
public sealed class SoundClip
{
    private readonly byte[] file;
    private readonly Lazy<float[]> samples;

    public SoundClip(string name, byte[] file)
    {
        Name = name;
        this.file = file;
        samples = new Lazy<float[]>(DecodeAll);
        using var reader = Open();
        Channels = reader.Channels;
        Rate = reader.SampleRate;
        Length = (float)reader.TotalTime.TotalSeconds;
    }

    public string Name { get; }

    /// <summary>In seconds.</summary>
    public float Length { get; }
    public int Channels { get; }

    /// <summary>Samples a second, for each channel.</summary>
    public int Rate { get; }

    /// <summary>For sounds that are played again and again: decoded once and kept.</summary>
    internal ReadOnlySpan<float> SamplesFrom(float seconds) => samples.Value.AsSpan((int)(seconds * Rate) * Channels);

    /// <summary>For music: decoded while it plays.</summary>
    internal VorbisReader Open() => new(new MemoryStream(file));

    private float[] DecodeAll()
    {
        using var reader = Open();
        var all = new float[reader.TotalSamples * Channels];
        var filled = 0;
        while (filled < all.Length && reader.ReadSamples(all, filled, all.Length - filled) is > 0 and var count)
            filled += count;
        return all;
    }
}

using System.Buffers.Binary;
using NVorbis;

namespace LanternTiles.Engine;

/// <summary>A sound or a piece of music, as it lies in its file (Ogg Vorbis).</summary>
public sealed class SoundClip
{
    private readonly Func<byte[]> read;
    private byte[]? kept;
    private Task<short[]>? decoding;

    /// <param name="name">Its name, for whoever looks for an error.</param>
    /// <param name="read">Reads the file, each time it is needed: all music together takes 15 MB.</param>
    public SoundClip(string name, Func<byte[]> read)
    {
        Name = name;
        this.read = read;
        // Read here, as a decoder takes 5 ms to open, in the frame that first plays the sound.
        var bytes = read().AsSpan();
        if (bytes.Length < 58 || !bytes.StartsWith("OggS"u8) || !bytes[29..].StartsWith("vorbis"u8))
            throw new InvalidDataException("This is no Ogg Vorbis file");
        Channels = bytes[39];
        Rate = BinaryPrimitives.ReadInt32LittleEndian(bytes[40..]);
        var lastPage = bytes[bytes.LastIndexOf("OggS"u8)..];
        Length = BinaryPrimitives.ReadInt64LittleEndian(lastPage[6..]) / (float)Rate;
    }

    public string Name { get; }

    /// <summary>In seconds.</summary>
    public float Length { get; }
    public int Channels { get; }

    /// <summary>Samples a second, for each channel.</summary>
    public int Rate { get; }

    /// <summary>For sounds that are played again and again: a worker decodes them when this is first asked, and they are kept until <see cref="Forget"/>.</summary>
    internal bool IsDecoded => Decoding.IsCompleted;

    internal bool HoldsSamples => decoding is not null;

    /// <summary>Waits until they are decoded.</summary>
    internal ReadOnlySpan<short> SamplesFrom(float seconds) =>
        Decoding.GetAwaiter().GetResult().AsSpan((int)(seconds * Rate) * Channels);

    internal void Forget() => decoding = null;

    private Task<short[]> Decoding => decoding ??= Worker.Start(DecodeAll);

    internal byte[] File => kept ?? read();

    /// <summary>Keeps the file in memory. To be called when the sound's bundle is closed and the sound lives on.</summary>
    internal void Keep() => kept ??= read();

    /// <summary>The next samples, in 16 bits, which hold all that can be heard. Gives their number, 0 at the end.</summary>
    internal int Read(VorbisReader reader, Span<short> samples)
    {
        Span<float> next = stackalloc float[Math.Min(samples.Length, 1024 * Channels)];
        var count = reader.ReadSamples(next);
        for (var i = 0; i < count; i++)
            samples[i] = (short)(Math.Clamp(next[i], -1, 1) * short.MaxValue);
        return count;
    }

    private short[] DecodeAll()
    {
        using var reader = new VorbisReader(new MemoryStream(File));
        var all = new short[reader.TotalSamples * Channels];
        for (var filled = 0; filled < all.Length && Read(reader, all.AsSpan(filled)) is > 0 and var count;)
            filled += count;
        return all;
    }
}

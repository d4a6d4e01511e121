using NVorbis;

namespace LanternTiles.Engine;

/// <summary>Decodes a piece bit by bit; after its end follows its start. All of it on a worker, as opening alone takes some milliseconds.</summary>
internal sealed class MusicReader(SoundClip clip, float from) : IDisposable
{
    private byte[]? file;
    private VorbisReader? reader;
    private short[] samples = [];
    private volatile bool isLeft;

    /// <summary>Nobody waits for the place to begin at any more. May come from another thread.</summary>
    public void Leave() => isLeft = true;

    /// <summary>The next samples, valid until the next call.</summary>
    public ReadOnlySpan<short> Read(float seconds)
    {
        var count = (int)(seconds * clip.Rate) * clip.Channels;
        if (samples.Length != count)
            samples = new short[count];
        for (var filled = 0; filled < count;)
        {
            var isAtStart = reader is null && from == 0;
            reader ??= OpenAt(from);
            from = 0;
            var read = clip.Read(reader, samples.AsSpan(filled));
            filled += read;
            if (read > 0)
                continue;
            if (isAtStart)
                throw new InvalidDataException("There is no sound in this file");
            Dispose();
        }
        return samples;
    }

    private VorbisReader OpenAt(float seconds)
    {
        var opened = new VorbisReader(new MemoryStream(file ??= clip.File));
        // It listens its way there, some 0.3 s for a whole piece: after a jump the decoder can go round for ever.
        for (var left = (int)MathF.Round(seconds * clip.Rate) * clip.Channels; left > 0 && !isLeft;)
        {
            var read = clip.Read(opened, samples.AsSpan(0, Math.Min(left, samples.Length)));
            left = read > 0 ? left - read : 0;
        }
        return opened;
    }

    public void Dispose()
    {
        reader?.Dispose();
        reader = null;
    }
}

using SkiaSharp;

namespace LanternTiles.Engine;

/// <summary>Pictures from the web: PNG, JPEG or WebP, never SVG, which could ask for more.</summary>
public static class PictureDownload
{
    private const int MostBytes = 8 << 20;
    private const int LargestSide = 4096;

    private static readonly HttpClient client = new() { Timeout = TimeSpan.FromSeconds(20), MaxResponseContentBufferSize = MostBytes };

    /// <summary>Hands over the picture in a later frame, null when there is none, if the owner still exists then.</summary>
    public static async void Start(string address, Action<Picture?> then, IMortal owner, CancellationToken cancel = default)
    {
        Picture? picture = null;
        try
        {
            picture = Read(await client.GetByteArrayAsync(Check(address), cancel).ConfigureAwait(false));
        }
        catch (Exception error)
        {
            Log.Warning($"No picture from {address.Split('?')[0]}: {error.Message}"); // a query can hold what opens an account
        }
        MainThread.Post(() =>
        {
            if (owner.Exists() && !cancel.IsCancellationRequested)
                then(picture);
        });
    }

    private static Uri Check(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.Scheme is "http" or "https" ? uri : throw new InvalidDataException("Not an address of the web");

    /// <summary>Reads the file of a stranger; an error when it isn't a picture of these kinds.</summary>
    public static Picture Read(byte[] file)
    {
        // Asked before it is unpacked: a small file can hold an enormous picture.
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        if (codec is null || Math.Max(codec.Info.Width, codec.Info.Height) > LargestSide)
            throw new InvalidDataException("No picture, or too large");
        return new Picture(SKImage.FromEncodedData(data) ?? throw new InvalidDataException("A broken picture"));
    }
}

using SkiaSharp;

namespace LanternTiles.Engine;

/// <summary>Hands pictures and words to other programs: the user pastes them there.</summary>
public static class SharedClipboard
{
    private const int FileHeader = 14, BitmapHeader = 40;

    /// <summary>A picture is to be kept for pasting, as the file of each type; the host does it.</summary>
    public static event Action<IReadOnlyDictionary<string, byte[]>>? Copied;

    /// <summary>Words are to be kept for pasting.</summary>
    public static event Action<string>? TextCopied;

    public static void Copy(string text) => TextCopied?.Invoke(text);

    /// <summary>Not every program takes every type. Windows gets the first one alone, and all its programs take bitmaps.</summary>
    public static void Copy(SKBitmap picture) => Copied?.Invoke(new OrderedDictionary<string, byte[]>
    {
        ["image/bmp"] = WriteBmp(picture),
        ["image/png"] = picture.Encode(SKEncodedImageFormat.Png, 100).ToArray(),
    });

    private static byte[] WriteBmp(SKBitmap picture)
    {
        using var pixels = picture.Copy(SKColorType.Bgra8888);
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        writer.Write("BM"u8);
        writer.Write(FileHeader + BitmapHeader + pixels.ByteCount);
        writer.Write(0);
        writer.Write(FileHeader + BitmapHeader);
        writer.Write(BitmapHeader);
        writer.Write(pixels.Width);
        writer.Write(pixels.Height);
        writer.Write((short)1); // layer
        writer.Write((short)32); // bits for each pixel
        writer.Write(0); // not packed
        writer.Write(pixels.ByteCount);
        writer.Write(new byte[16]); // no more to tell
        for (var row = pixels.Height - 1; row >= 0; row--)
            writer.Write(pixels.GetPixelSpan().Slice(row * pixels.RowBytes, pixels.Width * 4));
        return file.ToArray();
    }
}

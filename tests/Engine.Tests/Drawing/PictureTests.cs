/*
 * Checks pictures as data: encoding and decoding, release of memory, and downloads. The downloads
 * go to Server, a small HTTP listener on this machine that answers one request with a good, an
 * oversized or an unsuitable file. Download starts the request and runs frames until the callback
 * has come, so a refused picture is seen as null and not as silence.
 */
using System.Net;
using System.Numerics;
using SkiaSharp;

namespace LanternTiles.Engine.Tests;

[Collection("Engine")]
public class PictureTests : DrawingTest
{
    [Theory]
    [InlineData(SKEncodedImageFormat.Png)]
    [InlineData(SKEncodedImageFormat.Jpeg)]
    [InlineData(SKEncodedImageFormat.Webp)]
    public void Pixels_are_written_saved_opened_and_scaled(SKEncodedImageFormat format)
    {
        using var pixels = new Picture(new SKBitmap(30, 20)).ToBitmap();
        pixels.Erase(SKColors.Blue);
        using var larger = pixels.Resize(new SKSizeI(60, 40), new SKSamplingOptions(SKFilterMode.Linear));
        using var opened = Picture.From(larger.Encode(format, 100).ToArray());
        Assert.Equal(new Vector2(60, 40), opened.Size);
        using var read = opened.ToBitmap();
        // The point is the middle of the enlarged picture. The range of 5 leaves room for formats
        // that do not keep colours exactly.
        Assert.InRange(read.GetPixel(30, 20).Blue, 250, 255);
        Assert.InRange(read.GetPixel(30, 20).Red, 0, 5);
    }

    [Fact]
    public void A_disposed_picture_is_no_longer_drawn_and_frees_its_memory()
    {
        var picture = Svg("40 40", """<rect width="40" height="40" fill="#f00"/>""");
        Add(new Vector2(100, 100), new Vector2(40), new Image { Picture = picture });
        // Drawing once first makes the rasters; without it the check for an empty list at the end
        // would prove nothing.
        Seen().Dispose();
        Assert.NotEmpty(picture.Rasters);
        picture.Dispose();
        using var seen = Seen();
        Assert.Equal(Nothing, At(seen, 100, 100));
        Assert.Empty(picture.Rasters);
    }

    [Theory]
    [InlineData("small.png", true)]
    [InlineData("wide.png", false)] // small as a file, but not when unpacked
    [InlineData("heavy.png", false)]
    [InlineData("art.svg", false)]
    [InlineData("missing.png", false)]
    public void Only_real_pictures_of_a_sound_size_are_taken_from_the_web(string file, bool arrives)
    {
        using var server = new Server();
        var picture = Download(server.Address + file);
        Assert.Equal(arrives, picture is not null);
    }

    [Theory]
    [InlineData("file:///etc/hostname")]
    [InlineData("ftp://localhost/small.png")]
    [InlineData("no address")]
    public void Only_addresses_of_the_web_are_asked(string address) => Assert.Null(Download(address));

    private static Picture? Download(string address)
    {
        // A null picture is a proper answer, so a flag of its own tells that the callback came.
        // Refused addresses have to call back as well, or the wait below runs into its limit.
        var (isDone, result) = (false, default(Picture));
        PictureDownload.Start(address, picture => (isDone, result) = (true, picture), Scenes.Root);
        Assert.True(SpinWait.SpinUntil(() =>
        {
            // The test has to run the frames itself while it waits, since no game loop is there to
            // do it.
            Frame();
            return isDone;
        }, TimeSpan.FromSeconds(10)));
        return result;
    }

    /// <summary>A few files on this machine's own address.</summary>
    private sealed class Server : IDisposable
    {
        private readonly HttpListener listener = new();

        public Server()
        {
            // Tries ports from 23000 upwards until one can be opened. The refused prefix is
            // cleared before the next try, because Start would ask for it again.
            for (var port = 23000; !listener.IsListening; port++)
            {
                try
                {
                    Address = $"http://localhost:{port}/";
                    listener.Prefixes.Clear();
                    listener.Prefixes.Add(Address);
                    listener.Start();
                }
                catch (HttpListenerException)
                {
                    // taken: the next one
                }
            }
            // One request is awaited, and Answer does not ask for another, so each download needs
            // a new Server.
            listener.BeginGetContext(Answer, null);
        }

        public string Address { get; private set; } = "";

        public void Dispose() => listener.Close();

        private void Answer(IAsyncResult asked)
        {
            var context = listener.EndGetContext(asked);
            var file = context.Request.Url!.AbsolutePath.TrimStart('/') switch
            {
                "small.png" => Png(30, 20),
                "wide.png" => Png(5000, 1),
                "heavy.png" => [.. Png(30, 20), .. new byte[9 << 20]],
                "art.svg" => """<svg xmlns="http://www.w3.org/2000/svg" width="10" height="10"/>"""u8.ToArray(),
                _ => null,
            };
            context.Response.StatusCode = file is null ? 404 : 200;
            try
            {
                // Blocks until the bytes are sent, so a client that hangs up early on the heavy
                // file causes the exception here, inside the try.
                context.Response.Close(file ?? [], willBlock: true);
            }
            catch (HttpListenerException)
            {
                // the other side did not want all of it
            }
        }

        private static byte[] Png(int width, int height)
        {
            using var pixels = new SKBitmap(width, height);
            return pixels.Encode(SKEncodedImageFormat.Png, 100).ToArray();
        }
    }
}

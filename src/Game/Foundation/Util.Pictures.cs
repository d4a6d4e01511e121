using SkiaSharp;

namespace LanternTiles;

// Pictures of the screen and from the web.
public static partial class Util
{
    private const int CardX = 32, CardY = 150, CardSide = 614; // where the screen lies on a card to share; y from its foot

    /// <summary>
    /// Lays what the player sees at the end of this frame onto a card to share. The card and the bare picture live as
    /// long as the callback runs: it copies what it keeps.
    /// </summary>
    /// <param name="rect">The part of the screen, in design pixels.</param>
    /// <param name="bgTex">The card.</param>
    /// <param name="waterMark">Goes into the lower right corner.</param>
    /// <param name="cb">Gets the card and the bare picture.</param>
    /// <param name="ended">Called in any case, also when no picture could be taken.</param>
    public static void takenScreenShot(Rect rect, Picture bgTex, Picture? waterMark, Action<SKBitmap, SKBitmap>? cb, Action? ended = null)
    {
        UtilObject.Instance?.Run(Take());

        System.Collections.IEnumerator Take()
        {
            yield return Wait.EndOfFrame;
            try
            {
                LayOnCard();
            }
            finally
            {
                ended?.Invoke();
            }
        }

        void LayOnCard()
        {
            using var screen = Renderer.Capture();
            using var shot = new SKBitmap((int)rect.Size.X, (int)rect.Size.Y);
            using (var canvas = new SKCanvas(shot))
                canvas.DrawImage(screen, -rect.Min.X, rect.Max.Y - screen.Height, SKSamplingOptions.Default);

            using var card = bgTex.ToBitmap();
            using (var canvas = new SKCanvas(card))
            {
                using var pixels = SKImage.FromBitmap(shot);
                canvas.DrawImage(pixels, SKRect.Create(CardX, card.Height - CardY - CardSide, CardSide, CardSide), new SKSamplingOptions(SKFilterMode.Linear));
                if (waterMark is not null)
                {
                    using var mark = SKImage.FromBitmap(waterMark.ToBitmap());
                    canvas.DrawImage(mark, card.Width - mark.Width, card.Height - mark.Height, SKSamplingOptions.Default);
                }
            }
            cb?.Invoke(card, shot);
        }
    }

    /// <summary>Shows a picture from the web; what can't be had leaves the old one.</summary>
    public static void loadUrlImg(string url, Image target) => PictureDownload.Start(url, picture =>
    {
        if (picture is not null)
            target.Picture = picture;
    }, target);
}

using System.Numerics;
using SkiaSharp;

namespace LanternTiles.Engine;

/// <summary>
/// What a <see cref="Visual"/> draws with. Coordinates count from the pivot of its node, y down like the art.
/// The alpha of all groups above, and grey, come into every picture by themselves.
/// </summary>
public sealed partial class Painter
{
    private static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear);
    private static readonly SKSamplingOptions exact = SKSamplingOptions.Default;
    private static readonly Action<(Visual, Painter)> draw = static who => who.Item1.Draw(who.Item2);

    private readonly Ink ink = new();
    private readonly SKPaint plain = new() { IsAntialias = true };
    private SKCanvas window = null!;
    private SKCanvas canvas = null!;
    private SKRect visible;
    private bool isStill;
    private bool isOnCard; // the graphics card draws. For the processor a picture that lies between whole pixels is eight times the work
    private Matrix3x2 toWindow;
    private Matrix3x2 place; // from the visual's coordinates to window pixels
    private Vector2 size; // window pixels for one unit of the visual
    private float alpha;
    private bool isGrey;
    private bool isResting;
    private bool isSteady;

    /// <summary>Window pixels for one unit of the node.</summary>
    public float Scale => Math.Max(size.X, size.Y);

    /// <summary>The canvas itself, placed at the node's pivot, for what has no method here. Put back what you change.</summary>
    public SKCanvas Canvas
    {
        get
        {
            canvas.SetMatrix(ToSkia(place));
            return canvas;
        }
    }

    /// <summary>A rectangle that counts y up, as it is drawn.</summary>
    public static SKRect Flipped(Rect rect) => new(rect.Min.X, -rect.Max.Y, rect.Max.X, -rect.Min.Y);

    /// <summary>A colour as it is to be drawn on <see cref="Canvas"/>: with the alpha of the groups above.</summary>
    public SKColor Lit(SKColor colour) => colour.WithAlpha((byte)MathF.Round(colour.Alpha * alpha));

    public void DrawRect(SKRect rect, SKColor colour)
    {
        plain.Color = Lit(colour);
        if (plain.Color.Alpha > 0)
            Canvas.DrawRect(rect, plain);
    }

    /// <summary>Draws a picture into a rectangle.</summary>
    public void Draw(Picture picture, SKRect to, SKColor colour) => Draw(picture, to, colour, default, default);

    /// <summary>Draws a picture into a rectangle so that only a part of it is stretched; the rest keeps its size.</summary>
    /// <param name="stretchX">From where to where it stretches, in units of the picture; (0,0) stretches all.</param>
    public void Draw(Picture picture, SKRect to, SKColor colour, Vector2 stretchX, Vector2 stretchY)
    {
        colour = Lit(colour);
        if (colour.Alpha == 0 || !IsVisible(to, place))
            return;
        var scale = size * new Vector2(
            stretchX == default ? to.Width / picture.Size.X : 1,
            stretchY == default ? to.Height / picture.Size.Y : 1);
        if (Find(picture, picture.Limit(scale)) is not { } raster)
            return;

        // From here on all counts in window pixels, before the visual is turned and moved to its place.
        var corner = new Vector2(to.Left, to.Top) * size;
        var room = new Vector2(to.Width, to.Height) * size;
        var turn = Matrix3x2.CreateScale(Vector2.One / size) * place;
        var isExact = (isResting || !isOnCard) && raster.IsAt(scale) && IsUpright(turn);
        if (isExact)
        {
            var point = Vector2.Transform(corner, turn);
            turn.Translation += Rounded(point) - point;
            room = Rounded(room);
        }
        canvas.SetMatrix(ToSkia(turn));
        var whole = Rounded(picture.Size * raster.Scale);
        var grow = scale / raster.Scale;
        var columns = new Slices(raster.Corner.X, raster.Place.Width, whole.X, stretchX * raster.Scale.X, corner.X, room.X, grow.X);
        var rows = new Slices(raster.Corner.Y, raster.Place.Height, whole.Y, stretchY * raster.Scale.Y, corner.Y, room.Y, grow.Y);
        var isWhole = columns.Count == 1 && rows.Count == 1;
        DrawSlices(raster, columns, rows, isExact && isWhole ? exact : smooth, ink.For(colour, isGrey));
    }

    /// <summary>Draws a picture from its upper left corner by a matrix that may change in each frame: a part that moves.</summary>
    public void Draw(Picture picture, Matrix3x2 at, SKColor colour)
    {
        colour = Lit(colour);
        var whole = at * place;
        if (colour.Alpha == 0 || !IsVisible(SKRect.Create(picture.Size.X, picture.Size.Y), whole))
            return;
        // Another raster only for another size altogether, not for each step of the movement.
        var stretch = MathF.Pow(2, MathF.Round(MathF.Log2(MathF.Sqrt(MathF.Abs(at.GetDeterminant())) + 0.01f)));
        var fullScreen = MathF.Sqrt(Screen.Size.X * Screen.Size.Y / (picture.Size.X * picture.Size.Y));
        var wanted = picture.Limit(size * Math.Min(stretch, Math.Max(1, fullScreen)));
        var raster = Find(picture, wanted);
        still?.IsUnfinished |= raster?.IsAt(wanted) != true;
        if (raster is null)
            return;
        var matrix = ToSkia(Matrix3x2.CreateTranslation(raster.Corner.X, raster.Corner.Y) * Matrix3x2.CreateScale(Vector2.One / raster.Scale) * whole);
        var pixels = SKRect.Create(raster.Place.Size);
        var paint = ink.For(colour, isGrey);
        still?.Cover(matrix.MapRect(pixels));
        canvas.SetMatrix(matrix);
        canvas.DrawImage(raster.Sheet.Image, raster.Place, pixels, smooth, paint);
    }

    /// <param name="isStill">A single picture, not one of many frames: everything in its final quality.</param>
    internal void Begin(SKCanvas target, Matrix3x2 worldToWindow, bool isStill)
    {
        canvas = window = target;
        isOnCard = Rasters.Card is not null;
        toWindow = worldToWindow;
        this.isStill = isStill;
        SeeClip();
    }

    internal void Draw(Visual visual, float groupAlpha)
    {
        place = PlaceOf(visual.Node);
        size = SizeOf(place);
        alpha = Math.Min(groupAlpha, 1);
        isGrey = visual.IsGrey;
        if (alpha <= 0 || size.X < 0.001f || size.Y < 0.001f)
            return;
        if (!isStill)
            visual.PlaceAt(place, Rasters.Frame);
        isResting = isStill || visual.LastPlace == place;
        isSteady = isResting || Vector2.DistanceSquared(size, SizeOf(visual.LastPlace)) < 1e-8f;
        if (!isResting)
            Redraw.Request(); // in its final quality, should it stay here
        Guard.Call(draw, (visual, this), visual);
        LeaveParts();
    }

    /// <summary>Everything up to <see cref="EndClip"/> is drawn only inside the node's rectangle.</summary>
    internal void BeginClip(Node node)
    {
        canvas.Save();
        canvas.SetMatrix(ToSkia(PlaceOf(node)));
        canvas.ClipRect(Flipped(node.Rect));
        SeeClip();
    }

    internal void EndClip()
    {
        canvas.Restore();
        SeeClip();
    }

    private void DrawSlices(Raster raster, Slices columns, Slices rows, SKSamplingOptions sampling, SKPaint paint)
    {
        var (x, y) = (raster.Place.Left - raster.Corner.X, raster.Place.Top - raster.Corner.Y);
        for (var row = 0; row < rows.Count; row++)
        {
            for (var column = 0; column < columns.Count; column++)
            {
                var (left, right) = (columns[column], columns[column + 1]);
                var (top, bottom) = (rows[row], rows[row + 1]);
                var from = new SKRect(x + left.From, y + top.From, x + right.From, y + bottom.From);
                canvas.DrawImage(raster.Sheet.Image, from, new SKRect(left.To, top.To, right.To, bottom.To), sampling, paint);
            }
        }
    }

    private void SeeClip() => visible = canvas.DeviceClipBounds;

    private Matrix3x2 PlaceOf(Node node) => Matrix3x2.CreateScale(1, -1) * node.WorldTransform * toWindow;

    private Raster? Find(Picture picture, Vector2 scale) =>
        isStill ? Rasters.FindExactly(picture, scale) : Rasters.Find(picture, scale, isSteady);

    private bool IsVisible(SKRect rect, Matrix3x2 at)
    {
        var centre = Vector2.Transform(new Vector2(rect.MidX, rect.MidY), at);
        var reach = (MathF.Abs(at.M11) * rect.Width + MathF.Abs(at.M21) * rect.Height,
            MathF.Abs(at.M12) * rect.Width + MathF.Abs(at.M22) * rect.Height);
        return centre.X + reach.Item1 / 2 >= visible.Left && centre.X - reach.Item1 / 2 <= visible.Right
            && centre.Y + reach.Item2 / 2 >= visible.Top && centre.Y - reach.Item2 / 2 <= visible.Bottom;
    }

    /// <summary>Turned by less than a pixel on the whole screen.</summary>
    private static bool IsUpright(Matrix3x2 turn) =>
        turn is { M11: > 0.999f, M22: > 0.999f, M12: > -0.0005f and < 0.0005f, M21: > -0.0005f and < 0.0005f };

    private static Vector2 Rounded(Vector2 point) => new(MathF.Round(point.X), MathF.Round(point.Y));
    private static Vector2 SizeOf(Matrix3x2 m) => new(new Vector2(m.M11, m.M12).Length(), new Vector2(m.M21, m.M22).Length());
    private static SKMatrix ToSkia(Matrix3x2 m) => new(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1);
}

using System.Numerics;
using SkiaSharp;

namespace LanternTiles.Engine;

/// <summary>Writes in the rectangle of its node.</summary>
public sealed class Text : Visual
{
    private const float LineHeight = 1.2f; // of the font size
    private const float MiddleToFoot = 0.35f; // from the middle of a line to where its letters stand

    private Picture? written;
    private Vector2 corner; // of what is written, from the upper left corner of the node
    private Vector2 writtenFor;
    private SKColor writtenIn;

    public string Value { get; set => Write(ref field, value ?? ""); } = "";

    /// <summary>The name of a font file. Chinese signs come from the font that has them.</summary>
    public string Font { get; set => Write(ref field, value); } = "Fredoka-SemiBold";
    public float FontSize { get; set => Write(ref field, value); } = 28;

    /// <summary>When set, a text that is too large for the node is written smaller, down to this size.</summary>
    public float SmallestSize { get; set => Write(ref field, value); }

    /// <summary>Distance of the lines, 1 as usual.</summary>
    public float LineSpacing { get; set => Write(ref field, value); } = 1;

    /// <summary>Breaks lines that are wider than the node.</summary>
    public bool IsWrapped { get; set => Write(ref field, value); }
    public Align Align { get; set => Write(ref field, value); } = Align.Middle;
    public Align VerticalAlign { get; set => Write(ref field, value); } = Align.Middle;

    /// <summary>What is too long for the node even in the smallest letters ends with "…".</summary>
    public bool IsShortened { get; set => Write(ref field, value); }

    /// <summary>When set, a line is seen only inside the node, and its beginning is pushed out of it by so much.</summary>
    public float? Hidden { get; set => Change(ref field, value); }

    /// <summary>The node takes the size of the text; its height alone when that is wrapped.</summary>
    public bool FitsNode { get; set => Write(ref field, value); }

    /// <summary>When set, the letters run from their colour, above, to this one.</summary>
    public SKColor? FootColour { get; set => Write(ref field, value); }

    /// <summary>Width of the line around the letters, 0 for none.</summary>
    public float Outline { get; set => Write(ref field, value); }
    public SKColor OutlineColour { get; set => Write(ref field, value); } = new(0x04, 0x14, 0x1a);

    /// <summary>Where the shadow falls, y up: (0,-2) is 2 below. (0,0) for none.</summary>
    public Vector2 Shadow { get; set => Write(ref field, value); }
    public SKColor ShadowColour { get; set => Write(ref field, value); } = new(0x04, 0x14, 0x1a);

    /// <summary>The room that the lines take.</summary>
    public Vector2 WrittenSize
    {
        get
        {
            using var letters = FittingLetters(out var lines);
            return SizeOf(lines, letters);
        }
    }

    /// <summary>How far its first letters reach on one line.</summary>
    public float WidthOf(int letters)
    {
        using var fitting = FittingLetters(out _);
        return fitting.Measure(Value[..letters]);
    }

    public override void Draw(Painter painter)
    {
        if (Value == "")
            return;
        var ink = Colour.WithAlpha(255);
        if (written is null || writtenFor != Node.Size || writtenIn != ink)
            WriteAnew(ink);
        var place = Painter.Flipped(Node.Rect);
        if (Hidden is not null)
            painter.BeginClip(Node);
        painter.Draw(written!, SKRect.Create(place.Left + corner.X - (Hidden ?? 0), place.Top + corner.Y, written!.Size.X, written.Size.Y), SKColors.White.WithAlpha(Colour.Alpha));
        if (Hidden is not null)
            painter.EndClip();
    }

    protected override void Created() => Fit();
    protected override void Destroyed() => written?.Dispose();

    private void Write<T>(ref T field, T value)
    {
        if (!Change(ref field, value))
            return;
        written?.Dispose();
        written = null;
        Fit();
    }

    private void Fit()
    {
        if (FitsNode && Node is not null)
            Node.Size = IsWrapped ? Node.Size with { Y = WrittenSize.Y } : WrittenSize;
    }

    private void WriteAnew(SKColor ink)
    {
        written?.Dispose();
        (writtenFor, writtenIn) = (Node.Size, ink);
        using var letters = FittingLetters(out var lines);
        var size = SizeOf(lines, letters);
        var edge = Outline + 2;
        var around = new Vector2(edge) + Vector2.Abs(Shadow) + new Vector2(letters.Size / 4); // letters may reach beyond their lines
        corner = new Vector2(Align.Place(Node.Size.X, size.X), VerticalAlign.Place(Node.Size.Y, size.Y)) - around;

        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(SKRect.Create(size.X + 2 * around.X, size.Y + 2 * around.Y));
        canvas.Translate(around.X, around.Y);
        if (Shadow != Vector2.Zero)
            DrawLines(canvas, lines, letters, size, new Vector2(Shadow.X, -Shadow.Y), ShadowColour, Outline);
        if (Outline > 0)
            DrawLines(canvas, lines, letters, size, Vector2.Zero, OutlineColour, Outline);
        DrawLines(canvas, lines, letters, size, Vector2.Zero, ink, 0, FootColour);
        written = new Picture(recorder.EndRecording(), size + 2 * around);
    }

    private void DrawLines(SKCanvas canvas, List<string> lines, Letters letters, Vector2 size, Vector2 shift, SKColor ink, float outline, SKColor? foot = null)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = ink };
        if (outline > 0)
            (paint.Style, paint.StrokeWidth, paint.StrokeJoin) = (SKPaintStyle.StrokeAndFill, 2 * outline, SKStrokeJoin.Round);
        var height = HeightOf(letters);
        for (var i = 0; i < lines.Count; i++)
        {
            var (middle, reach) = ((i + 0.5f) * height + shift.Y, MiddleToFoot * letters.Size);
            if (foot is { } end)
                paint.Shader = SKShader.CreateLinearGradient(new SKPoint(0, middle - reach), new SKPoint(0, middle + reach), [ink, end], SKShaderTileMode.Clamp);
            letters.Write(lines[i], Align.Place(size.X, letters.Measure(lines[i])) + shift.X, middle + reach, canvas, paint);
        }
    }

    /// <summary>The largest letters in which the text fits the node.</summary>
    private Letters FittingLetters(out List<string> lines)
    {
        var letters = new Letters(Font, FontSize);
        lines = Break(letters);
        while (SmallestSize > 0 && letters.Size > SmallestSize && !FitsNode && !Fits(SizeOf(lines, letters)))
        {
            using var larger = letters;
            letters = larger.Of(Math.Max(SmallestSize, larger.Size - 1));
            lines = Break(letters);
        }
        if (IsWrapped)
            lines = Align == Align.Middle ? TextLines.Even(lines, Value, letters, Node.Size.X) : TextLines.FillLast(lines, Value, letters, Node.Size.X);
        if (IsShortened)
            lines = lines.ConvertAll(line => TextLines.Shorten(line, letters, Node.Size.X));
        return letters;
    }

    private List<string> Break(Letters letters) => TextLines.Break(Value, letters, IsWrapped ? Node.Size.X : float.PositiveInfinity);
    private bool Fits(Vector2 size) => size.X <= Node.Size.X && size.Y <= Node.Size.Y + 0.01f;
    private Vector2 SizeOf(List<string> lines, Letters letters) => new(lines.Max(letters.Measure), lines.Count * HeightOf(letters));
    private float HeightOf(Letters letters) => letters.Size * LineHeight * LineSpacing;
}

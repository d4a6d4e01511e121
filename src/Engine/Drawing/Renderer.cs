using System.Numerics;
using SkiaSharp;

namespace LanternTiles.Engine;

/// <summary>Draws the scene and what survives it, and finds what lies at a point, in the same order.</summary>
public static class Renderer
{
    private static readonly SKColor around = new(0x07, 0x1f, 0x27);
    private static readonly Painter painter = new();
    private static readonly List<Node> canvases = [];

    /// <summary>Fills what a window has beside the canvas, and counts from its middle. It stands in no scene.</summary>
    public static Node? Surroundings { get; set; }

    /// <summary>Draws a frame onto the canvas of a window of any size. Whoever calls it says <see cref="Redraw.Done"/> before.</summary>
    public static void Draw(SKCanvas canvas, int width, int height) =>
        Draw(canvas, new WindowFit(new Vector2(width, height)), isStill: false);

    /// <summary>What the player would see now, at design size.</summary>
    public static SKImage Capture() => Capture((int)Screen.Size.X, (int)Screen.Size.Y);

    public static SKImage Capture(int width, int height)
    {
        var form = new SKImageInfo(width, height, SKImageInfo.PlatformColorType, SKAlphaType.Opaque);
        using var surface = Rasters.Card is { } card ? SKSurface.Create(card, budgeted: true, form) : SKSurface.Create(form);
        Draw(surface.Canvas, new WindowFit(new Vector2(width, height)), isStill: true);
        using var pixels = new SKBitmap(form);
        surface.ReadPixels(form, pixels.GetPixels(), pixels.RowBytes, 0, 0);
        pixels.SetImmutable(); // then the image takes them without a copy
        return SKImage.FromBitmap(pixels);
    }

    /// <summary>The front-most node at a point of the screen that has a picture to be hit.</summary>
    public static Node? HitTest(Vector2 world) =>
        HitTest(Scenes.Survivors, world) ?? HitTest(Scenes.Root, world + Scenes.Camera.WorldPosition);

    private static void Draw(SKCanvas canvas, WindowFit fit, bool isStill)
    {
        var size = Screen.Size * fit.Scale;
        if (!isStill)
            Rasters.Beside = 2 * fit.Corner.X * size.Y;
        Rasters.BeginFrame(isStill ? Rasters.WindowScale : fit.Scale, canvas.Context as GRContext);
        do
        {
            canvas.Save();
            canvas.ResetMatrix();
            canvas.Clear(around);
            if (Surroundings is not null && fit.Corner.X >= 1)
            {
                Draw(Surroundings, canvas, Matrix3x2.CreateTranslation(Screen.Centre) * fit.ToWindow, isStill);
                canvas.ResetMatrix();
            }
            canvas.ClipRect(SKRect.Create(fit.Corner.X, fit.Corner.Y, size.X, size.Y));
            Draw(Scenes.Root, canvas, Matrix3x2.CreateTranslation(-Scenes.Camera.WorldPosition) * fit.ToWindow, isStill);
            Draw(Scenes.Survivors, canvas, fit.ToWindow, isStill);
            canvas.Restore();
        }
        while (Rasters.DrawMissing());
        Rasters.EndFrame();
    }

    private static void Draw(Node root, SKCanvas canvas, Matrix3x2 toWindow, bool isStill)
    {
        painter.Begin(canvas, toWindow, isStill);
        FindCanvases(root);
        foreach (var top in canvases)
            Draw(top, top.AlphaInTree);
    }

    private static void Draw(Node node, float alpha)
    {
        var isClipped = false;
        foreach (var behaviour in node.Behaviours)
        {
            if (behaviour is Visual { IsRunning: true } visual)
                painter.Draw(visual, alpha);
            else if (behaviour is Clip { IsRunning: true })
                isClipped = true;
        }
        if (isClipped)
            painter.BeginClip(node);
        foreach (var child in node.Children)
        {
            if (child.IsActiveInTree && child.SortingOrder is null)
                Draw(child, child.IgnoresGroupsAbove ? child.Alpha : alpha * child.Alpha);
        }
        if (isClipped)
            painter.EndClip();
    }

    private static Node? HitTest(Node root, Vector2 point)
    {
        FindCanvases(root);
        for (var i = canvases.Count - 1; i >= 0; i--)
        {
            if (FindAt(canvases[i], point) is { } found)
                return found;
        }
        return null;
    }

    private static Node? FindAt(Node node, Vector2 point)
    {
        if (node.Get<Clip>() is not { IsRunning: true } || node.Contains(point))
        {
            for (var i = node.Children.Length - 1; i >= 0; i--)
            {
                var child = node.Children[i];
                if (child.IsActiveInTree && child.SortingOrder is null && FindAt(child, point) is { } found)
                    return found;
            }
        }
        foreach (var behaviour in node.Behaviours)
        {
            if (behaviour is Visual { IsRunning: true, IsHittable: true } visual
                && node.TryToLocal(point, out var local) && visual.Covers(local) && node.TakesHitsInTree)
                return node;
        }
        return null;
    }

    /// <summary>The root and all canvases of their own below it, in drawing order: by sorting order, then by place in the tree.</summary>
    private static void FindCanvases(Node root)
    {
        canvases.Clear();
        canvases.Add(root);
        AddCanvasesBelow(root);
    }

    private static void AddCanvasesBelow(Node node)
    {
        foreach (var child in node.Children)
        {
            if (!child.IsActiveInTree)
                continue;
            if (child.SortingOrder is { } order)
            {
                var place = canvases.Count;
                while (place > 0 && (canvases[place - 1].SortingOrder ?? 0) > order)
                    place--;
                canvases.Insert(place, child);
            }
            AddCanvasesBelow(child);
        }
    }
}

using System.Numerics;
using SkiaSharp;

namespace LanternTiles.Engine;

/// <summary>Draws the scene and what survives it, and finds what lies under a point, in the same order.</summary>
public static class Renderer
{
    private static readonly SKColor around = new(0x07, 0x1f, 0x27);
    private static readonly Painter painter = new();

    /// <summary>Draws everything onto a canvas of any size.</summary>
    public static void Draw(SKCanvas canvas, int width, int height)
    {
        var fit = new WindowFit(new Vector2(width, height));
        var size = Screen.Size * fit.Scale;
        canvas.ResetMatrix();
        canvas.Clear(around);
        canvas.Save();
        canvas.ClipRect(SKRect.Create(fit.Corner.X, fit.Corner.Y, size.X, size.Y));
        foreach (var root in (Node[])[Scenes.Root, Scenes.Survivors])
        {
            var shift = root == Scenes.Root ? -Scenes.Camera.WorldPosition : Vector2.Zero;
            painter.Begin(canvas, Matrix3x2.CreateTranslation(shift) * fit.ToWindow);
            foreach (var top in CanvasesOf(root))
                Draw(top, top.AlphaInTree);
        }
        canvas.Restore();
    }

    /// <summary>The front-most thing at a point of the screen that takes touches.</summary>
    public static Node? HitTest(Vector2 world)
    {
        foreach (var root in (Node[])[Scenes.Survivors, Scenes.Root])
        {
            var point = root == Scenes.Root ? world + Scenes.Camera.WorldPosition : world;
            foreach (var top in CanvasesOf(root).Reverse())
            {
                if (FindAt(top, point) is { } found)
                    return found;
            }
        }
        return null;
    }

    // TODO: without allocations, and with clips
    private static IEnumerable<Node> CanvasesOf(Node root)
    {
        List<Node> found = [root];
        Collect(root, found);
        return found.OrderBy(node => node.SortingOrder ?? 0);
    }

    private static void Collect(Node node, List<Node> found)
    {
        foreach (var child in node.Children)
        {
            if (!child.IsActiveInTree)
                continue;
            if (child.SortingOrder is not null)
                found.Add(child);
            Collect(child, found);
        }
    }

    private static void Draw(Node node, float alpha)
    {
        foreach (var behaviour in node.Behaviours)
        {
            if (behaviour is Visual { IsRunning: true } visual)
                painter.Draw(visual, alpha);
        }
        foreach (var child in node.Children)
        {
            if (child.IsActiveInTree && child.SortingOrder is null)
                Draw(child, child.IgnoresGroupsAbove ? child.Alpha : alpha * child.Alpha);
        }
    }

    private static Node? FindAt(Node node, Vector2 point)
    {
        for (var i = node.Children.Count - 1; i >= 0; i--)
        {
            var child = node.Children[i];
            if (child.IsActiveInTree && child.SortingOrder is null && FindAt(child, point) is { } found)
                return found;
        }
        foreach (var behaviour in node.Behaviours)
        {
            if (behaviour is Visual { IsRunning: true, IsHittable: true } visual && node.TakesHitsInTree && visual.Covers(node.ToLocal(point)))
                return node;
        }
        return null;
    }
}

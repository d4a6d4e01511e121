/*
 * Compares a whole frame of the engine with a plain loop that draws the same images on the same
 * canvas. The setup builds the scene and, beside each node, records the image and place for the
 * loop, so both lists must stay in step. It then draws some frames, so that what is made only once
 * is not measured.
 */
using System.Numerics;
using BenchmarkDotNet.Attributes;
using LanternTiles.Engine;
using SkiaSharp;

namespace LanternTiles.Benchmarks;

/// <summary>
/// A frame of 300 tile pictures, 40 texts and 60 running tweens, drawn by the processor, beside the same draw calls in a
/// bare loop. Goal: at most 1.25 times its time, and no memory taken by a frame in which nothing new appears.
/// </summary>
[MemoryDiagnoser]
public class DrawingBenchmarks
{
    private const int Tiles = 300;
    private const int Texts = 40;
    private const int Moving = 60;
    /// <summary>
    /// Pixels that a moving tile covers before it starts again; at 60 frames a second that takes 20
    /// frames.
    /// </summary>
    private const int Way = 20;

    private readonly SKSurface window = SKSurface.Create(new SKImageInfo(720, 1280));
    /// <summary>
    /// The loop tells the moving ones by index alone, so the order of adding matters.
    /// </summary>
    private readonly List<(SKImage Image, SKPoint Place)> calls = []; // those of the moving ones first
    private int frame;
    private readonly SKPaint paint = new();

    [GlobalSetup]
    public void MakeScene()
    {
        var tileSet = Assets.Open(Path.Combine(Assets.Folder, "AssetBundle/mj_classic"))!;
        var faces = Enumerable.Range(1, 42).Select(i => tileSet.Load<Picture>($"Assets/Update/Game/Mj/Textures/Classic/{i}")!).ToArray();
        for (var i = 0; i < Tiles + Texts; i++)
        {
            // Rows of 17: number 20 stands in column 3 of row 1, at (160, 134).
            var node = new Node("", Scenes.Root) { Position = new Vector2(40 + i % 17 * 40, 80 + i / 17 * 54) };
            if (i >= Tiles)
            {
                AddText(node, "Text " + i);
                continue;
            }
            var face = faces[i % faces.Length];
            var image = node.Add(new Image { Picture = face });
            if (i < Moving)
                image.Play(node.MoveXTo(node.Position.X + Way, Way / 60f).With(Ease.Linear).Repeat(Tween.Forever)); // a pixel a frame
            // A node's position is the middle of its tile, but the loop draws from the upper left
            // corner.
            AddCall(face, node.Position - face.Size / 2);
        }
        for (var i = 0; i < 10; i++)
        {
            Frame();
            // Work begun by a frame has to end before the next one, or it would run on into the
            // measurement.
            SpinWait.SpinUntil(() => Worker.Running == 0);
        }
    }

    [Benchmark]
    public void Frame()
    {
        // A fixed step, whatever the real time, keeps the movement at one pixel a frame.
        Loop.BeginFrame(1 / 60f);
        Renderer.Draw(window.Canvas, 720, 1280);
        Loop.EndFrame();
    }

    [Benchmark(Baseline = true)]
    public void BareLoop()
    {
        // The setup's frames used this canvas too; a transform left on it would shift the images.
        window.Canvas.ResetMatrix();
        window.Canvas.Clear();
        frame++;
        for (var i = 0; i < calls.Count; i++)
        {
            var (image, place) = calls[i];
            window.Canvas.DrawImage(image, i < Moving ? place + new SKPoint(frame % Way, 0) : place, SKSamplingOptions.Default, paint);
        }
    }

    private void AddText(Node node, string value)
    {
        var text = node.Add(new Text { Value = value, FitsNode = true });
        using var recorder = new SKPictureRecorder();
        using var font = new SKFont(Assets.Load<SKTypeface>(text.Font), text.FontSize);
        // Text is drawn from its baseline, hence one font size down.
        recorder.BeginRecording(new SKRect(0, 0, 200, 100)).DrawText(value, 0, text.FontSize, SKTextAlign.Left, font, paint);
        AddCall(new Picture(recorder.EndRecording(), node.Size), node.Position);
    }

    private void AddCall(Picture picture, Vector2 place)
    {
        var drawn = picture.Draw(Vector2.One)!;
        calls.Add((drawn.Sheet.Image, new SKPoint((int)place.X, (int)place.Y) + drawn.Corner));
    }
}

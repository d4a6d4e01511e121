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

    private readonly SKSurface window = SKSurface.Create(new SKImageInfo(720, 1280));
    private readonly List<(SKImage Image, SKPoint Place, SKSamplingOptions Sampling)> calls = [];
    private readonly SKPaint paint = new();

    [GlobalSetup]
    public void MakeScene()
    {
        var tileSet = Assets.Open(Path.Combine(Assets.Folder, "AssetBundle/mj_classic"))!;
        var faces = Enumerable.Range(1, 42).Select(i => tileSet.Load<Picture>($"Assets/Update/Game/Mj/Textures/Classic/{i}")!).ToArray();
        for (var i = 0; i < Tiles + Texts; i++)
        {
            var node = new Node("", Scenes.Root) { Position = new Vector2(40 + i % 17 * 40, 80 + i / 17 * 54) };
            if (i >= Tiles)
            {
                AddText(node, "Text " + i);
                continue;
            }
            var face = faces[i % faces.Length];
            var image = node.Add(new Image { Picture = face });
            if (i < Moving)
                image.Play(node.MoveTo(node.Position + new Vector2(20, 0), 10_000));
            AddCall(face, node.Position - face.Size / 2, i < Moving ? SKFilterMode.Linear : SKFilterMode.Nearest);
        }
        for (var i = 0; i < 10; i++)
        {
            Frame();
            SpinWait.SpinUntil(() => Worker.Running == 0);
        }
    }

    [Benchmark]
    public void Frame()
    {
        Loop.BeginFrame(0.001f);
        Renderer.Draw(window.Canvas, 720, 1280);
        Loop.EndFrame();
    }

    [Benchmark(Baseline = true)]
    public void BareLoop()
    {
        window.Canvas.ResetMatrix();
        window.Canvas.Clear();
        foreach (var (image, place, sampling) in calls)
            window.Canvas.DrawImage(image, place, sampling, paint);
    }

    private void AddText(Node node, string value)
    {
        var text = node.Add(new Text { Value = value, FitsNode = true });
        using var recorder = new SKPictureRecorder();
        using var font = new SKFont(Assets.Load<SKTypeface>(text.Font), text.FontSize);
        recorder.BeginRecording(new SKRect(0, 0, 200, 100)).DrawText(value, 0, text.FontSize, SKTextAlign.Left, font, paint);
        AddCall(new Picture(recorder.EndRecording(), node.Size), node.Position, SKFilterMode.Nearest);
    }

    private void AddCall(Picture picture, Vector2 place, SKFilterMode filter)
    {
        var drawn = picture.Draw(Vector2.One)!;
        calls.Add((drawn.Sheet.Image, new SKPoint((int)place.X, (int)place.Y) + drawn.Corner, new SKSamplingOptions(filter)));
    }
}

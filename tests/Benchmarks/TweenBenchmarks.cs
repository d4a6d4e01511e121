/*
 * Times one frame of Loop while 10,000 tweens run. Start makes them once: 2,500 nodes with four
 * each, all played by one owner.
 */
using System.Numerics;
using BenchmarkDotNet.Attributes;
using LanternTiles.Engine;

namespace LanternTiles.Benchmarks;

/// <summary>A frame of 10,000 running tweens that move, scale and fade nodes.</summary>
[MemoryDiagnoser]
public class TweenBenchmarks
{
    private sealed class Owner : Behaviour;

    [GlobalSetup]
    public void Start()
    {
        var owner = Scenes.Root.Add<Owner>();
        for (var i = 0; i < 2_500; i++)
        {
            var node = new Node("", Scenes.Root);
            // At 0.001 a frame, a length of 10,000 lasts ten million frames, so no tween ends
            // while it is measured.
            owner.Play(node.MoveTo(new Vector2(100), 10_000));
            owner.Play(node.ScaleTo(2, 10_000).With(Ease.InOutBack));
            owner.Play(node.FadeTo(0.5f, 10_000));
            owner.Play(new Sequence().AppendInterval(1).Append(node.TurnTo(360, 10_000)));
        }
    }

    [Benchmark]
    public void Frame()
    {
        Loop.BeginFrame(0.001f);
        Loop.EndFrame();
    }
}

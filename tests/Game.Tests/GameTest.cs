using System.Runtime.CompilerServices;

namespace LanternTiles.Tests;

/// <summary>A test that plays the whole game without a window. Those run one after the other, each in a new program.</summary>
[CollectionDefinition("Whole game", DisableParallelization = true)]
public abstract class GameTest : IDisposable
{
    protected HeadlessHost Host { get; } = new();

    public virtual void Dispose() => Host.Dispose();

    [ModuleInitializer]
    internal static void NoteStaticFields() => HeadlessHost.Prepare(typeof(Game).Assembly);
}

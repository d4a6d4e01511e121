using System.Diagnostics.CodeAnalysis;

namespace LanternTiles.Engine;

/// <summary>Something that can be destroyed: a node or a behaviour.</summary>
public interface IMortal
{
    bool IsDestroyed { get; }
}

public static class ExistsExtension
{
    /// <summary>The one test for presence: neither null nor destroyed.</summary>
    public static bool Exists([NotNullWhen(true)] this IMortal? thing) => thing is { IsDestroyed: false };
}

using System.Text.Json.Nodes;
using LanternTiles.Engine;

namespace LanternTiles;

/// <summary>Games that are played without a window call none of the servers that "ipconfig.json" names.</summary>
internal static class Servers
{
    /// <summary>Lets games run in this program. To be called before anything has run.</summary>
    public static void PrepareGames()
    {
        var packaged = Util.readObject(Assets.Load<string>("ipconfig")) ?? [];
        IPConfig.LoadConfig(new(packaged.Select(address => KeyValuePair.Create(address.Key, (JsonNode?)""))));
        SetStorage("");
        HeadlessHost.Prepare(typeof(Game).Assembly);
    }

    /// <summary>The one address that no other table replaces, only a setting.</summary>
    public static void SetStorage(string address) =>
        Environment.SetEnvironmentVariable(ServiceSettings.VARIABLE_PREFIX + IPConfig.UrlStorage.ToUpperInvariant(), address);
}

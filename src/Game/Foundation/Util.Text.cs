using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace LanternTiles;

public static partial class Util
{
    /// <summary>The whole numbers between separators; empty pieces are dropped, what is no number counts as 0.</summary>
    public static int[] parseInts(string text, char separator) =>
        [.. text.Split(separator, StringSplitOptions.RemoveEmptyEntries).Select(parseInt)];

    /// <summary>A whole number as stored or configured; 0 when it is none.</summary>
    public static int parseInt(string? text) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : 0;

    public static bool isValidJson(string? text) => readObject(text) is not null;

    /// <summary>Text from outside as a JSON object; null when it is none, or has a name twice.</summary>
    public static JsonObject? readObject(string? text)
    {
        try
        {
            return JsonNode.Parse(text ?? "", documentOptions: new() { AllowDuplicateProperties = false }) as JsonObject;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>Whether the first of two dotted versions is as new as the second one. Parts that are missing are 0.</summary>
    public static bool CompareVersion(string? new_version, string? old_version) =>
        !string.IsNullOrEmpty(new_version) && !string.IsNullOrEmpty(old_version)
        && ParseVersion(new_version) >= ParseVersion(old_version);

    private static Version ParseVersion(string text)
    {
        var version = Version.Parse(text.Contains('.') ? text : text + ".0");
        return new Version(version.Major, version.Minor, Math.Max(version.Build, 0), Math.Max(version.Revision, 0));
    }

    /// <summary>An amount of money in US dollars, by the rates of the remote configuration; an error without a rate.</summary>
    public static decimal toUSDInDecimal(string currency, decimal value)
    {
        if (currency.Equals("USD", StringComparison.OrdinalIgnoreCase))
            return value;
        var rate = FirebaseManager.GetInstance()?.iosCurrency["quotes"]?["USD" + currency.ToUpperInvariant()];
        return value / (rate?.GetValue<decimal>() ?? throw new KeyNotFoundException($"There is no rate for {currency}"));
    }

    public static double toUSD(string currency, double value) => (double)toUSDInDecimal(currency, (decimal)value);
}

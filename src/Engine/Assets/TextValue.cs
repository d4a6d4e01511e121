using System.Globalization;

namespace LanternTiles.Engine;

/// <summary>Reads the plain values of a template, the same under every system language.</summary>
internal static class TextValue
{
    public static object Parse(Type type, string text)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(string))
            return text;
        if (type.IsEnum)
            return Enum.Parse(type, text);
        if (type == typeof(float))
            return float.Parse(text, NumberStyles.Float, CultureInfo.InvariantCulture); // "0,5" is an error, not 5
        if (type.GetMethod("Parse", [typeof(string), typeof(IFormatProvider)]) is { } parse)
            return parse.Invoke(null, [text, CultureInfo.InvariantCulture])!;
        if (type.GetMethod("Parse", [typeof(string)]) is { } plainParse)
            return plainParse.Invoke(null, [text])!;
        return ParseParts(type, text.Split(' ', StringSplitOptions.RemoveEmptyEntries));
    }

    /// <summary>"10 20" for a point, a size and whatever else is made from as many numbers.</summary>
    private static object ParseParts(Type type, string[] parts)
    {
        var maker = type.GetConstructors().Single(maker =>
            maker.GetParameters().Length == parts.Length && maker.GetParameters().All(part => part.ParameterType.IsPrimitive));
        return maker.Invoke([.. maker.GetParameters().Select((part, i) => Parse(part.ParameterType, parts[i]))]);
    }
}

using System.Globalization;
using System.Reflection;

namespace LanternTiles;

/// <summary>
/// A level as one line of a spreadsheet: its settings, which can come back changed, and what stands on it. The columns are
/// called like the fields.
/// </summary>
public sealed class ExportInfo : BaseEditorData
{
    public int MapID;
    public string FileName = "";
    public int Difficult, Width, Height, MaxLayer, UnitNum, CommonNum, ItemNum, ItemWandNum, RuneNum, RuneTypeNum;
    public int SpriteSmallNum, SpriteBigNum, GoblinSmallNum, GoblinMidNum, GoblinBigNum;
    public int IcingHalfNum, IcingHalfVerticalNum, IcingFullNum, RockNum, ArmourNum;
    public int GhostSmallNum, GhostBigNum, ArmourerNum, FlopNum;

    /// <summary>In their order: which file, the settings, the figures.</summary>
    private static readonly FieldInfo[] columns =
    [
        .. from field in typeof(ExportInfo).GetFields()
           orderby field.Name is nameof(MapID) or nameof(FileName) ? 0 : field.DeclaringType == typeof(BaseEditorData) ? 1 : 2
           select field,
    ];

    public static string CsvTitle => string.Join(',', columns.Select(column => column.Name));

    public override string ToString() => string.Join(',', columns.Select(column => Write(column.GetValue(this))));

    /// <summary>Takes over a line. False when it is too short to be one.</summary>
    public bool FromString(string line)
    {
        var values = line.Split(',');
        if (values.Length < columns.Length)
            return false;
        foreach (var (column, value) in columns.Zip(values))
            column.SetValue(this, Read(column, value));
        return true;
    }

    private static string Write(object? value) => value switch
    {
        int[] numbers => string.Join('|', numbers),
        float[] numbers => string.Join('|', numbers.Select(number => number.ToString(CultureInfo.InvariantCulture))),
        _ => Convert.ToString(value, CultureInfo.InvariantCulture)!,
    };

    private static object Read(FieldInfo column, string text)
    {
        try
        {
            return Read(column.FieldType, text);
        }
        catch (Exception error) when (error is FormatException or OverflowException)
        {
            throw new FormatException($"{column.Name}: \"{text}\" can't be read", error);
        }
    }

    private static object Read(Type type, string text)
    {
        if (!type.IsArray)
            return Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
        var parts = text.Split('|', StringSplitOptions.RemoveEmptyEntries);
        return type == typeof(int[])
            ? Array.ConvertAll(parts, part => int.Parse(part, CultureInfo.InvariantCulture))
            : Array.ConvertAll(parts, part => float.Parse(part, CultureInfo.InvariantCulture));
    }
}

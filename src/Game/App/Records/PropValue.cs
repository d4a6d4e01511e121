namespace LanternTiles;

/// <summary>An amount of one item, as rewards name it.</summary>
public class PropValue
{
    /// <summary>The number of a Player.PROP_KEY.</summary>
    public int propId;
    public int value;

    /// <summary>Reads item and count, such as "2|100".</summary>
    public static PropValue Parse(string text, char separator)
    {
        var numbers = Util.parseInts(text, separator);
        return new PropValue { propId = numbers.ElementAtOrDefault(0), value = numbers.ElementAtOrDefault(1) };
    }
}

namespace LanternTiles.Engine;

/// <summary>
/// Plain records to JSON and back: public fields by their exact names in declared order, enumerations as numbers,
/// absent text as "", absent list as [], an absent inner record with its defaults, maps left out.
/// Unknown members are ignored, missing ones keep their defaults. Numbers are culture-invariant.
/// </summary>
public static class Json
{
    public static string Write(object record) => throw new NotImplementedException();

    /// <summary>Reads a record. Throws <see cref="FormatException"/> when the text is no JSON of that shape.</summary>
    public static T Read<T>(string text) where T : new() => throw new NotImplementedException();

    /// <summary>Lays the members that a text has over an existing record, inner records likewise; a list is replaced.</summary>
    public static void Overlay(string text, object record) => throw new NotImplementedException();
}

/// <summary>A record that prepares itself before it is written and after it was read.</summary>
public interface IJsonHooks
{
    void BeforeWrite() { }
    void AfterRead() { }
}

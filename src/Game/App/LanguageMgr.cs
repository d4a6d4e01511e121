namespace LanternTiles;

/// <summary>The texts of the game in the player's language.</summary>
public class LanguageMgr : Behaviour
{
    private static LanguageMgr? instance;

    public static LanguageMgr getInstance() => instance ??= new LanguageMgr();

    protected override void Created() => instance = this;

    /// <summary>The text of a key; without one the other text.</summary>
    public string GetText(string key, string defaultValue = "") => defaultValue; // TODO

    /// <summary>Writes the text of a key into an element, in the sizes that the language needs. Once per element.</summary>
    /// <param name="element">What shows it.</param>
    /// <param name="textKey">The key of the text.</param>
    /// <param name="defaultValue">The text when the key has none.</param>
    /// <param name="placeKey">The key of the place in the layout, which can have sizes of its own.</param>
    public void ApplyLanguage(Text? element, string? textKey, string? defaultValue = null, string? placeKey = null)
    {
        if (element is not null && defaultValue is not null)
            element.Value = defaultValue; // TODO
    }
}

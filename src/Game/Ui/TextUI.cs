namespace LanternTiles;

/// <summary>Writes a text of the game in the player's language.</summary>
public class TextUI : Behaviour
{
    /// <summary>What shows it; the text on this node when left out.</summary>
    public Text? txt;

    /// <summary>The text's key. Without one other code writes the text.</summary>
    public string key = "";

    protected override void Created()
    {
        txt ??= Get<Text>();
        if (key != "")
            ApplyLanguage();
    }

    public void ApplyLanguage() => LanguageMgr.getInstance().ApplyLanguage(txt, key);
}

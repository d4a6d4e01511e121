namespace LanternTiles;

/// <summary>"languages.json": the languages that are offered.</summary>
public class LanguageInfos
{
    public List<LanguageInfo> languageInfos = [];
}

public class LanguageInfo
{
    /// <summary>The player is offered it.</summary>
    public bool Enable;

    /// <summary>The language's number among those of the system.</summary>
    public int Language;

    /// <summary>What the choice is stored as.</summary>
    public string Name = "";

    /// <summary>Its file, without ending.</summary>
    public string File = "";

    /// <summary>What the player reads in the list, in the language itself.</summary>
    public string DisplayName = "";
}

/// <summary>The texts of one language, and where they need other sizes.</summary>
public class LanguageConfig : IJsonHooks
{
    public string Name = "";

    /// <summary>For all texts of the language.</summary>
    public float fontScale = 1;
    public LanguageTextConfig[] languages = [];
    public LanguagePlaceConfig[] placeConfigs = [];

    public void AfterRead() => fontScale = Legal(fontScale);

    /// <summary>A scale that makes a text vanish is a mistake and counts as 1.</summary>
    internal static float Legal(float scale) => scale > 0 ? scale : 1;
}

public class LanguageTextConfig : IJsonHooks
{
    public string key = "", value = "";

    /// <summary>For whatever shows this text.</summary>
    public float fontScale = 1;

    public void AfterRead() => fontScale = LanguageConfig.Legal(fontScale);
}

/// <summary>A place in the layout that has a size of its own, whatever text stands there.</summary>
public class LanguagePlaceConfig : IJsonHooks
{
    public string key = "";
    public float fontScale = 1;

    /// <summary>0 or less: as laid out.</summary>
    public int fontSize;

    public void AfterRead() => fontScale = LanguageConfig.Legal(fontScale);
}

/// <summary>"prelanguage.json": the few texts that are needed before the content is open.</summary>
public class PreLanguageConfig
{
    public LanguageConfig[] configs = [];
    public LanguagePlaceConfig[] placeConfigs = [];

    /// <summary>The scripts may change the language while the game runs.</summary>
    public bool isRealTimeSwitch;
}

/// <summary>The player's choice, as it is stored.</summary>
public class LanguagePlayerData
{
    public string Current = "";

    /// <summary>In force from the next start.</summary>
    public string Next = "";
}

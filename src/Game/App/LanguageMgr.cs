using System.Runtime.CompilerServices;
using static LanternTiles.EventConfig;

namespace LanternTiles;

/// <summary>
/// The texts of the game in the player's language. A few are there from the first frame, all of them when the content is
/// open. A text that a language lacks stays as the language before had it.
/// </summary>
public class LanguageMgr : Behaviour
{
    private const string DefaultLanguage = "English";
    private const string Folder = "Assets/Update/Data/languages/";

    private static LanguageMgr? instance;

    private readonly Dictionary<string, LanguageTextConfig> dictTexts = [];
    private readonly Dictionary<string, LanguagePlaceConfig> dictPlaces = [];

    /// <summary>The sizes of texts before a language changes them: one element may be written again and again.</summary>
    private readonly ConditionalWeakTable<Text, TextSize> plainSizes = [];
    private readonly LanguagePlayerData playerData = new();
    private LanguageConfig currentLanguageConfig = new();
    private string currentLanguageName = "";
    private bool isInited;

    /// <summary>The languages that are offered.</summary>
    public static List<LanguageInfo> languageInfos { get; private set; } = [];

    /// <summary>The scripts may change the language while the game runs.</summary>
    public bool isRealTimeSwitch { get; set; }

    /// <summary>The one instance; a bare one, without any text, when the program has not made its services.</summary>
    public static LanguageMgr getInstance() => instance ??= new LanguageMgr();

    protected override void Created()
    {
        instance = this;
        Scenes.Survive(Node);
        languageInfos = Json.Read<LanguageInfos>(Assets.Load<string>("languages")!).languageInfos;
        var first = Json.Read<PreLanguageConfig>(Assets.Load<string>("prelanguage")!);
        isRealTimeSwitch = first.isRealTimeSwitch;
        Overwrite(first.placeConfigs);
        reloadChoice();
        if (first.configs.FirstOrDefault(config => isSame(config.Name, playerData.Current)) is { } texts)
            Overwrite(texts);
    }

    /// <summary>Reads the texts of the chosen language; once, when the content is open.</summary>
    public void Init()
    {
        if (isInited)
            return;
        isInited = true;
        SelectLanguage(playerData.Current);
        EventManager.GetInstance().AddEventListener(LOGIN.RELOAD_DATA, this, _ =>
        {
            reloadChoice();
            SelectLanguage(playerData.Current);
        });
    }

    // --- Texts

    /// <summary>The text of a key; without one the other text.</summary>
    public string GetText(string key, string defaultValue = "") => dictTexts.GetValueOrDefault(key)?.value ?? defaultValue;

    public string GetText(Language.LanguageID key) => GetText(key.ToString());

    /// <summary>The text of a key with a number in it: where the text has {0}, else behind it.</summary>
    public string GetNumbered(string key, int number)
    {
        var text = GetText(key);
        return text.Contains("{0}") ? text.Replace("{0}", $"{number}") : text + number;
    }

    /// <summary>Writes the text of a key into an element and brings it to the size that the language needs.</summary>
    /// <param name="element">What shows the text.</param>
    /// <param name="textKey">The key of the text; without one only the size changes.</param>
    /// <param name="defaultValue">The text when the key has none.</param>
    /// <param name="placeKey">The key of the place in the layout.</param>
    public void ApplyLanguage(Text? element, string? textKey, string? defaultValue = null, string? placeKey = null)
    {
        if (!element.Exists())
            return;
        var plain = plainSizes.GetValue(element, text => new(text.FontSize, text.SmallestSize));
        if (placeKey is not null && dictPlaces.GetValueOrDefault(placeKey) is { fontSize: > 0 } place)
        {
            plain = new(place.fontSize * place.fontScale, plain.Smallest > 0 ? (int)(place.fontSize * 0.75f) * place.fontScale : 0);
            plainSizes.AddOrUpdate(element, plain);
        }
        var text = textKey is null ? null : dictTexts.GetValueOrDefault(textKey);
        element.Value = text?.value ?? defaultValue ?? element.Value;
        var scale = currentLanguageConfig.fontScale * (text?.fontScale ?? 1);
        element.FontSize = (int)(plain.Size * scale);
        element.SmallestSize = (int)(plain.Smallest * scale);
    }

    public void ApplyLanguage(Text? element, Language.LanguageID textKey, string? placeKey = null) =>
        ApplyLanguage(element, textKey.ToString(), null, placeKey);

    private sealed record TextSize(float Size, float Smallest);

    // --- Languages

    public LanguageInfo? GetLanguageInfo(string languageName) => languageInfos.Find(info => isSame(info.Name, languageName));
    public string GetCurrentSelectedLanguageName() => currentLanguageName;
    public string GetNextSelectedLanguageName() => playerData.Next;

    /// <summary>Changes the language now. False when there is none of that name or its file can't be read.</summary>
    public bool SelectLanguage(string languageName)
    {
        if (languageName == currentLanguageName)
            return true;
        if (GetLanguageInfo(languageName) is not { } info)
            return false;
        if (!info.Enable)
            Util.LogF(LogLevel.Warning, "SelectLanguage disable language: {0}", languageName);
        if (ReadLanguage(info) is not { } config)
            return false;
        currentLanguageConfig = config;
        Overwrite(config);
        currentLanguageName = playerData.Current = playerData.Next = info.Name;
        saveChoice();
        EventManager.GetInstance().DispachEvent(GAME.LANGUAGE_SWITCH);
        EventManager.GetInstance().DispachLuaEvent(GAME.LANGUAGE_SWITCH);
        return true;
    }

    /// <summary>Changes the language from the next start on.</summary>
    public bool SelectNextLanguage(string languageName)
    {
        if (languageName == playerData.Next)
            return true;
        if (GetLanguageInfo(languageName) is null)
            return false;
        playerData.Next = languageName;
        saveChoice();
        return true;
    }

    private static LanguageConfig? ReadLanguage(LanguageInfo info)
    {
        var path = $"{Folder}{info.File}.json";
        try
        {
            if (Game.ReadConfig(path) is { } text)
                return Json.Read<LanguageConfig>(text);
            Util.Log($"There is no {path}", LogLevel.Error);
        }
        catch (FormatException error)
        {
            Log.Exception(error, path);
        }
        return null;
    }

    internal void Overwrite(LanguageConfig config)
    {
        foreach (var text in config.languages)
            dictTexts[text.key] = text;
        Overwrite(config.placeConfigs);
    }

    private void Overwrite(LanguagePlaceConfig[] places)
    {
        foreach (var place in places)
            dictPlaces[place.key] = place;
    }

    // --- The choice belongs to the profile but is needed before there is one

    private void reloadChoice()
    {
        var stored = Store.Get(nameof(Player.PROP_KEY.K_LANGUAGE_INFO));
        if (stored != "")
            Guard.Call(() => Json.Overlay(stored, playerData), this); // what can't be read leaves the choice as it is
        if (GetLanguageInfo(playerData.Current) is null) // none was chosen, or it is no longer offered
            playerData.Current = DefaultLanguage;
        if (GetLanguageInfo(playerData.Next) is null)
            playerData.Next = playerData.Current;
        playerData.Current = playerData.Next;
    }

    private void saveChoice()
    {
        var choice = Json.Write(playerData);
        if (Game.instance is { } game)
            game.player.saveProp(Player.PROP_KEY.K_LANGUAGE_INFO, choice);
        else
            Store.Set(nameof(Player.PROP_KEY.K_LANGUAGE_INFO), choice);
    }

    private static bool isSame(string a, string b) => string.Equals(a, b, StringComparison.OrdinalIgnoreCase);
}

/*
 * Gives Lua scripts the texts and the choice of language that LanguageMgr holds. Nothing is kept
 * here: the members ask LanguageMgr at each call, so a script that stores an answer must ask again
 * after a switch.
 */
using Lua;

namespace LanternTiles;

[LuaObject]
public sealed partial class ScriptLanguageMgr
{
    private static LanguageMgr Texts => LanguageMgr.getInstance();

    [LuaMember("isRealTimeSwitch")]
    public bool IsRealTimeSwitch => Texts.isRealTimeSwitch;

    /// <summary>The languages that are offered.</summary>
    [LuaMember("languageInfos")]
    public LuaValue LanguageInfos => ScriptApi.ToTable(new LanguageInfos { languageInfos = LanguageMgr.languageInfos });

    /// <summary>
    /// A script may leave out the second argument; LanguageMgr then gets an empty text as the
    /// default, not nil.
    /// </summary>
    [LuaMember("GetText")]
    public static string GetText(string key, string defaultValue = "") => Texts.GetText(key, defaultValue);

    [LuaMember("GetNumbered")]
    public static string GetNumbered(string key, int number) => Texts.GetNumbered(key, number);

    [LuaMember("GetCurrentSelectedLanguageName")]
    public static string GetCurrentSelectedLanguageName() => Texts.GetCurrentSelectedLanguageName();

    [LuaMember("SelectLanguage")]
    public static bool SelectLanguage(string languageName) => Texts.SelectLanguage(languageName);

    [LuaMember("SelectNextLanguage")]
    public static bool SelectNextLanguage(string languageName) => Texts.SelectNextLanguage(languageName);
}

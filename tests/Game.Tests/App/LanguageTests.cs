/*
 * Holds the texts of the offered languages against the keys that the game asks for, against the
 * glyphs of its fonts and against the rules for choosing a language. KeysAskedFor gathers the keys
 * by running two patterns over templates and sources and by building the names that configuration
 * completes. The tests of the choice go through LanguageMgr, the stored K_LANGUAGE_INFO and the
 * RELOAD_DATA event. The constructor makes the services and opens the content first, as the texts
 * are read through them; no map is started.
 */
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using SkiaSharp;
using static LanternTiles.EventConfig;

namespace LanternTiles.Tests;

public partial class LanguageTests : GameTest
{
    private static LanguageMgr Texts => LanguageMgr.getInstance();

    public LanguageTests()
    {
        PlayAsShipped();
        GameStart.makeServices();
        GameStart.openContent();
    }

    private static LanguageConfig Read(string language) =>
        Json.Read<LanguageConfig>(Game.ReadConfig($"Assets/Update/Data/languages/{language}.json")!);

    /// <summary>The keys that templates, code, scripts and configuration ask for. Those with a "{" or "_" at their end are completed in play.</summary>
    private static IEnumerable<string> KeysAskedFor()
    {
        // Templates lie in the asset bundles and in the built-in resources, so both are searched
        // for labels.
        foreach (var bundle in Directory.GetFiles(Assets.Folder + Game.AssetBundlePath).Select(path => Game.loadAssetBundle(Path.GetFileName(path))!).Append(Assets.Resources!))
            foreach (var file in bundle.Files.Where(file => file.EndsWith(".xml")))
                foreach (Match match in LabelKey().Matches(bundle.Load<string>(file)!))
                    yield return match.Groups[1].Value;
        // One call can name several keys, as in GetText(one ? "a_b" : "a_c"). The group's value
        // would hold the last of them, its captures hold both.
        foreach (var file in ContentTests.Sources)
            foreach (Match match in AskedKey().Matches(File.ReadAllText(file)))
                foreach (Capture key in match.Groups["key"].Captures)
                    yield return key.Value;

        foreach (var product in Json.Read<ProductConfig>(Game.ReadConfig("Assets/Update/Data/config/products.json.txt")!).data)
        {
            yield return $"product_{product.id}";
            if (product.privilege != "")
                yield return $"promise_{product.id}";
        }
        // A target reached with a single step has a wording of its own: task 5 asks for
        // "task_5_one" when reachNum is 1, and for "task_5" when it is 3.
        foreach (var task in Json.Read<TaskConfig>(Game.ReadConfig("Assets/Update/Data/config/task.json.txt")!).tasks)
            foreach (var target in task.taskinfos)
                yield return $"task_{task.id}{(target.reachNum == 1 ? "_one" : "")}";
        foreach (var charm in Json.Read<BuffPoolConfig>(Game.ReadConfig("Assets/Update/Data/config/buffPool.json.txt")!).data)
            yield return $"charm_{charm.id}";

        // The limits name the keys of their texts, not the texts themselves, so these three fields
        // are looked up like other keys.
        foreach (var (type, reminder) in JsonNode.Parse(FirebaseManager.defaultPushLimitConfig)!.AsObject())
            if (type.EndsWith("_SIGNED") || type.EndsWith("_HEART_COST")) // nothing sends the others
                foreach (var part in (string[])["title", "content", "login_content"])
                    yield return (string)reminder![part]!;
    }

    /// <summary>
    /// Finds the key of a TextUI element and also one that is set from outside with a dotted
    /// attribute, such as label.key="...".
    /// </summary>
    [GeneratedRegex("""(?:<TextUI [^>]*|\.)key="([^"]+)""")]
    private static partial Regex LabelKey();

    /// <summary>Words in quotes: in a call that looks a text up, as the value of a key, or of a kind that is for texts alone.</summary>
    [GeneratedRegex("""
        (GetText|GetNumbered|ApplyLanguage)\(([^"'\n)]*["'](?<key>[a-z]\w*_\w*\{?)[^"'\n)]*["'])+
        |Key"?\s*[:=]\s*["'](?<key>[a-z]\w*_\w*)
        |(?<!Play\w*\()["'](?<key>(toast|guide|role|unsaved)_\w+)
        """, RegexOptions.IgnorePatternWhitespace | RegexOptions.ExplicitCapture)]
    private static partial Regex AskedKey();

    [Fact]
    public void Every_key_has_a_text_in_every_language()
    {
        var keys = KeysAskedFor().Concat(Enum.GetNames<Language.LanguageID>()).ToHashSet();
        // One sample for several of the sources and patterns. Without it a pattern that no longer
        // matches would find no keys, and the test would pass with nothing checked.
        Assert.Superset(new HashSet<string> { "settings_title", "chapter_name_2", "guide_boss", "piggy_waits", "task_", "toast_noAD", "Keep Going!" }, keys);
        // The sorted keys of each language become one string; a single distinct string means that
        // no language has a key the others lack.
        Assert.Single(LanguageMgr.languageInfos.Select(info => string.Join('\n', Read(info.File).languages.Select(text => text.key).Order())).Distinct());
        var first = Json.Read<PreLanguageConfig>(Assets.Load<string>("prelanguage")!);
        Assert.Equal(["English", "Chinese"], LanguageMgr.languageInfos.Select(info => info.Name));
        foreach (var info in LanguageMgr.languageInfos)
        {
            // ToDictionary throws on a key that occurs twice, so duplicates fail here too.
            var texts = Read(info.File).languages.ToDictionary(text => text.key, text => text.value);
            // A key that is completed in play needs at least one text with that beginning:
            // "task_{" is met by "task_5". Other keys need their exact text, and an empty one
            // counts as missing.
            Assert.Empty(keys.Where(key => key[^1] is '{' or '_'
                ? !texts.Keys.Any(text => text.StartsWith(key.TrimEnd('{')))
                : texts.GetValueOrDefault(key, "") == "").Select(key => $"{info.File}.json has no text {key}"));
            // The texts of "prelanguage" are a second copy, so a changed wording has to be changed
            // in both places.
            var early = first.configs.Single(config => config.Name == info.Name);
            Assert.All(early.languages, text => Assert.Equal(texts[text.key], text.value));
        }
    }

    [Fact]
    public void The_fonts_have_every_sign_of_every_text()
    {
        // A sign passes when either font has it, as the two complement each other.
        SKFont[] fonts = [.. new[] { "Fredoka-SemiBold", "ZCOOLKuaiLe-Regular" }.Select(name => new SKFont(Assets.Load<SKTypeface>(name)!))];
        foreach (var info in LanguageMgr.languageInfos)
        {
            var pages = new[] { "terms", "privacy", "partners" }.Select(page => Assets.Load<string>($"{page}-{info.Name}")!);
            // Line ends are taken out because they are no signs to be drawn.
            var signs = string.Concat(Read(info.File).languages.Select(text => text.value).Concat(pages).Append(info.DisplayName)).ReplaceLineEndings("");
            // Runes are compared instead of chars, so a sign made of two surrogates is looked up
            // as one code point.
            Assert.DoesNotContain(signs.EnumerateRunes().Distinct(), sign => !fonts.Any(font => font.ContainsGlyph(sign.Value)));
        }
    }

    [Fact]
    public void A_language_is_chosen_now_or_for_the_next_start()
    {
        var told = 0;
        EventManager.GetInstance().AddEventListener(GAME.LANGUAGE_SWITCH, this, _ => told++);
        Assert.Equal("English", Texts.GetCurrentSelectedLanguageName());
        // Both refusals must also stay silent: the listener has counted just one switch after the
        // next, successful choice.
        Assert.False(Texts.SelectLanguage("Klingon") || Texts.SelectNextLanguage("Klingon"));
        // The name is found regardless of case, and the manager then reports it in its listed
        // spelling.
        Assert.True(Texts.SelectLanguage("chinese"));
        Assert.Equal(("Chinese", "设置", 1), (Texts.GetCurrentSelectedLanguageName(), Texts.GetText("settings_title"), told));

        // This choice is only noted as Next; the texts stay Chinese until RELOAD_DATA makes it the
        // current one.
        Assert.True(Texts.SelectNextLanguage("English"));
        Assert.Equal("设置", Texts.GetText(Language.LanguageID.settings_title));
        EventManager.GetInstance().DispachEvent(LOGIN.RELOAD_DATA);
        Assert.Equal("Settings", Texts.GetText("settings_title"));
        Assert.Equal("""{"Current":"English","Next":"English"}""", Store.Get("K_LANGUAGE_INFO"));
        Assert.Equal(("", "else"), (Texts.GetText("missing"), Texts.GetText("missing", "else")));
    }

    [Fact]
    public void A_chosen_language_that_is_no_longer_offered_gives_way_to_English()
    {
        Store.Set("K_LANGUAGE_INFO", """{"Current":"Klingon","Next":"Klingon"}""");
        // A manager of its own reads the changed store in Init, independent of the one that the
        // constructor started.
        var texts = new Node().Add<LanguageMgr>();
        texts.Init();
        Assert.Equal(("English", "Settings"), (texts.GetNextSelectedLanguageName(), texts.GetText("settings_title")));
    }

    [Fact]
    public void A_choice_that_cant_be_read_or_opened_changes_nothing()
    {
        // The JSON breaks off in the middle. The reload must then keep the current language
        // instead of failing.
        Store.Set("K_LANGUAGE_INFO", "{\"Current\":5");
        EventManager.GetInstance().DispachEvent(LOGIN.RELOAD_DATA);
        // Being listed and enabled isn't enough: without readable texts the choice is refused and
        // English stays.
        LanguageMgr.languageInfos.Add(new LanguageInfo { Enable = true, Name = "Elvish", File = "Elvish" });
        Assert.False(Texts.SelectLanguage("Elvish"));
        Assert.Equal(("English", "Settings"), (Texts.GetCurrentSelectedLanguageName(), Texts.GetText("settings_title")));
    }
}

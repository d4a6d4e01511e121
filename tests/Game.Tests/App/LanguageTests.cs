using System.Text.RegularExpressions;
using SkiaSharp;
using static LanternTiles.EventConfig;

namespace LanternTiles.Tests;

public partial class LanguageTests : GameTest
{
    private static LanguageMgr Texts => LanguageMgr.getInstance();

    public LanguageTests()
    {
        GameStart.makeServices();
        GameStart.openContent();
    }

    private static LanguageConfig Read(string language) =>
        Json.Read<LanguageConfig>(Game.ReadConfig($"Assets/Update/Data/languages/{language}.json")!);

    /// <summary>The keys in templates and configuration: of labels, chapters, locked items and the tutorial.</summary>
    private static IEnumerable<string> KeysInContent()
    {
        foreach (var bundle in Directory.GetFiles(Assets.Folder + Game.AssetBundlePath).Select(path => Game.loadAssetBundle(Path.GetFileName(path))!).Append(Assets.Resources!))
            foreach (var file in bundle.Files.Where(file => file.EndsWith(".xml")))
                foreach (Match match in LabelKey().Matches(bundle.Load<string>(file)!))
                    yield return match.Groups[1].Value;

        var game = new Game();
        game.parseConfig();
        foreach (var chapter in game.chapterConfig.data)
            yield return chapter.DisplayNameKey;
        foreach (var tips in game.pregameConfig.tipsUnits.Append(game.pregameConfig.defaultTipsUnit))
            yield return tips.TipsKey;
    }

    [GeneratedRegex("""(?:<TextUI [^>]*|\.)key="([^"]+)""")]
    private static partial Regex LabelKey();

    [Fact]
    public void Every_key_has_a_text_in_every_language()
    {
        var keys = KeysInContent().Concat(Enum.GetNames<Language.LanguageID>()).ToHashSet();
        Assert.Contains("chapter_name_2", keys);
        var first = Json.Read<PreLanguageConfig>(Assets.Load<string>("prelanguage")!);
        Assert.Equal(["English", "Chinese"], LanguageMgr.languageInfos.Select(info => info.Name));
        foreach (var info in LanguageMgr.languageInfos)
        {
            var texts = Read(info.File).languages.ToDictionary(text => text.key, text => text.value);
            Assert.DoesNotContain(keys, key => texts.GetValueOrDefault(key, "") == "");
            var early = first.configs.Single(config => config.Name == info.Name);
            Assert.All(early.languages, text => Assert.Equal(texts[text.key], text.value));
        }
    }

    [Fact]
    public void The_fonts_have_every_sign_of_every_text()
    {
        SKFont[] fonts = [.. new[] { "Fredoka-SemiBold", "ZCOOLKuaiLe-Regular" }.Select(name => new SKFont(Assets.Load<SKTypeface>(name)!))];
        foreach (var info in LanguageMgr.languageInfos)
        {
            var pages = new[] { "terms", "privacy", "partners" }.Select(page => Assets.Load<string>($"{page}-{info.Name}")!);
            var signs = string.Concat(Read(info.File).languages.Select(text => text.value).Concat(pages).Append(info.DisplayName)).ReplaceLineEndings("");
            Assert.DoesNotContain(signs.EnumerateRunes().Distinct(), sign => !fonts.Any(font => font.ContainsGlyph(sign.Value)));
        }
    }

    [Fact]
    public void A_language_is_chosen_now_or_for_the_next_start()
    {
        var told = 0;
        EventManager.GetInstance().AddEventListener(GAME.LANGUAGE_SWITCH, this, _ => told++);
        Assert.Equal("English", Texts.GetCurrentSelectedLanguageName());
        Assert.False(Texts.SelectLanguage("Klingon") || Texts.SelectNextLanguage("Klingon"));
        Assert.True(Texts.SelectLanguage("chinese"));
        Assert.Equal(("Chinese", "设置", 1), (Texts.GetCurrentSelectedLanguageName(), Texts.GetText("settings_title"), told));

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
        var texts = new Node().Add<LanguageMgr>();
        texts.Init();
        Assert.Equal(("English", "Settings"), (texts.GetNextSelectedLanguageName(), texts.GetText("settings_title")));
    }

    [Fact]
    public void A_choice_that_cant_be_read_or_opened_changes_nothing()
    {
        Store.Set("K_LANGUAGE_INFO", "{\"Current\":5");
        EventManager.GetInstance().DispachEvent(LOGIN.RELOAD_DATA);
        LanguageMgr.languageInfos.Add(new LanguageInfo { Enable = true, Name = "Elvish", File = "Elvish" });
        Assert.False(Texts.SelectLanguage("Elvish"));
        Assert.Equal(("English", "Settings"), (Texts.GetCurrentSelectedLanguageName(), Texts.GetText("settings_title")));
    }
}

/*
 * Compares the packaged bundles with the sources in both directions: what templates, code, scripts
 * and configuration name must be packed, and what is packed must be named somewhere. Each test
 * opens its own GameContent and listens to the log, so that errors raised while templates are made
 * end up in a list. Names are found in plain text with regular expressions, not with a parser, so
 * names that are put together at run time have to be covered by the two patterns of exceptions.
 * The source tree must be present where it was compiled, since Sources reads it from there.
 */
using System.Runtime.CompilerServices;
using System.Text;
using System.Text.RegularExpressions;

namespace LanternTiles.Tests;

[Collection("Game")]
public sealed partial class ContentTests : IDisposable
{
    private readonly GameContent content = new(); // for each test anew: what is missing is told only once
    private readonly List<string> errors = [];

    public ContentTests() => Log.Written += Note;

    public void Dispose()
    {
        // The log outlives the test, so a handler left on it would go on noting what later tests
        // write.
        Log.Written -= Note;
        content.Dispose();
    }

    [Fact]
    public void Packaged_bundles_lie_beside_the_program()
    {
        Assert.True(Assets.Resources!.Has<byte[]>("Audio/button"));
        Assert.True(Assets.Has<string>("Assets/Update/Data/mission/50.json.txt"));
    }

    [Fact]
    public void Every_template_loads_with_all_assets_that_it_names()
    {
        // The nodes are not looked at here; the errors come through Note while the templates are
        // made.
        MakeAllTemplates();
        Assert.Empty(errors);
    }

    [Fact]
    public void Every_button_has_something_to_hit() => Assert.Empty(MakeAllTemplates().AllBelow<Button>()
        .Where(button => !button.Node.AllBelow<Visual>().Any(visual => visual.IsHittable)).Select(button => $"{button.Node}"));

    /// <summary>
    /// Makes each template of each bundle below one inactive node, and returns that node so that a
    /// test can search them all at once.
    /// </summary>
    private Node MakeAllTemplates()
    {
        var hidden = new Node { IsActive = false }; // nothing is created below it
        foreach (var bundle in content.Bundles)
        {
            foreach (var file in bundle.Files.Where(file => file.EndsWith(".xml")))
                bundle.Load<Template>(file)?.Make(hidden);
        }
        return hidden;
    }

    /// <summary>Templates were looked at above; this finds what is asked for in passing, when the moment comes.</summary>
    [Fact]
    public void Everything_that_code_scripts_and_configuration_name_is_packed()
    {
        // The slash in front lets a pattern match whole parts of a path only: "/button$" finds
        // "/Audio/button" but not "/Audio/bigbutton".
        var packed = content.Bundles.SelectMany(bundle => bundle.Files).Select(file => "/" + WithoutEnding(file)).Distinct().ToList();
        // Regex.Escape puts a backslash before "{" but not before "}", which is why the pattern
        // for the filled-in parts looks as it does. "Audio/c{n}" is escaped to "Audio/c\{n}" and
        // becomes "Audio/c.+", so one packed asset that fits is enough.
        var missing =
            from file in Sources
            from name in AssetName().Matches(File.ReadAllText(file)).Select(match => match.Groups["name"].Value).Distinct()
            let pattern = Regex.Replace(Regex.Escape(WithoutEnding(name)), @"\\{.+?}", ".+") // a part that is filled in later
            where !packed.Exists(asset => Regex.IsMatch(asset, $"/{pattern}$", RegexOptions.IgnoreCase))
            select $"{name} in {Path.GetFileName(file)}";
        Assert.Empty(missing);
    }

    [Fact]
    public void Each_packaged_sound_is_heard_somewhere()
    {
        var templates = content.Bundles.SelectMany(bundle => bundle.Files.Where(file => file.EndsWith(".xml")).Select(file => bundle.Load<string>(file)!));
        // Works line by line: where a line plays a sound, each quoted name on it counts as heard.
        // A name that stands on another line than the call is not found.
        var heard = Sources.Select(File.ReadAllText).Concat(templates).SelectMany(text => text.Split('\n')).Where(line => PlaysSound().IsMatch(line))
            .SelectMany(line => QuotedName().Matches(line)).Select(match => match.Groups["name"].Value).ToHashSet();
        var sounds = content.Bundles.SelectMany(bundle => bundle.Files).Where(file => file.EndsWith(".ogg")).Select(Path.GetFileNameWithoutExtension);
        // A sound such as "hit_2" is looked up as "hit", so the takes of one sound need only their
        // common name in the sources.
        var unheard = sounds.Where(sound => !heard.Contains(OtherTake().Replace(sound!, "")) && !NameMadeInPlay().IsMatch(sound!));
        Assert.Equal("", string.Join(" ", unheard));
    }

    /// <summary>What no other file names would be packed and kept in order for nobody.</summary>
    [Fact]
    public void Each_packaged_picture_and_template_is_used_somewhere()
    {
        var files = content.Bundles.SelectMany(bundle => bundle.Files.Select(file => (Bundle: bundle, Path: file))).ToList();
        var named = Sources.SelectMany(file => Words(File.ReadAllText(file))).ToHashSet(StringComparer.OrdinalIgnoreCase);
        // A template or puppet that holds its own name doesn't count as a user of itself, or it
        // could never be reported.
        foreach (var (bundle, path) in files.Where(file => file.Path.EndsWith(".xml") || file.Path.EndsWith(".puppet")))
            named.UnionWith(Words(Encoding.UTF8.GetString(bundle.Read(path))).Where(word => word != NameOf(path)));
        var unnamed = files.Select(file => file.Path).Where(path => Path.GetExtension(path) is ".skp" or ".xml" or ".puppet")
            .Where(path => !named.Contains(NameOf(path)) && !AssetNameMadeInPlay().IsMatch(NameOf(path)));
        Assert.Empty(unnamed);

        // Cuts "_SkeletonData" as Words does; both sides must drop it, or a skeleton and its
        // mention would not meet.
        static string NameOf(string path) => WithoutEnding(Path.GetFileName(path)).Replace("_SkeletonData", "");
        static IEnumerable<string> Words(string text) => Word().Matches(text).Select(word => word.Value.Replace("_SkeletonData", ""));
    }

    [GeneratedRegex("PlayEffect|PlayMusic|Audio|EffectName|Lose|sound=|music=")]
    private static partial Regex PlaysSound();

    /// <summary>
    /// Takes the last part of a quoted path, without ".mp3": both "Audio/button" and "button.mp3"
    /// give "button".
    /// </summary>
    [GeneratedRegex("""["'/](?<name>\w+)(\.mp3)?["']""", RegexOptions.ExplicitCapture)]
    private static partial Regex QuotedName();

    [GeneratedRegex(@"_\d$")]
    private static partial Regex OtherTake();

    /// <summary>
    /// The pattern spans the whole name, so "star3" is excused but "star12" is not. A sound whose
    /// name the code puts together needs an entry here.
    /// </summary>
    [GeneratedRegex(@"^(c\d+|combo\d+|star\d|leaves_(in|out)|(ghost|armourer)_(aim|cast|free|hammer)|[a-z]+_cast)$")]
    private static partial Regex NameMadeInPlay();

    /// <summary>
    /// Hyphens belong to a word while slashes and dots end it, so "ui/text-field.xml" gives "ui",
    /// "text-field" and "xml".
    /// </summary>
    [GeneratedRegex(@"[\w-]+")]
    private static partial Regex Word();

    /// <summary>And the hearts of stages, a mode without levels.</summary>
    [GeneratedRegex("^(stage-hearts|pet-.+-icon|skill-.+|box-.+-open|Shop.+Best)$")]
    private static partial Regex AssetNameMadeInPlay();

    /// <summary>The files of code, scripts and configuration.</summary>
    internal static IEnumerable<string> Sources => FindSources();

    /// <summary>
    /// The compiler fills in the path of the calling source. Sources stands in between so that
    /// callers elsewhere get this path and not their own.
    /// </summary>
    private static IEnumerable<string> FindSources([CallerFilePath] string thisFile = "")
    {
        // Two folders up from tests/Game.Tests is the root of the project.
        var project = Path.Combine(Path.GetDirectoryName(thisFile)!, "..", "..");
        return
        [
            .. Directory.GetFiles(Path.Combine(project, "src"), "*.cs", SearchOption.AllDirectories),
            .. Directory.GetFiles(Path.Combine(project, "content"), "*.lua.txt", SearchOption.AllDirectories),
            .. Directory.GetFiles(Path.Combine(project, "content", "Assets", "Update", "Data", "config")),
        ];
    }

    /// <summary>
    /// Cuts the last ending only: "50.json.txt" becomes "50.json", and a name without an ending
    /// stays whole.
    /// </summary>
    private static string WithoutEnding(string file) => file[..^Path.GetExtension(file).Length];

    /// <summary>Names in quotes: with the ending of an asset, in a folder of the packaged resources, or of a sound that is played.</summary>
    [GeneratedRegex("""
        ["'](?<name>[^"'\n_][^"'\n]*(_SkeletonData|\.(png|jpg|prefab|asset|mp3)))["']
        |["'](?<name>(ui|view|board|effect|creature|scene|attach|tile)/[\w/-]*\w)["']
        |Play(Effect|Music)\(\$?["'](?<name>\w[^"'\n]*)["']
        """, RegexOptions.IgnorePatternWhitespace | RegexOptions.ExplicitCapture)]
    private static partial Regex AssetName();

    private void Note(LogEntry entry)
    {
        if (entry.Level is LogLevel.Error or LogLevel.Exception)
            errors.Add(entry.Message);
    }
}

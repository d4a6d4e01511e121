/*
 * Tests how Assets and Bundle find, load and release assets. Each test packs small zip bundles
 * with Open from BundleTest, then asks either one bundle or Assets, which searches the open ones.
 * Failures must come back as null with a log entry, not as exceptions.
 */
using System.IO.Compression;

namespace LanternTiles.Engine.Tests;

/// <summary>
/// Open bundles are shared through the static Assets, and xUnit doesn't run the classes of one
/// collection side by side.
/// </summary>
[Collection("Engine")]
public class AssetTests : BundleTest
{
    /// <summary>
    /// A name is either the full path or the bare file name, never a part of the path, so
    /// Common/an_1_lv finds nothing. One missing ending is forgiven but not two: 1.json finds
    /// 1.json.txt, while 1 doesn't.
    /// </summary>
    [Theory]
    [InlineData("Assets/Common/an_1_lv.png", "green")] // the ending in a name is only a name
    [InlineData("an_1_lv", "green")]
    [InlineData("AN_1_LV.png", "green")]
    [InlineData("Assets/Data/mission/1.json.txt", "level one")]
    [InlineData("1.json", "level one")]
    [InlineData("Assets/Data/mission/1.json", "level one")]
    [InlineData("1", null)]
    [InlineData("Common/an_1_lv", null)]
    public void An_asset_is_found_by_full_path_or_bare_name(string name, string? text)
    {
        // The .orig entry stands before the real one, so a search that takes the first similar
        // name would return the wrong text.
        var bundle = Open("common",
            ("Assets/Common/an_1_lv.svg", "green"),
            ("Assets/Data/mission/1.json.txt.orig", "a merge has left it"),
            ("Assets/Data/mission/1.json.txt", "level one"));
        Assert.Equal(text, bundle.Load<string>(name));
        Assert.Equal(text is not null, bundle.Has<string>(name));
    }

    [Fact]
    public void Only_open_bundles_are_searched_and_the_first_opened_wins()
    {
        var first = Open("first", ("a/shared.txt", "first"));
        Open("second", ("b/shared.txt", "second"), ("b/own.txt", "own"));
        Assert.Equal("first", Assets.Load<string>("shared"));
        // Both names lead to the same object, not to two loaded copies.
        Assert.Same(Assets.Load<string>("own"), Assets.Load<string>("b/own.txt"));

        Assets.Close(first, withAssets: true);
        Assert.Equal("second", Assets.Load<string>("shared"));
    }

    [Fact]
    public void A_sound_lives_on_when_its_bundle_is_closed_for_an_update()
    {
        var path = Path.Combine(Folder, "sounds");
        using (var zip = ZipFile.Open(path, ZipArchiveMode.Create))
            zip.CreateEntryFromFile(Path.Combine(AppContext.BaseDirectory, "button.ogg"), "button.ogg");
        var bundle = Assets.Open(path)!;
        var sound = bundle.Load<SoundClip>("button")!;
        // Without its assets, only the bundle is closed, and the clip must still deliver samples
        // afterwards.
        Assets.Close(bundle, withAssets: false);
        // The samples of all channels are counted together: 88,200 of them in two channels at
        // 44,100 a second last one second.
        Assert.Equal(sound.Length, sound.SamplesFrom(0).Length / (float)sound.Channels / sound.Rate, 3);
    }

    [Fact]
    public void What_is_missing_gives_none_and_names_itself_in_the_log()
    {
        File.WriteAllText(Path.Combine(Folder, "broken"), "no zip");
        Assert.Null(Assets.Load<string>("nowhere/lost-lantern.png"));
        Assert.Null(Assets.Open(Path.Combine(Folder, "absent")));
        Assert.Null(Assets.Open(Path.Combine(Folder, "broken")));

        foreach (var name in new[] { "nowhere/lost-lantern.png", "absent", "broken" })
            Assert.Contains(Logged, entry => entry.Message.Contains(name));
    }

    [Fact]
    public void Many_threads_read_one_bundle()
    {
        // Each file has its own length, from 20,000 to 20,049, so a read that mixes up two entries
        // shows.
        var files = Enumerable.Range(0, 50).Select(i => ($"{i}.txt", new string((char)('a' + i % 26), 20_000 + i))).ToArray();
        var bundle = Open("many", files);
        Parallel.For(0, 2000, i => Assert.Equal(files[i % 50].Item2.Length, bundle.Read($"{i % 50}.txt").Length));
    }
}

/*
 * Checks the build output next to the tests: the notices must cover each package the game depends
 * on, and the native libraries must be there for each system and processor. Packages come from the
 * deps.json of the test assembly, followed from the game on, so packages that only the tests use
 * are left out.
 */
using System.Text.Json;

namespace LanternTiles.Tests;

public class PortableTests
{
    [Fact]
    public void The_notices_name_every_package_that_players_get()
    {
        // A line of the list begins with packages, or with whole families of them: "SkiaSharp, SkiaSharp.*   Copyright".
        var notices = File.ReadLines(Path.Combine(AppContext.BaseDirectory, "NOTICES.txt")).Where(line => line.StartsWith("  ") && line.Contains("Copyright"));
        var named = notices.SelectMany(line => line.Split("   ")[0].Split(',', StringSplitOptions.TrimEntries)).ToList();
        // Cutting the star keeps the dot: "SkiaSharp.*" covers names that begin with "SkiaSharp."
        // but not SkiaSharp itself, which needs its own entry.
        Assert.All(GetPackages(), package =>
            Assert.Contains(named, name => name == package || name.EndsWith(".*") && package.StartsWith(name[..^1])));
    }

    /// <summary>All packages that the game needs, and those that these need, as the build has written them down.</summary>
    private static IEnumerable<string> GetPackages()
    {
        using var build = JsonDocument.Parse(File.ReadAllText(Path.ChangeExtension(typeof(PortableTests).Assembly.Location, "deps.json")));
        // Keys look like "name/version"; only the name is kept, since the dependencies are looked
        // up by name. A library without dependencies gets an empty list.
        var needs = build.RootElement.GetProperty("targets").EnumerateObject().Single().Value.EnumerateObject().ToDictionary(
            library => library.Name.Split('/')[0],
            library => library.Value.TryGetProperty("dependencies", out var all) ? all.EnumerateObject().Select(need => need.Name).ToArray() : []);
        var found = new List<string> { "LanternTiles.Game" };
        // The list grows while it is walked, so needs of needs are reached too. Except keeps out
        // what is already found, so the loop ends even if packages need each other.
        for (var i = 0; i < found.Count; i++)
            found.AddRange(needs[found[i]].Except(found));
        Assert.Contains("SkiaSharp", found);
        return found.Where(name => !name.StartsWith("LanternTiles."));
    }

    [Theory]
    [InlineData("linux", "lib*.so")]
    [InlineData("win", "*.dll")]
    [InlineData("osx", "lib*.dylib")]
    public void The_build_carries_the_native_libraries_of_every_system_served(string system, string files)
    {
        foreach (var processor in new[] { "x64", "arm64" })
        {
            var names = new[] { $"{system}-{processor}", system }
                .Select(folder => Path.Combine(AppContext.BaseDirectory, "runtimes", folder, "native"))
                .Where(Directory.Exists)
                .SelectMany(folder => Directory.GetFiles(folder, files))
                .Select(file => Path.GetFileNameWithoutExtension(file).Replace("lib", ""));
            // The whole list is compared, so a library that is missing, or lies in both folders,
            // fails. Ordinal order puts the lower-case e_sqlite3 last.
            Assert.Equal(["HarfBuzzSharp", "SDL3", "SkiaSharp", "e_sqlite3"], names.Order(StringComparer.Ordinal));
        }
    }
}

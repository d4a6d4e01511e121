namespace LanternTiles.Tests;

public class PortableTests
{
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
            Assert.Equal(["HarfBuzzSharp", "SDL3", "SkiaSharp", "e_sqlite3"], names.Order(StringComparer.Ordinal));
        }
    }
}

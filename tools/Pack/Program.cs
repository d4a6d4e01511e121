using System.Text.Json;
using LanternTiles.Pack;

try
{
    switch (args)
    {
        case [var content, var output]:
            new Packer(content, output).Run();
            return 0;
        case ["--update", var content, var released, var site, .. { Length: < 2 } plan]:
            Update.Write(content, released, site, plan is [var name] ? name : "A");
            return 0;
        default:
            Console.Error.WriteLine("""
                Pack CONTENT OUTPUT: turns the folder of content into asset bundles and their list
                Pack --update CONTENT RELEASED SITE [PLAN]: writes what has changed since a release for a web server
                """);
            return 2;
    }
}
catch (Exception error) when (error is IOException or InvalidDataException or JsonException)
{
    Console.Error.WriteLine($"Pack : error : {error.Message}");
    return 1;
}

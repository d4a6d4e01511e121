/*
 * Runs the packer or the updater as the arguments ask, and ends with 0 when all is written, 1 when
 * files or content are at fault and 2 when the arguments fit neither form.
 */
using System.Text.Json;
using LanternTiles.Pack;

try
{
    switch (args)
    {
        case [var content, var output]:
            new Packer(content, output).Run();
            return 0;
        // The slice takes none or one more argument: without it the plan is "A", with two the
        // usage is shown.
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
catch (Exception error) when (ReasonsOf(error).All(reason => reason is IOException or InvalidDataException or JsonException))
{
    foreach (var reason in ReasonsOf(error))
        Console.Error.WriteLine($"Pack : error : {reason.Message}");
    return 1;
}

// Bundles are packed side by side, and several can be wrong.
static IReadOnlyList<Exception> ReasonsOf(Exception error) =>
    error is AggregateException errors ? errors.Flatten().InnerExceptions : [error];

using LanternTiles.Pack;

if (args is not [var content, var output])
{
    Console.Error.WriteLine("Pack CONTENT OUTPUT: turns the folder of content into asset bundles and their list");
    return 2;
}

try
{
    new Packer(content, output).Run();
    return 0;
}
catch (Exception error) when (error is IOException or InvalidDataException)
{
    Console.Error.WriteLine($"Pack : error : {error.Message}");
    return 1;
}

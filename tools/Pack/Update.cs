namespace LanternTiles.Pack;

/// <summary>Writes an update of a published game into a folder that any web server can serve.</summary>
static class Update
{
    /// <param name="released">The folder "content" of the published game.</param>
    /// <param name="site">What the web server shows.</param>
    /// <param name="plan">The players that get it: those whose remote value "MissionPlan" says so, or "A", all others.</param>
    public static void Write(string content, string released, string site, string plan)
    {
        var version = VersionOf(content);
        if (VersionOf(released) is var old && old != version)
            throw new InvalidDataException($"The published game has the resVersion {old}, the content {version}. An update keeps it.");

        var folder = Path.Combine(site, "ANDROID", version, plan == "A" ? "package" : "plan_" + plan.ToLowerInvariant());
        new Packer(content, folder, released).Run();
        Console.WriteLine($"The update lies in {folder}. Upload {Packer.VersionFile} last.");
    }

    static string VersionOf(string folder) => (string)Packer.ReadVersion(folder)["resVersion"]!;
}

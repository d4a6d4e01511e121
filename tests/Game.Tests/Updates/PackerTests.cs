/*
 * Runs the real Pack program as a process of its own on content written to a temporary folder, and
 * checks its exit code and what it writes to the error stream. Write lays out the input, Pack and
 * Run start the program, and MarkAsPacked makes an existing bundle claim that it already holds a
 * file. Bad content must give status 1 and a message with file and, where there is one, line.
 */
using System.Diagnostics;
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;

namespace LanternTiles.Tests;

/// <summary>Runs the packer like whoever changes the content.</summary>
public sealed class PackerTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("lantern-pack-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void What_the_game_could_not_read_is_refused_with_file_and_line()
    {
        const string place = "Assets/Update/Data/";
        Write("version.json", """{"resVersion": "1.24.1"}""");
        // The byte order mark at the front is legal here and must not be taken for a mistake, in
        // JSON or in XML.
        Write(place + "Chinese.json", "\uFEFF{\"ok\": \"好\"}");
        Write(place + "Row.xml", "\uFEFF<?xml version=\"1.0\"?>\n<node name=\"a&amp;b\" />");
        // Proves that good content passes in silence. It also creates the bundle that MarkAsPacked
        // opens later, so it has to come first.
        Assert.Equal((0, ""), Pack());

        // Removes the good files but leaves the bundle, so that each case below is the only file
        // in its run.
        Directory.Delete(Path.Combine(folder, "content/Assets"), recursive: true);
        foreach (var (name, text, line) in new[]
        {
            ("English.json", "{\"ok\": \"OK\",\n\"no\": \"No}\n", 2),
            ("mission.json.txt", "{\"units\": [\n1,\n]}", 3),
            ("empty.json.txt", "", 1),
            ("Gift.xml", "<node>\n<Text>\n</node>", 3),
            ("twice.json", "{\"a\": {\"b\": 1},\n\"b\": [{\"a\": 1}],\n\"a\": 2}", 3),
            ("Gift.lua.txt", " \n", 1),
            ("Notes.lua.txt", "-- return 1\n--[[ return\n2 ]]", 1),
            ("Slip.lua.txt", "local a = 1\nlocal = 2", 2),
        })
        {
            Write(place + name, text);
            // Even when the bundle's checksum already fits the file, the packer has to look at it
            // and refuse.
            MarkAsPacked(place + name, text);
            var (status, complaint) = Pack();
            Assert.Equal(1, status);
            Assert.StartsWith($"Pack : error : {place}{name}:{line}: ", complaint);
            // Otherwise the next run could complain about this file instead of its own.
            File.Delete(Path.Combine(folder, "content", place, name));
        }
    }

    /// <summary>
    /// The last column is what follows the file name in the message: a line where the mistake has
    /// one, or just a blank for a version whose form is wrong.
    /// </summary>
    [Theory]
    [InlineData("content", "{\n\"resVersion\": \"1.24.1\n}", ":2: ")]
    [InlineData("released", "{\n\"resVersion\": \"1.24.1\n}", ":2: ")]
    [InlineData("released", "{\"resVersion\": 1.24}", ":1: ")]
    [InlineData("content", "{\n\"resVersion\": 1.25}", ":2: ")]
    [InlineData("content", "{\"resVersion\": \"1.25\",\n\"resVersion\": \"1.24\"}", ":2: ")]
    [InlineData("content", "{\"resVersion\": \"1.25\",\n\"dynamicVersion\": 1}", ":2: ")]
    [InlineData("content", "{\"resVersion\": \"v1.25\"}", " ")]
    public void A_list_that_the_game_could_not_use_is_refused_with_its_file(string damaged, string text, string place)
    {
        // Write starts from the content folder, so "../" leads to its sibling. Only the damaged
        // list gets the text; the other is valid, so the complaint can't be about it.
        foreach (var list in (string[])["content", "released"])
            Write($"../{list}/version.json", list == damaged ? text : """{"resVersion": "1.24.1"}""");
        List<(int Status, string Complaint)> answers =
            [Run("--update", Path.Combine(folder, "content"), Path.Combine(folder, "released"), Path.Combine(folder, "site"))];
        // Plain packing is given the content folder but not the released one, so it can only be
        // expected to refuse the former.
        if (damaged == "content")
            answers.Add(Pack());
        Assert.All(answers, answer =>
        {
            Assert.Equal(1, answer.Status);
            Assert.StartsWith($"Pack : error : {Path.Combine(folder, damaged, "version.json")}{place}", answer.Complaint);
        });
    }

    private void Write(string file, string text)
    {
        var path = Path.Combine(folder, "content", file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    /// <summary>As if this file alone had been packed before anybody looked at it.</summary>
    private void MarkAsPacked(string file, string text)
    {
        // What the checksum covers: name, length in bytes and text, parted by line breaks. For
        // "Slip.lua.txt" the length is 21, 11 + 1 + 9.
        var files = Encoding.UTF8.GetBytes($"{file}\n{Encoding.UTF8.GetByteCount(text)}\n{text}");
        using var bundle = ZipFile.Open(Path.Combine(folder, "packed/AssetBundle/data"), ZipArchiveMode.Update);
        // The archive's comment holds two words. The first is kept and the second becomes the MD5
        // in small hex letters; it is written when the archive is closed.
        bundle.Comment = $"{bundle.Comment.Split(' ')[0]} {Convert.ToHexStringLower(MD5.HashData(files))}";
    }

    private (int Status, string Complaint) Pack() => Run(Path.Combine(folder, "content"), Path.Combine(folder, "packed"));

    private static (int Status, string Complaint) Run(params string[] arguments)
    {
        // Only the project's part of the path is exchanged. The rest stays, so the packer comes
        // from the same kind of build as the tests.
        var program = Path.Combine(AppContext.BaseDirectory.Replace(Path.Combine("tests", "Game.Tests"), Path.Combine("tools", "Pack")), "Pack.dll");
        using var packer = Process.Start(new ProcessStartInfo("dotnet", [program, .. arguments])
        {
            RedirectStandardError = true,
            RedirectStandardOutput = true,
        })!;
        // Read to its end before the wait: a program that fills this pipe while nobody reads would
        // never exit.
        var complaint = packer.StandardError.ReadToEnd();
        packer.WaitForExit();
        return (packer.ExitCode, complaint);
    }
}

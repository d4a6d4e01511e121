/*
 * Downloads from a ContentServer that behaves well or badly and checks how each download ends.
 * Note is the callback and collects the results in ends; WaitForEnd then demands exactly one, and
 * none before the call has returned. Besides the result, the tests look at the file on disk, the
 * number of requests and what a failure leaves in the folder.
 */
using System.Text;

namespace LanternTiles.Tests;

public sealed class DownloadTests : GameTest
{
    private readonly ContentServer server = new();
    private readonly List<(bool IsSuccess, string Content)> ends = [];

    /// <summary>
    /// The services must exist before a test starts a download. The "ä" takes two bytes in UTF-8,
    /// so a wrong decoding would show in the content.
    /// </summary>
    public DownloadTests()
    {
        GameStart.makeServices();
        server.Files["/file"] = Encoding.UTF8.GetBytes("ä lantern");
        server.Files["/empty"] = [];
    }

    private string Target => Path.Combine(UserFolder.Current, "kept");

    public override void Dispose()
    {
        server.Dispose();
        base.Dispose();
    }

    private void Note(string url, bool isSuccess, string content, byte[] bytes) => ends.Add((isSuccess, content));

    private void WaitForEnd()
    {
        // Must follow the download call directly, before Host runs: a result that is there already
        // was reported from within the call.
        Assert.Empty(ends); // never within the call
        Host.WaitFor(() => ends.Count > 0);
        // Some more time, so that a second report of the same download would be caught.
        Host.Run(0.1f);
        Assert.Single(ends);
    }

    /// <summary>
    /// The empty file is a success and is kept with 0 bytes, while the missing one is a failure.
    /// The faults all strike the same file, so only the behaviour differs.
    /// </summary>
    [Theory]
    [InlineData("/file", ContentServer.Fault.None, true)]
    [InlineData("/empty", ContentServer.Fault.None, true)]
    [InlineData("/nothing", ContentServer.Fault.None, false)]
    [InlineData("/file", ContentServer.Fault.HangsUp, false)]
    [InlineData("/file", ContentServer.Fault.SilentAtOnce, false)]
    [InlineData("/file", ContentServer.Fault.SilentWithin, false)]
    [InlineData("/file", ContentServer.Fault.Drips, false)]
    [InlineData("/file", ContentServer.Fault.AnnouncesTooMuch, false)]
    [InlineData("/file", ContentServer.Fault.SendsTooMuch, false)]
    internal void A_file_is_kept_only_when_all_of_it_has_come(string path, ContentServer.Fault behaviour, bool isSuccess)
    {
        server.Behaviour = behaviour;
        // The last argument is the number of the try. Starting at 1 leaves no second one, so the
        // first failure is the end.
        AWS3Manager.downloadFile(server.Address + path, Note, Target, 1, 1);
        WaitForEnd();
        Assert.Equal(isSuccess, ends[0].IsSuccess);
        // After a failure there must be no file at all, not even the half that HangsUp has sent.
        Assert.Equal(isSuccess ? server.Files[path] : null, File.Exists(Target) ? File.ReadAllBytes(Target) : null);
    }

    [Fact]
    public void A_file_that_cannot_be_written_is_a_failure_with_its_content()
    {
        // Target itself was never created, so the folder for this file is missing. The download
        // succeeds and only the writing fails, hence the content comes along with the failure.
        AWS3Manager.downloadFile(server.Address + "/file", Note, Path.Combine(Target, "no folder"), 1, 1);
        WaitForEnd();
        Assert.Equal((false, "ä lantern"), ends[0]);
    }

    [Fact]
    public void What_cannot_be_kept_leaves_nothing_behind()
    {
        Directory.CreateDirectory(Target); // as a file that another program holds
        Assert.False(Util.writeFileBytes(Target, new byte[100]));
        // The pattern also finds temporary files whose names begin like the target, so only the
        // folder made above may remain.
        Assert.Equal([Target], Directory.GetFileSystemEntries(UserFolder.Current, "kept*"));
    }

    [Fact]
    public void A_large_file_that_only_drips_is_given_up()
    {
        // At 300 ms a byte this would take 15,000 seconds. A limit on the silence between two
        // bytes would never strike; the download has to be ended by its total time or its
        // slowness.
        server.Files["/large"] = new byte[50_000];
        server.Behaviour = ContentServer.Fault.Drips;
        AWS3Manager.downloadFileAsync(server.Address + "/large", "", Note, null, 1);
        WaitForEnd();
        Assert.False(ends[0].IsSuccess);
    }

    /// <summary>
    /// Counting from 0, the failure is followed by one more request, two in all. Counting from 1,
    /// there is just the first. Either way the callback comes once.
    /// </summary>
    [Theory]
    [InlineData(0, 2)]
    [InlineData(1, 1)]
    public void A_failed_download_is_tried_again_for_those_who_count_from_zero(int tryTime, int tries)
    {
        AWS3Manager.downloadFile(server.Address + "/nothing", Note, "", 1, tryTime);
        WaitForEnd();
        Assert.Equal(tries, server.Asked.Count);
    }

    [Theory]
    [InlineData("http://example.com/file")] // anybody on the way could change it
    [InlineData("file:///etc/hostname")]
    [InlineData("://")]
    [InlineData("/file")] // no server is set up
    public void Only_safe_addresses_are_asked(string url)
    {
        // Even an address that can't be parsed ends through the callback with empty content, not
        // with an exception.
        AWS3Manager.downloadFile(url, Note, Target, 1, 1);
        WaitForEnd();
        Assert.Equal((false, ""), ends[0]);
    }
}

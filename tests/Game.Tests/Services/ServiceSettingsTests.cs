/*
 * Checks where service settings come from, which source wins, and what the log says when a setting
 * or the file itself is bad. The tests write the settings file into the current user folder, have
 * it read by ServiceSettings.Read or by a start of the game, and then look at the values or at
 * Host.Logged. Several texts carry the word "secret", which must not turn up in the log.
 */
namespace LanternTiles.Tests;

public class ServiceSettingsTests : GameTest
{
    private static void Write(string text)
    {
        File.WriteAllText(Path.Combine(UserFolder.Current, ServiceSettings.FILE), text);
        ServiceSettings.Read();
    }

    [Fact]
    public void The_environment_lies_over_the_file_and_both_over_the_table_of_addresses()
    {
        // Built from the bottom up: the address table first, then the file, then the variable, and
        // each new layer must hide the one below.
        IPConfig.readPackaged();
        IPConfig.LoadConfig(new() { ["Mail"] = "https://remote.test" });
        Assert.Equal("https://remote.test", IPConfig.GetString("Mail"));
        Write("""{"Mail": "https://file.test", "Port": 8080}""");
        Assert.Equal("https://file.test", IPConfig.GetString("Mail"));
        Assert.Equal("8080", ServiceSettings.Get("Port"));
        // Seen without another Read. It belongs to the whole process, so it is removed even when
        // the assertion fails.
        Environment.SetEnvironmentVariable("LANTERN_MAIL", "https://variable.test");
        try
        {
            Assert.Equal("https://variable.test", IPConfig.GetString("Mail"));
        }
        finally
        {
            Environment.SetEnvironmentVariable("LANTERN_MAIL", null);
        }
        IPConfig.LoadConfig(new() { ["Mail"] = "" });
    }

    /// <summary>Nothing listens at this address.</summary>
    [Fact]
    public void The_log_names_the_folder_and_why_each_setting_fails_once()
    {
        const string dead = "http://127.0.0.1:1";
        // The addresses carry a key in their query, so a message that quoted one in full would
        // break the last assertion.
        File.WriteAllText(Path.Combine(UserFolder.Current, ServiceSettings.FILE), $$"""
            {"Strorage": "{{dead}}", "HotUpdateEx": "{{dead}}/a?key=secret", "ActivityEx": "{{dead}}/b?key=secret", "TimeEx": "{{dead}}/c?key=secret",
            "RemoteValues": "{{dead}}/d?key=secret", "Events": "http://example.com/?key=secret", "Files": "nowhere", "Store": "best"}
            """);
        Store.Set(LWConsent.TOS_Agreed, 1);
        InitializeOnLoad.Initialize();
        Host.WaitForScene("Start");
        Host.Run(2);
        Host.Tap("btnPlay");
        WaitForNetwork(() => Scenes.Current == "Map");
        // Asks for a file, since the setting "Files" is among those that must have failed by the
        // end.
        FirebaseManager.GetInstance()!.downloadInLua("news.txt", "", null, null);
        Host.Run(1);
        var lines = Host.Logged.Select(entry => entry.Message).ToArray();
        Assert.Contains(lines, line => line.Contains(Path.Combine(UserFolder.Current, ServiceSettings.FILE)));
        foreach (var name in (string[])["Strorage", "HotUpdateEx", "ActivityEx", "TimeEx", "RemoteValues", "Events", "Files", "Store"])
            Assert.Contains(lines, line => line.StartsWith($"The service \"{name}\" fails"));
        // Groups equal lines and wants each group to have one member, so a failure repeated word
        // for word breaks the test.
        Assert.All(lines.Where(line => line.StartsWith("The service")).CountBy(line => line), line => Assert.Equal(1, line.Value));
        Assert.DoesNotContain(lines, line => line.Contains("secret"));
    }

    /// <summary>
    /// Four failures must give two lines: the delay and the refusal are each told the first time,
    /// and their repeats are silent. For the refusal the log has the inner exception's message, not
    /// the outer one.
    /// </summary>
    [Fact]
    public void An_early_delay_hides_no_later_reason()
    {
        var refused = new HttpRequestException("see the inner exception", new InvalidOperationException("the certificate has expired"));
        foreach (var error in (Exception[])[new TaskCanceledException(), refused, new TaskCanceledException(), refused])
            ServiceSettings.Fail("Mail", error);
        Assert.Equal(["The service \"Mail\" fails: it takes too long", "The service \"Mail\" fails: the certificate has expired"],
            Host.Logged.Select(entry => entry.Message));
    }

    /// <summary>
    /// The cases are a text cut short, an array, a bare null and a repeated name.
    /// </summary>
    [Theory]
    [InlineData("""{"Token": "secret", """)]
    [InlineData("""["secret"]""")]
    [InlineData("null")]
    [InlineData("""{"Token": "secret", "Token": "secret"}""")]
    public void A_broken_file_counts_as_none_and_its_text_stays_out_of_the_log(string text)
    {
        // A good file is read first, so the null below shows that a broken one also drops the
        // values read before.
        Write("""{"Token": "before"}""");
        Write(text);
        Assert.Null(ServiceSettings.Find("Token"));
        Assert.Contains(Host.Errors, error => error.Contains(ServiceSettings.FILE));
        Assert.DoesNotContain(Host.Logged, entry => entry.Message.Contains("secret"));
    }
}

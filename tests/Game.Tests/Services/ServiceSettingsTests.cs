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
        IPConfig.readPackaged();
        IPConfig.LoadConfig(new() { ["Mail"] = "https://remote.test" });
        Assert.Equal("https://remote.test", IPConfig.GetString("Mail"));
        Write("""{"Mail": "https://file.test", "Port": 8080}""");
        Assert.Equal("https://file.test", IPConfig.GetString("Mail"));
        Assert.Equal("8080", ServiceSettings.Get("Port"));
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

    [Theory]
    [InlineData("""{"Token": "secret", """)]
    [InlineData("""["secret"]""")]
    [InlineData("null")]
    [InlineData("""{"Token": "secret", "Token": "secret"}""")]
    public void A_broken_file_counts_as_none_and_its_text_stays_out_of_the_log(string text)
    {
        Write("""{"Token": "before"}""");
        Write(text);
        Assert.Null(ServiceSettings.Find("Token"));
        Assert.Contains(Host.Errors, error => error.Contains(ServiceSettings.FILE));
        Assert.DoesNotContain(Host.Logged, entry => entry.Message.Contains("secret"));
    }
}

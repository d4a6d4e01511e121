using static LanternTiles.EventConfig;
using static LanternTiles.Player.PROP_KEY;
using PROP_KEY = LanternTiles.Player.PROP_KEY;

namespace LanternTiles.Tests;

/// <summary>Players log in on their computers, and a small server keeps the copies of their games.</summary>
public sealed class CloudSaveTests : GameTest
{
    private readonly ProfileServer server = new();
    private readonly string folder = Directory.CreateTempSubdirectory("lantern-cloud-").FullName;

    private static Player Player => Game.getInstance().player;
    private static Dictionary<PROP_KEY, string> Here => Enum.GetValues<PROP_KEY>().ToDictionary(key => key, key => Store.Get(key.ToString()));

    public override void Dispose()
    {
        base.Dispose();
        server.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    private Dictionary<PROP_KEY, string> CopyOf(string account) =>
        Enum.GetValues<PROP_KEY>().ToDictionary(key => key, key => server[account].GetValueOrDefault(key.ToString(), "none"));

    /// <summary>Starts the game on one of the player's computers, up to the map.</summary>
    private void StartOn(string computer)
    {
        var home = Directory.CreateDirectory(Path.Combine(folder, computer)).FullName;
        File.WriteAllText(Path.Combine(home, ServiceSettings.FILE), $$"""{"CloudSave": "{{server.Address}}"}""");
        Restart(home);
        StartMap();
    }

    private static void Play(int coins, int levels, string name)
    {
        Player.addCoin(coins, "");
        Player.setNick(name);
        for (var mission = 0; mission < levels; mission++)
        {
            Player.setStar(0, mission, 1 + levels % 3, false);
            Player.setMaxMission(0, mission + 1, false, false);
        }
        foreach (var item in (PROP_KEY[])[K_ITEM_HAMMER, K_ITEM_TIP, K_TABLET_DASH, K_TIME_TIP, K_TILESET_ID_2, K_PIGGY_MONEY])
            Player.addItemNum(item, levels, "");
        Player.addVideoTimes(levels);
        Player.addExtDecorators(name, "a", "b");
        Player.saveProp(K_MAIL_PROGRESS, levels);
    }

    private static void LogIn(string account)
    {
        CloudStorage.Identify = answer => MainThread.Post(() => answer("token of " + account));
        CloudStorage.Instance.httpLogin(CloudStorage.Platform.Facebook, account);
    }

    /// <summary>The network takes its own time.</summary>
    private void WaitFor(Func<bool> condition, float seconds = 60) => Host.WaitFor(() =>
    {
        Thread.Sleep(1);
        return condition();
    }, seconds);

    private void WaitForCopy() => WaitFor(() => CloudStorage.Instance.isDataSyn && Player.dicPropCache.Count == 0);

    [Fact]
    public void A_new_account_gets_the_whole_game_and_then_each_change()
    {
        StartOn("desk");
        Play(coins: 40, levels: 3, "Ann");
        LogIn("ann");
        WaitForCopy();
        Assert.Equal(Here, CopyOf("ann"));

        server.Uploads.Clear();
        const string odd = "100% &K_COIN=9+\"ö\"\n";
        Player.saveProp(K_TEAM_INFO, "1");
        Player.saveProp(K_TEAM_INFO, "2");
        Player.saveProp(K_TEAM_INFO, odd);
        for (var i = 0; i < 20; i++)
            Player.addCoin(1, "");
        WaitFor(() => server["ann"]["K_TEAM_INFO"] == odd && server["ann"]["K_COIN"] == "60");
        Assert.Single(server.Uploads, body => body.Contains("K_TEAM_INFO"));
        Assert.EndsWith("DATA_VERSION=1.24.1", server.Uploads.First());
        Assert.Empty(Host.Errors);
    }
}

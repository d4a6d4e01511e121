/*
 * Checks how Game.parseConfig brings the packaged configuration and the remote values together. A
 * test sets remote values first, then parses, and compares the fields of its own Game with the
 * packaged file. The constructor makes the services and opens the content, which parsing needs.
 */
using static LanternTiles.FirebaseManager;

namespace LanternTiles.Tests;

public sealed class ConfigTests : GameTest
{
    /// <summary>
    /// Field initializers run before any constructor body, so a Game has to be creatable before the
    /// services are made.
    /// </summary>
    private readonly Game game = new();

    public ConfigTests()
    {
        GameStart.makeServices();
        GameStart.openContent();
    }

    /// <summary>
    /// Read anew from the package, so the tests compare with what the file holds and need no change
    /// when its numbers do.
    /// </summary>
    private static InGameConfig InGameFile => Json.Read<InGameConfig>(Game.ReadConfig("Assets/Update/Data/config/ingame.json.txt")!);

    [Fact]
    public void Remote_values_replace_a_file_or_are_laid_over_it()
    {
        SetRemote(REMOTE_CONFIG_KEY.RewardConfigNew, """{"data":[{"data":[{"id":9}]}]}""");
        SetRemote(REMOTE_CONFIG_KEY.NewIngameConfig, """{"MaxPrebuildNum":7}""");
        SetRemote(REMOTE_CONFIG_KEY.InterstitialConfig, """{"enable":true}""");
        game.parseConfig();

        Assert.Equal(9, Assert.Single(game.rewardConfig.data).data[0].id);
        // The remote rewards replace the file as a whole, so a list that they don't name is empty.
        // The in-game values below are laid over the file instead and keep what isn't named.
        Assert.Empty(game.rewardConfig.hardReward);
        Assert.Equal((7, InGameFile.MaxGenerateShuffleTimes), (game.inGameConfig.MaxPrebuildNum, game.inGameConfig.MaxGenerateShuffleTimes));
        Assert.Equal((true, 0), (game.interstitialConfig.enable, game.interstitialConfig.unlockLevel));
    }

    [Fact]
    public void A_broken_remote_value_costs_only_itself()
    {
        SetRemote(REMOTE_CONFIG_KEY.RewardConfigNew, "{");
        // The 7 is readable, but the wrong type after it discards the whole value, so
        // MaxPrebuildNum stays as in the file.
        SetRemote(REMOTE_CONFIG_KEY.NewIngameConfig, """{"MaxPrebuildNum":7,"FailLayoutUnits":3}""");
        SetRemote(REMOTE_CONFIG_KEY.PurchaseTypeNew, "[]");
        SetRemote(REMOTE_CONFIG_KEY.NewTimeLimitBundle2, """{"data":[{"product":"lamplighter_bag","minutes":10}]}"""); // which only the scripts read
        var isFinished = false;
        game.parseConfig(() => isFinished = true);

        Assert.True(isFinished);
        Assert.Equal(4, Host.Errors.Count());
        Assert.Single(game.rewardConfig.data);
        Assert.Contains("fails", game.timeLimitBundleStr);
        Assert.Equal((InGameFile.MaxPrebuildNum, InGameFile.MaxGenerateShuffleTimes), (game.inGameConfig.MaxPrebuildNum, game.inGameConfig.MaxGenerateShuffleTimes));
        Assert.Equal((5, 10), (game.purchaseTypeConfig.data.Length, game.dynamicTileSetConfig.AutoDownloadLevel));
    }

    [Fact]
    public void Without_a_remote_start_the_streak_event_is_closed()
    {
        game.parseConfig();
        Assert.False(game.streakConfig.timingInfo.isOpen);
        Assert.Equal(3, game.streakConfig.rewards.Length);
    }

    [Fact]
    public void A_missing_level_is_remembered_as_missing()
    {
        Assert.Null(game.mission.parseMission(99999));
        // Both calls give the same object, so a change to a parsed mission is seen by whoever asks
        // for it later.
        Assert.Same(game.mission.parseMission(1), game.mission.parseMission(1));
    }
}

/*
 * Checks the rules that the running Game keeps for a player: losses, time limits, avatars,
 * reported events, pauses and text sizes. The constructor enters the game and waits until it is
 * loaded, so each test starts with a player that it can change through Root. The tests then
 * compare the state of Root, the recorded events, the playing sounds or a text node with what the
 * rule gives.
 */
using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles.Tests;

public class GameRootTests : GameTest
{
    private static Game Root => Game.getInstance();

    public GameRootTests()
    {
        Store.Set(LWConsent.TOS_Agreed, 1);
        GameStart.enterGame();
        // Loading goes on after enterGame returns, and the tests use Root.player straight away.
        Host.WaitFor(() => StartModule.Instance.IsLoaded);
        Util.isLogOutput = 1;
    }

    private static LevelInfo Level(int mission) => new(LevelType.Normal, new LevelInfoNormal(0, mission));

    [Fact]
    public void Losses_count_as_long_as_the_player_stays_with_a_level()
    {
        Root.initFailTime(Level(3));
        Root.recordLastFailTime(Level(3));
        // Level makes a new object each time, so the same level must be recognised by its values
        // for the count to go on.
        Root.initFailTime(Level(3));
        Root.recordLastFailTime(Level(3));
        Assert.Equal(2, Root.failTimes);
        Root.initFailTime(new LevelInfo(LevelType.Stage, stage: new LevelInfoStage(1, 3)));
        Assert.Equal(0, Root.failTimes);
    }

    /// <summary>
    /// Three time-ups add 30 seconds, which makes 150 of 120, but only on mission 5, the furthest.
    /// A limit of 0 stays 0 and doesn't turn into 30.
    /// </summary>
    [Theory]
    [InlineData(120, 5, 150)] // the furthest level
    [InlineData(120, 4, 120)]
    [InlineData(0, 5, 0)]
    public void Each_time_up_on_the_furthest_level_gives_ten_seconds_more(int limit, int mission, int real)
    {
        Root.player.setMaxMission(0, 5, true, false);
        Root.player.saveProp(K_TIME_UP_TIMES, 3);
        Assert.Equal(real, Root.getRealLimitTime(limit, Level(mission)));
    }

    [Fact]
    public void Avatars_of_the_cloud_come_once_each()
    {
        Root.localAvatarConfig.data = [new() { avatar = "here" }];
        Root.firebaseAvatarConfig.data = [.. Enumerable.Range(0, 5).Select(i => new AvatarUnit { avatar = $"cloud{i}" })];
        // The first call draws only from the cloud and the second only from the local list, whose
        // single avatar has to be repeated to fill the batch.
        Assert.Equal(5, Root.randomBatchAvatar(5, 0, 1).Distinct().Count());
        Assert.Equal(["here", "here"], Root.randomBatchAvatar(2, 1, 0));
        Assert.Equal(6, Enumerable.Range(0, 200).Select(_ => Root.randomAvatar()).Distinct().Count());
    }

    [Fact]
    public void Balances_and_first_steps_are_reported()
    {
        // Recording starts before the changes, and the events are compared in the order of the
        // calls. A cost is reported as a positive number with the balance after it, 50 - 30 = 20,
        // and the repeated guide step is reported once.
        var events = RecordedEvents.Start();
        Root.player.addCoin(50, "gift");
        Root.player.addCoin(-30, "shop");
        Root.player.addItemNum(K_ITEM_HAMMER, 1, "box");
        FirebaseManager.guideLogEvent("first");
        FirebaseManager.guideLogEvent("first");
        FirebaseManager.LogAdsDoneEvent(EventVideoType.WINBOX1, "0", "");
        FirebaseManager.LogOpenViewEvent("Shop", false, null, "coins");
        Assert.Equal(
        [
            "GetCoin D1=gift, num=50, CurrentNum=50",
            "UseCoin Day=D1, Reason=shop, cost=30, CurrentNum=20",
            "GetItem Reason=box, ItemID=K_ITEM_HAMMER, Day=D1, num=1, CurrentNum=3",
            "Tut_first",
            "ADS_DONE src=WINBOX1, day=D1",
            "OpenView name=Shop, isManually=False, src=, reason=coins",
        ], events[EventService.Analytics]);
    }

    [Fact]
    public void A_pause_stops_time_and_sound_but_not_the_growing_of_hearts()
    {
        Root.player.addHeart(-1);
        AudioManager.getInstance().PlayEffect("success");
        Root.pause();
        Host.Run(Player.SECOND_EVERY_HEART + 2);
        // The sound would have ended long ago if it had gone on during the pause, while the
        // missing heart has grown back in the same time.
        Assert.Contains(Sounds.Playing, voice => voice.Clip.Name == "Audio/success.ogg");
        Assert.Equal(Player.MAX_HEART, Root.player.getHeart());
        Root.resume();
        Host.Run(10);
        Assert.Empty(Sounds.Playing);
    }

    [Fact]
    public void A_text_gets_the_size_that_its_place_and_language_need()
    {
        var text = new Node().Add(new Text { Value = "?", FontSize = 20, SmallestSize = 10 });
        var texts = LanguageMgr.getInstance();
        texts.Overwrite(Json.Read<LanguageConfig>("""
            {"fontScale":0,"languages":[{"key":"a","value":"A"}],"placeConfigs":[{"key":"p","fontSize":40,"fontScale":1.1}]}
            """));
        texts.ApplyLanguage(text, "a", "else", "p");
        // The size of the place times its scale is 40 * 1.1 = 44, and the smallest size is three
        // quarters of that, 33. The general fontScale of 0 has no effect.
        Assert.Equal(("A", 44, 33), (text.Value, text.FontSize, text.SmallestSize));
        texts.ApplyLanguage(text, "missing", "else");
        Assert.Equal(("else", 44, 33), (text.Value, text.FontSize, text.SmallestSize));
        texts.ApplyLanguage(text, "missing");
        Assert.Equal("else", text.Value);

        Assert.True(texts.SelectLanguage("Chinese")); // whose signs are a little larger
        // Applying the language again must start from the unscaled size, or the text would grow
        // with each round.
        for (var i = 0; i < 3; i++)
            texts.ApplyLanguage(text, "common_ok");
        Assert.Equal((46, 34), (text.FontSize, text.SmallestSize));
    }
}

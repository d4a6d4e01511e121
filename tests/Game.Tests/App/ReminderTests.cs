/*
 * Checks when reminders reach a player who has left the game. Game code or the test schedules them
 * through LocalNotification, the host moves its clock while it is minimised, and Reminders.Called
 * adds what is shown to the list. Time counts from the host's clock, so hours pass at once.
 */
using static LanternTiles.FirebaseManager;
using static LanternTiles.NOTIFICATION_ID;

namespace LanternTiles.Tests;

public class ReminderTests : GameTest
{
    private const int Hour = Util.SECONDS_PER_HOUR;

    private readonly List<string> called = [];

    public ReminderTests() => Reminders.Called += (title, text) => called.Add($"{title} {text}");

    [Theory]
    [InlineData("", "English", "The lanterns call you! Your hearts are full. The forest is waiting!")]
    [InlineData("{\"LOCALPUSH_HEART_COST\": 3}", "Chinese", "灯笼在等你！ 爱心已经满啦！继续我们的旅程吧！")] // must not break the move that costs the heart
    public void Who_minimises_the_game_without_hearts_is_called_when_all_are_back(string limits, string language, string call)
    {
        StartMap();
        LanguageMgr.getInstance().SelectLanguage(language);
        SetRemote(REMOTE_CONFIG_KEY.PushLimitConfig, limits);
        Game.getInstance().player.setHeart(0);
        Host.Minimise();
        // Five hearts at 20 minutes each are back after 100 minutes. The call must be missing 30
        // seconds before that and present 30 seconds after; the further hour shows that it isn't
        // repeated.
        Host.StayMinimised(100 * 60 - 30);
        Assert.Empty(called);
        Host.StayMinimised(60);
        Host.StayMinimised(Hour);
        Assert.Equal([call], called);
    }

    [Fact]
    public void Who_loses_a_heart_while_others_come_back_is_called_when_all_are()
    {
        StartMap();
        var player = Game.getInstance().player;
        player.setHeart(1);
        Host.Minimise();
        // Fifty minutes bring two hearts, 1 + 2 = 3, and leave 10 minutes counted towards the
        // next.
        Host.StayMinimised(50 * 60);
        Host.Restore();
        Assert.Equal(3, player.getHeart());
        // Now three hearts are lacking, which takes 60 minutes less the 10 already counted. So
        // nothing comes after 40 minutes, and the call is there after 51.
        player.addHeart(-1);
        Host.Minimise();
        Host.StayMinimised(40 * 60);
        Assert.Empty(called);
        Host.StayMinimised(11 * 60);
        Assert.Single(called);
    }

    [Fact]
    public void Who_has_taken_the_gift_is_not_called_for_it()
    {
        StartMap(hasGifts: true);
        var player = Game.getInstance().player;
        player.sign(1, isDouble: false, 1, skipBox: true);
        // The clock moves on while the game is open, so the second gift can be taken on the next
        // day.
        Host.UtcNow = Host.UtcNow.AddHours(24);
        player.sign(2, isDouble: false, 1, skipBox: true);
        LocalNotification.cancelDailyNotification();
        Host.Minimise();
        Host.StayMinimised(2 * Hour);
        Assert.Empty(called);
        // The gift of the following day is open by now, and one call for it is right.
        Host.StayMinimised(24 * Hour);
        Assert.Single(called);
    }

    [Fact]
    public void Each_type_comes_so_often_a_day_and_a_new_one_takes_the_place_of_a_waiting_one()
    {
        LocalNotification.init();
        Host.Minimise();
        Send(); // 10:00
        Host.StayMinimised(Hour / 2);
        // Takes the place of the first, which was due at 11:00; the one call comes at 11:30.
        Send();
        Host.StayMinimised(2 * Hour);
        Assert.Single(called);
        Send();
        Host.StayMinimised(Hour / 2);
        Send(); // the second one comes later: no more are counted today
        // It is 13:48: the call due at 13:30 was replaced at 13:00 by one for 14:00.
        Host.StayMinimised(0.8 * Hour);
        Assert.Single(called);
        Host.StayMinimised(2 * Hour);
        // Two calls have come today, the most for this type, so this one is dropped. After
        // midnight the count starts anew and the next one is accepted.
        Send();
        Host.StayMinimised(12 * Hour);
        Assert.Equal(2, called.Count);
        Send();
        Host.StayMinimised(2 * Hour);
        Assert.Equal((3, 1), (called.Count, LocalNotification.getTotayRecordTimes((int)LOCALPUSH_HEART_COST)));

        static void Send() => LocalNotification.sendCustomNotification(LOCALPUSH_HEART_COST, Hour);
    }

    [Fact]
    public void Who_plays_is_not_called()
    {
        LocalNotification.init();
        LocalNotification.sendDailyNotification("a", "", "b", Hour);
        LocalNotification.sendDailyNotification("c", "", "d", 3 * Hour);
        // The first reminder falls due while the game is open and is lost; the second, an hour
        // after minimising, still comes.
        Host.UtcNow = Host.UtcNow.AddHours(2);
        Host.Minimise();
        Host.StayMinimised(Hour);
        Assert.Equal(["c d"], called);
        LocalNotification.sendDailyNotification("e", "", "f", Hour);
        LocalNotification.cancelDailyNotification();
        Host.StayMinimised(2 * Hour);
        Assert.Single(called);
    }
}

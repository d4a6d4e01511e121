/*
 * Starts the game twice on the same temporary folder, without a login, and checks that both runs
 * report the same user id and that the topic for shop news is subscribed each time.
 */
namespace LanternTiles.Tests;

public class AnonymousTests : GameTest
{
    private readonly string folder = Directory.CreateTempSubdirectory("lantern-").FullName;

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_player_without_an_account_keeps_his_id_and_hears_of_news()
    {
        List<string> ids = [];
        for (var start = 0; start < 2; start++)
        {
            Restart(folder);
            var events = RecordedEvents.Start();
            Store.Set(LWConsent.TOS_Agreed, 1);
            GameStart.makeServices();
            Util.isLogOutput = 1;
            Host.WaitFor(() => FirebaseManager.GetInstance()!.firebaseUserId != "");
            Host.Run(0.1f);
            ids.Add(FirebaseManager.GetInstance()!.firebaseUserId);
            // The second round also looks for ids[0], so a new id would already fail here, before
            // the comparison at the end.
            Assert.Contains(events[EventService.Product], line => line.Contains("FirebaseUserId=" + ids[0]));
            Assert.Contains(Host.Logged, entry => entry.Message == "subscribeTopic [/topics/Push_ShopNew] success");
        }
        Assert.Equal(ids[0], ids[1]);
    }
}

/*
 * Drives the consent dialogs by taps and checks which one a country gets, when the game may go on
 * and what is collected before and after the answer. Ask builds the services and a canvas, begins
 * the consent and lets half a second pass, so that the dialog can be tapped. The counter finished
 * shows how often the callbacks came.
 */
namespace LanternTiles.Tests;

public class ConsentTests : GameTest
{
    private int finished;

    /// <summary>
    /// The canvas is what the dialog is placed on. Without it Begin calls back at once, as the test
    /// of the failing dialog shows.
    /// </summary>
    private void Ask(string country)
    {
        Host.Country = country;
        GameStart.makeServices();
        Util.isLogOutput = 1;
        _ = new Node("Canvas", Scenes.Root) { Size = Screen.Size, Position = Screen.Centre };
        LWConsent.Begin(() => finished++);
        Host.Run(0.5f);
    }

    /// <summary>
    /// An empty country and "de" in small letters both get the world dialog, so the code has to
    /// match exactly.
    /// </summary>
    [Theory]
    [InlineData("", "ConsentWorld")]
    [InlineData("CH", "ConsentWorld")]
    [InlineData("de", "ConsentWorld")]
    [InlineData("DE", "ConsentEU")]
    [InlineData("BR", "ConsentEU")]
    [InlineData("KR", "ConsentKR")]
    public void The_country_decides_what_is_asked_until_it_is_accepted(string country, string dialog)
    {
        Ask(country);
        Assert.Equal(0, finished);
        var inactive = Host.Find(dialog).GetBelow<ConsentTerms>()!.btnInactive;
        Assert.True(inactive.IsActive);
        Host.Tap(Host.Find(dialog).FindBelow("terms")!);
        // Korea has a second box. With the terms alone the button stays inactive and a tap on it
        // finishes nothing.
        if (country == "KR")
        {
            Assert.True(inactive.IsActive);
            Host.Tap("btnStart");
            Assert.Equal(0, finished);
            Host.Tap("protection");
        }
        Assert.False(inactive.IsActive); // whatever the player thinks of advertising
        Host.Tap("btnStart");
        // A second tap on a dialog that is closing must not call back again, or the game would go
        // on twice.
        Host.Tap(new System.Numerics.Vector2(360, 240)); // there again, while the dialog goes
        Assert.Equal(1, finished);
        Host.Run(0.5f);
        // The answer is remembered: this Begin calls back before any time runs, and no dialog
        // remains.
        LWConsent.Begin(() => finished++);
        Assert.Equal(2, finished);
        Assert.Null(Scenes.Root.FindBelow(dialog));
        Assert.Empty(Host.Errors);
    }

    [Theory]
    [InlineData("DE", false, false)]
    [InlineData("DE", true, true)]
    [InlineData("US", false, true)]
    public void Nothing_is_collected_before_the_player_has_agreed(string country, bool agrees, bool isCollected)
    {
        var events = RecordedEvents.Start();
        Ask(country);
        Host.Run(1);
        // These two come before the answer and must be dropped, not saved up. The same step is
        // told again later, and the expected list has it just once.
        FirebaseManager.LogEvent("early");
        FirebaseManager.guideLogEvent("step");
        Host.Tap("terms");
        if (agrees)
            Host.Tap("targetingAds");
        Host.Tap("btnStart");
        Game.dealGDPR();
        TrackEventManager.track("late", []);
        AmplitudeManager.trackJson("late", "");
        FirebaseManager.guideLogEvent("step");
        Assert.Equal(agrees ? 1 : 0, Store.GetInt(LWConsent.Targeting_Ads_Agreed));
        // For Germany the time of the answer is stored even if advertising was refused.
        Assert.Equal(country == "DE", Store.Has(LWConsent.LOFTWING_AD_AGREETIME_KEY));
        // Lines that start with "player" are properties of the player and not events, so they are
        // left out.
        Assert.Equal(isCollected ? ["late", "Tut_step"] : [], events[EventService.Analytics].Where(line => !line.StartsWith("player")));
        Assert.All([EventService.Product, EventService.Tracking], service => Assert.Equal(isCollected, events[service].Any()));
        Assert.Empty(events[EventService.Attribution]); // which starts with the loading
    }

    [Fact]
    public void A_dialog_that_fails_lets_the_game_go_on_but_is_no_consent()
    {
        GameStart.makeServices();
        LWConsent.Begin(() => finished++); // there is no place for it
        // The callback has come although no time was run, so a failing dialog cannot hold the game
        // up.
        Assert.Equal(1, finished);
        Assert.False(LWConsent.IsCollectionAllowed);
    }

    [Fact]
    public void The_choice_about_advertising_can_be_changed()
    {
        Ask("US");
        Store.Set(LWConsent.TOS_Agreed, 1);
        LWConsent.ShowOptOutAdsSetting(() => finished++);
        Host.Run(0.5f);
        Host.Tap("targetingAds"); // again where the settings had "Privacy"
        Assert.True(LWConsent.IsCollectionAllowed);
        Host.Run(0.5f);
        Host.Tap("targetingAds");
        // The tap itself changes the choice; btnSave has not been pressed yet.
        Assert.False(LWConsent.IsCollectionAllowed);
        Host.Tap("btnSave");
        Assert.Equal(1, finished);
    }

    [Fact]
    public void A_page_opens_over_the_question_and_leads_back_to_it()
    {
        Ask("DE");
        var question = Scenes.Root.GetBelow<ConsentEU>()!;
        // The question is found once and its links are used three times, so it has to survive each
        // page that opens over it.
        foreach (var link in new[] { question.btnTerms!, question.btnPrivacy!, question.btnPartners! })
        {
            Host.Tap(link.Node);
            Host.Run(1);
            var page = Scenes.Root.GetBelow<LegalPage>()!;
            // More than three active lines beside the paragraph show that the page was filled with
            // text.
            Assert.True(page.paragraph.Parent!.Children.Count(line => line.IsActive) > 3);
            Host.Press(Key.Escape);
            Host.Run(1);
            Assert.Null(Scenes.Root.GetBelow<LegalPage>());
        }
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void The_pages_can_be_read_in_every_language()
    {
        GameStart.makeServices();
        var setting = Json.Read<LWConsentSetting>(Assets.Load<string>("loftwing")!);
        Assert.True(setting.DidFillEverything());
        // Each page needs one text per language, under the page's name, a hyphen and the
        // language's name.
        foreach (var page in new[] { setting.termsOfServiceURL, setting.privacyPolicyURL, setting.advertisingPartnersURL })
            Assert.All(LanguageMgr.languageInfos, language => Assert.True(Assets.Has<string>($"{page}-{language.Name}")));
    }
}

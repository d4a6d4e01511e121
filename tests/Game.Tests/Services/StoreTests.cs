/*
 * Checks purchases from the tap to the goods, mostly with the test store, which keeps open
 * purchases in test-store.json in the test's folder. A purchase leaves that file only when it has
 * been paid out, and what is still in it is delivered at the next start. Many tests therefore
 * restart on the same folder, change the file or the clock before StartMap, and then compare coins
 * and file. The last two put Kiosk in the store's place to control the products and the currency.
 */
using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles.Tests;

/// <summary>What is sold for money, in the store for testers.</summary>
public sealed class StoreTests : GameTest
{
    private readonly string folder = Directory.CreateTempSubdirectory().FullName;

    private static Game Game => Game.getInstance();
    private static Player Player => Game.player;

    public StoreTests()
    {
        // Must be written before Restart, so that the game starts with the test store.
        File.WriteAllText(Path.Combine(folder, ServiceSettings.FILE), """{"Store":"test"}""");
        Restart(folder);
        StartMap();
    }

    public override void Dispose()
    {
        // Each test also fails on an unexpected error. Two messages are allowed, because some
        // tests provoke them; the check comes before base.Dispose, while the host can still be
        // asked.
        Assert.DoesNotContain(Host.Errors, error => !error.Contains("no rate for XTS") && !error.Contains("stays open"));
        base.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Every_product_gives_what_it_says()
    {
        Assert.NotEmpty(Game.productConfig.data);
        foreach (var product in Game.productConfig.data)
        {
            var gifts = product.gives.Select(gift => PropValue.Parse(gift, '|')).ToArray();
            var before = gifts.Select(gift => Count(gift.propId)).ToArray();
            Buy(product.id);
            // Each gift is compared by itself with the count before the purchase, so a product
            // that names the same prop twice would fail here.
            Assert.Equal(gifts.Select((gift, i) => before[i] + gift.value), gifts.Select(gift => Count(gift.propId)));
            // A product without gifts must at least last some days.
            Assert.True(gifts.Length > 0 || product.days > 0, product.id);
        }
        Assert.True(Player is { isVip: true, hasRoadPrivilege: true });
        Assert.True(Player.hasPlayerRmAD());

        // Infinite hearts are kept as an end time, so what is left is counted, rounded to the
        // nearest 60 because time passes during the purchase: 3598 left counts as 3600. An end
        // that is past or missing counts as 0.
        static int Count(int key) => (Player.PROP_KEY)key == K_INFINITE_HEART
            ? (int)Math.Round(Math.Max(Player.getPropInt(K_INFINITE_HEART_TIME, -1) - Game.now(true), 0) / 60.0) * 60
            : Player.getItemNum((Player.PROP_KEY)key);
    }

    [Fact]
    public void A_purchase_that_is_cancelled_gives_nothing()
    {
        Game.iAP.pay("coins_few");
        Host.Run(1);
        Host.Tap("btnLeft");
        Host.Run(1);
        Assert.Equal((0, false), (Player.getCoin(), Player.hasPlayerEverPurchase()));
    }

    /// <summary>The store delivers again what was not completed, whether the player has the goods by then or not.</summary>
    [Fact]
    public void A_purchase_is_paid_out_once_however_the_program_ends()
    {
        var file = Path.Combine(folder, "test-store.json");
        var paid = "";
        // Copies the store's file at the moment of the event, while the purchase is still open; it
        // is put back below to imitate a program that died there.
        EventManager.GetInstance().AddEventListener(EventConfig.IAP.IAP_PURCHASE_FINISHED, this, _ => paid = File.ReadAllText(file));
        Buy("coins_few");
        Assert.Equal((300, "[]"), (Player.getCoin(), File.ReadAllText(file)));
        // The two defaults differ, so two missing times would not pass as equal.
        Assert.Equal((0.99f, true), (Player.PayMoney, Player.getProp(K_FIRST_PURCHASED_TIME, "") == Player.getProp(K_LAST_PURCHASED_TIME, "none")));

        Restart(folder);
        File.WriteAllText(file, paid); // killed after the goods
        StartMap();
        Assert.Equal((300, "[]"), (Player.getCoin(), File.ReadAllText(file)));

        Restart(folder);
        // This has another transactionID than the purchase already paid out, so it counts as new
        // and 300 becomes 600.
        File.WriteAllText(file, """[{"id":"coins_few","transactionID":"another"}]"""); // killed before them
        StartMap();
        Assert.Equal((600, "[]"), (Player.getCoin(), File.ReadAllText(file)));
    }

    /// <summary>
    /// No product has this id, so the file must stay exactly as it was, no coins come, and a single
    /// error names the purchase.
    /// </summary>
    [Fact]
    public void A_purchase_waits_while_nobody_knows_what_it_gives()
    {
        const string open = """[{"id":"coins_of_old","transactionID":"1"}]""";
        var file = Path.Combine(folder, "test-store.json");
        Restart(folder);
        File.WriteAllText(file, open);
        StartMap();
        Assert.Equal((0, open), (Player.getCoin(), File.ReadAllText(file)));
        Assert.Contains("coins_of_old", Host.Errors.Single());
    }

    [Fact]
    public void A_purchase_waits_while_the_scripts_cannot_give_it()
    {
        var file = Path.Combine(folder, "test-store.json");
        // Lua evaluates the right side first, so the handler moves into a global and its place
        // becomes nil. The event then finds no script that could give the goods.
        ScriptHost.Run("handlers, EventCenter.handlers.IAP_PURCHASE_FINISHED = EventCenter.handlers.IAP_PURCHASE_FINISHED, nil", "test");
        Buy("coins_few");
        Assert.Equal((0, 0), (Player.getCoin(), Player.PayMoney));
        Assert.Contains("next start", Util.getCurrentCanvas()!.GetBelow<Toast>()!.goText.Value);
        SavePicture("purchase-waits");
        Assert.Contains("coins_few", File.ReadAllText(file));
        // The purchase is still in the file, so this start pays it out and empties the file.
        Restart(folder);
        StartMap();
        Assert.Equal((300, "[]"), (Player.getCoin(), File.ReadAllText(file)));
    }

    [Fact]
    public void A_purchase_that_could_not_be_saved_comes_again()
    {
        // The coins are then only in memory. After the restart 300, not 600, shows that they were
        // lost and that the purchase was delivered again.
        Store.StopSaving();
        Buy("coins_few");
        Assert.Equal(300, Player.getCoin());
        Restart(folder);
        StartMap();
        Assert.Equal((300, "[]"), (Player.getCoin(), File.ReadAllText(Path.Combine(folder, "test-store.json"))));
    }

    [Fact]
    public void A_subscription_ends_also_while_the_game_is_closed()
    {
        Buy("lantern_club");
        Assert.Equal((6, 6), (Player.getMaxHeart(), Player.getHeart()));
        // Above the maximum of 6, to show that hearts are not cut while the subscription runs.
        Player.setHeart(9); // bought
        Again(29);
        Assert.Equal((true, 9), (Player.isVip, Player.getHeart()));
        // Now 31 days have passed: the subscription is over and the hearts fall from 9 to 5.
        Again(2);
        Assert.Equal((false, 5), (Player.isVip, Player.getHeart()));
        // Nine hearts set after the end must survive the next start: the cut comes with the end,
        // not with each start.
        Player.setHeart(9);
        Again(1);
        Assert.Equal(9, Player.getHeart());
        Buy("lantern_club");
        // The same end, but for a program that was only minimised and not started anew.
        Host.UtcNow = Host.UtcNow.AddDays(31);
        Host.Minimise();
        Host.Restore();
        Host.Run(2);
        Assert.False(Player.isVip);

        void Again(int days)
        {
            // The date is worked out before Restart and set on the clock after it, but before
            // StartMap, so that the game already starts on the later day.
            var now = Host.UtcNow.AddDays(days);
            Restart(folder);
            Host.UtcNow = now;
            StartMap();
        }
    }

    [Fact]
    public void The_witchs_road_brings_hearts_at_once_and_a_strong_pet_in_each_level()
    {
        ScriptHost.Run("require('ui.pet.Pets').choose(2)", "test");
        Buy("gold_pass");
        Buy("gold_pass"); // which only makes it longer
        Assert.Equal((7, 7), (Player.getMaxHeart(), Player.getHeart()));
        // Entering a level fills the pet's energy. It is drained at the end of each round, so the
        // second round shows that the next level fills it again.
        for (var level = 0; level < 2; level++)
        {
            Assert.False(Player.isPetEnergyFull);
            EventManager.GetInstance().DispachLuaEvent(EventConfig.GAME.ENTER_MISSION, Json.Write(new EVTEnterMission(new LevelInfo())));
            Assert.True(Player.isPetEnergyFull);
            ScriptHost.Run("require('ui.pet.Pets').strengthen(-1000)", "test"); // it has helped
        }
    }

    [Fact]
    public void The_list_of_products_is_the_stores_own()
    {
        IAP.Front = new Kiosk();
        // The front was exchanged, so init must run again, and the frames after it let the posted
        // OnInitialized arrive.
        Game.iAP.init();
        Host.Run(1);
        Assert.Equal("""{"data":[{"productId":"coins_few","isSubscribed":false,"localizedPrice":"5 XTS","transactionID":"","localizedPriceNum":5,"currencyCode":"XTS"}]}""",
            Game.iAP.getAllAvailableProductsInJson());
        // One of these is not available to purchase and the other is unknown; both are left out.
        Assert.Empty(Game.iAP.getAllAvailableProducts(["coins_chest", "nothing"]).data);
    }

    [Fact]
    public void A_currency_without_a_rate_costs_the_report_alone()
    {
        var store = new Kiosk();
        IAP.Front = store;
        Game.iAP.init();
        Host.Run(1);
        Game.iAP.pay("coins_few");
        // The coins come and the store hears Complete although the price cannot be converted; the
        // only trace is one error.
        Assert.Equal((300, PurchaseResult.Complete), (Player.getCoin(), store.Answer));
        Assert.Contains("There is no rate for XTS", Host.Errors.Single());
    }

    /// <summary>
    /// The first run brings up the test store's question, btnRight agrees to it, and the second run
    /// lets the goods arrive.
    /// </summary>
    private void Buy(string product)
    {
        Game.iAP.pay(product);
        Host.Run(1);
        Host.Tap("btnRight");
        Host.Run(1);
    }

    /// <summary>Sells coins for a currency that nobody knows.</summary>
    private sealed class Kiosk : IStoreFront
    {
        private IStoreListener listener = null!;

        public PurchaseResult? Answer { get; private set; }
        public IReadOnlyList<StoreProduct> Products { get; } =
        [
            new("coins_few", false, 5, "XTS") { localizedPriceString = "5 XTS" },
            new("coins_chest", false, 50, "XTS") { availableToPurchase = false },
        ];

        public void Init(IReadOnlyList<ProductUnit> catalogue, IStoreListener listener)
        {
            this.listener = listener;
            // Posted rather than called, so the listener hears of it after Init has returned.
            MainThread.Post(() => listener.OnInitialized(this));
        }

        /// <summary>
        /// Sells coins_few whatever the id, at once and without a question. "with" makes a copy, so
        /// the listed product keeps its own transactionID.
        /// </summary>
        public void Buy(string productId) => Answer = listener.ProcessPurchase(Products[0] with { transactionID = "1" });
    }
}

/*
 * Offers an extra attempt for today and grants it once it is paid for. init must come before any
 * purchase: it works out the attempt's number, its price and whether a video is offered. Coins and
 * video both end in reward, which saves the attempt, announces it and may deal the level, and then
 * in close.
 */
using System.Numerics;
using static LanternTiles.EventConfig;

namespace LanternTiles;

/// <summary>Sells one more attempt at the adventure today, for coins or for a video.</summary>
public class ChallengeTimesView : Behaviour
{
    public Text txtTips = null!, buyNum = null!;
    public Button btnBuy = null!, btnClose = null!;
    public VideoButton btnVideo = null!;
    public Node panel = null!, videoOffer = null!;

    /// <summary>One flame for each try: it burns while that try is left today.</summary>
    public List<Node> lstRest = [];

    /// <summary>
    /// Stays in force when the config names no positive price.
    /// </summary>
    private int costCoin = 30;

    /// <summary>Which of today's extra attempts this one is.</summary>
    private int extraTimes;
    private bool needPregame;

    private static Game game => Game.getInstance();
    private static EventManager Bus => EventManager.GetInstance();

    public void init(bool needPregame)
    {
        this.needPregame = needPregame;
        extraTimes = game.player.adventureInfo.GetExtraChallengeTimes(Game.now(true)) + 1;
        var overall = game.adventureConfig.Overall;
        var costs = extraTimes == 1 ? overall.ExtraCost1 : overall.ExtraCost2;
        // Positive entries are prices in coins, of which the last counts, and a negative one
        // allows a video: 50 and -1 give 50 coins and a possible video, -1 alone leaves 30 coins.
        costCoin = costs.LastOrDefault(cost => cost > 0, costCoin);
        videoOffer.IsActive = costs.Any(cost => cost < 0) && !game.adManager.isMaxVideoTimes();
        LanguageMgr.getInstance().ApplyLanguage(txtTips, videoOffer.IsActive ? "adventure_chanllenge_tips" : "adventure_chanllenge_tipsNoVideo");
        // Shrinks the panel from its present size, so init is meant to run once for each dialog.
        if (!videoOffer.IsActive)
            panel.Size -= new Vector2(0, videoOffer.Size.Y);
        buyNum.Value = $"{costCoin}";
        for (var i = 0; i < lstRest.Count; i++)
            lstRest[i].IsActive = i < game.adventure.RestChallengeTimes;
        updateBtn();
    }

    protected override void Started()
    {
        Bus.AddEventListener(GAME.VIDEO_REWARDED_FINISHED, this, _ => updateBtn());
        Get<ViewAction>()!.closeBy(btnClose);
        ViewAction.press(btnBuy, buy);
        Get<ViewAction>()!.holdBack(btnBuy.Node);
        btnVideo.Chosen = watch;
    }

    protected override void Destroyed() => Bus.RemoveEventListener(this);

    public void updateBtn()
    {
        if (videoOffer.IsActive)
            btnVideo.updateWifiNode();
    }

    private void buy()
    {
        var reason = Player.PCR.ADVENTURE_CHANCE + extraTimes;
        // A refused payment ends here: nothing is granted and the dialog stays open.
        if (!game.player.tryPay(costCoin, reason, "AdventureTimes"))
            return;
        reward(EVTAdventureAddTimes.COST_COIN);
        close();
    }

    private void watch() => game.adManager.showVideo(EventVideoType.ADVENTURE_OVER_TIMES, () =>
    {
        reward(EVTAdventureAddTimes.COST_VIDEO);
        close();
    });

    /// <summary>Grants the attempt and goes on to the level.</summary>
    public void reward(string cost)
    {
        // Nothing is charged here, so callers settle the payment first. The attempt is added and
        // saved before the event and the deal, so that both find it counted.
        game.player.adventureInfo.AddExtraChallengeTimes(Game.now(true), 1);
        game.player.saveAdventure();
        if (cost == EVTAdventureAddTimes.COST_VIDEO)
            FirebaseManager.LogAdsDoneEvent(EventVideoType.ADVENTURE_OVER_TIMES, "", "ChallengeTimes,1");
        Bus.DispachLuaEvent(GAME.ADVENTURE_ADD_TIMES, Json.Write(new EVTAdventureAddTimes { times = extraTimes, cost = cost }));
        if (needPregame)
            game.preGame.deal(isManual: true, isRevive: false);
    }

    public void close()
    {
        // If the dialog is gone when the video's callback runs, the attempt is still granted and
        // only the closing is skipped.
        if (this.Exists())
            Get<ViewAction>()!.close();
    }
}

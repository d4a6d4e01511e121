using System.Globalization;
using static LanternTiles.EventConfig;
using static LanternTiles.FirebaseManager;

namespace LanternTiles;

// Advertisements between levels: rarely at first, never to who has bought something. Whatever becomes of them, play goes on.
public partial class AdManager
{
    private IAd? interstitialAd;
    private Action? interstitialCb;
    private EventInterstitialParam interstitialParam = new(default, [], []);
    private bool hasInterstitialLoaded;
    private int retryInterstitialAttempt;

    /// <summary>Levels entered since an interstitial was due last.</summary>
    private int interstitialMissionNum;

    private long lastAdRecordTime, lastInterstitialTime;

    /// <summary>While the player's furthest level lies between these two, an interstitial is due after so many levels.</summary>
    private readonly record struct Rule(int From, int To, int Levels);

    /// <summary>
    /// Sets what is called after the next check whether an interstitial is due. The event CHECK_INTERSTITIAL asks for that check.
    /// </summary>
    public void setInterstitialCb(Action? cb) => interstitialCb = cb;

    /// <summary>Forgets what was to be called after the check.</summary>
    public void clearIntersititialCb() => interstitialCb = null;

    public void doIntersititialFunc()
    {
        var cb = interstitialCb;
        interstitialCb = null;
        Guard.Call(cb, this);
    }

    public void initializeInterstitialAds()
    {
        retryInterstitialAttempt = 0;
        prepareInterstitial();
    }

    public void prepareInterstitial()
    {
        interstitialAd?.Destroy();
        interstitialAd = load(AdKind.Interstitial, isTest ? testInterstitialId : formalInterstitialId, handleInterstitial);
    }

    private void checkInterstitial()
    {
        if (player.hasPlayerRmAD() || !isInterstitialDue() || !showInterstitial(new(EventInterstitialADType.LevelEnd, [player.getMaxLevel()], [])))
            doIntersititialFunc();
    }

    /// <summary>Whether enough levels were entered. If so, their count begins anew, also when there is nothing to show.</summary>
    private bool isInterstitialDue()
    {
        List<Rule> rules = [];
        Game.parseRemote(REMOTE_CONFIG_KEY.InterstitialGameOver, defaultInterstitialGameOver, text => rules = parseRules(text));
        var level = player.getMaxLevel();
        if (!rules.Exists(rule => rule.From <= level && level <= rule.To && interstitialMissionNum >= rule.Levels))
            return false;
        interstitialMissionNum = 0;
        return true;
    }

    /// <summary>"7,15,5|16,30,3": from level 7 to 15 after each fifth one.</summary>
    private static List<Rule> parseRules(string text) => [.. text.Split('|').Select(rule => rule.Split(',') switch
    {
        [var from, var to, var levels] => new Rule(parse(from), parse(to), parse(levels)),
        _ => throw new FormatException($"\"{rule}\" is not three numbers"),
    })];

    private static int parse(string number) => int.Parse(number, CultureInfo.InvariantCulture);

    /// <summary>
    /// False when no interstitial is shown; else its end is followed by the call that <see cref="setInterstitialCb"/> has set.
    /// </summary>
    public bool showInterstitial(EventInterstitialParam param)
    {
        var obstacle = player.isVip ? "is vip"
            : !hasSDKInit ? "SDK init not finished yet"
            : !hasInterstitialLoaded ? "hasInterstitialLoaded is not loaded"
            : isAdInCd() ? "isAdInCd = true"
            : isInterstitialInCd() ? "isInterstitialInCd = true"
            : null;
        if (obstacle is not null)
        {
            Util.Log($"showInterstitial {obstacle}");
            return false;
        }
        hasInterstitialLoaded = false;
        if (interstitialAd is not { IsReady: true } ad)
        {
            prepareInterstitial();
            return false;
        }
        lastAdRecordTime = lastInterstitialTime = Now;
        interstitialParam = param;
        isInAD = true;
        show(ad, handleInterstitial);
        Guard.Call(trackInterstitial, this);
        return true;
    }

    /// <summary>Too soon after any advertisement.</summary>
    public bool isAdInCd() => isWithin(getSeconds(REMOTE_CONFIG_KEY.AdCDTime, defaultAdCDTime), lastAdRecordTime);

    /// <summary>Too soon after the last interstitial.</summary>
    public bool isInterstitialInCd() => isWithin(getSeconds(REMOTE_CONFIG_KEY.InterstitialCDTime, defaultInterstitialCDTime), lastInterstitialTime);

    private static long getSeconds(REMOTE_CONFIG_KEY key, string defaultValue)
    {
        var seconds = 0L;
        Game.parseRemote(key, defaultValue, text => seconds = long.Parse(text, CultureInfo.InvariantCulture));
        return seconds;
    }

    private void handleInterstitial(IAd ad, AdNews news)
    {
        if (ad != interstitialAd)
            return;
        switch (news.Step)
        {
            case AdStep.Loaded when ad.IsReady:
                retryInterstitialAttempt = 0;
                hasInterstitialLoaded = true;
                break;
            case AdStep.Loaded or AdStep.LoadFailed:
                Util.Log($"HandleFailedToReceiveAd event received with message: {news.Fault}");
                hasInterstitialLoaded = false;
                After(getRetryDelay(++retryInterstitialAttempt), prepareInterstitial).IsUnscaled = true;
                break;
            case AdStep.Opened:
                var evt = new EVTInterstitialShown { typ = interstitialParam.typ, param = interstitialParam };
                Guard.Call(() => Bus.DispachEvent(GAME.INTERSTITIAL_AD_SHOWN, evt), this);
                break;
            case AdStep.Closed:
                leaveInterstitial();
                player.showIntersititialTip(interstitialCb);
                break;
            case AdStep.ShowFailed:
                leaveInterstitial();
                doIntersititialFunc();
                break;
            case AdStep.Paid:
                handlePaid(news.Payment!, "INTERSTITIAL");
                break;
        }
    }

    private void leaveInterstitial()
    {
        isInAD = false;
        prepareInterstitial();
    }
}

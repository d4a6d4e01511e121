/*
 * Shows the player's hearts, the wait for the next one, endless hearts and coins, and asks for the
 * shops when a counter or badge is pressed. Started fills the texts from the player once; after
 * that, events on the bus keep them up to date. A gain of coins takes two steps: PROP_CHANGE
 * writes the old number and keeps the event in addCoinData, and REFRESH_COIN_ADD_ANIM then brings
 * the text to the new one. Writing a number and starting a count both go through stopCounting, so
 * two counts don't run at once.
 */
using System.Globalization;
using System.Numerics;
using static LanternTiles.EventConfig;
using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles;

/// <summary>The player's hearts and coins at the top of a screen, with the ways to more of them.</summary>
public class PlayerInfoView : Behaviour
{
    /// <summary>Seconds to count up coins: for each of a few, and for many together.</summary>
    private const float CountStep = 0.05f, LongestCount = 2;
    private const float PulseTime = 0.1f;

    public Text heartText = null!, countdown = null!, infiniteCountdown = null!, coinText = null!;

    /// <summary>Takes the place of the heart while hearts are endless.</summary>
    public Node imgInfinite = null!;
    public Node imgHeart = null!;

    /// <summary>The badges with a plus. Without them the whole counters can't be pressed either.</summary>
    public Button btnBuyHeart = null!, btnBuyCoin = null!;
    public Button btnHeart = null!, btnCoin = null!;

    /// <summary>"+50" and the light when coins arrive.</summary>
    public Text addTxt = null!;
    public Puppet coinPs = null!;

    /// <summary>Coins that the number doesn't show yet: it waits until they have flown here.</summary>
    private EVTPropChange? addCoinData;
    private Sequence? counting;
    private Vector2 addTxtPlace;

    /// <summary>No other bar stands before this one, as that of the shop does.</summary>
    private bool isInFront => Scenes.Root.AllBelow<PlayerInfoView>(alsoHidden: false).LastOrDefault() == this;

    private static Player player => Game.getInstance().player;
    private static EventManager Bus => EventManager.GetInstance();

    /// <summary>
    /// stopCounting puts the label back to this place, and Started already reaches it through
    /// updateCoinNum, so the place must be known before that.
    /// </summary>
    protected override void Created() => addTxtPlace = addTxt.Node.Position;

    protected override void Started()
    {
        updateHeartNum(player.getHeart());
        updateCoinNum(player.getCoin());
        formatCountdown(player.GetNextHeartLeftTime());
        // The property holds the moment when endless hearts end, so the seconds left are that
        // minus now. The default of -1 gives a negative number, which hides the countdown.
        formatInfiniteCountdown(player.getPropInt(K_INFINITE_HEART_TIME, -1) - (int)Game.now(true));
        updateInfiniteStatus();
        btnCoin.IsEnabled = btnBuyCoin.Node.IsActive;
        btnHeart.IsEnabled = btnBuyHeart.Node.IsActive;
        addEvent();
    }

    protected override void Destroyed() => Bus.RemoveEventListener(this);

    private void addEvent()
    {
        ViewAction.press(btnBuyCoin, openShop);
        ViewAction.press(btnCoin, openShop);
        ViewAction.press(btnBuyHeart, openHeartShop);
        ViewAction.press(btnHeart, openHeartShop);
        Bus.AddEventListener(GAME.CLOSE_HEART_SHOP, this, _ => Node.IsActive = true);
        Bus.On<EVTIncreaseTime>(GAME.INCREASE_HEART, this, evt => formatCountdown(evt.leftTime));
        Bus.On<EVTIncreaseTime>(GAME.INFINITE_HEART_COUNTDOWN, this, evt => formatInfiniteCountdown(evt.leftTime));
        Bus.On<EVTPropChange>(GAME.PROP_CHANGE, this, handlePropChange);
        Bus.AddEventListener(GAME.REFRESH_COIN_ADD_ANIM, this, _ =>
        {
            if (addCoinData is not null)
                playAddCoinAnim(addCoinData);
        });
    }

    private static void openShop() =>
        Bus.DispachLuaEvent(GAME.OPEN_SHOP, Json.Write(new EVTOpenShop { isManually = true, src = "PlayerInfo", reason = "buyCoin" }));

    private void openHeartShop()
    {
        var evt = new EVTOpenShop { isManually = true, heartPos = new(imgInfinite.WorldPosition, 0) };
        Node.IsActive = false; // the dialog has a bar of its own; CLOSE_HEART_SHOP brings this one back
        Bus.DispachLuaEvent(GAME.OPEN_HEART_SHOP, Json.Write(evt));
    }

    private void handlePropChange(EVTPropChange evt)
    {
        switch (evt.key)
        {
            case nameof(K_HEART):
                updateHeartNum(evt.currentValue);
                break;
            case nameof(K_COIN):
                // With 150 coins after a gain of 50, the text shows 100 and the event waits. With
                // 70 after a loss of 30, it shows 70 at once, and a gain still waiting is dropped
                // because 70 already contains it.
                updateCoinNum(evt.currentValue - Math.Max(evt.changeValue, 0));
                addCoinData = evt.changeValue > 0 ? evt : null;
                break;
            case nameof(K_INFINITE_HEART_TIME):
                formatInfiniteCountdown(evt.currentValue - (int)Game.now(true));
                updateInfiniteStatus();
                break;
        }
    }

    public void updateHeartNum(int num)
    {
        heartText.Value = num.ToString(CultureInfo.InvariantCulture);
        // Below the maximum the countdown keeps its text until the next INCREASE_HEART.
        if (num >= player.getMaxHeart())
            formatCountdown(0);
    }

    public void updateCoinNum(int num)
    {
        stopCounting();
        coinText.Value = WriteCoins(num);
    }

    public void formatCountdown(int seconds)
    {
        // Goes by the player's own hearts: when they are full, the seconds are ignored. Otherwise
        // 0 or less shows the whole SECOND_EVERY_HEART, as if the wait began anew.
        countdown.Value = player.getHeart() >= player.getMaxHeart()
            ? LanguageMgr.getInstance().GetText("player_heart_full", "full")
            : Util.FormatShortTimer(seconds > 0 ? seconds : Player.SECOND_EVERY_HEART);
    }

    public void formatInfiniteCountdown(int seconds)
    {
        infiniteCountdown.Node.IsActive = seconds > 0;
        infiniteCountdown.Value = Util.FormatShortTimer(seconds);
    }

    public void updateInfiniteStatus()
    {
        // Started and handlePropChange call this after formatInfiniteCountdown, so the answer here
        // decides whether the countdown is seen.
        var isInfinite = player.isInfiniteHeart();
        imgInfinite.IsActive = infiniteCountdown.Node.IsActive = isInfinite;
        imgHeart.IsActive = heartText.Node.IsActive = countdown.Node.IsActive = !isInfinite;
    }

    /// <summary>Counts up to the new number of coins. Only the bar in front makes a show of it.</summary>
    private void playAddCoinAnim(EVTPropChange data)
    {
        // Cleared first, so a second REFRESH_COIN_ADD_ANIM doesn't count the same gain again.
        addCoinData = null;
        if (!isInFront)
        {
            updateCoinNum(data.currentValue);
            return;
        }
        stopCounting();
        coinPs.Play("animation");
        addTxt.Value = $"+{data.changeValue}";
        addTxt.Node.IsActive = true;
        // The label rises and fades for one second, while the count runs beside it from the start
        // for up to two.
        counting = Play(new Sequence()
            .Append(addTxt.Node.FadeTo(0.5f, 1))
            .Join(addTxt.Node.MoveYTo(addTxtPlace.Y - 50, 1))
            .AppendCallback(() => addTxt.Node.IsActive = false)
            .Insert(0, CountUp(data.currentValue - data.changeValue, data.currentValue)));
    }

    private Sequence CountUp(int before, int now)
    {
        // 10 coins take 0.5 seconds and about 5 pulses; from 40 on, the time stays at 2 seconds. A
        // single coin gets 0.05, less than one pulse, hence the minimum of 1 for Repeat.
        var seconds = Math.Min((now - before) * CountStep, LongestCount);
        var pulse = new Sequence()
            .Append(btnCoin.Node.ScaleTo(1.1f, PulseTime / 2))
            .Append(btnCoin.Node.ScaleTo(1, PulseTime / 2))
            .AppendCallback(() => AudioManager.getInstance().PlayEffect("addcoin"))
            .Repeat(Math.Max(1, (int)(seconds / PulseTime)));
        return new Sequence()
            .Insert(0, coinText.CountTo(before, now, seconds, WriteCoins).With(Ease.Linear))
            .Insert(0, pulse);
    }

    private void stopCounting()
    {
        // The sequence may be stopped halfway, with the counter swollen and the label risen and
        // faint, so the lines below restore each of these by hand.
        counting?.Kill();
        btnCoin.Node.Scale = Vector2.One;
        addTxt.Node.IsActive = false;
        (addTxt.Node.Position, addTxt.Node.Alpha) = (addTxtPlace, 1);
    }

    private static string WriteCoins(long num) => num.ToString("N0", CultureInfo.InvariantCulture);
}

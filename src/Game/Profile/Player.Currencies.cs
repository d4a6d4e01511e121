/*
 * Keeps the player's coins, dust, piggy bank amounts and real-money totals in memory, with the
 * saved profile following each change. initBalances fills the fields from the profile, and the add
 * methods work out a new value from them and pass it to the matching setter. A setter updates the
 * field and saves it; for the whole-number balances it then sends out the change, while the money
 * totals are saved without an event. Coins have a path of their own, because their event carries a
 * reason.
 */
using static LanternTiles.EventConfig;
using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles;

// Coins and other balances, and totals of what the player is worth in real money.
public partial class Player
{
    /// <summary>What a subscriber pays of a price.</summary>
    public const double VIP_DISCOUNT = 0.8;

    /// <summary>
    /// The getters and sums read these fields and not the profile, so a change has to go through
    /// the setters, or the saved value and the listeners fall behind.
    /// </summary>
    private int coin, dust, piggyMoney;
    private int piggyGainMoney; // what the level in play has put into the bank

    public float PayMoney { get; private set; }
    public float LtvAccumulated { get; private set; }
    public float iaaRevenueAccumulated { get; private set; }
    public float iaaRewardImpAccumulated { get; private set; }
    public float iaaRewardRevenueAccumulated { get; private set; }

    public int getCoin() => coin;
    public int getDust() => dust;

    /// <summary>
    /// A balance stops at 0: with 30 coins, adding -50 leaves 0, and the event then reports a
    /// change of -30. setCoin itself has no such floor.
    /// </summary>
    public void addCoin(int addValue, string reason) => setCoin(Math.Max(coin + addValue, 0), reason);

    /// <summary>Takes a price in coins. Without enough of them the shop opens instead.</summary>
    /// <param name="price">In coins; 0 is always paid.</param>
    /// <param name="reason">What for, for analytics.</param>
    /// <param name="src">Where the player is, for the shop.</param>
    /// <param name="shopReason">The reason that the shop is told, when it is another one.</param>
    public bool tryPay(int price, string reason, string src, string? shopReason = null)
    {
        if (coin < price)
        {
            game.showTipsOrShop(src, shopReason ?? reason);
            return false;
        }
        // A price of 0 succeeds without a save or an event.
        if (price > 0)
            addCoin(-price, reason);
        return true;
    }

    public void setCoin(int value, string reason)
    {
        // Taken before the field is overwritten, else the difference would come out as 0.
        var change = value - coin;
        coin = value;
        savePropForceHttp(K_COIN, value);
        // Unlike the other balances, coins skip the scripts' GAME.PROP_CHANGE; scripts get them
        // through the event inside SendPropChange.
        SendPropChange(K_COIN, change, value, reason);
    }

    public void addDust(int addValue) => setDust(Math.Max(dust + addValue, 0));

    public void setDust(int value) => SetBalance(K_MAGIC_DUST, ref dust, value);
    public void setPiggyMoney(int value) => SetBalance(K_PIGGY_MONEY, ref piggyMoney, value);
    public void setPiggyGainMoney(int value) => SetBalance(K_PIGGY_GAIN_MONEY, ref piggyGainMoney, value);

    /// <summary>
    /// The field comes by reference, so one routine serves all three balances; key and field must
    /// belong together, or a value is saved under the wrong name.
    /// </summary>
    private void SetBalance(PROP_KEY key, ref int balance, int value)
    {
        var change = value - balance;
        balance = value;
        savePropForceHttp(key, value);
        trySendPropChange(key, change, value);
    }

    /// <summary>
    /// The assignment inside the argument sets the property first, and the same value is then
    /// saved.
    /// </summary>
    public void setPayMoney(float value) => savePropForceHttp(K_PAY_MONEY, PayMoney = value);
    public void setLtvAccumulated(float value) => savePropForceHttp(K_LTV_ACCUMULATED, LtvAccumulated = value);

    public void setIAARevenueAccumulated(float value) =>
        savePropForceHttp(K_IAA_REVENUE_ACCUMULATED, iaaRevenueAccumulated = value);

    public void setIaaRewardImpAccumulated(float value) =>
        savePropForceHttp(K_IAA_REWARD_IMP_ACCUMULATED, iaaRewardImpAccumulated = value);

    public void setIaaRewardRevenueAccumulated(float value) =>
        savePropForceHttp(K_IAA_REWARD_REVENUE_ACCUMULATED, iaaRewardRevenueAccumulated = value);

    public void addPayMoney(PROP_KEY key, float num, string reason) => setPayMoney(Sum(PayMoney, num));

    public void addLtvAccumulated(float num, string reason) => setLtvAccumulated(Sum(LtvAccumulated, num));

    public void addIAARevenueAccumulated(float num, string reason) =>
        setIAARevenueAccumulated(Sum(iaaRevenueAccumulated, num));

    public void addIaaRewardImpAccumulated(float num, string reason) =>
        setIaaRewardImpAccumulated(Sum(iaaRewardImpAccumulated, num));

    public void addIaaRewardRevenueAccumulated(float num, string reason) =>
        setIaaRewardRevenueAccumulated(Sum(iaaRewardRevenueAccumulated, num));

    private static float Sum(float total, float num)
    {
        Util.LogF("oldNum {0} num {1}", total, num);
        return total + num;
    }

    /// <summary>Tells the game and the scripts of a changed value.</summary>
    public void trySendPropChange(PROP_KEY key, int changeValue, int value)
    {
        // The game's listeners hear of it before the scripts do. A nonzero change reaches the
        // scripts as two different events, a change of 0 only as GAME.PROP_CHANGE.
        SendPropChange(key, changeValue, value);
        SendPropChangeToScripts(key, changeValue, value);
    }

    private static void SendPropChange(PROP_KEY key, int change, int value, string reason = "")
    {
        var record = PropChange(key, change, value, reason);
        Bus.DispachEvent(GAME.PROP_CHANGE, record);
        if (change != 0)
            Guard.Call(() => Bus.DispachLuaEvent(GAME.PROP_CHANGE_FOR_LOFTWING, Json.Write(record))); // by this event scripts hear of every change
    }

    private static void SendPropChangeToScripts(PROP_KEY key, int change, int value, string reason = "") =>
        Bus.DispachLuaEvent(GAME.PROP_CHANGE, Json.Write(PropChange(key, change, value, reason)));

    private static EVTPropChange PropChange(PROP_KEY key, int change, int value, string reason) =>
        new() { key = key.ToString(), changeValue = change, currentValue = value, reason = reason };

    /// <summary>
    /// Has to run before anything is added, since sums start from these fields. It fills them
    /// directly, so loading a profile announces no change.
    /// </summary>
    private void initBalances()
    {
        coin = ReadInt(K_COIN, INITIAL_COIN_NUM);
        saveAmplitudePropCache(K_COIN, ToText(coin));
        dust = ReadInt(K_MAGIC_DUST, INITIAL_DUST_NUM);
        saveAmplitudePropCache(K_MAGIC_DUST, ToText(dust));
        piggyMoney = ReadInt(K_PIGGY_MONEY, INITIAL_PIGGY_MONEY);
        piggyGainMoney = ReadInt(K_PIGGY_GAIN_MONEY, INITIAL_PIGGY_GAIN_MONEY);
        PayMoney = ReadFraction(K_PAY_MONEY, 0);
        // Falls back on PayMoney, which must therefore be read first: with 9.5 paid and no total
        // saved, this one starts at 9.5.
        LtvAccumulated = ReadFraction(K_LTV_ACCUMULATED, PayMoney);
        iaaRevenueAccumulated = ReadFraction(K_IAA_REVENUE_ACCUMULATED, 0);
        iaaRewardImpAccumulated = ReadFraction(K_IAA_REWARD_IMP_ACCUMULATED, 0);
        iaaRewardRevenueAccumulated = ReadFraction(K_IAA_REWARD_REVENUE_ACCUMULATED, 0);
    }
}

using System.Globalization;

namespace LanternTiles;

// What advertisements bring in. Only a network that pays tells of it.
public partial class AdManager
{
    private static void handlePaid(AdPayment payment, string format)
    {
        var value = (payment.Micros * 0.000001f).ToString(CultureInfo.InvariantCulture);
        var id = payment.ResponseId == "" ? "unknown" : payment.ResponseId;
        Util.Log($"paid {format}: ad_unit_network_name = {payment.Adapter} ad_unit_precision = {payment.Precision} ad_imp_id = {id} "
            + $"imp_level_revenue = {value} CURRENCY = {payment.Currency}");
        TrackEventManager.track("impression", new()
        {
            ["TRACK_PLATFORM"] = 4, // attribution alone
            ["ad_status"] = "ilrd",
            ["ad_unit_network_name"] = payment.Adapter,
            ["ad_unit_precision"] = payment.Precision,
            ["mediation"] = "admob",
            ["ad_unit_format"] = format,
            ["ad_imp_id"] = id,
            ["af_revenue"] = "0",
            ["imp_level_revenue"] = value,
            ["af_currency"] = payment.Currency,
        });
    }

    /// <summary>
    /// Adds the revenue of one advertisement to the player's totals. A single one that brings in 1 or more can't be right.
    /// </summary>
    public static void sendUserProp(double? revenue)
    {
        if (revenue is not { } value || (float)value >= 1)
            return;
        var rounded = (float)(Math.Round(value * 1000) * 0.001);
        player.addIAARevenueAccumulated(rounded, "ad");
        player.addLtvAccumulated(rounded, "ad");
        player.addIaaRewardRevenueAccumulated(rounded, "ad");
        Tell("iaa_revenue", player.iaaRevenueAccumulated);
        Tell("ltv", player.LtvAccumulated);
        Tell("iaa_reward_revenue", player.iaaRewardRevenueAccumulated);

        static void Tell(string key, float total) => FirebaseManager.SetUserProperty(key, total.ToString(CultureInfo.InvariantCulture));
    }
}

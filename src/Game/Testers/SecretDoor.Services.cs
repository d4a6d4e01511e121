namespace LanternTiles;

// Reminders and advertisements at a tester's command.
public sealed partial class SecretDoor
{
    private static void handlePush()
    {
        LocalNotification.cancelDailyNotification();
        foreach (var secs in (int[])[5, 10, 15, 20])
            LocalNotification.sendDailyNotification($"[主题]{secs}秒后的推送", "[副标题]忽略", $"[内容]{secs}秒后的推送", secs);
    }

    /// <summary>Logs which reminders wait, and how often each came today.</summary>
    private static void handleDumpPush()
    {
        var types = Enum.GetNames<NOTIFICATION_ID>();
        foreach (var key in types.Concat(types.Select(type => type.Replace("LOCALPUSH", "LP_RECORD"))))
            Util.LogF("------key = {0} value = {1}", key, Store.Get(key));
    }

    /// <summary>Makes this device one that gets advertisements for trial.</summary>
    private static bool handleAddAdmobTestDevice(string[] words)
    {
        AdManager.Network.SetTestDevices(["SIMULATOR", words.ElementAtOrDefault(1) ?? ""]);
        Game.getInstance().adManager.initializeInterstitialAds();
        return true;
    }
}

namespace LanternTiles;

public enum NOTIFICATION_ID
{
    LOCALPUSH_DAILY, LOCALPUSH_HEART_COST, LOCALPUSH_OPEN_ELF, LOCALPUSH_MANOR_COMPONENT_START, LOCALPUSH_DAY1_SIGNED,
    LOCALPUSH_DAY2_SIGNED, LOCALPUSH_DAY3_SIGNED, LOCALPUSH_DAY4_SIGNED, LOCALPUSH_DAY5_SIGNED, LOCALPUSH_DAY6_SIGNED,
}

/// <summary>Reminders that the system shows while the game is closed.</summary>
public static class LocalNotification
{
    /// <summary>Schedules the reminder of this type, in place of a pending one.</summary>
    public static void sendCustomNotification(NOTIFICATION_ID type, int secs) { } // TODO: ask the notification service

    /// <summary>Takes off the reminders to come back.</summary>
    public static void cancelDailyNotification() { } // TODO: ask the notification service

    public static void sendDailyNotification(string title, string subTitle, string content, int secs) { } // TODO
}

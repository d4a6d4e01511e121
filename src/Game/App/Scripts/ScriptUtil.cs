using Lua;

namespace LanternTiles;

/// <summary>Short messages, pictures of items and players, and the days between time stamps as <see cref="ScriptGame.Now"/> gives them in seconds.</summary>
[LuaObject]
public sealed partial class ScriptUtil
{
    /// <summary>For the developers; other notes are printed.</summary>
    [LuaMember("LogError")]
    public static void LogError(string text) => Log.Error(text);

    /// <summary>Both lie in one day of the player's time zone.</summary>
    [LuaMember("isSameDay")]
    public static bool IsSameDay(double one, double other) => Util.isSameDay((long)one, (long)other);

    /// <summary>The midnights between two time stamps.</summary>
    [LuaMember("getDayDiff")]
    public static int GetDayDiff(double start, double end) => Util.getDayDiff((long)start, (long)end);

    /// <summary>For the player to read: 2 days, 1 hour, 59:59.</summary>
    [LuaMember("FormatShortTimer")]
    public static string FormatShortTimer(int seconds) => Util.FormatShortTimer(seconds);

    /// <summary>For the player to read: 12,300.</summary>
    [LuaMember("writeNumber")]
    public static string WriteNumber(double number) => Score.Write((long)number);

    /// <summary>Writes a date of the profile, such as K_LAST_LOGIN_TIME; nothing for what is none.</summary>
    [LuaMember("writeDate")]
    public static string WriteDate(string date) => Util.writeDate(date);

    [LuaMember("showToast")]
    public static void ShowToast(string text) => Util.showToast(text);

    [LuaMember("showLightToast")]
    public static void ShowLightToast(string text, float stayTime, float outTime) => Util.showLightToast(text, stayTime, outTime);

    [LuaMember("showBubble")]
    public static void ShowBubble(string text, float x, float y) => Util.showBubble(text, new(x, y));

    /// <summary>Opens the information dialog; its script tells what the JSON holds.</summary>
    [LuaMember("showInfoView")]
    public static void ShowInfoView(string texts, LuaFunction? leftCb = null, LuaFunction? rightCb = null, LuaFunction? closeCb = null) =>
        Util.showInfoView(texts, ScriptApi.ToAction(leftCb), ScriptApi.ToAction(rightCb), ScriptApi.ToAction(closeCb));

    /// <summary>Shows an item that the game can give on a picture.</summary>
    [LuaMember("showItem")]
    public static void ShowItem(ScriptNode node, int key) => node.Node.Get<Image>()!.Picture = Game.getInstance().getRewardItemSprite(key);

    /// <summary>Shows a player on a picture.</summary>
    /// <param name="avatar">As <see cref="ScriptPlayer"/> gives it, or what another player has.</param>
    [LuaMember("setAvatar")]
    public static void SetAvatar(ScriptNode node, string avatar) => (node.Node.Get<Avatar>() ?? node.Node.Add<Avatar>()).setAvatar(avatar);

    /// <summary>Views keep clear of the upper edge.</summary>
    [LuaMember("isIOSBangScreen")]
    public static bool IsIOSBangScreen() => Util.isIOSBangScreen();
}

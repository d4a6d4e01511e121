using System.Globalization;
using static LanternTiles.EventConfig;
using static LanternTiles.FirebaseManager;
using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles;

/// <param name="isSigned">The dialog was open; what the player did in it stands in the profile.</param>
public delegate void ShowSignViewCb(bool isSigned);

// The daily gift: a cycle of days, of which the player takes one a day. It begins anew on the day after it was
// finished, and at the first start after a day was missed.
public partial class Player
{
    private const string SignBundle = "sign";
    private const string SignViewPath = "Assets/Update/Game/Sign/Prefab/SignView.prefab";

    /// <summary>From taking a gift until the reminder of the next one.</summary>
    private const int SignReminderSecs = 25 * Util.SECONDS_PER_HOUR;

    /// <summary>The cycle in its order. Empty while nobody knows what day it is.</summary>
    public List<SignInfo> lstSignInfo { get; private set; } = [];

    // --- What can be taken

    /// <summary>The day whose gift waits; −1 when today's was taken, or all were.</summary>
    public int getCanSignId() => hasSignToday() ? -1 : lstSignInfo.Find(day => day.isSign == 0)?.id ?? -1;

    public bool hasSignToday() => lstSignInfo.Exists(day => day.isSign == 1 && day.signDate == Today);

    public bool checkIsAllSign() => game.signConfig.dic.Keys.All(id => getSignInfoById(id) is { isSign: 1 });

    public SignInfo? getSignInfoById(int id) => lstSignInfo.Find(day => day.id == id);

    public SignInfo? getLastSignInfo() => lstSignInfo.FindLast(day => day.isSign == 1);

    /// <summary>A gift waits, and the player has come far enough.</summary>
    public bool canShowSignView()
    {
        var firstLevel = 0;
        Game.parseRemote(REMOTE_CONFIG_KEY.SignLevelID, defaultSignLevelID, text => firstLevel = int.Parse(text, CultureInfo.InvariantCulture));
        return game.initStartTimeSuccess && getMaxLevel() >= firstLevel && getCanSignId() != -1;
    }

    /// <summary>Opens the dialog with the gifts, if one waits.</summary>
    /// <param name="cb">Called when it is closed, or at once when there is none.</param>
    public void showSignView(ShowSignViewCb cb)
    {
        if (!canShowSignView())
        {
            cb(false);
            return;
        }
        if (Util.showView(SignViewPath, SignBundle)?.Get<LuaBehaviour>() is { } script)
            script.setLuaCallBack("setCloseCb", () => cb(true));
        else
            cb(false);
    }

    // --- Taking it

    /// <param name="id">The day.</param>
    /// <param name="isDouble">The player has seen a video for it.</param>
    /// <param name="boxId">What the gift comes in, for the scripts.</param>
    /// <param name="skipBox">It comes without one.</param>
    public void sign(int id, bool isDouble, int boxId, bool skipBox)
    {
        if (getSignInfoById(id) is not { isSign: 0 } day)
            return;
        (day.isSign, day.signDate) = (1, Today);
        saveProp(K_SIGN_INFO, encodeSignInfo(lstSignInfo));
        var rewards = game.signConfig.getSignDataById(id);
        var factor = isDouble ? 2 : 1;
        foreach (var (key, count) in rewards)
            addItemNum((PROP_KEY)key, count * factor, PCR.SIGN);
        if (isDouble)
            ReportDoubled(rewards);
        Bus.DispachEvent(GAME.SIGN_REWARD, new EVTSignReward
        {
            dicReward = rewards, boxId = boxId, isDouble = isDouble, skipBox = skipBox, reason = PCR.SIGN,
        });
        Bus.DispachLuaEvent(GAME.SIGN_REWARD, Json.Write(new EvtSignRewardLua
        {
            lstReward = game.signConfig.getSignDataListById(id), boxId = boxId, isDouble = isDouble, skipBox = skipBox, reason = PCR.SIGN,
        }));
        for (var type = NOTIFICATION_ID.LOCALPUSH_DAY1_SIGNED; type <= NOTIFICATION_ID.LOCALPUSH_DAY6_SIGNED; type++)
            LocalNotification.cancelCustomNotification((int)type); // the one that was to call for this gift
        LocalNotification.sendCustomNotification(NOTIFICATION_ID.LOCALPUSH_DAY1_SIGNED + id - 1, SignReminderSecs);
    }

    private static void ReportDoubled(OrderedDictionary<int, int> rewards)
    {
        var coins = 2 * rewards.GetValueOrDefault((int)K_COIN);
        var others = rewards.Where(reward => reward.Key != (int)K_COIN).Select(reward => $"{reward.Key},{2 * reward.Value}|");
        LogAdsDoneEvent(EventVideoType.SIGN, $"{coins}", string.Concat(others));
    }

    // --- The stored cycle. What is made anew need not go to the cloud.

    public void resetSign()
    {
        lstSignInfo = [.. game.signConfig.dic.Keys.Select(id => new SignInfo { id = id, signDate = "0" })];
        Store.Set(nameof(K_SIGN_INFO), encodeSignInfo(lstSignInfo));
    }

    public void addSignDay(int day)
    {
        lstSignInfo.Add(new SignInfo { id = day, signDate = "0" });
        Store.Set(nameof(K_SIGN_INFO), encodeSignInfo(lstSignInfo));
    }

    public static string encodeSignInfo(IEnumerable<SignInfo> list) =>
        string.Join('|', list.Select(day => $"{day.id},{day.isSign},{day.signDate}"));

    /// <summary>Nothing when a piece of it can't be read.</summary>
    public static List<SignInfo> decodeSignInfo(string text)
    {
        var days = new List<SignInfo>();
        foreach (var piece in text.Split('|'))
        {
            if (piece.Split(',') is not [var id, var isSign, var date] || !int.TryParse(id, out var number) || isSign is not ("0" or "1")
                || isSign == "1" && !DateOnly.TryParseExact(date, "yyyy-MM-dd", out _))
                return [];
            days.Add(new SignInfo { id = number, isSign = isSign == "1" ? 1 : 0, signDate = date });
        }
        return days;
    }

    /// <summary>For a game that runs past midnight.</summary>
    private void beginNextCycle()
    {
        if (game.signConfig.dic.Count > 0 && checkIsAllSign() && !hasSignToday())
            resetSign();
    }

    private void initSign()
    {
        if (game.signConfig.dic.Count == 0)
            return; // its file can't be read: what is stored waits for it
        if (!Store.Has(nameof(K_SIGN_INFO)))
        {
            resetSign();
            return;
        }
        if (!game.initStartTimeSuccess)
            return;
        lstSignInfo = decodeSignInfo(getProp(K_SIGN_INFO, ""));
        var wasFinished = checkIsAllSign();
        foreach (var id in game.signConfig.dic.Keys.Where(id => getSignInfoById(id) is null))
            addSignDay(id);
        if (wasFinished && !hasSignToday() || getLastSignInfo() is { } last && Util.getDiffDay(last.signDate, Today) >= 2)
            resetSign();
    }
}

/// <summary>One day of the player's sign-in cycle.</summary>
public class SignInfo
{
    public int id;

    /// <summary>The day of signing, "0" before.</summary>
    public string signDate = "";
    public int isSign;
}

/// <summary>"SignConfig.json.txt": the rewards of the sign-in cycle.</summary>
public class SignConfig : IInitable
{
    public SignDataUnit[] data = [];

    /// <summary>Day to its rewards, item to count.</summary>
    public OrderedDictionary<int, OrderedDictionary<int, int>> dic { get; } = [];

    public void init()
    {
        foreach (var unit in data)
            dic[unit.Id] = getSignDataById(unit.Id);
    }

    public OrderedDictionary<int, int> getSignDataById(int id)
    {
        var rewards = new OrderedDictionary<int, int>();
        foreach (var reward in getSignDataListById(id))
            rewards[reward.propId] = reward.value;
        return rewards;
    }

    public List<PropValue> getSignDataListById(int id) =>
        [.. data.FirstOrDefault(unit => unit.Id == id)?.reward.Select(reward => PropValue.Parse(reward, '|')) ?? []];
}

public class SignDataUnit
{
    /// <summary>The day, from 1.</summary>
    public int Id;

    /// <summary>Item and count, such as "2|100".</summary>
    public string[] reward = [];

    /// <summary>For the scripts: the look of the box, and whether a video doubles it.</summary>
    public int box;
    public string isDouble = "";
}

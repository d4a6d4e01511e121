using Lua;

namespace LanternTiles;

// The gift of the day, and those on the path.
public sealed partial class ScriptPlayer
{
    /// <summary>A gift of the day waits.</summary>
    [LuaMember("canShowSignView")]
    public static bool CanShowSignView() => Profile.canShowSignView();

    [LuaMember("showSignView")]
    public static void ShowSignView() => Profile.showSignView(_ => { });

    /// <summary>The day whose gift can be taken, −1 for none.</summary>
    [LuaMember("getCanSignId")]
    public static int GetCanSignId() => Profile.getCanSignId();

    /// <summary>Takes the gift of a day: SIGN_REWARD tells what is in it.</summary>
    [LuaMember("sign")]
    public static void Sign(int id, bool isDouble, int boxId, bool skipBox) => Profile.sign(id, isDouble, boxId, skipBox);

    /// <summary>How many gifts of a chapter's path were given.</summary>
    [LuaMember("getFountainRewardNum")]
    public static int GetFountainRewardNum(int chapterId) => Profile.getFountainRewardInfo(chapterId)?.rewardNum ?? 0;

    /// <summary>Gives the first gift of the path whose level is won, and tells what it was; nil when none is due.</summary>
    [LuaMember("takeFountain")]
    public static LuaValue TakeFountain() => Profile.takeFountain() is { } gift ? ScriptApi.ToTable(gift) : LuaValue.Nil;
}

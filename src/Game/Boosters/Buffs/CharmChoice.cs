/*
 * Opens the charm choice that suits the current map and passes control on through a callback.
 * tryShowBuffChooseView picks the view from the level's configuration; show hands the callback and
 * the data to the view's script. Where there is nothing to choose or no view opens, the callback
 * runs at once, so the caller can go on.
 */
namespace LanternTiles;

/// <summary>A level of an activity lets the player choose a charm first, on each of its maps. The scripts show it.</summary>
public static class CharmChoice
{
    private const string ActivityBundle = "activitycom";

    private static Game game => Game.getInstance();

    public static LuaBehaviour? openBuffView(string name, Node? parent = null) =>
        Util.showView(game.loadAsset<Template>(name, ActivityBundle), parent: parent)?.Get<LuaBehaviour>();

    /// <param name="cb">Called when the player has chosen, or where there is no choice.</param>
    public static void tryShowBuffChooseView(GameScene2D board, Action cb)
    {
        // Here cb is not called, so nothing that waits for the choice goes on once the board has
        // been left.
        if (board.isLeft)
            return;
        var (levelInfo, maps) = (board.levelInfo, board.missionInfo.MapIDs.Count);
        var number = levelInfo.GetInfo(LevelInfoName.Level, 0);
        var level = Player.isRoguelike(levelInfo.LevelType) ? game.GetActivityLevelInfo(levelInfo.LevelType)?.Config.GetLevelConfig(number) : null;
        var map = game.mahjong.currentData.MapIndex;
        // Level is null for modes that are not roguelike and where no configuration is found.
        if (level is null or { isHideChooseBuff: true })
        {
            cb();
            return;
        }
        // The map index counts from 0, and a map beyond the end of the list gets type 1. With two
        // entries and map 2 of 3 maps, the title shows 3/3. An unknown type gives no name and so
        // no view.
        var (name, title) = (level.BuffChooseViewType.Length > map ? level.BuffChooseViewType[map] : 1) switch
        {
            1 => ("buffSelectView", LanguageMgr.getInstance().GetText("game_multiLevel_title").Replace("{0}", $"{map + 1}/{maps}")),
            2 => ("buffSelectViewMore", ""),
            _ => ("", ""),
        };
        if (name == "")
            cb();
        else
            show(openBuffView(name), Json.Write(new BuffChoice { text = title, level = $"{number}", map = map, maps = maps, mapCfg = level }), cb);
    }

    private static void show(LuaBehaviour? view, string text, Action closeCb)
    {
        if (view is null)
        {
            closeCb();
            return;
        }
        // The callback is set before the view gets its data, so it is in place whenever the script
        // closes.
        view.setLuaCallBack("setCloseCb", closeCb);
        view.doLuaFunction("updateView", text);
    }

    private sealed class BuffChoice
    {
        public string text = "", level = "";

        /// <summary>Which of how many maps.</summary>
        public int map, maps;
        public ActivityLevelConfigUnit? mapCfg;
    }
}

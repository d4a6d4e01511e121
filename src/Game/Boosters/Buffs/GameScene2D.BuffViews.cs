namespace LanternTiles;

// The scripts show the buffs: the choice before a level, and what works.
public partial class GameScene2D
{
    private const string ActivityBundle = "activitycom";

    private static LuaBehaviour? openBuffView(string name, Node? parent = null) =>
        Util.showView(game.loadAsset<Template>(name, ActivityBundle), parent: parent)?.Get<LuaBehaviour>();

    /// <summary>Tells of a buff that has had an effect.</summary>
    private void tellOfBuff(BuffPoolUnit buff) => notices.Add(() =>
    {
        var view = openBuffView("buffGameIngAnim", top);
        view?.doLuaFunction("updateView", $"{buff.id}");
        return view?.Node;
    });

    private static void show(LuaBehaviour? view, string text, Action closeCb)
    {
        if (view is null)
        {
            closeCb();
            return;
        }
        view.setLuaCallBack("setCloseCb", closeCb);
        view.doLuaFunction("updateView", text);
    }

    /// <summary>A level of an activity lets the player choose a buff first, on each of its maps.</summary>
    private void tryShowBuffChooseView(Action cb)
    {
        if (state.IsLeft)
            return;
        var number = levelInfo.GetInfo(LevelInfoName.Level, 0);
        var level = Player.isRoguelike(levelInfo.LevelType) ? game.GetActivityLevelInfo(levelInfo.LevelType)?.Config.GetLevelConfig(number) : null;
        var map = game.mahjong.currentData.MapIndex;
        if (level is null or { isHideChooseBuff: true })
        {
            cb();
            return;
        }
        var (name, title) = (level.BuffChooseViewType.Length > map ? level.BuffChooseViewType[map] : 1) switch
        {
            1 => ("buffSelectView", LanguageMgr.getInstance().GetText("game_multiLevel_title").Replace("{0}", $"{map + 1}/{missionInfo.MapIDs.Count}")),
            2 => ("buffSelectViewMore", ""),
            _ => ("", ""),
        };
        if (name == "")
            cb();
        else
            show(openBuffView(name), Json.Write(new BuffChoice { text = title, level = $"{number}", map = map, maps = missionInfo.MapIDs.Count, mapCfg = level }), cb);
    }

    private sealed class BuffChoice
    {
        public string text = "", level = "";

        /// <summary>Which of how many maps.</summary>
        public int map, maps;
        public ActivityLevelConfigUnit? mapCfg;
    }
}

/*
 * Turns the configuration of the chosen level into the dialog's contents. initLevel finds the
 * catalogue entry and parses its map, fills missionInfo, and then calls the helpers for widgets,
 * look, targets and clock. The map goes to game.preGame at once, whereas missionInfo stays with
 * the dialog until enterGame hands it over. The helpers read levelInfo, so it has to be set before
 * initLevel runs.
 */
using static LanternTiles.GameConfig;

namespace LanternTiles;

// What the configuration tells of the level, and how it is shown.
public partial class PreGameView
{
    public Node goTargetRoot = null!;
    public List<TargetIcon> lstTargetIcon = [];
    public Node goTimer = null!;
    public Text txtTimer = null!;

    /// <summary>The animal that looks over the upper edge of the dialog.</summary>
    public Image goCatHead = null!;

    /// <summary>The looks of the dialog by difficulty; those by the type of the level go before them.</summary>
    public List<DisplayConfig> difficultCfgs = [], levelTypeDisplayCfgs = [];
    public DisplayConfig bossDisplayConfig = new(), festivalAdventureDisplayConfig = new();

    /// <summary>Where the widgets of a mode stand.</summary>
    public Node goPlayWidgetRoot = null!, goGoalWidgetRoot = null!;

    /// <summary>What the player has of the tile set that an adventure brings.</summary>
    public TileProgressView tilePieces = null!;

    /// <summary>The offer of boosters for hard levels.</summary>
    public Node goBundleRoot = null!;

    public readonly PreGame.MissionInfo missionInfo = new();

    /// <summary>What the map asks for, a <see cref="MissionMode"/>.</summary>
    private int mode;
    private Node? trialWidget;

    /// <summary>A widget of the mode that plays before the level opens.</summary>
    private LuaBehaviour? luaBPlayWidget;

    /// <summary>
    /// LevelType is compared only for levelTypeDisplayCfgs and Difficult only for difficultCfgs;
    /// the boss and festival adventure looks are picked without either.
    /// </summary>
    public class DisplayConfig
    {
        public LevelType LevelType;
        public DifficultLevel Difficult;
        public bool NeedHideTarget;
        public List<Node> GoDecorations = [], GoNeedHides = [];
        public Picture? SpriteCatHead;
    }

    /// <summary>
    /// Gives false, with nothing written yet, when the catalogue has no entry or its map can't be
    /// parsed.
    /// </summary>
    private bool initLevel()
    {
        if (LevelCatalogue.Find(levelInfo) is not { } entry || game.mission.parseMission(entry.MapId) is not { } data)
            return false;
        var boss = levelInfo.LevelType == LevelType.Adventure ? null : game.bossConfig.GetUnit((int)levelInfo.LevelType, entry.Number);
        // The spread makes new lists, so clearing them in Reset leaves the entry's own maps
        // untouched.
        missionInfo.MapIDs = [.. entry.MapIds];
        missionInfo.Difficults = [.. entry.Difficults];
        missionInfo.DifficultLevel = getDifficultLevel(entry.Difficult);
        missionInfo.Difficult = entry.Difficult;
        missionInfo.DisplayDifficult = entry.DisplayDifficult;
        missionInfo.BossConfig = boss;
        missionInfo.LevelInfo = levelInfo;
        Util.LogF("mapID:{0}, difficult:{1}, displayDifficult:{2}", entry.MapId, entry.Difficult, entry.DisplayDifficult);

        // A boss of a Magic level stays in missionInfo but changes neither look nor targets.
        var isBossShown = boss is not null && levelInfo.LevelType != LevelType.Magic;
        addWidgets(entry.View);
        showDifficulty(getDifficultLevel(entry.DisplayDifficult), isBossShown);
        // A shown boss replaces all other targets, and a list of maps replaces the modes of the
        // single map: with both, only the boss icon appears.
        showTargets(data, isBossShown ? [TargetIcon.BossMode] : entry.MapIds.Length > 0 ? [TargetIcon.SeveralMapsMode] : data.modes);
        // The entry's time goes before the map's: 0 in the entry and 180 in the map gives 180.
        showTimer(entry.Time > 0 ? entry.Time : data.limitTime);
        tilePieces.Node.IsActive = levelInfo.LevelType == LevelType.Adventure;
        if (tilePieces.Node.IsActive && game.adventureConfig.GetDungeonUnit(levelInfo.Adventure.ID) is { } dungeon)
            tilePieces.init(dungeon.TileSets, needAnim: false);
        mode = data.mode;
        game.preGame.missionData = data;
        game.preGame.bossMissionData = null;
        return true;
    }

    private void addWidgets(TrailViewConfig? view)
    {
        if (view is null)
            return;
        trialWidget = addWidget(view.ResPregameWidget, goRoot);
        // Stays null without such a widget, and onGoClicked then goes straight to tryEnterGame.
        luaBPlayWidget = addWidget(view.ResPregamePlayWidget, goPlayWidgetRoot)?.Get<LuaBehaviour>();
        addWidget(view.ResPregameGoalWidget, goGoalWidgetRoot);
    }

    private Node? addWidget(ABResConfigUnit widget, Node parent)
    {
        if (widget.Name == "")
            return null;
        var view = Util.showView(Game.loadAssetS<Template>(widget.Path, widget.Name), parent: parent);
        view?.Get<LuaBehaviour>()?.doLuaFunction("updateView", Json.Write(levelInfo));
        return view;
    }

    private void showDifficulty(DifficultLevel shown, bool hasBoss)
    {
        // The first rule that fits wins: boss, festival adventure, level type, difficulty. Within
        // a list the last match counts.
        var style = hasBoss ? bossDisplayConfig
            : levelInfo.LevelType == LevelType.FestivalAdventure ? festivalAdventureDisplayConfig
            : levelTypeDisplayCfgs.FindLast(look => look.LevelType == levelInfo.LevelType) ?? difficultCfgs.FindLast(look => look.Difficult == shown);
        // All decorations go off before the chosen ones go on, so a node shared by two looks stays
        // visible.
        foreach (var look in difficultCfgs.Concat(levelTypeDisplayCfgs).Append(bossDisplayConfig).Append(festivalAdventureDisplayConfig))
            look.GoDecorations.ForEach(node => node.IsActive = false);
        if (style is not null)
        {
            style.GoDecorations.ForEach(node => node.IsActive = true);
            style.GoNeedHides.ForEach(node => node.IsActive = false);
            goTargetRoot.IsActive = !style.NeedHideTarget;
            goCatHead.Picture = style.SpriteCatHead;
        }
        // Depends on the displayed difficulty alone, whichever look was chosen, and on the order
        // of the enum's values.
        if (shown > DifficultLevel.Normal)
            addBundle();
    }

    private void addBundle()
    {
        if (game.iAP.hasInitFinished())
            Util.showView("Assets/Update/Game/PregameBundle/Prefabs/PregameBundle.prefab", "pregamebundle", goBundleRoot)
                ?.Get<LuaBehaviour>()?.doLuaFunction("init", "");
    }

    private void showTargets(EditorData data, int[] modes)
    {
        lstTargetIcon.ForEach(icon => icon.Node.IsActive = false);
        // Zip ends with the shorter side: five modes on three icons show the first three.
        foreach (var (icon, target) in lstTargetIcon.Zip(modes))
        {
            icon.Node.IsActive = true;
            icon.init(data, target);
        }
    }

    private void showTimer(int limit)
    {
        // A festival adventure hides the clock, yet its limit is still stored below and becomes
        // RestTime on entering.
        var isTimed = limit > 0 && levelInfo.LevelType != LevelType.FestivalAdventure;
        missionInfo.LimitTime = game.getRealLimitTime(limit, levelInfo);
        // The last booster slot follows the visible clock, so the order of lstItem matters and it
        // can't be empty.
        lstItem[^1].setEnable(isTimed);
        txtTimer.Value = Util.FormatTimer(missionInfo.LimitTime);
        goTimer.IsActive = isTimed;
    }
}

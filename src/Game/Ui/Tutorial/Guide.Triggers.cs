/*
 * Takes reports of what happens in the game and compares each with run.trigger, the one step that
 * the guide waits for. A match goes to step, which clears the trigger and runs the following
 * actions up to the next wait; other reports change nothing. Most reports need only the right kind
 * of trigger, while some also compare its param with a tile, control, item or area. Presses share
 * isPressTaken, which Update clears, so that one press doesn't pass two waits.
 */
namespace LanternTiles;

// What the game reports. Each report moves the guide on only when that is what it waits for.
public partial class Guide
{
    /// <summary>False: the step asks for another tile, and this one can't be taken.</summary>
    public bool dealSelect_MJ(Int3 pos, int viewIndex, Node parent, int materialId = -1)
    {
        // Without a wait for a tile the guide has no say, and the tile may be taken.
        if (run.trigger is not { id: (int)GUIDE_TRIGGER_TYPE.SELECT_MJ } trigger)
            return true;
        // Refused without a step, so the guide goes on waiting for its own tile.
        if (placeOf(trigger) != pos)
            return false;
        step(viewIndex, parent, materialId);
        return true;
    }

    /// <summary>
    /// The guide waits for a tile that can't be taken, and refuses all others: its level was changed without it.
    /// </summary>
    private bool isTileMissing()
    {
        // Asked by Update each time, but only a board whose game has started can prove that the
        // tile is missing.
        if (run.trigger is not { id: (int)GUIDE_TRIGGER_TYPE.SELECT_MJ } trigger || game.mahjong.scene2D is not { isGameStarted: true } board)
            return false;
        return !hasFreeTile(board, placeOf(trigger));
    }

    /// <summary>
    /// A null place equals no tile's position, so an unreadable param counts as a missing tile and
    /// ends the guide instead of blocking the board.
    /// </summary>
    private static bool hasFreeTile(GameScene2D board, Int3? place) => board.mjList.Exists(mj => mj.Pos == place && !mj.isFixed());

    /// <summary>
    /// Reads x, y and z: "3|0|2" gives (3, 0, 2). Further numbers are ignored, and fewer than three
    /// give null.
    /// </summary>
    private static Int3? placeOf(GuideUnit trigger) => Util.parseInts(trigger.param, '|') is [var x, var y, var z, ..] ? new Int3(x, y, z) : null;

    public void dealClickAnyMJ(Int3 pos, int viewIndex, Node parent, int materialId = -1) =>
        report(GUIDE_TRIGGER_TYPE.CLICK_ANYMJ, viewIndex, parent, materialId);

    /// <summary>A press, wherever it is.</summary>
    public void dealClickAnyWhere(int viewIndex, Node parent, int materialId = -1)
    {
        // Unlike report, this also asks for the view in which the guide runs, so a press reported
        // for another view doesn't count.
        if (isPressTaken || viewIndex != run.view || run.trigger is not { id: (int)GUIDE_TRIGGER_TYPE.CLICK_ANYWHERE } trigger)
            return;
        // Set before stepping, because the next step may wait for a press too and this same one
        // would pass it.
        isPressTaken = true;
        // "True|name" shows what follows below the node of that name. If the name is missing or
        // not found, the current canvas is used, and failing that the parent passed in.
        if (trigger.param.Split('|') is ["True", .. var name])
            parent = (name is [{ Length: > 0 } other, ..] ? Scenes.Root.FindBelow(other) : null) ?? Util.getCurrentCanvas() ?? parent;
        step(viewIndex, parent, materialId);
    }

    /// <summary>The level is decided: what waits only for the player to have read it counts as read.</summary>
    public void dealGameOver(int viewIndex, Node parent, int materialId = -1) => report(GUIDE_TRIGGER_TYPE.CLICK_ANYWHERE, viewIndex, parent, materialId);

    /// <param name="id">The number of a control, as text; more can follow.</param>
    public void dealClickUI(string id, int viewIndex, Node parent, int materialId = -1)
    {
        // A click on a control is a press as well, so it can end a wait for any press. Otherwise
        // only the first field counts: "12|5" matches a trigger with "12|9". A press already used
        // up is ignored.
        if (run.trigger is { id: (int)GUIDE_TRIGGER_TYPE.CLICK_ANYWHERE })
            dealClickAnyWhere(viewIndex, parent, materialId);
        else if (!isPressTaken && run.trigger is { id: (int)GUIDE_TRIGGER_TYPE.CLICK_UI } trigger && trigger.param.Split('|')[0] == id.Split('|')[0])
            step(viewIndex, parent, materialId);
    }

    public void dealUseItem(int itemId, int viewIndex, Node parent, int materialId = -1)
    {
        // Only the first number of the param names the item.
        if (run.trigger is { id: (int)GUIDE_TRIGGER_TYPE.USE_ITEM } trigger && Util.parseInts(trigger.param, '|') is [var item, ..] && item == itemId)
            step(viewIndex, parent, materialId);
    }

    /// <summary>Looks whether an area of the board has become empty.</summary>
    public void dealMJ_AREA_DISPEL(IReadOnlyList<MahjongUnit2D> mjs, int viewIndex, Node parent, int materialId = -1)
    {
        // The bounds are inclusive and height is left out. With "0|3|0|2" a tile at (3, 5, 2)
        // keeps the guide waiting, one at (4, 0, 0) doesn't. Tiles just removed must be gone from
        // mjs before the call.
        if (run.trigger is { id: (int)GUIDE_TRIGGER_TYPE.MJ_AREA_DISPEL } trigger
            && Util.parseInts(trigger.param, '|') is [var xmin, var xmax, var zmin, var zmax, ..]
            && !mjs.Exists(mj => mj.Pos.x >= xmin && mj.Pos.x <= xmax && mj.Pos.z >= zmin && mj.Pos.z <= zmax))
            step(viewIndex, parent, materialId);
    }

    /// <summary>
    /// For these the kind of event is enough. The materialId matters only in manor views, where
    /// getUnits picks the steps by it.
    /// </summary>
    public void dealMJ_DISPEL(int viewIndex, Node parent, int materialId = -1) => report(GUIDE_TRIGGER_TYPE.MJ_DISPEL, viewIndex, parent, materialId);
    public void deal_USE_HAMMER(int viewIndex, Node parent, int materialId = -1) => report(GUIDE_TRIGGER_TYPE.FIRST_USE_HAMMER, viewIndex, parent, materialId);
    public void dealRuneDispel(int viewIndex, Node parent, int materialId = -1) => report(GUIDE_TRIGGER_TYPE.RUNE_DISPEL, viewIndex, parent, materialId);
    public void dealSpriteRelease(int viewIndex, Node parent, int materialId = -1) => report(GUIDE_TRIGGER_TYPE.SPRITE_RELEASE, viewIndex, parent, materialId);
    public void dealGoblinCatch(int viewIndex, Node parent, int materialId = -1) => report(GUIDE_TRIGGER_TYPE.GOBLIN_CATCH, viewIndex, parent, materialId);
    public void dealGenerate_MJ(int viewIndex, Node parent, int materialId = -1) => report(GUIDE_TRIGGER_TYPE.GENERATE_MJ, viewIndex, parent, materialId);
    public void dealShowGoalView(int viewIndex, Node parent, int materialId = -1) => report(GUIDE_TRIGGER_TYPE.SHOW_GOAL_VIEW, viewIndex, parent, materialId);
    public void dealGameStart(int viewIndex, Node parent, int materialId = -1) => report(GUIDE_TRIGGER_TYPE.GAME_START, viewIndex, parent, materialId);
    public void dealLevelWin(int viewIndex, Node parent, int materialId = -1) => report(GUIDE_TRIGGER_TYPE.LEVEL_WIN, viewIndex, parent, materialId);
    public void deal_SELECT_THREE_BUFF(int viewIndex, Node parent, int materialId = -1) => report(GUIDE_TRIGGER_TYPE.SELECT_THREE_BUFF, viewIndex, parent, materialId);
    public void deal_Any_BUFF(int viewIndex, Node parent, int materialId = -1) => report(GUIDE_TRIGGER_TYPE.CLICK_ANY_BUFF, viewIndex, parent, materialId);
    public void deal_CANCEL_BUFF_OR_SELECT_CHOOSE(int viewIndex, Node parent, int materialId = -1) => report(GUIDE_TRIGGER_TYPE.CANCEL_BUFF_OR_SELECT_CHOOSE, viewIndex, parent, materialId);

    /// <summary>
    /// With no trigger the comparison is false, so reports made between waits are harmless to the
    /// guide. The viewIndex isn't checked here, yet it selects the list in which run.index counts
    /// on, so callers must pass the view that the guide began in.
    /// </summary>
    private void report(GUIDE_TRIGGER_TYPE what, int viewIndex, Node parent, int materialId)
    {
        if (run.trigger?.id == (int)what)
            step(viewIndex, parent, materialId);
    }
}

/*
 * Turns a tap on a booster's button into a USE_ITEM event; what the booster does is left to the
 * listeners. Call init before setIsLocked, which looks up the unlock level by the stored itemId.
 */
using static LanternTiles.Player;

namespace LanternTiles;

/// <summary>The button of a booster on the board.</summary>
public class ItemButton : Behaviour
{
    public Image imgIcon = null!;
    public Node locked = null!;

    private PROP_KEY itemId;
    private LevelInfo levelInfo = new();
    private int streak;
    private bool isLocked;

    // TODO: stock and price. So far every use is free.
    public void init(PROP_KEY key, LevelInfo info, int difficulty, bool free, int streak) =>
        (itemId, levelInfo, this.streak) = (key, info, streak);

    /// <summary>
    /// Locking and setEnable are independent: a locked button can still be pressed, and the click
    /// handler drops the tap.
    /// </summary>
    public void setIsLocked(bool isLock)
    {
        isLocked = isLock;
        if (isLock && Game.getInstance().getItemUnlockLevel(itemId) == 0)
            Node.IsActive = false; // no level opens it
        locked.IsActive = isLock;
        imgIcon.Node.IsActive = !isLock;
    }

    public void setEnable(bool enable)
    {
        Get<Button>()!.IsInteractable = enable;
        imgIcon.IsGrey = !enable;
        imgIcon.Node.Alpha = enable ? 1 : 0.6f;
    }

    protected override void Started() => Get<Button>()!.Clicked += () =>
    {
        // Checked at each tap, as the board may be absent or its items locked by then; such a tap
        // makes no sound either.
        if (isLocked || Game.getInstance().mahjong.scene2D is not { } board || board.IsLockItem())
            return;
        AudioManager.getInstance().PlayEffect("button");
        EventManager.GetInstance().DispachEvent(EventConfig.GAME.USE_ITEM, new EVTUseItem
        {
            levelInfo = levelInfo, chapter = levelInfo.Normal.Chapter, mission = levelInfo.Normal.Mission,
            item = itemId, free = true, streak = streak,
        });
    };
}

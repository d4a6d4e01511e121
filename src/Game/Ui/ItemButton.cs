namespace LanternTiles;

/// <summary>The button of a booster on the board.</summary>
public class ItemButton : Behaviour
{
    public Image imgIcon = null!;

    // TODO: stock, price, lock and use
    public void init(Player.PROP_KEY key, LevelInfo info, int difficulty, bool free, int streak) { }
    public void setIsLocked(bool isLocked) { }

    public void setEnable(bool enable)
    {
        Get<Button>()!.IsInteractable = enable;
        imgIcon.IsGrey = !enable;
    }
}

namespace LanternTiles;

public partial class GameScene2D
{
    /// <summary>None when no jewel waits in this level.</summary>
    private JewelConfigUnit? jewelConfigUnit;

    public bool hasJewel => jewelConfigUnit is not null;
    public int JewelQuality => jewelConfigUnit?.Quality ?? 0;

    /// <summary>The newest level holds a jewel while the scripts allow it, a better one after each failure.</summary>
    private void initJewel()
    {
        var attempt = game.player.getPropInt(Player.PROP_KEY.K_JEWEL_NEW_LEVEL_FAIL_TIMES, 0) + 1;
        jewelConfigUnit = game.couldColletcJewel && isNewestLevel ? game.jewelConfig.GetUnitByChallengeTimes(attempt) : null;
    }
}

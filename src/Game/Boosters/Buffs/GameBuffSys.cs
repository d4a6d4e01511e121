namespace LanternTiles;

/// <summary>The buffs that a player has chosen in the modes that offer them.</summary>
public static class GameBuffSys
{
    public enum Buff { GameStartUseTorch = 8 } // TODO: the others

    /// <summary>The player has such a buff in this level.</summary>
    public static bool isBuffUnitExist(LevelInfo levelInfo, Buff buff) => false; // TODO
}

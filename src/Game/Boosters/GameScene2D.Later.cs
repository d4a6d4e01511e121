namespace LanternTiles;

// What bosses, pets, buffs and dessert time will supply: names and places stand, the answers are neutral.
public partial class GameScene2D
{
    /// <summary>The level has a boss.</summary>
    public bool hasBoss;
    public bool isInBossTime, isBossMode2;
}

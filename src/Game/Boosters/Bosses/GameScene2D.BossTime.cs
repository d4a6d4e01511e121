namespace LanternTiles;

public partial class GameScene2D
{
    // Magic tiles, and the time that they bring. TODO: all of this
    public bool isInBossTime;
    private bool isStartBossTime;

    /// <summary>Boss time is on its way.</summary>
    private bool isWillStartBossTime => isStartBossTime && !isInBossTime;
    private bool isMagicMJ(MahjongUnit2D mj) => false;
    private void addMagicEnergy(int magicEnergy, float delay) { }
    private bool checkEnterBossTime(List<MahjongUnit2D> mjs) => false;
    private void doEnterBoss() { }
}

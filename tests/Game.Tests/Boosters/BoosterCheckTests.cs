using static LanternTiles.GameBuffSys;

namespace LanternTiles.Tests;

public class BoosterCheckTests : GameTest
{
    [Fact]
    public void The_shipped_files_have_no_fault_and_each_fault_is_named()
    {
        StartMap();
        var game = Game.getInstance();
        var check = new BoosterCheck(game);
        Assert.Empty(check.FindFaults());

        game.bossConfig.GetUnit(65)!.damageLevel = 35;
        game.bossConfig.GetUnit(75)!.damageLevel = 38; // with jars
        game.bossConfig.GetUnit(100)!.damageLevel = 59; // with creatures
        game.bossConfig.GetUnit(60)!.damagePairNum = 5;
        game.buffPoolConfig.data[0].buffParam = "";
        game.buffPoolConfig.data[1].buffTrigger = BuffTrigger.FailGames;
        game.dynamicItemConfig.data[0].item[0] = "106";
        game.dtConfig.data[0].dessertPairNum1[0] = 8;
        game.dt2Config.info!.diffi2Complex[2] = 4;
        string[] entries = ["bossConfig, level 60", "bossConfig, level 65", "bossConfig, level 75", "bossConfig, level 100", "buffPool, 1", "buffPool, 2", "buffPool, 2", "DynamicItem, Times 3", "DTConfig, 1", "dt2Config"];
        Assert.Equal(entries, check.FindFaults().Select(fault => fault.Split(':')[0]));
    }
}

/*
 * Checks that BoosterCheck reports nothing for sound configuration and one named entry for each
 * fault planted. The first test uses the shipped files. The second starts clean, spoils maps and
 * tables in place, then asks the same checker again, so the checker has to read the live
 * configuration.
 */
using static LanternTiles.GameBuffSys;

namespace LanternTiles.Tests;

public class BoosterCheckTests : GameTest
{
    [Fact]
    public void The_shipped_files_have_no_fault()
    {
        PlayAsShipped();
        StartMap();
        Assert.Empty(new BoosterCheck(Game.getInstance()).FindFaults());
    }

    [Fact]
    public void Each_fault_is_named()
    {
        StartMap();
        var game = Game.getInstance();
        var check = new BoosterCheck(game);
        Assert.Empty(check.FindFaults());

        int[] unseen = [Boards.IcingHalf, Boards.JarSmall, (int)GameConfig.GHOST.GhostSmall];
        // Maps 1 to 3 each get one of these faces, and boss levels 61 to 63 below name them
        // through damageLevel: level 62 points to map 2, which holds JarSmall.
        for (var map = 1; map <= unseen.Length; map++)
            game.mission.parseMission(map)!.units[0].v = unseen[map - 1];
        game.bossConfig.data =
        [
            new() { level = 60, witchHp = 1, damageTime = 1, damagePairNum = 5, damageMagicEnergy = 1, initMagicNum = 1 },
            .. unseen.Select((_, i) => new BossConfigUnit { level = 61 + i, mode = 1, witchHp = 1, damageTime = 1, damagePairNum = 1, damageLevel = i + 1 }),
        ];
        game.buffPoolConfig.data[0].buffParam = "";
        game.buffPoolConfig.data[1].buffTrigger = BuffTrigger.FailGames;
        game.dynamicItemConfig.data = [new() { Times = 3, item = ["106"], weight = [1] }];
        game.dtConfig.data[0].dessertPairNum1[0] = 8;
        game.dt2Config.info!.diffi2Complex[2] = 4;
        // Order and repetition count: the one changed trigger of buff 2 yields two entries.
        string[] entries = ["bossConfig, level 60", "bossConfig, level 61", "bossConfig, level 62", "bossConfig, level 63", "buffPool, 1", "buffPool, 2", "buffPool, 2", "DynamicItem, Times 3", "DTConfig, 1", "dt2Config"];
        Assert.Equal(entries, check.FindFaults().Select(fault => fault.Split(':')[0]));
    }
}

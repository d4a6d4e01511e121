/*
 * Times single steps of a running game that is played without a window. The global setup starts
 * one host, which all measurements share. Before each measured call of a tap or a quiet frame, an
 * iteration setup brings the board to the point just before it, so that dealing and waiting stay
 * out of the time. The tile to tap is handed over in a field. Opening the boss's level has no such
 * setup and starts from whatever board is there.
 */
using BenchmarkDotNet.Attributes;
using BenchmarkDotNet.Engines;
using LanternTiles.Engine;

namespace LanternTiles.Benchmarks;

/// <summary>
/// What boosters and bosses add to a full board of 144 tiles: the tap that takes the golden tile (under 8 ms), aiming a pet's
/// skill (under 4 ms), opening a boss's level (under 0.1 s), a quiet frame of his time (no memory).
/// </summary>
[SimpleJob(RunStrategy.Monitoring, warmupCount: 5, iterationCount: 50, invocationCount: 1)]
[MedianColumn, MaxColumn, MemoryDiagnoser]
public class BoosterBenchmarks
{
    private const int BossLevel = 65;

    /// <summary>
    /// Two layers of 9 by 8 make the 144 tiles; neighbours lie two units apart, so x runs from 0 to
    /// 16 and z from 0 to 14.
    /// </summary>
    private readonly EditorData level = new()
    {
        modes = [0], star = [100, 200, 300], maxScoreRate = 1.2f, pairsCount = 34, samePairMaxCount = 3,
        units = [.. from layer in Enumerable.Range(0, 2) from x in Enumerable.Range(0, 9) from z in Enumerable.Range(0, 8)
            select new EditorMJUnit(new Int3(2 * x, layer, 2 * z), 0)],
    };
    private HeadlessHost host = null!;
    private MahjongUnit2D partner = null!;

    /// <summary>
    /// Read anew at each use, because opening a level puts another scene in place of this one.
    /// </summary>
    private static GameScene2D Board => Game.getInstance().mahjong.scene2D!;

    [GlobalSetup]
    public void Start()
    {
        Servers.PrepareGames();
        host = new HeadlessHost();
        QuickStart.Run(1, skipTutorial: true);
        host.WaitForScene("Game");
        host.Run(2);
        Game.getInstance().hasDoFirstEnergyFullGuide = true;
        ScriptHost.Run("require('ui.pet.Pets').choose(1)", "benchmark");
    }

    private void Play(Action open)
    {
        // The old board may still count as started and would end the wait at once, so only a
        // different one is accepted.
        var before = Board;
        open();
        host.WaitFor(() => Game.getInstance().mahjong.scene2D is { isGameStarted: true } board && board != before);
        host.Run(3);
    }

    /// <summary>The golden tile is free, and its partner chosen.</summary>
    [IterationSetup(Target = nameof(TakeGolden))]
    public void ChooseGolden()
    {
        Play(() => QuickStart.Open(level));
        var pair = Board.getFreePairMJ();
        Board.layoutInfo.MarkGolden(pair[1].Pos);
        Board.changeSingleMj2Dt(() => { });
        host.Run(1);
        // The first tap only chooses; the golden partner is left for the measured tap.
        Board.touchMJUnit(pair[0]);
        host.Run(1);
        partner = pair[1];
    }

    [Benchmark]
    public void TakeGolden()
    {
        Board.touchMJUnit(partner);
        host.Step();
    }

    [IterationSetup(Target = nameof(Aim))]
    public void FillPet()
    {
        Play(() => QuickStart.Open(level));
        Board.handleSkill((int)PetSkills.SkillID.HorizontalDispose);
        host.Run(0.5f);
        partner = Board.mjList[^1];
    }

    [Benchmark]
    public void Aim()
    {
        Board.touchMJUnit(partner);
        host.Step();
    }

    [Benchmark]
    public void OpenBoss()
    {
        var before = Board;
        QuickStart.OpenLevel(BossLevel);
        // Waits for the first tiles only, not for the start of play as the setups do.
        host.WaitFor(() => Game.getInstance().mahjong.scene2D is { mjList.Count: > 0 } board && board != before);
    }

    [IterationSetup(Target = nameof(BossTime))]
    public void EnterBossTime()
    {
        // Boss time goes on over many measured frames, so it is entered again only when it has
        // ended.
        if (Board.isInBossTime && !Board.isGameOver)
            return;
        var boss = Game.getInstance().bossConfig.GetUnit(BossLevel)!;
        (boss.witchHp, boss.damageTime, boss.witchSkill) = (100_000, 1000, 0);
        Play(() => QuickStart.OpenLevel(BossLevel));
        while (!Board.isInBossTime)
        {
            host.WaitFor(() => !Board.isTouchLock());
            // The free tiles are taken two by two, and true ranks above false: a pair whose first
            // tile is magic or a boss wins, otherwise the first pair is played.
            var pair = Board.getFreePairMJ().Chunk(2).MaxBy(pair => GameConfig.isMagic(pair[0].id) || GameConfig.isBoss(pair[0].id))!;
            Board.touchMJUnit(pair[0]);
            Board.touchMJUnit(pair[1]);
            host.Run(1);
        }
        host.Run(5);
    }

    [Benchmark]
    public void BossTime() => host.Step();

    [GlobalCleanup]
    public void End() => host.Dispose();
}

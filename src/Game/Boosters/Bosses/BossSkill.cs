/*
 * Chooses the boss's trick from the settings and plays it when his turns are counted down.
 * BossBattle calls DoTurn for each boss turn; Boss keeps the count, the selector picks the tiles,
 * and Cast changes them at once while the pictures follow in a timed sequence.
 */
namespace LanternTiles;

/// <summary>The trick that a boss plays on the tiles: he gathers strength for some turns, and rests after it.</summary>
public sealed class BossSkill
{
    private const int Ink = 2;
    private static readonly float[] bossAttackAngles = [-8, -10, -12];

    private readonly BossBattle battle;
    /// <summary>
    /// Null when witchSkill is 0 or less; DoTurn then does nothing.
    /// </summary>
    private readonly GameMechanics.IMJUnitOperator? skillOperator;
    private readonly GameMechanicsMJSelector skillSelect;
    private readonly Missiles spells;

    /// <summary>
    /// Runs inside the constructor of BossBattle, after Board, Config and Stage are set but before
    /// Time is, so Time can't be used here.
    /// </summary>
    public BossSkill(BossBattle battle)
    {
        this.battle = battle;
        var (board, config, stage) = (battle.Board, battle.Config, battle.Stage);
        skillSelect = new(board, config.skillSelectParam);
        spells = new(config.witchSkill == Ink ? stage.pbInkFlight : stage.pbFlop, stage.front);
        if (config.witchSkill == Ink)
        {
            var ink = new GameMechanicInkMJ(board.pbInk, board.mjScaleRoot, config.witchSkillParam);
            board.attachManagers.Add(ink);
            (skillOperator, skillSelect.filterMJUnit) = (ink, ink.Filter);
        }
        else if (config.witchSkill > 0)
        {
            (skillOperator, skillSelect.filterMJUnit) = (GameMechanicFlopMJ.Instance, GameMechanicFlopMJ.Instance.Filter);
        }
    }

    public void DoTurn()
    {
        var (boss, ui) = (battle.Boss, battle.Stage.bossUI);
        if (skillOperator is null)
            return;
        // Stands before the test for boss time, so the blow is dealt with even then. This turn is
        // used up, and the next one starts at stage 1 without a rest.
        if (boss.isBreakSkill)
        {
            boss.recoverSkill();
            boss.resetSkillCD();
            return;
        }
        if (battle.Time.IsRunning)
            return;
        // With witchSkillCD 2 and skillRound 1, 2 the casts come 2 + 1 + 2 = 5 turns apart, if
        // nothing interrupts.
        boss.countdown();
        ui.SetSkillEffectEnable(true);
        if (boss.IsSkillPrepared)
        {
            if (skillSelect.SelectMJ() is { Count: > 0 } targets)
                Cast(skillOperator, targets); // without a target he waits for one
            // The stage index is now past the last stage, so it must not reach the view below.
            return;
        }
        ui.SetSkillEffect(boss.skillRoundIndex);
        if (boss.skillRoundIndex > 0)
            ui.playAnimCharge(boss.skillRoundIndex);
    }

    private void Cast(GameMechanics.IMJUnitOperator trick, List<MahjongUnit2D> targets)
    {
        var (boss, stage, tiles) = (battle.Boss, battle.Stage, battle.Board.mjList);
        boss.useSkill();
        stage.bossUI.playAnimCast();
        trick.OperateMJ(targets);
        stage.Play(new Sequence()
            .AppendInterval(0.67f)
            .AppendCallback(() =>
            {
                stage.bossUI.SetSkillEffect(boss.skillRoundIndex);
                // Intersect runs when the callback does, so it sees the tiles of that moment; the
                // effect 0.8 seconds later has to filter again.
                foreach (var target in targets.Intersect(tiles)) // the player may have taken some
                {
                    spells.Fly(stage.bossUI.goSkillEffectRoot.WorldPosition, target.Node.WorldPosition,
                        bossAttackAngles[Util.Random(0, bossAttackAngles.Length)], 0.6f, null);
                }
            })
            .AppendInterval(0.8f)
            .AppendCallback(() => trick.PlayEffect([.. targets.Intersect(tiles)])));
    }
}

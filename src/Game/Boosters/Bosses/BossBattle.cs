using System.Numerics;

namespace LanternTiles;

/// <summary>
/// The battle with the boss of a level. Magic tiles strike him; a witch makes them. Between the moves he plays his tricks,
/// and boss time is the player's chance to strike often. The level is won when he has no strength left.
/// </summary>
public sealed class BossBattle
{
    private const int MaxHitEffects = 10;

    private readonly Missiles attacks;
    private readonly ObjectPool<Particles> hits;
    private readonly BossSkill skill;

    public BossBattle(GameScene2D board, BossConfigUnit config, BossStage stage)
    {
        (Board, Config, Stage) = (board, config, stage);
        Boss = new(config);
        Tiles = new(board, config);
        Witch = new(this);
        skill = new(this);
        Time = new(this);
        attacks = new(stage.pbAttackBoss, stage.front);
        hits = new(() => new Node("hit", stage.goBossUIRoot) { IsActive = false }.Add(new Particles { Data = stage.pbAttackBossEffect }));

        stage.bossUI.refreshHP(Boss.hp, Boss.totalHP);
        stage.bossTimer.setMagicPower(Tiles.currentBossTileIDs);
        stage.bossTimer.updateMagicEnergy(0, config.damageMagicEnergy);
        stage.bossTimer.SetMeaning(HasOwnBoard ? "boss_bar_tiles" : "boss_bar_energy");
        Util.Log("boss tile: " + string.Join(", ", Tiles.currentBossTileIDs));
    }

    public GameScene2D Board { get; }
    public BossConfigUnit Config { get; }
    public BossStage Stage { get; }
    public GameScene2D.Boss Boss { get; }
    public MagicTiles Tiles { get; }
    public Witch Witch { get; }
    public BossTime Time { get; }

    /// <summary>In the first mode boss time has a board of its own; in the second the tiles of the level change.</summary>
    public bool HasOwnBoard => Config.mode == 1;

    /// <summary>Magic tiles are taken: the higher the combo, the harder it hits. Gives the damage, to be shown later.</summary>
    public int attackBoss(int combo)
    {
        var damage = Game.getInstance().bossComboConfig.GetUnit(combo)?.damage ?? 0;
        Boss.Hurt(damage);
        return damage;
    }

    /// <summary>The light of a pair flies at him.</summary>
    public void playAttackBoss(Vector2 pos, int damage)
    {
        if (damage > 0)
            attacks.Fly(pos, Stage.BossPlace, BossStage.RandomAngle(), 0.3f, () => playBossAttackedHPAnim(damage));
    }

    public void playBossAttackedHPAnim(int damage)
    {
        if (damage <= 0)
            return;
        playAttackBossEffect();
        var ui = Stage.bossUI;
        if (ui.CurrentDisplayHP <= 0)
            return;
        if (Time.IsRunning)
            ui.playAnimAttacked();
        ui.playHPTextAnim(damage);
        ui.playHPChangeAnim(Boss.hp, Boss.totalHP, 0.5f);
        if (!Boss.isDead)
            return;
        ui.SetSkillEffect(0);
        ui.playAnimDizzy();
    }

    public void playAttackBossEffect()
    {
        if (hits.UsingCount >= MaxHitEffects)
            return;
        var hit = hits.Get()!;
        hit.Node.IsActive = true;
        hit.After(hit.Length, () =>
        {
            hit.Node.IsActive = false;
            hits.Put(hit);
        });
    }

    public void DoBossTurn() => skill.DoTurn();

    /// <summary>What he has gathered for a trick is lost.</summary>
    public void brealBossSkill()
    {
        Boss.breakSkill();
        Stage.bossUI.SetSkillEffectEnable(false);
        Stage.bossUI.playAnimIdle();
    }

    /// <summary>He leaves with the bars.</summary>
    public void Leave(float seconds) => Stage.Play(Stage.goBossUIRoot.MoveYTo(Stage.goBossUIRoot.Position.Y + 600, seconds));

    public void playBossWin()
    {
        Stage.bossUI.playAnimWin();
        Stage.bossUI.SetSkillEffect(0);
    }
}

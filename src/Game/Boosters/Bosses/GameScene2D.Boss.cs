using System.Numerics;

namespace LanternTiles;

// What the board asks of the battle with a boss. Most levels have none.
public partial class GameScene2D
{
    /// <summary>How far the boss pushes the board down, beside the height that he takes from it.</summary>
    private const float bossCenterOffY = 15, bossCenterOffHeight = 200;

    public Template bossStagePb = null!;

    /// <summary>The level has a boss.</summary>
    public bool hasBoss;
    public Puppet goWitchAnim = null!;

    private BossBattle? battle;

    public bool isBossMode2 => battle is { HasOwnBoard: false };
    public bool isInBossTime => battle is { Time.IsRunning: true };

    /// <summary>Boss time is on its way, or runs.</summary>
    private bool isStartBossTime
    {
        get => battle is { Time.IsRequested: true };
        set => battle?.Time.IsRequested = value;
    }

    public bool isWillStartBossTime => isStartBossTime && !isInBossTime;

    /// <summary>Sets the boss up. True when he deals his board first; that of the level follows by itself.</summary>
    private bool tryStartBoss()
    {
        if (missionInfo.BossConfig is not { } config)
            return false;
        centerSizeDelta.Y -= bossCenterOffHeight;
        centerVec2.Y -= (bossCenterOffHeight + bossCenterOffY) / 2;
        score.Node.Alpha = 0; // the boss stands in the place of the score
        comboObject.SetStyle(Combo.STYLE_INDEX_BOSS);
        var stage = bossStagePb.Make<BossStage>(Node);
        stage.Node.ToBack();
        stage.front.SetParent(Node.Parent);
        stage.front.Index = bottom.Index + 1;
        battle = new BossBattle(this, config, stage);
        if (battle.HasOwnBoard)
            startBossMissionGenerate(battle);
        return battle.HasOwnBoard;
    }

    private void tryAddStartWitchBossAnim(Sequence s)
    {
        if (battle is null)
            return;
        s.AppendCallback(startBottomAnim);
        battle.Witch.tryAddWitchBossAnim(s);
    }

    private void setBossEffectEnable(bool enable) => battle?.Stage.goBossTimeFeect.IsActive = enable;
    public void checkDoVibrate() { } // nothing vibrates on a desktop

    // --- He is attacked, and strikes back

    private bool isMagicMJ(MahjongUnit2D mj) => GameConfig.isMagic(mj.id);
    private bool isBossDead() => battle is { Boss.isDead: true };
    private int attackBoss(int combo) => battle?.attackBoss(combo) ?? 0;
    public void playAttackBoss(Vector2 pos, int damage) => battle?.playAttackBoss(pos, damage);
    private void playBossAttackedHPAnim(int damage) => battle?.playBossAttackedHPAnim(damage);
    private void brealBossSkill() => battle?.brealBossSkill();
    private void DoBossTurn() => battle?.DoBossTurn();
    private void playBossWin() => battle?.playBossWin();

    /// <summary>The witch and the player finish him; then the level is won.</summary>
    private void playWinBoss()
    {
        if (battle is null)
            win(); // the goal names a boss, but there is none
        else
            battle.Witch.playWinBoss();
    }

    // --- Boss time

    private void addMagicEnergy(int magicEnergy, float delay) => battle?.Time.addMagicEnergy(magicEnergy, delay);
    private bool checkEnterBossTime(List<MahjongUnit2D> mjs) => battle?.Time.checkEnterBossTime(mjs) == true;
    private void doEnterBoss() => battle?.Time.doEnterBoss();

    // --- What a player learns about bosses once

    /// <summary>Boss time has turned the tiles of the level into magic ones.</summary>
    public void startMagicGuide()
    {
        if (!isGameOver && !game.player.bossGuide.MagicShow && teach(Guide.SpecialTrigger.MagicShow))
            noteGuide(guide => guide.MagicShow = true);
    }

    /// <summary>Explains magic tiles when their first pair has gone. If the level is lost with it, a later pair does.</summary>
    public void startMagicTileGuide(MahjongUnit2D mj)
    {
        if (!isGameOver && hasBoss && isMagicMJ(mj) && !isDoNewBossGuide() && !game.player.bossGuide.BossDisposeMagic
            && teach(Guide.SpecialTrigger.BossDisposeMagic))
            noteGuide(guide => guide.BossDisposeMagic = true);
    }

    private static void noteGuide(Action<BossGuide> note)
    {
        note(game.player.bossGuide);
        game.player.saveBossGuideInfo();
    }
}

using System.Numerics;

namespace LanternTiles;

public partial class GameScene2D
{
    /// <summary>The level has a boss.</summary>
    public bool hasBoss;
    public bool isBossMode2;
    public Puppet goWitchAnim = null!;

    /// <summary>Sets the boss up and deals his board; the normal one follows by itself. False without a boss.</summary>
    private bool tryStartBoss() => false; // TODO
    private void tryAddStartWitchBossAnim(Sequence s) { } // TODO
    private void setBossEffectEnable(bool isShown) { } // TODO
    private void checkDoVibrate() { } // nothing vibrates on a desktop

    // He is attacked, and strikes back. TODO: all of this
    private bool isBossDead() => false;
    private void playAttackBoss(Vector2 pos, int damage) { }

    /// <summary>Gives the damage.</summary>
    private int attackBoss(int combo) => 0;
    private void playBossAttackedHPAnim(int damage) { }
    private void brealBossSkill() { }
    private void DoBossTurn(Sequence? s) { }

    /// <summary>The witch goes; then the level is won.</summary>
    private void playWinBoss() => win(); // TODO
    private void playBossWin() { } // TODO
}

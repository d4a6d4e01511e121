/*
 * Drives the witch's two appearances: during play, where her spells turn tiles into special ones,
 * and after the boss is beaten, where she leads up to the win. For the first, tryAddWitchBossAnim
 * adds her steps to the caller's sequence, and playBossTileAnim runs as each spell lands. For the
 * second, playWinBoss gathers the remaining tiles and arms a trigger; its handlers throw volleys
 * until playWinBoss_MultiBullets stops them, throws the last one and ends in Board.win(). The only
 * state that changes between these steps is autoFire, set by the first handler and killed by the
 * last.
 */
namespace LanternTiles;

/// <summary>The witch helps the player: she makes magic tiles, and at the end she throws their strength at the boss.</summary>
public sealed class Witch(BossBattle battle)
{
    private const string WITCH_ANIM_NAME_IN = "in", WITCH_ANIM_NAME_CAST = "shifa2a", WITCH_ANIM_NAME_CAST_WAIT = "shifa2b_30",
        WITCH_ANIM_NAME_WIN = "qinzhu", WITCH_ANIM_NAME_OUT = "out";

    /// <summary>Seconds from the first throw of a volley until its last one strikes.</summary>
    private const float VolleyTime = 1.2f;

    /// <summary>
    /// Both pools are built with the object, so battle.Stage must be set before a Witch is created.
    /// Board and Stage below are read anew at each use.
    /// </summary>
    private readonly Missiles spells = new(battle.Stage.pbEnergy, battle.Stage.front);
    private readonly Missiles flyEnergy = new(battle.Stage.pbFlyEnergy, battle.Stage.front);
    private Tween? autoFire;

    private GameScene2D Board => battle.Board;
    private BossStage Stage => battle.Stage;

    /// <summary>Appends how she comes, makes the special tiles and goes.</summary>
    public void tryAddWitchBossAnim(Sequence seq)
    {
        Util.Log("addWitchBoss: get animations");
        Step(WITCH_ANIM_NAME_IN, () => Stage.ShowWitch(WITCH_ANIM_NAME_IN));
        Step(WITCH_ANIM_NAME_CAST, () => Stage.gBossWitch.Play(WITCH_ANIM_NAME_CAST, loops: false));
        Step(WITCH_ANIM_NAME_CAST_WAIT, () =>
        {
            Stage.gBossWitch.Play(WITCH_ANIM_NAME_CAST_WAIT, loops: true);
            makeTiles();
        });
        Step(WITCH_ANIM_NAME_OUT, () => Stage.gBossWitch.Play(WITCH_ANIM_NAME_OUT, loops: false));
        seq.AppendCallback(() => Stage.gBossWitch.Node.IsActive = false);

        // The clip length is read while the sequence is being built, not when it plays, so
        // gBossWitch must exist by then. The interval keeps the next step back until this clip has
        // run once, even the looping one.
        void Step(string anim, Action begin) => seq.AppendCallback(begin).AppendInterval(Stage.gBossWitch.LengthOf(anim));
    }

    private void makeTiles()
    {
        var turned = battle.HasOwnBoard ? battle.Tiles.tryGenerateBossMJ(ignoreMJSprite: true) : battle.Tiles.tryGenerateMagicMJ();
        // The new face is held back until the spell lands, 0.5 seconds after the throw.
        foreach (var mj in turned)
            spells.Fly(Stage.WandTip, mj.Node.WorldPosition, BossStage.RandomAngle(), 0.5f, () => playBossTileAnim(mj));
    }

    /// <summary>The new face of a tile is revealed.</summary>
    public void playBossTileAnim(MahjongUnit2D mj)
    {
        // The tile may have gone while the spell was in flight.
        if (!mj.Exists())
            return;
        mj.playFlashAnim();
        mj.Play(Board.DOItemReplaceAnim(mj, isPlayAudio: true));
    }

    // --- The boss is beaten

    /// <summary>She gathers what is left on the board; then the player throws it at him.</summary>
    public void playWinBoss()
    {
        Stage.ShowWitch(WITCH_ANIM_NAME_IN, then: WITCH_ANIM_NAME_CAST_WAIT);
        var seq = new Sequence().AppendInterval(Stage.gBossWitch.LengthOf(WITCH_ANIM_NAME_IN) + 0.1f);
        // On an empty board the 1.7 seconds of gathering are left out too.
        if (Board.mjList.Count > 0)
            seq.AppendCallback(gatherTiles).AppendInterval(1.7f);
        Stage.Play(seq
            .AppendInterval(0.5f).AppendCallback(() => Stage.goWitchEnergyRoot.IsActive = true)
            .AppendInterval(0.5f).AppendCallback(armTrigger));
    }

    private void gatherTiles()
    {
        var isFirst = true;
        foreach (var mj in Board.mjList)
        {
            // The place is kept now because the spell leaves 0.7 seconds later or more, when the
            // tile is already shrinking.
            var place = mj.Node.WorldPosition;
            mj.stopAnim();
            mj.Play(mj.Node.ScaleTo(0, 1)).OnCompleted(() => mj.Node.IsActive = false);
            var late = isFirst ? 0 : 0.5f * Util.DefaultRandom.NextSingle();
            // What late uses up is taken from longer, so the two stay below 0.5 together and a
            // spell lands before 0.7 + 0.5 + 0.5 = 1.7 seconds, the pause in playWinBoss. The
            // first tile has no random part and lands at 1.2.
            var longer = isFirst ? 0 : (0.5f - late) * Util.DefaultRandom.NextSingle();
            Stage.After(0.7f + late, () => spells.Fly(place, Stage.WandTip, BossStage.RandomAngle(), 0.5f + longer, null));
            isFirst = false;
        }
    }

    private void armTrigger()
    {
        var trigger = Stage.attackBossTrigger;
        trigger.MaxTriggerTimes = battle.Config.winClickTimes;
        trigger.MaxTriggerTime = battle.Config.winClickTime;
        trigger.FirstActionTrigger = () =>
        {
            fireWinBossBullets(5, 9);
            // Small volleys follow every 0.3 seconds on top of the tapped ones, until autoFire is
            // killed.
            autoFire = Stage.Play(new Sequence().AppendInterval(0.3f).AppendCallback(() => fireWinBossBullets(1, 3)).Repeat(Tween.Forever));
        };
        trigger.PreActionTrigger = () => fireWinBossBullets(5, 9);
        trigger.ActionTrigger = playWinBoss_MultiBullets;
        // The node is switched on last, when limits and handlers are in place.
        trigger.Node.IsActive = true;
    }

    /// <summary>Throws one after the other, faster the more they are.</summary>
    private void fireWinBossBullets(int minEnergyNum, int maxEnergyNum)
    {
        var bullets = Util.Random(minEnergyNum, maxEnergyNum);
        for (var i = 0; i < bullets; i++)
            Stage.After(0.1f * i, Throw);

        // A larger volley flies faster so that its last throw still lands at VolleyTime: 5 bullets
        // leave from 0 to 0.4 seconds and fly 0.8 each, so the last strikes at 1.2. At 13 bullets
        // the flight time would reach zero.
        void Throw() => flyEnergy.Fly(Stage.WandTip, Stage.BossPlace, Util.Random(-20, 21), VolleyTime - 0.1f * (bullets - 1), () =>
        {
            Stage.bossUI.playAnimAttacked();
            battle.playAttackBossEffect();
        });
    }

    private void playWinBoss_MultiBullets()
    {
        // No new volley starts after this. Throws already scheduled still fly, but land no later
        // than the last volley, as each volley takes the same VolleyTime.
        autoFire?.Kill();
        Stage.attackBossTrigger.Node.IsActive = false;
        fireWinBossBullets(5, 9);
        // The boss falls only once the last bullet has struck; the level is won 2.7 seconds later,
        // after her closing clips have had time to show.
        Stage.Play(new Sequence()
            .AppendInterval(VolleyTime)
            .AppendCallback(() =>
            {
                Stage.bossUI.playAnimDead();
                Stage.ShowWitch(WITCH_ANIM_NAME_WIN);
                Stage.gBossWitch.Queue(WITCH_ANIM_NAME_OUT, loops: false);
                Stage.goWitchEnergyRoot.IsActive = false;
                Stage.goWitchEnergyRootDisappear.IsActive = true;
                Stage.goWinBossEffect.IsActive = true;
            })
            .AppendInterval(2.7f)
            .AppendCallback(() =>
            {
                Stage.bossUI.playAnimDisapear();
                Board.win();
            }));
    }
}

/*
 * Carries a level from the request for boss time through its end and back to normal play.
 * checkEnterBossTime sets the request and doEnterBoss leads to fillTimer; from there the timer's
 * callbacks drive the course, through enterBossTime to tryLeaveBossTime, which polls until
 * leaveBossTime may run. Where the boss has his own board, both ends swap boards; otherwise the
 * faces on the one board are changed and later recovered. IsRequested spans the whole course,
 * IsRunning only the part from enterBossTime on.
 */
namespace LanternTiles;

/// <summary>For some seconds all tiles are magic. Taking the boss's own pair opens it, or enough magic tiles do.</summary>
public sealed class BossTime(BossBattle battle)
{
    /// <summary>
    /// Reasons for holding touch and clocks; what is held under one must be released under the same
    /// one.
    /// </summary>
    private const string Starting = "boss starting", Ending = "boss ending";

    private readonly FaceChange faces = new(battle.Board);

    /// <summary>Magic tiles taken since the last boss time.</summary>
    private int currentMagicEnergy;

    /// <summary>It is on its way, or runs.</summary>
    public bool IsRequested { get; set; }
    public bool IsRunning { get; private set; }

    private GameScene2D Board => battle.Board;
    private BossStage Stage => battle.Stage;
    private BossTimer Timer => battle.Stage.bossTimer;
    private int EnoughEnergy => battle.Config.damageMagicEnergy;

    /// <summary>Magic tiles were taken. Others take their places.</summary>
    public void addMagicEnergy(int magicEnergy, float animDelay)
    {
        if (magicEnergy == 0 || IsRunning || battle.Boss.isDead)
            return;
        currentMagicEnergy += magicEnergy;
        Timer.updateMagicEnergy(currentMagicEnergy, EnoughEnergy);
        var turned = battle.Tiles.tryRegenerateMagicMJ();
        if (turned.Count > 0)
            Board.After(animDelay, () => turned.ForEach(battle.Witch.playBossTileAnim));
    }

    /// <summary>Whether these tiles open it.</summary>
    public bool checkEnterBossTime(List<MahjongUnit2D> mjs)
    {
        if (IsRequested || Board.isGameWin)
            return false;
        // && binds tighter than ||, so a boss tile is enough in either mode, while energy counts
        // only when the boss has no board of his own. With 20 needed, 19 gathered leaves the
        // request false and 20 sets it.
        IsRequested = mjs.Exists(mj => GameConfig.isBoss(mj.id)) || !battle.HasOwnBoard && currentMagicEnergy >= EnoughEnergy;
        return IsRequested;
    }

    /// <summary>During a hammer's blows it waits for their end.</summary>
    public void doEnterBoss()
    {
        if (Board.hammer.isInHammer)
            Board.hammer.addHammerCB(fillTimer);
        else
            fillTimer();
    }

    private void fillTimer()
    {
        // The request can be withdrawn through its setter while a hammer or the half-second retry
        // delays this call.
        if (!IsRequested)
            return;
        if (Board.endDessertTime()) // dessert time must end first, or the tiles that it has changed would never come back
        {
            Board.lockTouch(Starting);
            Board.After(0.5f, fillTimer);
            return;
        }
        Timer.init(Math.Max(battle.Config.damageTime, 1));
        Timer.OnStarting = () => Board.lockTouch(Starting);
        Timer.OnStarted = enterBossTime;
        Timer.OnEnding = () =>
        {
            Board.lockTouch(Ending);
            Board.StopClocks(Ending);
        };
        Timer.OnEnded = tryLeaveBossTime;
        // Comes last, so that the duration and callbacks are in place when the progress changes.
        Timer.setProgress(1, 0);
    }

    private void enterBossTime()
    {
        Util.Log("boss time start");
        Board.playSpecialTimeMusic(loudFor: 3);
        IsRunning = true;
        if (battle.HasOwnBoard)
        {
            // Locks touch under its own reason before Starting is released, so the board stays
            // locked until the curtain has opened.
            Board.switchIntoBossLayout();
            Board.unlockTouch(Starting);
            return;
        }
        Stage.goBossTimeFeect.IsActive = true;
        Board.StopClocks(Starting);
        currentMagicEnergy = 0;
        Timer.SetMagicEnergyNumEnable(false);
        Timer.updateMagicEnergyNum(0, EnoughEnergy);
        Board.After(1, Board.playDessertFlashAnim);
        Board.After(5 / 3f, () =>
        {
            faces.Prepare([.. battle.Tiles.currentBossTileIDs.Select(GameConfig.GetMappedMagic)], isReplaced);
            faces.Apply();
            Board.RunClocks(Starting);
            Board.unlockTouch(Starting);
            Board.checkGameOver(false)?.Invoke();
            Board.startMagicGuide();
        });

        static bool isReplaced(int id) => !GameConfig.isSingleMj(id) && !GameConfig.isRune(id);
    }

    /// <summary>Waits for the end of a hammer; on a lost board, for its revival.</summary>
    private void tryLeaveBossTime()
    {
        if (!IsRunning || Board.isGameWin)
            return;
        // IsRunning stays true between tries, and what OnEnding locked and stopped stays held.
        if (Board.hammer.isInHammer || Board.isInShuffle || Board.isGameOver)
            Board.After(0.5f, tryLeaveBossTime);
        else
            leaveBossTime();
    }

    private void leaveBossTime()
    {
        Board.setNormalBgm();
        Util.Log("boss time end");
        // From here checkEnterBossTime can accept a new request and addMagicEnergy counts again.
        IsRunning = IsRequested = false;
        Board.unSelectMahjong(false);
        if (battle.HasOwnBoard)
        {
            Stage.goBossTimeFeect.IsActive = false;
            Board.switchIntoPreBossLayout();
            Board.RunClocks(Ending);
            Board.unlockTouch(Ending);
            return;
        }
        Board.After(0.8f, Board.playDessertFlashAnim);
        // Clocks and touch are released only after the faces are back and the witch's sequence has
        // played; checkGameOver then judges the recovered board.
        faces.Recover(22 / 15f, GameConfig.isMagic, () =>
        {
            Stage.goBossTimeFeect.IsActive = false;
            Timer.SetMagicEnergyNumEnable(true);
            var witch = new Sequence();
            battle.Witch.tryAddWitchBossAnim(witch);
            Stage.Play(witch.AppendCallback(() =>
            {
                Board.RunClocks(Ending);
                Board.unlockTouch(Ending);
                Board.checkGameOver(false)?.Invoke();
            }));
        });
    }
}

using static LanternTiles.EventConfig;
using static LanternTiles.Player;

namespace LanternTiles;

// The level is lost, or can go on at a price: without a match, without a tile to take, or without time.
public partial class GameScene2D
{
    /// <summary>The notice of the loss is seen this long before anything follows.</summary>
    private const float LossNoticeTime = 2.6f;

    /// <summary>The last pair has gone and what it threw at the boss has hit.</summary>
    private const float LastThrowTime = 1.5f;

    public Template noMatchPb = null!, reviveViewPb = null!, failViewPb = null!;
    public Template pbElementTips = null!, pbElementBottleTips = null!;

    /// <summary>Revives in this level.</summary>
    public int retryReviveTimes;

    /// <summary>The tutorial holds back the loss without a free tile.</summary>
    public bool isNoWayPause;
    private bool hasPlayElementNoWay, hasPlayBossFail;

    /// <summary>The shuffle that is offered, worked out beforehand.</summary>
    public MahjongLayout.ShuffleResult? preShuffleResult;

    /// <summary>Tiles are free, but no two of them match.</summary>
    public void revive()
    {
        if (state.IsLeft)
            return;
        if (!isReviveGame)
        {
            Util.Log("不是通过复活");
            game.timelimitBundleFailTimes++;
        }
        Util.Log("revive");
        setGameOver(false);
        EventManager.GetInstance().DispachEvent(GAME.NO_MORE_MATCH, new EVTNoMoreMatch(levelInfo));
        showLoss(Toast.ToastType.NoMatch);

        var noticedAt = Time.Now;
        var board = layout.Copy();
        Worker.Run(() => board.GetShuffleResult(new()), result =>
        {
            preShuffleResult = result;
            After(Math.Max(LossNoticeTime - (float)(Time.Now - noticedAt), 0), offerToGoOn);
        }, this);
    }

    /// <summary>A sign drops in and tells why it doesn't go on.</summary>
    private void showLoss(Toast.ToastType reason)
    {
        game.audioManager.PlayEffect("toast");
        var notice = noMatchPb.Make<Toast>(Util.getCurrentCanvas());
        notice.setText(reason);
        notice.Node.Destroy(LossNoticeTime);
    }

    /// <summary>A pet that is full of strength offers its skill first, where that helps.</summary>
    private void offerToGoOn()
    {
        if (state.IsLeft)
            return;
        if (!isPetStrong || petSkills.FindRescue(getSkillId()) is not { } rescue)
        {
            showReviveView();
            return;
        }
        showPetSkillUseView(() =>
        {
            reviveGame();
            startPetSkill(rescue, () =>
            {
                setGameOver(false);
                showReviveView();
            });
        }, showReviveView);
    }

    /// <summary>A lost game goes on.</summary>
    public void reviveGame()
    {
        state.Resume();
        isReviveGame = true;
    }

    public void showReviveView() => showReviveView(
        preShuffleResult is { IsSuccess: true } or { Step: >= SHUFFLE_STEP } ? PROP_KEY.K_ITEM_SHUFFLE : PROP_KEY.K_ITEM_HAMMER);

    public void showTimeupView() => showReviveView(PROP_KEY.K_ITEM_TIMER);

    private void showReviveView(PROP_KEY item) =>
        reviveViewPb.Make<ReviveView>(Util.getCurrentCanvas()).init(missionInfo, item, isInDessertTime, takenUnits.clearedTilesNum);

    /// <summary>No tile can be taken.</summary>
    public void noway()
    {
        if (state.IsLeft)
            return;
        if (hasBoss && !hasPlayBossFail)
        {
            hasPlayBossFail = true;
            After(LastThrowTime, () =>
            {
                if (state.IsLeft)
                    return;
                game.guide.deal(Guide.SpecialTrigger.HitWitchFail, GuideView, guideRoot);
                noway();
            });
            return;
        }
        if (isNoWayPause)
            return;
        if (isElementMission && !hasPlayElementNoWay)
        {
            tipsElements();
            game.guide.deal(Guide.SpecialTrigger.ElementNoWay, GuideView, guideRoot);
            hasPlayElementNoWay = true;
            if (isNoWayPause)
                return;
        }
        Util.Log("noway");
        setGameOver(false);
        var ending = new Sequence();
        if (hasBoss)
            ending.AppendCallback(playBossWin).AppendInterval(0.5f);
        Play(ending
            .AppendCallback(() => showLoss(Toast.ToastType.NoMatch))
            .AppendInterval(LossNoticeTime)
            .AppendCallback(() => failLevel(FailType.NoMath)));
    }

    /// <summary>Points at the elements and at the jars that they want to get to.</summary>
    public void tipsElements()
    {
        foreach (var element in mjHomeSprites.Values)
            pbElementTips.Make(element.Node);
        foreach (var jar in mjSpriteHomes.Values)
            pbElementBottleTips.Make(jar.Node);
    }

    /// <summary>The clock has run out.</summary>
    public void timeup()
    {
        if (!isReviveGame)
        {
            Util.Log("是否通过复活");
            game.timelimitBundleFailTimes++;
        }
        if (isGameOver)
            return;
        setGameOver(false);
        goTimer?.stopTips();
        Util.Log("revive: timeup");
        EventManager.GetInstance().DispachEvent(GAME.TIME_UP, new EVTTimeout(levelInfo));
        showLoss(Toast.ToastType.TimeUp);
        After(LossNoticeTime, () =>
        {
            if (!state.IsLeft)
                showTimeupView();
        });
    }

    /// <summary>Tells everybody that the level is lost; the board answers too.</summary>
    public void failLevel(FailType failType) => failLevel(failType, game.player.streakInfo.streak);

    /// <param name="streak">The wins in a row that are lost with it.</param>
    public void failLevel(FailType failType, int streak)
    {
        if (isGameWin)
            return;
        var fail = new EVTFailMission(levelInfo)
        {
            mode = game.mahjong.currentData.SelectMode, subLevel = game.mahjong.currentData.MapIndex + 1, hasBoss = missionInfo.HasBoss,
            failType = failType, streak = streak, tileNum = LeftTileNum,
        };
        game.player.ByItself(() => game.Tell(GAME.FAIL_MISSION, fail)); // nobody would miss a loss when a game from elsewhere replaces this one
    }

    private void showFailView(EVTFailMission e)
    {
        moveUIOut(0.5f);
        forceCloseEffect();
        game.audioManager.StopMusic();
        failViewPb.Make<FailView>(Util.getCurrentCanvas()).init(e, missionInfo);
    }
}

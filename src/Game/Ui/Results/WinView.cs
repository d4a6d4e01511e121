using System.Numerics;
using static LanternTiles.EventConfig;

namespace LanternTiles;

/// <summary>
/// The level is won: stars and score, then boxes with rewards. Once the first box is open the player can go on, and the
/// next screen takes the dialog away.
/// </summary>
public partial class WinView : Behaviour, IUpdate
{
    /// <summary>The stars with the title; the panel with all else.</summary>
    public StateAnimation goTop = null!;
    public Node goBottom = null!;

    /// <summary>Comes when an adventure has brought pieces of a tile set.</summary>
    public TileProgressView tilePieces = null!;
    public Level levelTxt = null!;
    public Text textScore = null!;

    /// <summary>What is told along with the score: the level, and that the score is a new best one.</summary>
    public Node goFacts = null!, goBest = null!;
    public Node goSkipHint = null!;
    public Button btnContinue = null!;

    /// <summary>The witch, who flies away at the end.</summary>
    public Puppet witchAnim = null!;

    private Data data = new();
    private readonly Sights sights = new();

    private static Game game => Game.getInstance();
    private LevelInfo levelInfo => data.levelInfo;

    /// <summary>What a won level has brought. The scripts read it too.</summary>
    public class Data
    {
        public LevelInfo levelInfo = new();
        public int mode, score, star, time, tileNum;
        public bool hasWand, isTriggerWand;
        public int dessertRewardTimes, snowNum, jewelQuality;
        public bool isUnlockNew;

        /// <summary>The best results before this one.</summary>
        public int oldMissionStar, oldMissionScore;
        public bool isUseBuffPool;
    }

    public void init(Data data)
    {
        this.data = data;
        boxes = new(levelInfo, data.oldMissionStar == 0, (int)game.preGame.currentDifficultLevel);
        updateBoxBtn();
        levelTxt.init(levelInfo);
        if (game.adventureConfig.GetDungeonUnit(levelInfo.Adventure.ID) is { } dungeon && levelInfo.LevelType == LevelType.Adventure)
            tilePieces.init(dungeon.TileSets, needAnim: true);
        var sounds = playWinAnim();
        Tween? counting = null;
        var presentation = new Sequence();
        sights.Append(presentation, 4, () =>
        {
            sounds.Kill();
            goTop.JumpToEnd();
            counting?.Complete();
        });
        Play(presentation.AppendCallback(playBox).InsertCallback(0.5f, () => counting = playScore()));
    }

    public void Update()
    {
        if (Get<ViewAction>()!.isActionFinished)
            sights.Update();
    }

    protected override void Started()
    {
        AudioManager.getInstance().PlayEffect("newfireworks");
        ViewAction.press(btnContinue, leave);
        Get<ViewAction>()!.onBack(btnContinue.Click);
        addBoxEvents();
    }

    protected override void Destroyed() => EventManager.GetInstance().RemoveEventListener(this);

    /// <summary>The stars land. Gives their sounds.</summary>
    private Sequence playWinAnim()
    {
        goTop.Play($"winview_0{Math.Max(data.star, 1)}");
        var sounds = new Sequence();
        for (var star = 1; star <= data.star; star++)
        {
            var name = $"star{star}";
            sounds.InsertCallback(0.4f + 0.25f * star, () => AudioManager.getInstance().PlayEffect(name));
        }
        return Play(sounds
            .InsertCallback(1.4f, () => AudioManager.getInstance().PlayEffect("move"))
            .InsertCallback(2.25f, () =>
            {
                AudioManager.getInstance().PlayEffect("newbest");
                goBest.IsActive = data.score > data.oldMissionScore;
                Play(TweenHelper.DOElastic(goBest, 0.4f));
            }));
    }

    private Tween playScore()
    {
        textScore.Node.IsActive = true;
        return Play(textScore.CountTo(0, data.score, 1, Score.Write));
    }

    // --- On to the next screen

    private void leave()
    {
        Node.IsInteractable = false; // no box is paid any more
        hideUI(0.2f);
        witchAnim.Node.IsActive = true;
        var flight = witchAnim.Play("out", loops: false);
        flight.Completed += () => LevelExit.AfterInterstitial(exit);
        sights.Watch(flight.JumpToEnd);
    }

    private void hideUI(float dur)
    {
        Play(goTop.Node.ScaleTo(Vector2.Zero, dur));
        Play(goBottom.ScaleTo(Vector2.Zero, dur));
        Play(tilePieces.Node.FadeTo(0, dur));
    }

    private void exit()
    {
        if (levelInfo.LevelType != LevelType.Normal)
        {
            LevelExit.Leave(levelInfo, EVTShowMapScene.Reason.ADVENTURE, EVTShowStageScene.Reason.WIN);
            return;
        }
        var (chapter, mission) = (levelInfo.Normal.Chapter, levelInfo.Normal.Mission);
        EventManager.GetInstance().DispachLuaEvent(GAME.WIN_SHOW_MAP_SCENE, Json.Write(new EVTPassMissionLua
        {
            chapterId = chapter, missionId = mission, isUnlockNew = data.isUnlockNew,
            oldStar = data.oldMissionStar, oldScore = data.oldMissionScore,
            star = game.player.getStar(chapter, mission), score = game.player.getMissionScore(chapter, mission),
        }));
    }
}

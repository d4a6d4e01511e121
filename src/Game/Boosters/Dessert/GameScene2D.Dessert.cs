using System.Numerics;

namespace LanternTiles;

public partial class GameScene2D
{
    public Node goWandEffect = null!;
    public Template dessertViewPb = null!, timeTextPb = null!;

    /// <summary>Makes the music of a special time louder or softer.</summary>
    public Tween? bgmTween;

    public DessertTime dessertTime => field ??= new(this);

    public bool isInDessertTime => dessertTime.IsRunning;

    private MissionConfigUnit? missionUnit => levelInfo.LevelType == LevelType.Normal
        ? game.missionConfig.tryGetMissionUnit(levelInfo.Normal.Chapter, levelInfo.Normal.Mission) : null;

    /// <summary>Kinds of sweets in dessert time.</summary>
    public int getDessertPairNum() => Math.Max(missionUnit?.dessertPairNum ?? 2, 1);
    public float getDessertTime() => Math.Max(missionUnit?.dessertTime ?? 10, 1);

    /// <summary>The tile with the wand was taken: dessert time begins, or goes on longer.</summary>
    private void handleWand()
    {
        var seconds = Math.Max(missionData.dessertTime, 1);
        if (dessertTime.IsRequested)
        {
            addDeseertTime(seconds);
            checkGameOver(false)?.Invoke();
            return;
        }
        countDessertTime(missionData.dessertPairNum);
        dessertTime.Begin(new(seconds, () => comboObject.hotCombo(seconds)));
    }

    private static void countDessertTime(int pairNum)
    {
        game.player.dtInfo.addPairTimes(Math.Clamp(pairNum, 1, DTInfo.PAIR_NUM), 1);
        game.player.saveDT();
    }

    private void addDeseertTime(float dur) => dessertTime.AddTime(dur);

    /// <summary>Ends it before its time. True until the tiles have their own faces again.</summary>
    public bool endDessertTime()
    {
        wand.SetDessertTimeHardOver();
        return dessertTime.IsRequested;
    }

    private void forceCloseDessert() => dessertTime.Hide();

    public void showDessertView(float duration)
    {
        var banner = dessertViewPb.Make(Util.getCurrentCanvas());
        banner.Destroy(duration);
    }

    /// <summary>The music of dessert time and of boss time.</summary>
    /// <param name="loudFor">Seconds until it steps back.</param>
    public void playSpecialTimeMusic(float loudFor)
    {
        var audio = game.audioManager;
        audio.PlayMusic("Dessert_Time", true);
        bgmTween?.Kill();
        bgmTween = Play(new Sequence()
            .AppendInterval(1).AppendCallback(() => audio.FadeMusic(0.8f, 1, Ease.OutCubic))
            .AppendInterval(loudFor).AppendCallback(() => audio.FadeMusic(0.6f, 0.5f, Ease.InCubic)));
    }

    /// <summary>All tiles light up, to change their faces.</summary>
    public void playDessertFlashAnim()
    {
        game.audioManager.PlayEffect("Dessert_turn");
        mjList.ForEach(mj => mj.playFlashAnim());
    }

    /// <summary>Seconds that were won rise from the meter.</summary>
    public void addDessertTimeText(float seconds)
    {
        var text = timeTextPb.Make<Text>(mjScaleRoot);
        text.Value = FormattableString.Invariant($"+{seconds}s");
        text.Node.WorldPosition = wand.Node.WorldPosition - new Vector2(0, 165); // below the runes
        text.Play(RisingSign(text.Node));
    }

    /// <summary>Pops up, is read, and rises as it fades.</summary>
    private static Sequence RisingSign(Node sign)
    {
        sign.Scale = Vector2.Zero;
        return new Sequence()
            .Append(sign.ScaleTo(0.96f, 4 / 30f))
            .Append(sign.ScaleTo(0.72f, 3 / 30f))
            .Append(sign.ScaleTo(0.824f, 3 / 30f))
            .Append(sign.ScaleTo(0.8f, 2 / 30f))
            .AppendInterval(0.3f)
            .Append(sign.MoveYTo(sign.Position.Y + 50, 7 / 30f))
            .Join(sign.FadeTo(0, 7 / 30f))
            .AppendCallback(sign.Destroy);
    }

    /// <summary>A wand or a golden tile lies in the board.</summary>
    private bool hasWayIntoDessertTime =>
        mjItemList.Exists(mj => mj.id == (int)GameConfig.ITEM_TABLET.WAND) || layoutInfo.mjDT2s.Count > 0;

    /// <summary>Works out the sweets; false when no order was found for them.</summary>
    private bool getDessertShuffleResult() => dessertTime.Prepare();
}

using System.Numerics;

namespace LanternTiles;

/// <summary>
/// A level that asked for something else than all tiles is won with tiles left: sparks take them one by one, for more and
/// more points. The player can skip that.
/// </summary>
public sealed class BonusClear(GameScene2D board)
{
    /// <summary>Seconds from one strike to the next.</summary>
    private const float StrikeInterval = 0.15f;

    private Tween? seqQuickDispose;
    private Action? quickDisposeCB;

    /// <summary>The tiles that no spark has struck yet, and the combo of the next one.</summary>
    private readonly List<MahjongUnit2D> quickDisposeMjs = [];
    private int quickDisposeCombo;

    /// <summary>Sparks on their way. The points come when they strike.</summary>
    private readonly List<Tween> sparks = [];

    private static Game game => Game.getInstance();

    /// <summary>What the bonus will bring. That is settled with the last move: rocks bring nothing, and the combo stands.</summary>
    public int Points => 5 * AddCombos(board.comboObject.getComboNum(), board.LeftTileNum) * board.getComboScoreRate();

    private static int AddCombos(int first, int tiles) => Enumerable.Range(first, tiles).Sum(combo => Math.Min(combo, Combo.MAX_COMBO));

    /// <summary>Appends the praise, the bonus for what is left on the board, and what comes then.</summary>
    public void tryAddSpecialFinish(Sequence seq, Action? cb)
    {
        board.addGoalCompleteView(seq);
        seq.AppendCallback(() => game.audioManager.FadeMusic(0, 1, Ease.Linear));
        if (board.mjList.Count > 0)
            addBonus(seq, cb);
        else if (cb is not null)
            seq.AppendCallback(cb);
    }

    private void addBonus(Sequence seq, Action? cb) => seq.AppendCallback(() =>
    {
        board.congratulationsView?.close(); // it would hide the tiles
        game.audioManager.PlayEffect("bonustime");
        game.audioManager.PlayMusic("BounsTimeBGM", true);
        game.audioManager.FadeMusic(1, 0);
        showSkipTips(true);
        quickDisposeAllMJ(cb);
        board.sights.Watch(trySkipQuickDispose);
    });

    private void showSkipTips(bool isShown)
    {
        var tips = board.goSkipQuickDisposeTips.Node;
        tips.Alpha = isShown ? 0 : 1;
        tips.IsActive = true;
        board.Play(tips.FadeTo(isShown ? 1 : 0, 0.15f)).OnCompleted(() => tips.IsActive = isShown);
    }

    /// <summary>Empties the board at once and shows it going by and by.</summary>
    private void quickDisposeAllMJ(Action? cb)
    {
        var clear = new Sequence { TimeScale = game.IsSecretDoorOpen ? SecretDoor.animTimeScale : 1 };
        List<MahjongUnit2D> rocks = [.. board.mjRockList];
        board.AddRockBreakEffect(clear, rocks);
        rocks.ForEach(rock => board.disposeMJ(rock, []));

        quickDisposeCombo = board.comboObject.getComboNum();
        quickDisposeMjs.Clear();
        quickDisposeMjs.AddRange(takeAllInTurn());
        for (var i = 0; i < quickDisposeMjs.Count; i++)
        {
            var mj = quickDisposeMjs[i];
            clear.InsertCallback(i * StrikeInterval, () => strike(mj));
        }

        quickDisposeCB = () =>
        {
            sparks.ForEach(spark => spark.Complete()); // the result, which is read soon, needs the points of sparks that still fly
            sparks.Clear();
            cb?.Invoke();
        };
        if (cb is not null)
            clear.AppendInterval(board.sceneConfig.quickDisposeWaitDur).AppendCallback(quickDisposeCB);
        clear.AppendCallback(endQuickDispose);
        seqQuickDispose = board.Play(clear);
    }

    /// <summary>Takes all tiles off the board's model, always one that is free, as long as there is any.</summary>
    private List<MahjongUnit2D> takeAllInTurn()
    {
        var taken = new List<MahjongUnit2D>();
        var candidates = board.getFreeMjFromExcept(board.mjList);
        while (board.mjList.Count > 0)
        {
            if (candidates.Count == 0)
                candidates.AddRange(board.mjList);
            var mj = candidates[Util.Random(0, candidates.Count)];
            candidates.Remove(mj);
            board.disposeMJ(mj, []);
            taken.Add(mj);
            candidates.AddRange(board.getFreeMjFromExcept(board.mjList, candidates));
        }
        return taken;
    }

    private void strike(MahjongUnit2D mj)
    {
        CalmView.Wake();
        board.showSnowCaught(board.tryCatchSnow([mj]));
        quickDisposeMJExt(mj);
    }

    /// <summary>A spark flies in and takes the tile.</summary>
    private void quickDisposeMJExt(MahjongUnit2D mj)
    {
        var combo = Math.Min(quickDisposeCombo++, Combo.MAX_COMBO);
        quickDisposeMjs.Remove(mj);
        board.createMjBoomAnim(0.5f, GameScene2D.getSparkOrigin(), mj.Node.WorldPosition + new Vector2(-8, 4));
        sparks.Add(board.Play(new Sequence()
            .AppendInterval(0.6f)
            .Append(mj.Node.ScaleTo(0, 0.2f).With(Ease.InBack))
            .AppendCallback(() => scoreBonus(mj, combo))));
        mj.Node.Destroy(0.8f + GameScene2D.MJ_DESTROY_DELAY);
    }

    private void scoreBonus(MahjongUnit2D mj, int combo)
    {
        var rate = board.getComboScoreRate();
        var points = 5 * combo * rate;
        board.score.addScore(combo * rate, true);
        board.addWandScore(points);
        board.addScoreTextExt(points, mj.Node, false);
        board.setPetEnergy();
    }

    /// <summary>Gives the points for all tiles that are left, and goes on.</summary>
    public void trySkipQuickDispose()
    {
        if (seqQuickDispose is null)
            return;
        seqQuickDispose.Kill();
        board.tryCatchSnow(quickDisposeMjs);
        var total = AddCombos(quickDisposeCombo, quickDisposeMjs.Count);
        foreach (var mj in quickDisposeMjs)
        {
            board.Play(mj.Node.ScaleTo(0, 0.2f).With(Ease.InBack));
            mj.Node.Destroy(GameScene2D.MJ_DESTROY_DELAY);
        }
        board.score.addScore(total * board.getComboScoreRate(), true);
        board.setPetEnergyForQuickDispose();
        Util.LogF("trySkipQuickDispose: {0}", total);
        var next = quickDisposeCB;
        endQuickDispose();
        next?.Invoke();
    }

    private void endQuickDispose()
    {
        seqQuickDispose = null;
        quickDisposeCB = null;
        quickDisposeMjs.Clear();
        showSkipTips(false);
    }
}

public partial class GameScene2D
{
    /// <summary>Offers to skip the bonus.</summary>
    public Button goSkipQuickDisposeTips = null!;

    public BonusClear bonusClear => field ??= new(this);
}

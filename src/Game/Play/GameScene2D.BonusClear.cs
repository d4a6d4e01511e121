using System.Numerics;

namespace LanternTiles;

// A level that asked for something else than all tiles is won with tiles left: sparks take them one by one, for more and
// more points. The player can skip that.
public partial class GameScene2D
{
    /// <summary>Seconds from one strike to the next.</summary>
    private const float StrikeInterval = 0.15f;

    /// <summary>Offers to skip.</summary>
    public Button goSkipQuickDisposeTips = null!;

    private Tween? seqQuickDispose;
    private Action? quickDisposeCB;

    /// <summary>The tiles that no spark has struck yet, and the combo of the next one.</summary>
    private readonly List<MahjongUnit2D> quickDisposeMjs = [];
    private int quickDisposeCombo;

    /// <summary>Sparks on their way. The points come when they strike.</summary>
    private readonly List<Tween> sparks = [];

    /// <summary>Appends the praise, the bonus for what is left on the board, and what comes then.</summary>
    public void tryAddSpecialFinish(Sequence seq, Action? cb)
    {
        addGoalCompleteView(seq);
        seq.AppendCallback(() => game.audioManager.FadeMusic(0, 1, Ease.Linear));
        if (mjList.Count > 0)
            addBonus(seq, cb);
        else if (cb is not null)
            seq.AppendCallback(cb);
    }

    public void addBonus(Sequence seq, Action? cb) => seq.AppendCallback(() =>
    {
        congratulationsView?.close(); // it would hide the tiles
        game.audioManager.PlayEffect("bonustime");
        game.audioManager.PlayMusic("BounsTimeBGM", true);
        game.audioManager.FadeMusic(1, 0);
        showSkipTips(true);
        quickDisposeAllMJ(cb);
        sights.Watch(trySkipQuickDispose);
    });

    private void showSkipTips(bool isShown)
    {
        var tips = goSkipQuickDisposeTips.Node;
        tips.Alpha = isShown ? 0 : 1;
        tips.IsActive = true;
        Play(tips.FadeTo(isShown ? 1 : 0, 0.15f)).OnCompleted(() => tips.IsActive = isShown);
    }

    /// <summary>Empties the board at once and shows it going by and by.</summary>
    public void quickDisposeAllMJ(Action? cb)
    {
        var clear = new Sequence { TimeScale = game.IsSecretDoorOpen ? SecretDoor.animTimeScale : 1 };
        List<MahjongUnit2D> rocks = [.. mjRockList];
        AddRockBreakEffect(clear, rocks);
        rocks.ForEach(rock => disposeMJ(rock, []));

        quickDisposeCombo = comboObject.getComboNum();
        quickDisposeMjs.Clear();
        quickDisposeMjs.AddRange(takeAllInTurn());
        for (var i = 0; i < quickDisposeMjs.Count; i++)
        {
            var mj = quickDisposeMjs[i];
            clear.InsertCallback(i * StrikeInterval, () => strike(mj));
        }

        quickDisposeCB = () =>
        {
            sparks.ForEach(spark => spark.Complete()); // the result is read soon
            sparks.Clear();
            cb?.Invoke();
        };
        if (cb is not null)
            clear.AppendInterval(sceneConfig.quickDisposeWaitDur).AppendCallback(quickDisposeCB);
        clear.AppendCallback(endQuickDispose);
        seqQuickDispose = Play(clear);
    }

    /// <summary>Takes all tiles off the board's model, always one that is free, as long as there is any.</summary>
    private List<MahjongUnit2D> takeAllInTurn()
    {
        var taken = new List<MahjongUnit2D>();
        var candidates = getFreeMjFromExcept(mjList);
        while (mjList.Count > 0)
        {
            if (candidates.Count == 0)
                candidates.AddRange(mjList);
            var mj = candidates[Util.Random(0, candidates.Count)];
            candidates.Remove(mj);
            disposeMJ(mj, []);
            taken.Add(mj);
            candidates.AddRange(getFreeMjFromExcept(mjList, candidates));
        }
        return taken;
    }

    private void strike(MahjongUnit2D mj)
    {
        CalmView.Wake();
        showSnowCaught(tryCatchSnow([mj]));
        quickDisposeMJExt(mj);
    }

    /// <summary>A spark flies in and takes the tile.</summary>
    public void quickDisposeMJExt(MahjongUnit2D mj)
    {
        var combo = Math.Min(quickDisposeCombo++, Combo.MAX_COMBO);
        quickDisposeMjs.Remove(mj);
        createMjBoomAnim(0.5f, getSparkOrigin(), mj.Node.WorldPosition + new Vector2(-8, 4));
        sparks.Add(Play(new Sequence()
            .AppendInterval(0.6f)
            .Append(mj.Node.ScaleTo(0, 0.2f).With(Ease.InBack))
            .AppendCallback(() => scoreBonus(mj, combo))));
        mj.Node.Destroy(0.8f + MJ_DESTROY_DELAY);
    }

    private void scoreBonus(MahjongUnit2D mj, int combo)
    {
        var rate = getComboScoreRate();
        var points = 5 * combo * rate;
        score.addScore(combo * rate, true);
        addWandScore(points);
        addScoreTextExt(points, mj.Node, false);
        setPetEnergy();
    }

    /// <summary>Gives the points for all tiles that are left, and goes on.</summary>
    public void trySkipQuickDispose()
    {
        if (seqQuickDispose is null)
            return;
        seqQuickDispose.Kill();
        tryCatchSnow(quickDisposeMjs);
        var total = quickDisposeMjs.Select((_, i) => Math.Min(quickDisposeCombo + i, Combo.MAX_COMBO)).Sum();
        foreach (var mj in quickDisposeMjs)
        {
            Play(mj.Node.ScaleTo(0, 0.2f).With(Ease.InBack));
            mj.Node.Destroy(MJ_DESTROY_DELAY);
        }
        score.addScore(total * getComboScoreRate(), true);
        setPetEnergyForQuickDispose();
        Util.LogF("trySkipQuickDispose: {0}", total);
        var next = quickDisposeCB;
        endQuickDispose();
        next?.Invoke();
    }

    /// <summary>The stars of the bonus strengthen the pet: a light flies to it.</summary>
    private void setPetEnergyForQuickDispose()
    {
        var (stars, oldStars) = (score.getStar(), score.getOldStar());
        if (petSkillButton is null || !isPetSkillUse() || hasBoss || game.player.isPetEnergyFull || stars <= oldStars)
            return;
        isNeedPetFirstStarGuide = true;
        score.setOldStar(stars);
        petSkillButton.doLuaFunction("addCurrentNormalEnergyByStars", $$"""{"star":{{stars - oldStars}},"levelType":{{(int)levelInfo.LevelType}}}""");
        flyToPet(score.getStarNode(stars - 1).WorldPosition);
    }

    private void endQuickDispose()
    {
        seqQuickDispose = null;
        quickDisposeCB = null;
        quickDisposeMjs.Clear();
        showSkipTips(false);
    }
}

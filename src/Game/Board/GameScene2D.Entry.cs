using System.Numerics;

namespace LanternTiles;

// The tiles fall into their places, then the level is introduced and play starts.
public partial class GameScene2D
{
    /// <summary>Everything falls from this far above its place: out of sight also on the smallest board.</summary>
    public const float mjStageOffsetY = 1300 / MIN_SCALE;

    // The wave: seconds for each step away from its first tile, in the layer and between layers; the fall; the bounce.
    private const float DijkstraT1 = 0.1f, DijkstraT2 = 0.2f;
    private const float stageMoveTimeNew = 0.17f;
    private const float stageFeedBackOffsetY = 10 / MIN_SCALE;
    private const float stageFeedBackTime1 = 1 / 15f, stageFeedBackTime2 = 1 / 30f;

    // Layer by layer.
    public const float xStageTimeInterval = 0.05f, yStageTimeInterval = 0.1f;
    public const float stageMoveTime = 0.75f;

    /// <summary>The tiles fall in a wave from one of them; otherwise layer by layer at random.</summary>
    public bool isStageNew;

    /// <summary>The falls, then the introduction.</summary>
    private Tween? opening;

    /// <summary>Nobody sees the board yet, nor a dialog over it.</summary>
    private bool isCovered = true;

    /// <param name="needReset">The bars are in already.</param>
    private void playMJStageActionNew(bool needReset)
    {
        foreach (var sprite in mjSpriteList)
            After(getRandomDelay(), sprite.resetIdle);
        seatGoblins();
        var falls = getStageActionAnim(out var delayTime, new Vector2(0, mjStageOffsetY), default, true);
        uncover(hasBoss ? "static" : "in", () =>
        {
            var introduction = new Sequence();
            introduce(introduction);
            introduction.AppendCallback(() => tryPlayTorch(finishOpening));
            playFalls(falls, delayTime, soundStart: 2 - delayTime, needReset, introduction);
        });
    }

    private void playMJStageAction(bool needReset)
    {
        seatGoblins();
        var falls = new List<Sequence>();
        var delayTime = 0f;
        foreach (var unit in (BaseUnit2D[])[.. mjList, .. mjSpriteList, .. mjGoblinList])
        {
            var delay = getRandomDelay() + (unit is MahjongUnit2D ? yStageTimeInterval * unit.Pos.y : 0);
            var end = unit.Node.Position;
            unit.Node.Position += new Vector2(0, mjStageOffsetY);
            falls.Add(new Sequence().AppendInterval(delay)
                .AppendCallback(() => (unit as SpriteUnit2D)?.resetIdle())
                .Append(unit.Node.MoveTo(end, stageMoveTime).With(Ease.OutBack)));
            delayTime = Math.Max(delayTime, delay);
        }
        uncover("in", () =>
        {
            var introduction = new Sequence();
            introduction.AppendCallback(() => game.guide.dealShowGoalView(GuideView, guideRoot));
            tryRewardStreak(introduction);
            tryAddReplaceItemAnim(introduction, true);
            introduction.AppendCallback(() => tryPlayTorch(() => tryPlayStreakMaxAnim(startGame)));
            playFalls(falls, delayTime + stageMoveTime, soundStart: 0, needReset, introduction);
        });
    }

    public static float getRandomDelay() => xStageTimeInterval * Util.Random(0, 10);

    private void uncover(string background, Action then)
    {
        playBGAnim(background);
        playCloudAnim("in");
        playTransitionOut(then);
    }

    private void seatGoblins()
    {
        foreach (var goblin in mjGoblinList)
        {
            goblin.Node.SetParent(mjLayer, keepPlace: false);
            goblin.Node.Scale = new Vector2(MahjongUnit2D.DEFAULT_SCALE);
            goblin.Node.Position = MahjongUnit2D.getPos(goblin.Pos);
        }
    }

    /// <summary>The bars come in, the tiles fall, the goblins jump; then the introduction follows.</summary>
    private void playFalls(List<Sequence> falls, float delayTime, float soundStart, bool needReset, Sequence introduction)
    {
        if (isForceUseTorch() || hasUseTorchItem)
        {
            dealMJInclusionDeps(true);
            setTorch();
        }
        game.adManager.showBanner(true);
        const float barsCome = 2 / 3f, tilesFall = barsCome + 1 / 6f;
        var opening = new Sequence();
        sights.Append(opening, tilesFall + delayTime, () =>
        {
            falls.ForEach(fall => fall.Complete());
            game.audioManager.FadeEffect("create");
        });
        if (!needReset)
            moveUIIn(opening, barsCome, 7 / 30f);
        opening.InsertCallback(tilesFall, () =>
        {
            playFallSound(soundStart);
            falls.ForEach(fall => Play(fall));
        });
        opening.AppendCallback(() =>
        {
            if (mjGoblinList.Count > 0)
                game.audioManager.PlayEffect("goblinjump");
            mjGoblinList.ForEach(goblin => goblin.playJump());
        });
        if (mjGoblinList.Count > 0)
            sights.Append(opening, 5 / 6f);
        this.opening = Play(opening.AppendCallback(() =>
        {
            game.guide.dealGenerate_MJ(GuideView, guideRoot);
            this.opening = Play(introduction);
        }));
        this.opening.IsPaused = isGamePause; // the player may have been asked something while leaves or clouds covered the board
    }

    /// <summary>The level is given up while it enters.</summary>
    private void breakOpening() => opening?.Kill();

    /// <summary>The clatter of the tiles, again and again until the last one lies.</summary>
    /// <param name="startAt">Seconds into the sound; less than 0 when the tiles fall for longer than it lasts.</param>
    private static void playFallSound(float startAt)
    {
        const float clatter = 1.8f;
        for (; startAt < 0; startAt += clatter)
            game.audioManager.PlayEffect("create", delay: -startAt);
        game.audioManager.PlayEffect("create", startAt: startAt);
    }

    /// <summary>What the player brings along comes to the board, and who lives there shows himself.</summary>
    private void introduce(Sequence opening)
    {
        opening.AppendCallback(() => game.guide.dealShowGoalView(GuideView, guideRoot));
        tryRewardStreak(opening);
        tryAddReplaceItemAnim(opening, false);
        opening.AppendCallback(endReplaceItems);
        tryAddStartWitchBossAnim(opening);
        AddSnowGenerateAnim(opening, getAliveSnows());
    }

    private void tryPlayTorch(Action then)
    {
        if (isUseTorch())
            handleTorch(then);
        else
            then();
    }

    /// <summary>Whatever else wants to be seen or chosen, one after the other; then the player may play.</summary>
    private void finishOpening() =>
        tryPlayStreakMaxAnim(() => finishBottomAnim(() => tryDoPetEnergyPrivilegeAnim(() => CharmChoice.tryShowBuffChooseView(this, () =>
        {
            petLessons.TryTeach(); // where the level explains itself first, the pet does after a move
            startGame();
        }))));

    /// <summary>Prepares the falls of all units, in a wave from one tile. Each begins startOff from its place and ends endOff from it.</summary>
    /// <param name="delayTime">Seconds until the last one lies still.</param>
    /// <param name="isStart">Sprites and goblins fall too.</param>
    public List<Sequence> getStageActionAnim(out float delayTime, Vector2 startOff, Vector2 endOff, bool isStart)
    {
        var centre = getStageActionCenter()?.Pos ?? default;
        var falls = new List<Sequence>();
        delayTime = 0;
        foreach (var unit in (BaseUnit2D[])[.. mjList, .. isStart ? mjSpriteList : [], .. isStart ? mjGoblinList : [], .. layoutInfo.BigUnits])
        {
            var way = unit.Pos - centre;
            var delay = DijkstraT1 * (Math.Abs(way.x) + Math.Abs(way.z) + 1) + DijkstraT2 * Math.Abs(way.y);
            var end = unit.Node.Position + endOff;
            unit.Node.Position += startOff;
            falls.Add(new Sequence().AppendInterval(delay)
                .Append(unit.Node.MoveTo(end, stageMoveTimeNew))
                .Append(unit.Node.MoveTo(end + new Vector2(0, stageFeedBackOffsetY), stageFeedBackTime1))
                .Append(unit.Node.MoveTo(end, stageFeedBackTime2)));
            delayTime = Math.Max(delayTime, falls[^1].Duration);
        }
        delayTime += stageMoveTimeNew;
        return falls;
    }

    /// <summary>The tile in the lowest layer from which the wave spreads.</summary>
    public MahjongUnit2D? getStageActionCenter()
    {
        if (mjList.Count == 0)
            return null;
        var layer = mjList.Min(mj => mj.Pos.y);
        var mjs = mjList.FindAll(mj => mj.Pos.y == layer);
        return getMiddleAxisStartMJ(mjs, mjs.Min(mj => mj.Pos.x) - 1, mjs.Max(mj => mj.Pos.x) + 1) ?? getCornerStartMJ(mjs);
    }

    /// <summary>The top of the middle column, if that begins with more than three tiles without a gap.</summary>
    private static MahjongUnit2D? getMiddleAxisStartMJ(List<MahjongUnit2D> mjs, int left, int right)
    {
        if ((right - left) % 2 != 0)
            return null;
        var column = mjs.Where(mj => mj.Pos.x == (left + right) / 2).OrderByDescending(mj => mj.Pos.z).ToList();
        var run = 1;
        while (run < column.Count && column[run - 1].Pos.z - column[run].Pos.z <= 2)
            run++;
        return column.Count > 3 && run > 3 ? column[0] : null;
    }

    private static MahjongUnit2D getCornerStartMJ(List<MahjongUnit2D> mjs)
    {
        var (up, right) = (Util.Random(0, 2) == 0 ? -1 : 1, Util.Random(0, 2) == 0 ? -1 : 1);
        return mjs.OrderBy(mj => up * mj.Pos.z).ThenBy(mj => right * mj.Pos.x).First();
    }

    /// <summary>Covers the screen until the board is dealt: with leaves, or with the view between two maps.</summary>
    public void playTransitionLoop()
    {
        if (isSpecialTransition)
            game.mahjong.PlayTransition(Mahjong.ETransitionState.Loop, null, null);
        else
            Util.playLeafAnim("stay", null, true);
    }

    public void playTransitionOut(Action? cb)
    {
        isCovered = false;
        if (isSpecialTransition)
            game.mahjong.PlayTransition(Mahjong.ETransitionState.Out, null, cb);
        else
            Util.playLeafAnim("out", cb, false);
    }
}

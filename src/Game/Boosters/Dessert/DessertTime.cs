namespace LanternTiles;

/// <summary>For some seconds all ordinary tiles are sweets, of one or two kinds. Points bring more seconds.</summary>
public sealed class DessertTime(GameScene2D board)
{
    /// <summary>What the two ways into dessert time do differently.</summary>
    /// <param name="Seconds">How long it lasts.</param>
    /// <param name="Started">Called when the meter is full.</param>
    /// <param name="Ending">Called before the tiles turn back.</param>
    /// <param name="Ended">Called when the level goes on.</param>
    public sealed record Occasion(float Seconds, Action Started, Action? Ending = null, Action? Ended = null);

    private const string Starting = "wand starting", Ending = "wand ending";
    private static readonly int[] sweets = [.. Enum.GetValues<GameConfig.DESSERT>().Select(sweet => (int)sweet)];

    private readonly FaceChange faces = new(board);
    private Occasion? begun;

    private static Game game => Game.getInstance();
    private Wand Meter => board.wand;

    /// <summary>Asked for, or under way until the tiles have their own faces again.</summary>
    public bool IsRequested { get; set; }
    public bool IsRunning { get; private set; }
    public bool IsDue => IsRequested && !IsRunning;

    /// <summary>Works out how the sweets will lie. False without an order that could be cleared.</summary>
    public bool Prepare() => faces.Prepare(ChooseSweets(board.getDessertPairNum()), IsReplaced);

    private static bool IsReplaced(int id) => GameConfig.isCommonMJ(id) || GameConfig.isItemReplacedDessertMJ(id);

    /// <summary>The kinds change from one dessert time of the player to the next.</summary>
    private static int[] ChooseSweets(int pairNum)
    {
        var count = Math.Clamp(pairNum, 1, DTInfo.PAIR_NUM);
        var row = game.dtConfig.GetUnit(game.player.dtInfo.getPairTimes(count))?.getPair(count) ?? [];
        return row.Length == 0 ? [sweets[0]] : [.. row.Take(count).Select(index => sweets[index - 1])];
    }

    public void Begin(Occasion occasion)
    {
        var level = board.missionData;
        IsRequested = true;
        begun = occasion;
        board.comboObject.resetComboX();
        Meter.init(level.dessertComboXNum, occasion.Seconds, level.dessertTasks, level.dessertTaskRewards);
        Meter.SetAlpha(1);
        Meter.Node.Scale = System.Numerics.Vector2.Zero;
        Meter.Node.IsActive = true;
        Meter.OnStarting = null;
        Meter.OnStarted = () => Start(occasion);
        Meter.OnEnding = () =>
        {
            board.lockTouch(Ending);
            board.StopClocks(Ending); // no time runs out meanwhile
        };
        Meter.OnEnded = () => TryLeave(occasion);

        board.lockTouch(Starting);
        board.StopClocks(Starting);
        board.After(0, () =>
        {
            board.RunClocks(Starting);
            Meter.setProgress(1, 0);
        });
    }

    private void Start(Occasion occasion)
    {
        Util.Log("dessert time start");
        board.StopClocks(Starting);
        occasion.Started();
        board.After(1, () => board.RunClocks(Starting));
        board.Play(Meter.Node.ScaleTo(1, 0.6f));
        game.audioManager.PlayEffect("wand_done");
        board.showDessertView(2);

        IsRunning = true;
        board.isLockItem = true;
        board.playSpecialTimeMusic(loudFor: 4);
        board.goWandEffect.IsActive = true;
        board.After(1, board.playDessertFlashAnim);
        if (!faces.IsUpToDate)
            Prepare();
        board.After(5 / 3f, () =>
        {
            if (!faces.IsUpToDate)
                Prepare();
            faces.Apply();
            board.unlockTouch(Starting);
            board.checkGameOver(false)?.Invoke();
        });
    }

    /// <summary>A task is reached. What a charm still takes when time is up brings none.</summary>
    public void AddTime(float seconds)
    {
        if (!Meter.AddDessertTime(seconds))
            return;
        board.comboObject.hotCombo(Meter.dessertTimeCountDown);
        board.addDessertTimeText(seconds);
        game.audioManager.PlayEffect("dtTime_add");
    }

    /// <summary>Waits for the end of a hammer; on a lost board, for its revival.</summary>
    private void TryLeave(Occasion occasion)
    {
        if (!IsRunning || board.isGameWin)
            return;
        if (board.hammer.isInHammer || board.isInShuffle || board.isGameOver)
            board.After(0.5f, () => TryLeave(occasion));
        else
            Leave(occasion);
    }

    private void Leave(Occasion occasion)
    {
        Util.Log("dessert time end");
        board.isLockItem = false;
        game.audioManager.PlayEffect("Dessert_finish");
        board.setNormalBgm();
        IsRunning = false;
        Meter.DoFade(0, 0.5f);
        board.After(0.5f, Hide);
        board.showWandView(WandView.Type.Finish);
        occasion.Ending?.Invoke();
        board.After(0.8f, board.playDessertFlashAnim);
        faces.Recover(22 / 15f, GameConfig.isDessert, () =>
        {
            IsRequested = false;
            board.unSelectMahjong(false);
            board.RunClocks(Ending);
            board.unlockTouch(Ending);
            occasion.Ended?.Invoke();
            board.checkGameOver(false, isLossIgnored: board.isWillStartBossTime)?.Invoke();
        });
    }

    /// <summary>One that was to begin now is off.</summary>
    public void Cancel() => IsRequested = IsRunning;

    /// <summary>The goals are met: it ends at once, and the sweets stay.</summary>
    public void Stop()
    {
        if (!IsRequested)
            return;
        board.isLockItem = IsRequested = IsRunning = false;
        begun?.Ending?.Invoke(); // brings back the combo and the clock, which were hidden
        begun?.Ended?.Invoke();
        Meter.Stop(); // another map may follow on this board
        Meter.DoFade(0, 0.5f);
        board.After(0.5f, Hide);
    }

    /// <summary>Takes everything of dessert time off the screen, and ends its music.</summary>
    public void Hide()
    {
        board.bgmTween?.Kill();
        if (!Meter.Exists())
            return;
        Meter.Node.IsActive = false;
        board.goWandEffect.IsActive = false;
    }
}

namespace LanternTiles;

/// <summary>
/// The meter of dessert time. It fills when that time is granted and drains with it; points scored meanwhile reach tasks
/// that give more seconds.
/// </summary>
public class Wand : Behaviour, IUpdate
{
    /// <summary>The meter begins to fill, is full and dessert time starts; begins its last way down, is empty.</summary>
    public Action? OnStarting, OnStarted, OnEnding, OnEnded;

    public Image imgBG = null!, imgFill = null!;

    /// <summary>Rides the edge of the fill while it rises.</summary>
    public Node? goCursor;
    public Node? goEffect;
    public Node? goLight;

    /// <summary>Tells testers the points and the time.</summary>
    public Text? text;

    private int score;
    private Tween<float>? anim;
    private Tween? repeatAnim;
    private int currentCombo, activeCombo;
    private float duration;
    private int[] tasks = [];
    private float[] rewards = [];

    public bool IsInDessertTime { get; private set; }
    public bool IsPause { get; private set; }

    /// <summary>The task to reach next.</summary>
    public int currentTaskIdx { get; private set; }
    public float dessertTimeCountDown { get; private set; }

    /// <param name="comboX">The combos, added up, that fill the meter.</param>
    /// <param name="dessertTime">In seconds.</param>
    /// <param name="tasks">Points, ascending, and the seconds that each of them gives.</param>
    public void init(int comboX, float dessertTime, int[] tasks, float[] rewards)
    {
        (activeCombo, duration, this.tasks, this.rewards) = (comboX, dessertTime, tasks, rewards);
        currentTaskIdx = 0;
    }

    public void Update()
    {
        if (!IsInDessertTime || IsPause)
            return;
        dessertTimeCountDown = Math.Max(dessertTimeCountDown - Delta, 0);
        setProgress(duration > 0 ? dessertTimeCountDown / duration : 0, 0.5f);
        IsInDessertTime = dessertTimeCountDown > 0;
    }

    /// <summary>Moves the fill to a part of the meter; what it means when that is full or empty follows at its end.</summary>
    public void setProgress(float progress, float dur)
    {
        if (progress > 0 && imgFill.FillAmount <= 0)
            startCharging();
        if (progress >= 1)
            OnStarting?.Invoke();
        if (progress <= 0)
            OnEnding?.Invoke();
        if (anim is { IsAlive: true })
        {
            anim.RetargetFrom(imgFill.FillAmount, progress, dur);
            return;
        }
        anim = Play(new Tween<float>(() => imgFill.FillAmount, fill, progress, dur, float.Lerp));
        anim.OnCompleted(arrive);
    }

    private void startCharging()
    {
        if (goCursor is not null)
        {
            goCursor.IsActive = true;
            startRepeateAnim();
        }
        if (goLight is not null)
            goLight.IsActive = true;
    }

    private void fill(float amount)
    {
        imgFill.FillAmount = amount;
        if (goCursor is not null)
            goCursor.Position = goCursor.Position with { X = (amount - 0.5f) * imgFill.Node.Size.X };
        if (goLight is not null)
            goLight.Rotation = (1 - amount) * 360 + 90;
    }

    private void arrive()
    {
        if (imgFill.FillAmount >= 1)
        {
            stopRepeatAnim();
            hide(goCursor);
            hide(goLight);
            IsInDessertTime = true;
            dessertTimeCountDown = duration;
            OnStarted?.Invoke();
        }
        else if (imgFill.FillAmount <= 0)
        {
            OnEnded?.Invoke();
            hide(goLight);
        }

        static void hide(Node? node) => node?.IsActive = false;
    }

    private void startRepeateAnim()
    {
        if (repeatAnim is { IsAlive: true })
            return;
        repeatAnim = Play(new Sequence()
            .Append(imgFill.FadeTo(0.6f, 0.8f)).AppendInterval(0.2f)
            .Append(imgFill.FadeTo(1, 0.8f)).AppendInterval(0.2f).Repeat(Tween.Forever));
    }

    public void stopRepeatAnim()
    {
        repeatAnim?.Kill();
        imgFill.Alpha = 1;
    }

    /// <summary>Fills the meter by a combo count. Tells whether that makes it full.</summary>
    public bool setComboX(int combox, float animDur)
    {
        if (activeCombo <= 0 || combox == currentCombo)
            return false;
        currentCombo = combox;
        Util.LogF("wand combo: {0}", combox);
        var progress = (float)combox / activeCombo;
        setProgress(progress, animDur);
        return progress >= 1;
    }

    /// <summary>Notes the points of this dessert time and gives the seconds for the tasks that they reach.</summary>
    public List<float> SetScore(int score)
    {
        var reached = new List<float>();
        this.score = score;
        for (; currentTaskIdx < Math.Min(tasks.Length, rewards.Length) && score >= tasks[currentTaskIdx]; currentTaskIdx++)
            reached.Add(rewards[currentTaskIdx]);
        return reached;
    }

    public void AddDessertTime(float dur)
    {
        if (!isRunning)
            return;
        dessertTimeCountDown += dur;
        duration += dur;
    }

    /// <summary>The next frame ends dessert time.</summary>
    public void SetDessertTimeHardOver()
    {
        if (isRunning)
            dessertTimeCountDown = duration = 0;
    }

    private bool isRunning => IsInDessertTime && !IsPause && dessertTimeCountDown > 0;

    public void setPause(bool isPause) => IsPause = isPause;

    public void DoFade(float endValue, float dur)
    {
        Play(imgBG.FadeTo(endValue, dur));
        Play(imgFill.FadeTo(endValue, dur));
        if (goLight is not null)
            Play(goLight.FadeTo(endValue, dur));
        if (endValue <= 0)
            goEffect?.IsActive = false;
    }

    public void SetAlpha(float a) => imgBG.Alpha = imgFill.Alpha = a;

    public void upText() => text?.Value = $"{score} {dessertTimeCountDown}";
}

/// <summary>Announces that a golden tile lies in the board, or that the wand is over.</summary>
public class WandView : Behaviour
{
    public const string TXT_FOUND = "There is a golden tile \nin this board.";
    public const string TXT_FINISH = "The Wand is over.";

    public Text txt = null!;
    public Node goEffect = null!;

    public enum Type { Found, Finish }

    public void init(Type t)
    {
        txt.Value = t == Type.Found
            ? LanguageMgr.getInstance().GetText("wand_found", TXT_FOUND)
            : LanguageMgr.getInstance().GetText("wand_finish", TXT_FINISH);
        goEffect.IsActive = t == Type.Found;
    }

    public void close()
    {
        goEffect.IsActive = false;
        AudioManager.getInstance().PlayEffect("comboover");
        Get<ViewAction>()?.close();
    }
}

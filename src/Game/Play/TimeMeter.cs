namespace LanternTiles;

/// <summary>A meter that fills when a special time is granted and drains with it.</summary>
public abstract class TimeMeter : Behaviour, IUpdate
{
    /// <summary>The meter begins to fill, is full and the time starts; begins its last way down, is empty.</summary>
    public Action? OnStarting, OnStarted, OnEnding, OnEnded;

    public Image imgFill = null!;

    /// <summary>Rides the edge of the fill while it rises.</summary>
    public Node? goCursor;
    public Node? goLight;

    private Tween<float>? anim;
    private Tween? repeatAnim;

    /// <summary>The time runs, though it may be paused.</summary>
    protected bool IsCounting { get; private set; }

    /// <summary>Seconds of the whole time, and what is left of them.</summary>
    protected float Duration { get; set; }
    protected float CountDown { get; set; }

    public bool IsPause { get; private set; }

    protected bool IsTicking => IsCounting && !IsPause && CountDown > 0;

    public void Update()
    {
        if (!IsCounting || IsPause)
            return;
        CountDown = Math.Max(CountDown - Delta, 0);
        setProgress(Duration > 0 ? CountDown / Duration : 0, 0.5f);
        IsCounting = CountDown > 0;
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
            IsCounting = true;
            CountDown = Duration;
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

    public void setPause(bool isPause) => IsPause = isPause;

    /// <summary>The time is over at once, and nobody is told. The next one begins with a full meter.</summary>
    public void Stop()
    {
        anim?.Kill();
        IsCounting = false;
    }

    /// <summary>Lets a running time last longer, also while it is paused. False when it is over.</summary>
    protected bool AddTime(float seconds)
    {
        if (!IsCounting || CountDown <= 0)
            return false;
        CountDown += seconds;
        Duration += seconds;
        return true;
    }
}

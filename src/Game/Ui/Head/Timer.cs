using SkiaSharp;

namespace LanternTiles;

/// <summary>The clock of a level with a time limit. It counts whole seconds.</summary>
public class Timer : Behaviour
{
    private static readonly SKColor COLOR_NORMAL = SKColors.White;
    private static readonly SKColor COLOR_ADD = new(57, 255, 113);

    /// <summary>The watch that rings when time runs short.</summary>
    public Puppet goAnim = null!;
    public Text txtTime = null!;

    private Action? timeoutCB;
    private Action<int>? tickCB;
    private bool isInCountDown;
    private PuppetPlay? tips;
    private Action? tipAnimCB;

    /// <summary>The board stands still.</summary>
    public bool IsPause { get; set; }

    /// <summary>Seconds left, and all seconds given so far.</summary>
    public int countDown { get; private set; }
    public int duration { get; private set; }

    protected override void Started() => Every(1, updateCountdownSecond, 0);

    /// <param name="tick">Told after each second how many are left.</param>
    public void init(int limitTime, Action? cb, Action<int>? tick)
    {
        Util.LogF("timer init: {0}", limitTime);
        duration = countDown = limitTime;
        (timeoutCB, tickCB) = (cb, tick);
        updateTimeDes();
    }

    public void startCountdown() => isInCountDown = true;
    public void pauseCountdown() => isInCountDown = false;
    public void setPause(bool isPause) => IsPause = isPause;

    public void updateTimeDes() => txtTime.Value = Util.FormatTimer(countDown);

    public void updateCountdownSecond()
    {
        if (!Node.IsActiveInTree || IsPause || !isInCountDown || countDown <= 0)
            return;
        countDown--;
        updateTimeDes();
        tickCB?.Invoke(countDown);
        if (countDown == 0)
            timeoutCB?.Invoke();
    }

    public void AddCountdown(int dur)
    {
        duration += dur;
        countDown += dur;
        updateTimeDes();
    }

    /// <summary>Counts the seconds up one by one, in green.</summary>
    public void AddCountdownWithAnim(int dur, float animDur)
    {
        if (dur <= 0)
            return;
        goAnim.Node.IsActive = false;
        txtTime.Colour = COLOR_ADD;
        var count = new Sequence();
        for (var i = 0; i < dur; i++)
            count.AppendInterval(animDur / dur).AppendCallback(() => AddCountdown(1));
        Play(count.AppendCallback(() => txtTime.Colour = COLOR_NORMAL));
    }

    /// <summary>Rings so many times; for ever when less than 0.</summary>
    public void playTipsTimes(int times, Action? cb)
    {
        stopTips();
        if (times == 0)
            return;
        goAnim.Node.IsActive = true;
        tips = playAnim("animation", true, null);
        if (times < 0)
            return;
        tipAnimCB = () =>
        {
            if (--times > 0)
                return;
            stopTips();
            cb?.Invoke();
        };
        tips.Completed += tipAnimCB;
    }

    public void stopTips()
    {
        goAnim.Node.IsActive = false;
        tips?.Completed -= tipAnimCB;
        tips = null;
    }

    /// <param name="cb">Called when it has played once.</param>
    public PuppetPlay playAnim(string name, bool loop, Action? cb)
    {
        goAnim.Clear();
        var play = goAnim.Play(name, loop);
        if (cb is not null)
            play.Completed += TellOnce;
        return play;

        void TellOnce()
        {
            play.Completed -= TellOnce;
            cb();
        }
    }
}

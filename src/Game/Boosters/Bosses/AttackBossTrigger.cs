namespace LanternTiles;

/// <summary>The button with which the player throws at a beaten boss. The last throw comes after some taps, or some time.</summary>
public class AttackBossTrigger : Behaviour
{
    /// <summary>Taps that follow faster are one.</summary>
    private const double triggerCD = 0.2;

    public Button buttonTrigger = null!;

    /// <summary>The first tap, each later one, and the end.</summary>
    public Action? FirstActionTrigger, PreActionTrigger, ActionTrigger;

    /// <summary>Time ends it, not the number of taps.</summary>
    public bool useTimeTrigger = true;

    private int triggerTimes;
    private double lastTriggerTime;

    /// <summary>The tap that ends it.</summary>
    public int MaxTriggerTimes
    {
        get;
        set => field = value > 0 ? value : field;
    } = 1;

    /// <summary>Seconds from the first tap to the end.</summary>
    public float MaxTriggerTime { get; set; }

    public bool IsTriggered { get; private set; }

    protected override void Created() => buttonTrigger.Clicked += tryTrigger;

    private void tryTrigger()
    {
        if (IsTriggered)
            return;
        triggerTimes++;
        if (!useTimeTrigger && triggerTimes >= MaxTriggerTimes)
            trigger();
        else
            noLastTrigger();
    }

    private void noLastTrigger()
    {
        var isFirst = lastTriggerTime == 0;
        if (!isFirst && Time.Now - lastTriggerTime < triggerCD)
            return;
        lastTriggerTime = Time.Now;
        if (!isFirst)
        {
            PreActionTrigger?.Invoke();
            return;
        }
        if (useTimeTrigger)
            After(MaxTriggerTime, trigger);
        (FirstActionTrigger ?? PreActionTrigger)?.Invoke();
    }

    private void trigger()
    {
        if (IsTriggered)
            return;
        IsTriggered = true;
        ActionTrigger?.Invoke();
    }
}

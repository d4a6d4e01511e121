namespace LanternTiles;

/// <summary>The button with which the player throws at a beaten boss. The last throw comes after some taps, or some time.</summary>
public class AttackBossTrigger : Behaviour, IUpdate
{
    /// <summary>Seconds without a tap until the hand comes.</summary>
    private const float HandDelay = 2;

    /// <summary>Taps that follow faster are one.</summary>
    private const double triggerCD = 0.2;

    public Button buttonTrigger = null!;

    /// <summary>Points at the button when the player doesn't find it.</summary>
    public Node hand = null!;

    /// <summary>The first tap, each later one, and the end.</summary>
    public Action? FirstActionTrigger, PreActionTrigger, ActionTrigger;

    /// <summary>Time ends it, not the number of taps.</summary>
    public bool useTimeTrigger = true;

    private float idleTime;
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

    public void Update()
    {
        idleTime = Input.WasPressed(PointerButton.Left) ? 0 : idleTime + Delta;
        if (triggerTimes == 0 && idleTime >= HandDelay)
            hand.IsActive = true;
    }

    private void tryTrigger()
    {
        if (IsTriggered)
            return;
        hand.IsActive = false;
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

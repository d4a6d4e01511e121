namespace LanternTiles;

/// <summary>A blot of ink on a tile. It dries after some turns.</summary>
public class InkEffect : UnitAttachment
{
    public int MaxCountDown = 5;
    public Particles ps = null!;

    private int currentCountdown;

    /// <summary>Its turns count from when it is first seen, not from the turn that makes it.</summary>
    protected override void Started() => Reset();

    public override void Reset()
    {
        ps.Play();
        UpdateCountDown(MaxCountDown);
    }

    public override void Restart() => ps.Play();
    public override void Unattach() => ps.StopEmitting();
    public override void SetMaxCountDown(int turns) => MaxCountDown = turns;

    public override void UpdateCountDown()
    {
        if (currentCountdown > 0)
            UpdateCountDown(currentCountdown - 1);
    }

    public override void UpdateCountDown(int turns)
    {
        currentCountdown = turns;
        IsFinished = turns <= 0;
        if (IsFinished)
            Unattach();
    }
}

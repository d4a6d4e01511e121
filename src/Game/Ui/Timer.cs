namespace LanternTiles;

/// <summary>The clock of a level with a time limit.</summary>
public class Timer : Behaviour
{
    // TODO: counts down and shows the time
    public void init(int seconds, Action timeout, Action<int> tick) { }
    public void startCountdown() { }
    public void setPause(bool isPause) { }
}

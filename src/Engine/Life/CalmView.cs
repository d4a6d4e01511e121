namespace LanternTiles.Engine;

/// <summary>
/// On a scene that goes on by itself but shows nothing swift, such as the map: when nobody has done anything for some
/// seconds, half as many pictures are enough, which takes half the power.
/// </summary>
public sealed class CalmView : Behaviour
{
    private const double Seconds = 5;

    private static int shown;

    /// <summary>Until the next input.</summary>
    internal static bool IsCalm => shown > 0 && Time.UnscaledNow - Input.LastUsed > Seconds;

    /// <summary>Something swift begins by itself: it gets all pictures for some seconds.</summary>
    public static void Wake() => Input.Wake();

    protected override void Enabled()
    {
        shown++;
        Wake(); // the view comes with movements that want all pictures
    }

    protected override void Disabled() => shown--;
}

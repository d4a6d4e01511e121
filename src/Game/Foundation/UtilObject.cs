namespace LanternTiles;

/// <summary>What <see cref="Util"/> needs to show things: its templates, and an owner for their tweens. Outlives all scenes.</summary>
public class UtilObject : Behaviour
{
    public Template toast = null!;
    public Template lightToastPb = null!;
    public Template leafAnim = null!;

    /// <summary>Null before the program has made its services.</summary>
    public static UtilObject? Instance { get; private set; }

    protected override void Created()
    {
        Util.isLogOutput = Store.GetInt("LOG_IS_OUTPUT");
        Instance = this;
    }
}

namespace LanternTiles;

/// <summary>Shows the name of the game while the next scene is loaded.</summary>
public class LogoScene : Behaviour
{
    /// <summary>The program runs as level editor.</summary>
    public static bool isStaticEditor;

    private readonly string nextSceneName = "Start";
    private readonly Puppet g = null!;

    protected override void Created() => GameStart.makeServices();

    protected override void Started()
    {
        MJPeformance.Record("Logo");
        LoftwingPerformance.initInstallTime();
        var operation = Scenes.Prepare(nextSceneName);
        g.Play("animation").Completed += operation.Show;
    }
}

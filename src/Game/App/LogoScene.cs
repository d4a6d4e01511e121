namespace LanternTiles;

/// <summary>Shows the name of the game while the next scene is loaded.</summary>
public class LogoScene : Behaviour
{
    private readonly string nextSceneName = "Start";
    private readonly Node logo = null!;

    // TODO: starts the services that must exist before anything else, and reads the version of the content
    protected override void Started()
    {
        var operation = Scenes.Prepare(nextSceneName);
        logo.Scale = new(0.8f);
        logo.Alpha = 0;
        Play(new Sequence()
            .Append(logo.ScaleTo(1, 0.5f).With(Ease.OutBack))
            .Join(logo.FadeTo(1, 0.3f))
            .AppendInterval(0.6f)
            .AppendCallback(operation.Show));
    }
}

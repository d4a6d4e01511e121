namespace LanternTiles;

/// <summary>A page to read. In its text a line after "# " is a heading.</summary>
public class LegalPage : Behaviour
{
    public Text title = null!;

    /// <summary>Copied for each heading and each paragraph, into the column that they stand in.</summary>
    public Node heading = null!, paragraph = null!;
    public Button btnClose = null!;

    public void show(string titleText, string text)
    {
        title.Value = titleText;
        foreach (var line in text.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            var isHeading = line.StartsWith("# ");
            var copy = (isHeading ? heading : paragraph).Copy(heading.Parent);
            copy.Get<Text>()!.Value = isHeading ? line[2..] : line;
            copy.IsActive = true;
        }
    }

    protected override void Started() => Get<ViewAction>()!.closeBy(btnClose);
}

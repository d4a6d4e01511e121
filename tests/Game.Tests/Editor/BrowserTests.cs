using System.Numerics;

namespace LanternTiles.Tests;

/// <summary>The levels of the game and the map pool, and what passes between them.</summary>
public class BrowserTests : EditorTest
{
    private static EditorTarget Pool => Editor.goChapterView.GetBelow<EditorTarget>()!;

    [Fact]
    public void Look()
    {
        Host.SavePicture("/tmp/browser1.png");
        Click("btnGenerateMeta");
        Host.Step();
        Host.SavePicture("/tmp/browser2.png");
        Assert.True(!Host.Errors.Any(), string.Join("\n", Host.Errors.Select(e => e[..Math.Min(e.Length, 900)])));
    }

    private static void Click(string name) => Editor.goChapterView.FindBelow(name)!.Get<Button>()!.Click();
}

/*
 * Checks that puppets show their art again after its bundle was closed and a new one of the same
 * name was opened. Both tests keep one order: open, look, close together with the assets, look
 * without the art, delete the zip, open again, look. The look in between matters, because a search
 * that found nothing must not be remembered.
 */
using SkiaSharp;

namespace LanternTiles.Engine.Tests;

[Collection("Engine")]
public class PuppetArtTests : BundleTest
{
    private const string Art = """
        <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100" width="100" height="100">
          <g id="body"><rect width="100" height="100" fill="#f00"/></g>
        </svg>
        """;

    /// <summary>
    /// The three files reach the art in different ways: by a picture line with the part body, by a
    /// movement that names the whole owl, and by one that names only its element body.
    /// </summary>
    [Theory]
    [InlineData("picture owl\nstand 1 loop\nbody: 0 turn 1")]
    [InlineData("spark 1 loop\nowl: 0 alpha 1")]
    [InlineData("spark 1 loop\nowl#body: 0 alpha 1")]
    public void A_puppet_is_seen_again_when_the_bundle_of_its_art_was_closed_and_opened(string file)
    {
        var art = Open("art.zip", ("owl.svg", Art));
        var puppet = new Node("owl", Scenes.Root) { Position = new(300, 300) }.Add(new Puppet { Data = PuppetReader.Read("owl.puppet", file) });
        puppet.Play(puppet.Data!.MovementNames.First());
        Assert.Equal(SKColors.Red, Seen());

        Assets.Close(art, withAssets: true);
        Assert.NotEqual(SKColors.Red, Seen());
        File.Delete(Path.Combine(Folder, "art.zip"));
        Open("art.zip", ("owl.svg", Art));
        Assert.Equal(SKColors.Red, Seen());
        Assert.Empty(Logged);
    }

    [Fact]
    public void A_resting_puppet_is_one_picture_again_when_it_was_looked_at_without_its_art()
    {
        var art = Open("art.zip", ("owl.svg", Art));
        var skin = PuppetReader.Read("owl.puppet", "picture owl\nstand 1 loop\nbody: 0 turn 1").Body.Skins[0];
        Assert.True(IsWhole());
        Assets.Close(art, withAssets: true);
        Assert.False(IsWhole());
        File.Delete(Path.Combine(Folder, "art.zip"));
        Open("art.zip", ("owl.svg", Art));
        Assert.True(IsWhole());

        bool IsWhole()
        {
            for (var frame = 0; frame < 4; frame++) // it is asked for, loaded, drawn and taken
            {
                _ = skin.Whole;
                SpinWait.SpinUntil(() => Worker.Running == 0);
                Seen();
            }
            return skin.Whole is not null;
        }
    }

    /// <summary>
    /// Nodes count y from the bottom and pixels from the top, so a puppet at y 300 is looked for in
    /// row 1280 - 300 = 980.
    /// </summary>
    private static SKColor Seen()
    {
        using var picture = Renderer.Capture();
        using var pixels = SKBitmap.FromImage(picture);
        return pixels.GetPixel(300, 1280 - 300);
    }
}

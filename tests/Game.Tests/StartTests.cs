using SkiaSharp;

namespace LanternTiles.Tests;

[Collection("Whole game")]
public class StartTests : GameTest
{
    [Fact]
    public void The_title_screen_follows_the_logo_and_its_button_goes_down_with_a_sound()
    {
        InitializeOnLoad.Initialize();
        Host.WaitForScene("Logo", 1);
        Host.WaitForScene("Start", 5);
        Host.Run(2);
        Assert.Equal("Audio/bgm4.ogg", Music.Clip?.Name);
        var button = Host.Find("btnPlay");
        Assert.True(IsAmber(ColourOf(button)));

        var clicks = 0;
        button.Get<Button>()!.Clicked += () => clicks++;
        Host.Tap(button);
        Assert.Equal(1, clicks);
        Assert.Contains(Sounds.Playing, voice => voice.Clip.Name == "Audio/button.ogg");
        Assert.Empty(Host.Errors);
    }

    /// <summary>Left of the label.</summary>
    private SKColor ColourOf(Node button)
    {
        using var picture = Host.TakePicture();
        using var pixels = SKBitmap.FromImage(picture);
        var place = button.ToWorld(new(-120, 0));
        return pixels.GetPixel((int)place.X, (int)(Screen.Size.Y - place.Y));
    }

    private static bool IsAmber(SKColor colour) => colour is { Red: > 220, Green: > 120 and < 220, Blue: < 120 };
}

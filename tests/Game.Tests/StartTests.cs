namespace LanternTiles.Tests;

[Collection("Whole game")]
public class StartTests : GameTest
{
    [Fact]
    public void The_title_screen_follows_the_logo_and_its_button_plays_a_sound()
    {
        InitializeOnLoad.Initialize();
        Host.WaitForScene("Logo", 1);
        Host.WaitForScene("Start", 5);
        Host.Run(0.5f);
        Assert.Equal("Audio/bgm4.ogg", Music.Clip?.Name);

        Host.Tap("btnPlay");
        Assert.Contains(Sounds.Playing, voice => voice.Clip.Name == "Audio/button.ogg");
        Assert.Empty(Host.Errors);
    }
}

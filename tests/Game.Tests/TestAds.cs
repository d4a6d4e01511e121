namespace LanternTiles.Tests;

/// <summary>Always has a video, of half a second.</summary>
public class TestAds : IAdNetwork
{
    public bool HasVideo => true;

    /// <summary>The player sees it to its end.</summary>
    public bool IsSeen { get; set; } = true;
    public int Shown { get; private set; }

    public void ShowVideo(Action<bool> ended)
    {
        Shown++;
        MainThread.Post(() => ended(IsSeen), 0.5f);
    }
}

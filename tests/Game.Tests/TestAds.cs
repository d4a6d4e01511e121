namespace LanternTiles.Tests;

/// <summary>Has no advertisements, so that the game offers nothing for one.</summary>
public class NoAds : IAdNetwork
{
    public void Init(Action ready) { }
    public IAd Create(AdKind kind, string unitId, Action<AdNews> told) => throw new NotSupportedException();
    public void OpenTestSuite() { }
    public void SetTestDevices(IReadOnlyList<string> ids) { }
}

/// <summary>Always has an advertisement, of half a second.</summary>
public class TestAds : IAdNetwork
{
    /// <summary>The player sees it to its end.</summary>
    public bool IsSeen { get; set; } = true;

    /// <summary>The network fails to show what it has.</summary>
    public bool IsBroken { get; set; }

    /// <summary>Videos that were shown.</summary>
    public int Shown { get; private set; }
    public int Interstitials { get; private set; }

    public void Init(Action ready) => ready();

    public IAd Create(AdKind kind, string unitId, Action<AdNews> told) => new Ad(this, kind, told);
    public void OpenTestSuite() { }
    public void SetTestDevices(IReadOnlyList<string> ids) { }

    private sealed class Ad(TestAds ads, AdKind kind, Action<AdNews> told) : IAd
    {
        public bool IsReady => true;

        public void Load() => told(new(AdStep.Loaded));

        public void Show()
        {
            if (ads.IsBroken)
                throw new InvalidOperationException("out of order");
            if (kind == AdKind.Video)
                ads.Shown++;
            else
                ads.Interstitials++;
            told(new(AdStep.Opened));
            MainThread.Post(() =>
            {
                if (ads.IsSeen)
                    told(new(AdStep.Earned));
                told(new(AdStep.Closed));
            }, 0.5f);
        }

        public void Destroy() { }
    }
}

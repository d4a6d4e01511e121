namespace LanternTiles;

/// <summary>
/// Short shows of our own in the place of videos: nothing is advertised, nothing comes from a network. Interstitials come only for
/// testers, who have the setting or name a test device; for players they never load.
/// </summary>
public class ShowNetwork : IAdNetwork
{
    public const string SETTING = "TestInterstitials";

    private static readonly string[] shows = ["show/last-light", "show/race", "show/just-one"];

    private int shown;
    private bool hasInterstitials;

    public void Init(Action ready)
    {
        hasInterstitials = ServiceSettings.Get(SETTING) == "true";
        ready();
    }

    public IAd Create(AdKind kind, string unitId, Action<AdNews> told) => new ShowAd(this, kind, told);

    /// <summary>The next show, for nothing.</summary>
    public void OpenTestSuite() => ShowStage.Open(Assets.Load<Template>(ChooseShow())!, _ => { });

    /// <summary>Whoever names one is a tester, at this device.</summary>
    public void SetTestDevices(IReadOnlyList<string> ids) => hasInterstitials = true;

    /// <summary>Shows come one after the other, and each day begins with another one, as many players see only one a day.</summary>
    private string ChooseShow() => shows[(Game.now(true) / Util.SECONDS_PER_DAY + shown++) % shows.Length];

    private sealed class ShowAd(ShowNetwork network, AdKind kind, Action<AdNews> told) : IAd
    {
        private Template? show;

        public bool IsReady => show is not null;

        public void Load()
        {
            if (kind == AdKind.Interstitial && !network.hasInterstitials)
                return;
            var name = network.ChooseShow();
            Worker.Run(() =>
            {
                var template = Assets.Load<Template>(name);
                template?.LoadAssets();
                return template;
            }, Take, Scenes.Survivors);
        }

        public void Show() => ShowStage.Open(show!, isSeen =>
        {
            if (isSeen)
                told(new(AdStep.Earned));
            told(new(AdStep.Closed));
        });

        public void Destroy() => show = null;

        private void Take(Template? template)
        {
            show = template;
            told(template is null ? new(AdStep.LoadFailed, "the show can't be read") : new(AdStep.Loaded));
        }
    }
}

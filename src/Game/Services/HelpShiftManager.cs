using static LanternTiles.Language;

namespace LanternTiles;

/// <summary>A support desk: it answers what players ask most, and takes further questions.</summary>
public interface ISupportDesk
{
    /// <summary>Who would ask.</summary>
    void SetUser(IReadOnlyDictionary<string, string> metadata);
    void ShowFAQs();
}

/// <summary>The packaged questions and answers. Nobody is told who reads them.</summary>
public class PackagedHelp : ISupportDesk
{
    public void SetUser(IReadOnlyDictionary<string, string> metadata) { }

    public void ShowFAQs() => Util.showView(Game.loadAssetS<Template>("Assets/Update/Game/Map/Prefabs/HelpView.prefab", "map"));
}

/// <summary>The way to the support desk.</summary>
public class HelpShiftManager : Behaviour
{
    /// <summary>The one place that chooses the desk.</summary>
    internal static ISupportDesk Support { get; set; } = new PackagedHelp();

    /// <param name="aid">What advertising calls the device.</param>
    /// <param name="vid">Its short form.</param>
    public void init(string aid, string vid)
    {
        var cloudId = CloudStorage.Instance.cloudID;
        Dictionary<string, string> metadata = new()
        {
            ["adid"] = aid,
            ["vid"] = vid,
            ["reback_id"] = cloudId != "" ? cloudId : FirebaseManager.GetInstance()!.firebaseUserId,
        };
        if (LoftwingPerformance.agreeAdTime != "")
            metadata["agreed_ad_targeting_time"] = LoftwingPerformance.agreeAdTime;
        Support.SetUser(metadata);
    }

    public void showFAQs() => Support.ShowFAQs();

    /// <summary>Begins a mail to the makers, and copies their address: not everybody has a program for mail.</summary>
    public void writeMail()
    {
        var address = Json.Read<LWConsentSetting>(Assets.Load<string>("loftwing")!).emailAddressForCRM;
        Browser.Write(address, TextOf(LanguageID.help_subject, VersionManager.resVersion));
        SharedClipboard.Copy(address);
        Util.showToast(TextOf(LanguageID.help_mail, address), stayTime: 4);
    }

    private static string TextOf(LanguageID key, string value) => LanguageMgr.getInstance().GetText(key).Replace("{0}", value);

    public static string escapeURL(string url) => Uri.EscapeDataString(url);
}

namespace LanternTiles;

/// <summary>
/// The player's consent. He accepts the terms before any outside service starts; where the law asks for it he also decides on
/// personalised advertising. Only the stored answers count, not that the dialog is over.
/// </summary>
public static class LWConsent
{
    public const string TOS_Agreed = "TOS_Agreed";
    public const string Targeting_Ads_Agreed = "Targeting_Ads_Agreed";
    public const string LOFTWING_AD_AGREETIME_KEY = "LOFTWING_AD_AGREETIME_KEY";

    /// <summary>Where personalised advertising needs a consent of its own.</summary>
    private static readonly string[] targetingCountries =
    [
        "BE", "FR", "IT", "LU", "NL", "DE", "DK", "IE", "GB", "GR", "PT", "ES", "AT", "FI", "SE", "HU", "CY", "CZ", "EE",
        "LV", "LT", "MT", "PL", "SK", "SI", "BG", "RO", "HR", "BR",
    ];

    private static Action? _callback;
    private static Node? dialog;

    /// <summary>The terms.</summary>
    public static bool IsAccepted => Store.GetInt(TOS_Agreed) == 1;

    /// <summary>Services may collect data.</summary>
    public static bool IsCollectionAllowed => IsAccepted && IsTargetingAgreed;

    /// <summary>The player's answer about advertising; where he wasn't asked, he agrees until he says otherwise.</summary>
    public static bool IsTargetingAgreed =>
        Store.Has(Targeting_Ads_Agreed) ? Store.GetInt(Targeting_Ads_Agreed) != 0 : !IsNeedTargetingAdsAgree();

    /// <param name="cc">A country; the player's own when left out.</param>
    public static bool IsNeedTargetingAdsAgree(string? cc = null) => targetingCountries.Contains(cc ?? Locale.Country);

    /// <summary>Asks for what the player hasn't accepted yet. A later call takes the place of one that still waits.</summary>
    /// <param name="callback">Called when there is nothing more to ask; at once on every start but the first.</param>
    public static void Begin(Action callback)
    {
        _callback = callback;
        if (IsAccepted)
            FinishConsent();
        else if (!dialog.Exists())
            ShowTerms();
    }

    /// <summary>Lets the player change his mind about advertising.</summary>
    public static void ShowOptOutAdsSetting(Action callback)
    {
        _callback = callback;
        Show<ConsentTargetingAds>("ConsentTargetingAds").OnDidClickSave += FinishConsent;
    }

    /// <summary>A dialog that can't be shown lets the game go on, and is offered again with the next start.</summary>
    private static void ShowTerms()
    {
        try
        {
            if (Locale.Country.Contains("KR"))
                Show<ConsentKR>("ConsentKR_Portrait").OnDidClickStartPlaying += FinishConsent;
            else if (IsNeedTargetingAdsAgree())
                Show<ConsentEU>("ConsentEU_Portrait").OnDidClickStartPlaying += FinishConsentEU;
            else
                Show<ConsentWorld>("ConsentWorld").OnDidClickStartPlaying += FinishConsent;
        }
        catch (Exception error)
        {
            Log.Exception(error, nameof(LWConsent));
            FinishConsent();
        }
    }

    private static T Show<T>(string template) where T : ConsentView
    {
        var canvas = Util.getCurrentCanvas() ?? throw new InvalidOperationException($"Scene {Scenes.Current} has no place for {template}");
        var view = Assets.Load<Template>(template)!.Make<T>(canvas);
        dialog = view.Node;
        return view;
    }

    private static void FinishConsentEU()
    {
        FinishConsent();
        Store.Set(LOFTWING_AD_AGREETIME_KEY, (int)Util.getTimeStamp(true));
    }

    private static void FinishConsent()
    {
        var callback = _callback;
        _callback = null;
        Guard.Call(callback);
    }
}

/// <summary>"loftwing.json": who makes the game, and his pages. The publisher fills it in.</summary>
public class LWConsentSetting
{
    public string companyDisplayName = "";

    // The packaged pages, without language and ending.
    public string termsOfServiceURL = "", privacyPolicyURL = "", advertisingPartnersURL = "";
    public string emailAddressForCRM = "";

    public bool DidFillEverything() => !new[]
    {
        companyDisplayName, termsOfServiceURL, privacyPolicyURL, advertisingPartnersURL, emailAddressForCRM,
    }.Contains("");
}

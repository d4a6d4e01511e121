namespace LanternTiles;

/// <summary>What the dialogs about the player's consent share: they name the maker and open his pages.</summary>
public abstract class ConsentView : Behaviour
{
    // Missing where a page isn't offered.
    public Button? btnTerms, btnPrivacy, btnPartners;

    /// <summary>Texts with {0} for the maker's name and {1} for his e-mail address.</summary>
    public List<Text> labels = [];

    public Template legalPage = null!;

    private readonly LWConsentSetting setting = Json.Read<LWConsentSetting>(Assets.Load<string>("loftwing")!);

    protected override void Started()
    {
        foreach (var label in labels)
            label.Value = Format(label.Value);
        Link(btnTerms, "terms_service", setting.termsOfServiceURL);
        Link(btnPrivacy, "terms_privacy", setting.privacyPolicyURL);
        Link(btnPartners, "terms_partners", setting.advertisingPartnersURL);
    }

    private string Format(string text) => string.Format(text, setting.companyDisplayName, setting.emailAddressForCRM);

    /// <summary>The pages are packaged: they can be read without a network.</summary>
    private void Link(Button? button, string titleKey, string page)
    {
        if (button is null)
            return;
        ViewAction.press(button, () =>
        {
            var text = Assets.Load<string>($"{page}-{LanguageMgr.getInstance().GetNextSelectedLanguageName()}")!;
            legalPage.Make<LegalPage>(Util.getCurrentCanvas()).show(LanguageMgr.getInstance().GetText(titleKey), Format(text));
        });
    }
}

/// <summary>A dialog in which the player accepts the terms.</summary>
public abstract class ConsentTerms : ConsentView
{
    public Action? OnDidClickStartPlaying;

    public Toggle termsOfServiceToggle = null!;
    public Button btnStart = null!;

    /// <summary>Covers the start button while it does nothing.</summary>
    public Node btnInactive = null!;

    protected virtual bool CanStart => termsOfServiceToggle.IsOn;

    protected override void Started()
    {
        base.Started();
        foreach (var toggle in Node.AllBelow<Toggle>())
            toggle.Changed += _ => OnValueChange();
        ViewAction.press(btnStart, OnClickStartPlayingButton);
        CheckToggleStatus();
    }

    protected virtual void Save() => Store.Set(LWConsent.TOS_Agreed, 1);

    private void OnValueChange()
    {
        AudioManager.getInstance().PlayEffect("button");
        CheckToggleStatus();
    }

    private void CheckToggleStatus() => btnInactive.IsActive = !CanStart;

    private void OnClickStartPlayingButton()
    {
        if (!CanStart)
            return;
        Save();
        Store.Flush(wait: true);
        Get<ViewAction>()!.close();
        OnDidClickStartPlaying?.Invoke();
    }
}

public class ConsentWorld : ConsentTerms;

/// <summary>Korea: a box of its own for the protection of data.</summary>
public class ConsentKR : ConsentTerms
{
    public Toggle protectionPolicyToggle = null!;

    protected override bool CanStart => base.CanStart && protectionPolicyToggle.IsOn;
}

/// <summary>Europe and Brazil: the player also decides on personalised advertising. He can play without it.</summary>
public class ConsentEU : ConsentTerms
{
    public Toggle targetingAdsToggle = null!;

    protected override void Save()
    {
        base.Save();
        Store.Set(LWConsent.Targeting_Ads_Agreed, targetingAdsToggle.IsOn ? 1 : 0);
    }
}

/// <summary>Changes the answer about advertising. Every change counts at once.</summary>
public class ConsentTargetingAds : ConsentView
{
    public Action? OnDidClickSave;

    public Toggle targetingAdsToggle = null!;
    public Button btnSave = null!;

    protected override void Started()
    {
        base.Started();
        targetingAdsToggle.IsOn = LWConsent.IsTargetingAgreed;
        targetingAdsToggle.Changed += isOn =>
        {
            AudioManager.getInstance().PlayEffect("button");
            Store.Set(LWConsent.Targeting_Ads_Agreed, isOn ? 1 : 0);
        };
        Get<ViewAction>()!.holdBack(targetingAdsToggle.Node);
        Get<ViewAction>()!.closeBy(OnClickSaveButton, btnSave);
    }

    private void OnClickSaveButton()
    {
        Get<ViewAction>()!.close();
        OnDidClickSave?.Invoke();
    }
}

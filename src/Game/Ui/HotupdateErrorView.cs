using static LanternTiles.EventConfig;

namespace LanternTiles;

/// <summary>An update has failed. It is tried again when the player wants it, or he plays what he has.</summary>
public class HotupdateErrorView : Behaviour
{
    private readonly Text txtReason = null!;
    private readonly Button btnOK = null!, btnSkip = null!;

    protected override void Started()
    {
        ViewAction.press(btnOK, () => answer(GAME.HOTUPDATE_ERROR_CONTINUE_CLICKED));
        ViewAction.press(btnSkip, () => answer(GAME.FIREBASE_DOWNLOAD_TIMEOUT));
    }

    public void show(HotUpdateFault fault)
    {
        txtReason.Value = LanguageMgr.getInstance().GetText(fault switch
        {
            HotUpdateFault.Disk => "update_disk",
            HotUpdateFault.Unfinished => "update_unfinished",
            _ => "toast_noNetwork",
        });
        Node.IsActive = true;
    }

    private void answer(GAME evt)
    {
        Node.IsActive = false; // first, as what fails at once shows it again
        EventManager.GetInstance().DispachEvent(evt);
    }
}

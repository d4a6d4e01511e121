using static LanternTiles.EventConfig;

namespace LanternTiles;

/// <summary>An update has failed or takes long. The player tries again or waits, or he plays what he has.</summary>
public class HotupdateErrorView : Behaviour
{
    private readonly Node broken = null!, clock = null!; // the signs over the text
    private readonly Text txtReason = null!, txtOK = null!;
    private readonly Button btnOK = null!, btnSkip = null!;

    private HotUpdateFault fault;

    protected override void Started()
    {
        ViewAction.press(btnOK, goOn);
        ViewAction.press(btnSkip, () => answer(GAME.FIREBASE_DOWNLOAD_TIMEOUT));
    }

    public void show(HotUpdateFault fault)
    {
        this.fault = fault;
        clock.IsActive = fault == HotUpdateFault.Slow;
        broken.IsActive = !clock.IsActive;
        txtReason.Value = LanguageMgr.getInstance().GetText(fault switch
        {
            HotUpdateFault.Disk => "update_disk",
            HotUpdateFault.Unfinished => "update_unfinished",
            HotUpdateFault.Slow => "update_slow",
            _ => "toast_noNetwork",
        });
        txtOK.Value = LanguageMgr.getInstance().GetText(fault == HotUpdateFault.Slow ? "update_wait" : "game_try_again");
        Node.IsActive = true;
    }

    private void goOn()
    {
        if (fault == HotUpdateFault.Slow)
            Node.IsActive = false; // the download has never stopped
        else
            answer(GAME.HOTUPDATE_ERROR_CONTINUE_CLICKED);
    }

    private void answer(GAME evt)
    {
        Node.IsActive = false; // first, as what fails at once shows it again
        EventManager.GetInstance().DispachEvent(evt);
    }
}

/*
 * Asks for coins to open a chapter: init must run before the confirm button is pressed, because
 * pay, which goes along as the callback of the closing, reads price and chapter from the fields.
 */
namespace LanternTiles;

/// <summary>Asks whether to open a chapter for coins.</summary>
public class NoMatchView : Behaviour
{
    public Button btnClose = null!, btnConfirm = null!;
    public Text contentText = null!;

    private int coin, chapterId;

    public void init(int coinNum, int chapterId)
    {
        (coin, this.chapterId) = (coinNum, chapterId);
        var question = LanguageMgr.getInstance().GetText("chapter_unlock", "Do you want to spend {0} coins unlocking the chapter?");
        contentText.Value = string.Format(question, coinNum);
    }

    protected override void Started()
    {
        ViewAction.press(btnConfirm, () => close(pay));
        Get<ViewAction>()!.holdBack(btnConfirm.Node);
        Get<ViewAction>()!.closeBy(() => close(null), btnClose);
    }

    public void close(Action? cb) => Get<ViewAction>()!.closeInFixedTime(0.34f, cb, "NoMatch_end");

    private void pay()
    {
        // UnlockChapter returns without effect for an open chapter, so without this check the
        // coins would be gone for nothing.
        var game = Game.getInstance();
        if (game.player.isChapterOpen(chapterId))
            return; // there is nothing to pay for
        game.player.addCoin(-coin, Player.PCR.UNLOCK_CHAPTER);
        game.preGame.UnlockChapter(chapterId);
    }
}

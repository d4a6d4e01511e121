using SkiaSharp;
using static LanternTiles.EventConfig;

namespace LanternTiles;

/// <summary>Shows the picture that was just taken, and shares it on its card.</summary>
public class ScreenShotShareView : Behaviour
{
    public Button btnClose = null!, btnShare = null!;

    /// <summary>Where the picture stands; it keeps its size.</summary>
    public Image content = null!;

    private Picture? contentTexure;
    private byte[] bytes = [];
    private string sharePath = "";

    /// <param name="sharePath">The file of the card.</param>
    /// <param name="texture">The bare picture.</param>
    /// <param name="shareTexture">The card.</param>
    public void init(string sharePath, SKBitmap texture, SKBitmap shareTexture)
    {
        this.sharePath = sharePath;
        bytes = shareTexture.Encode(SKEncodedImageFormat.Jpeg, 100).ToArray();
        content.Picture = contentTexure = new Picture(texture);
        content.Get<ScreenShotView>()?.setLimitY(-content.Node.Size.Y / 2, content.Node.Size.Y / 2);
    }

    protected override void Started()
    {
        ViewAction.press(btnShare, share);
        Get<ViewAction>()!.closeBy(btnClose);
        Get<ViewAction>()!.onBack(() =>
        {
            if (!Game.getInstance().isBackeyLocked())
                btnClose.Click();
        });
        EventManager.GetInstance().DispachLuaEvent(GAME.SCREEN_SHARE_VIEW_SHOW);
    }

    protected override void Destroyed()
    {
        EventManager.GetInstance().DispachLuaEvent(GAME.SCREEN_SHARE_VIEW_CLOSE);
        contentTexure?.Dispose();
    }

    private void share()
    {
        ShareManager.shareImg(sharePath, bytes);
        Get<ViewAction>()!.close();
    }
}

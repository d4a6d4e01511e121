using System.Numerics;
using SkiaSharp;
using static LanternTiles.EventConfig;

namespace LanternTiles;

/// <summary>The camera: a frame that the player moves over the screen, and the picture of what it holds.</summary>
public class ScreenShotManager : Behaviour
{
    private const float FlashTime = 0.2f;

    public Template screenshotPb = null!, crackPb = null!, sharePb = null!;

    /// <summary>The card that the picture is shared on, and the name in its corner.</summary>
    public Picture bg = null!, waterMarkSp = null!;

    private Node? screenshotView, crackView;

    /// <summary>A picture is being taken.</summary>
    private bool isTakePhotoLocked;

    /// <summary>Lays the frame over the scene. It is as wide as the screen.</summary>
    public Node? showScreenshot(Vector2 pos)
    {
        if (!screenshotView.Exists())
            screenshotView = Util.showView(screenshotPb);
        if (screenshotView is null)
            return null;
        screenshotView.SetParent(Util.getCurrentCanvas(), keepPlace: false);
        screenshotView.IsActive = true;
        screenshotView.Position = pos;
        screenshotView.Size = new Vector2(Screen.Size.X);
        screenshotView.Get<ScreenShotView>()!.setLimitY(-Screen.Size.Y / 2, Screen.Size.Y / 2);
        return screenshotView;
    }

    public void hideScreenshot()
    {
        if (screenshotView.Exists())
            screenshotView.IsActive = false;
    }

    public void destroyScreenshot()
    {
        if (screenshotView.Exists())
            screenshotView.Destroy();
    }

    public void setScreenShotDragLocked(bool isLocked)
    {
        if (screenshotView.Exists())
            screenshotView.Get<ScreenShotView>()!.setDragLocked(isLocked);
    }

    /// <summary>Takes what the frame holds at the end of this frame, and offers to share it.</summary>
    public void takeScreenshot()
    {
        if (isTakePhotoLocked || !screenshotView.Exists())
            return;
        isTakePhotoLocked = true;
        var size = screenshotView.Size;
        var foot = screenshotView.Position.Y + (Screen.Size.Y - size.Y) / 2;
        Util.takenScreenShot(new Rect(new Vector2(0, foot), size), bg, waterMarkSp, offer, finish);
    }

    /// <summary>A flash, and then the call.</summary>
    public void crack(Action? cb)
    {
        if (!crackView.Exists())
            crackView = Util.showView(crackPb);
        if (crackView is null)
            return;
        crackView.SetParent(Util.getCurrentCanvas(), keepPlace: false);
        (crackView.IsActive, crackView.Alpha) = (true, 1);
        AudioManager.getInstance().PlayEffect("camera");
        Play(new Sequence().Append(crackView.FadeTo(0, FlashTime)).AppendCallback(() =>
        {
            if (crackView.Exists())
                crackView.IsActive = false;
            cb?.Invoke();
        }));
    }

    private void offer(SKBitmap card, SKBitmap shot)
    {
        var path = Path.ChangeExtension(Path.Combine(UserFolder.Current, "screenshot"), "jpg");
        Util.writeFileBytes(path, card.Encode(SKEncodedImageFormat.Jpeg, 100).ToArray());
        Util.showView(sharePb)?.Get<ScreenShotShareView>()!.init(path, shot, card);
    }

    /// <summary>
    /// Lets the next picture be taken, and the scripts put the camera away. To be called also when no picture came about.
    /// </summary>
    private void finish()
    {
        isTakePhotoLocked = false;
        EventManager.GetInstance().DispachLuaEvent(GAME.TAKE_SCREEN_SHOT_FINISHED);
    }
}

/// <summary>Hands pictures to other programs.</summary>
public static class ShareManager
{
    /// <param name="path">The file that has the same picture, for programs that want one.</param>
    public static void shareImg(string path, byte[] bytes)
    {
        using var picture = SKBitmap.Decode(bytes);
        SharedClipboard.Copy(picture);
        Util.Log($"Copied; the picture lies in {path} as well");
        Util.showToast(LanguageMgr.getInstance().GetText(Language.LanguageID.camera_copied));
    }
}

using System.Numerics;
using SkiaSharp;
using static LanternTiles.MahjongUnit2D;

namespace LanternTiles;

/// <summary>
/// Shows a tile in a tile set: the rectangle of its node is the face, sides and shadow reach beyond it. Shadow, ground and
/// face are one picture, so that a board of 300 tiles stays cheap to draw.
/// </summary>
public sealed partial class MahjongImage : Visual
{
    /// <summary>The part of all tile pictures that the face takes; its middle is theirs.</summary>
    private static readonly SKSize faceSize = new(97.5f, 126);

    /// <summary>The sides that are seen right of the face and below it.</summary>
    private static readonly SKSize sides = new(12.75f, 15);

    private Picture? shadow;
    private Picture? image;
    private Picture? imageContent;
    private Picture? imageBack;
    private bool isBack;
    private Picture? whole;

    public MahjongImage() => IsHittable = true;

    public void init(int value) => setId(value);

    /// <summary>Shows the face of a tile id, on its ground.</summary>
    /// <param name="value">0 or less changes only the back.</param>
    /// <param name="ignoreSprite">Changes only the back.</param>
    /// <param name="tileID">Takes the face from this set; the rest is always that of the current one.</param>
    public void setId(int value, bool ignoreSprite = false, TileSetId? tileID = null)
    {
        imageBack = getBackSprite();
        if (value > 0 && !ignoreSprite)
        {
            imageContent = tileID is { } set ? getSpriteById(value, set) : getSpriteById(value);
            image = getBGSpriteById(value);
        }
        Renew();
    }

    /// <summary>Shows a face that no tile id has.</summary>
    public void setContent(Picture face)
    {
        imageContent = face;
        Renew();
    }

    /// <summary>The shadow that a tile casts on others, or on the ground.</summary>
    public void setShadow(bool isRaised)
    {
        shadow = getShadowSprite(isRaised);
        Renew();
    }

    public static Picture? getShadowSprite(bool isRaised) => CurrentTileInfo?.getSprite(isRaised ? "common_mj/yy1.png" : "common_mj/yy2.png");

    public void FlopBack() => Show(back: true);
    public void FlopFront() => Show(back: false);

    private void Show(bool back)
    {
        isBack = back;
        Renew();
    }

    private void Renew()
    {
        whole = null;
        Redraw.Request();
    }

    public override void Draw(Painter painter)
    {
        whole ??= CurrentTileInfo?.Stack(shadow, image ?? getBGSpriteById(0), isBack ? imageBack : imageContent);
        if (whole is null)
            return;
        var face = Painter.Flipped(Node.Rect);
        face.Inflate(
            (whole.Size.X / faceSize.Width - 1) * face.Width / 2,
            (whole.Size.Y / faceSize.Height - 1) * face.Height / 2);
        painter.Draw(whole, face, Colour);
    }

    public override bool Covers(Vector2 point)
    {
        var rect = Node.Rect;
        return point.X >= rect.Min.X && point.X <= rect.Max.X + sides.Width * rect.Size.X / faceSize.Width
            && point.Y <= rect.Max.Y && point.Y >= rect.Min.Y - sides.Height * rect.Size.Y / faceSize.Height;
    }
}

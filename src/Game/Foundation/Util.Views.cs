using SkiaSharp;

namespace LanternTiles;

public static partial class Util
{
    /// <summary>Where the dialogs of this scene stand.</summary>
    public static Node? getCurrentCanvas() => Scenes.Root.FindBelow("Canvas");

    /// <summary>Opens a view; null, and reported, when there is no template.</summary>
    /// <param name="template">The view.</param>
    /// <param name="initActive">Shows it at once. It is made in any case, and can be set up while hidden.</param>
    /// <param name="parent">The current canvas when left out.</param>
    public static Node? showView(Template? template, bool initActive = true, Node? parent = null)
    {
        if (template is null)
        {
            Log("showView prefab null", LogLevel.Error);
            return null;
        }
        var view = template.Make(parent ?? getCurrentCanvas());
        view.IsActive = initActive;
        return view;
    }

    /// <summary>Opens the information dialog.</summary>
    /// <param name="paramStr">An <see cref="EvtInfoViewParam"/> as JSON.</param>
    public static void showInfoView(string paramStr, Action? leftCb, Action? rightCb, Action? closeCb) =>
        rightCb?.Invoke(); // TODO: show the dialog; until then it counts as read

    // Colours

    public static void setGraphicAlpha(Visual? graphic, float a)
    {
        if (graphic is not null)
            graphic.Alpha = a;
    }

    /// <summary>Changes the colours, and keeps the alpha of each.</summary>
    public static void setGraphicRGB(SKColor colour, params ReadOnlySpan<Visual?> graphics)
    {
        foreach (var graphic in graphics)
        {
            if (graphic is not null)
                graphic.Colour = colour.WithAlpha(graphic.Colour.Alpha);
        }
    }

    public static void setImageGray(bool isGray, params ReadOnlySpan<Visual?> images)
    {
        foreach (var image in images)
        {
            if (image is not null)
                image.IsGrey = isGray;
        }
    }
}

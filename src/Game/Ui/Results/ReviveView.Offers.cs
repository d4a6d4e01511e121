using System.Numerics;

namespace LanternTiles;

// The store's offers below the dialog: a strip to drag, which comes to rest with one of them in the middle.
public partial class ReviveView
{
    /// <summary>Design pixels a second. Slower than that, the strip moves to the next offer by itself.</summary>
    private const float autoMoveCenterSpeed = 200;

    /// <summary>An offer a third of its way from the middle is half seen, and never less.</summary>
    private const float FadeRate = 1.5f, LeastAlpha = 0.5f;

    /// <summary>Where the offers stand, in a row.</summary>
    public Node timeLimitBundleNode = null!;
    public ScrollView bundleScrollRect = null!;
    public ChapterDrag bundleDrag = null!;

    /// <summary>Where the dialog stands with offers below it.</summary>
    public Vector2 placeAboveBundles;

    /// <summary>One dot for each offer, made like the first.</summary>
    public Node goBundleProgress = null!, pbBundleProgressItem = null!;
    public Picture spriteSelected = null!, spriteUnselected = null!;

    /// <summary>Dialogs since the program started. Every other one has its offers the other way round.</summary>
    private static int s_sortProgress;
    private readonly bool isAddBundleHead = s_sortProgress++ % 2 == 1;

    private readonly List<Node> cgBundles = [];
    private readonly List<Image> imgBundleProgress = [];
    private bool isBundleInited, isDraging, needMoveCenter;
    private ValueTween? moveAnim;

    /// <summary>Where the strip stands: 0 at the first offer, 1 at the second.</summary>
    private float bundlePlace => bundleScrollRect.NormalisedPosition.X * (cgBundles.Count - 1);

    private void tryInitBundles()
    {
        if (isBundleInited || !game.iAP.hasInitFinished())
            return;
        isBundleInited = true;
        bundleScrollRect.Node.IsActive = true;
        addTimeLimitBundle();
        addRoadPrivilege();
        bundleScrollRect.Node.IsActive = cgBundles.Count > 0;
        if (cgBundles.Count > 0)
            bundleScrollRect.Node.Parent!.Position = placeAboveBundles;
        bundleScrollRect.Moved += _ => followBundles();
        bundleDrag.EOnBeginDrag += _ =>
        {
            isDraging = needMoveCenter = true;
            moveAnim?.Kill();
        };
        bundleDrag.EOnEndDrag += _ =>
        {
            isDraging = false;
            followBundles(); // the strip may stand still already
        };
    }

    private void addTimeLimitBundle() =>
        addBundle("timelimitbundle", "Assets/Update/Game/TimeLimitBundle/Prefab/failTimeLimitBundle.prefab", "init", "");

    private void addRoadPrivilege()
    {
        Util.Log($"addRoadPrivilege {game.isRoadWitchVaild} {player.hasRoadPrivilege}");
        if (game.isRoadWitchVaild && !player.hasRoadPrivilege)
            addBundle("roadwitch", "Assets/Update/Game/Activity/RoadWitch/Prefab/failRoadPrivilege.prefab", "updateView", $"{(int)recoverItem}");
    }

    /// <summary>The offer itself knows whether there is one now: otherwise it hides.</summary>
    private void addBundle(string bundle, string path, string start, string text)
    {
        if (Util.showView(path, bundle, timeLimitBundleNode) is not { } offer)
            return;
        offer.Get<LuaBehaviour>()!.doLuaFunction(start, text);
        if (!offer.IsActive)
        {
            offer.Destroy();
            return;
        }
        if (isAddBundleHead)
            offer.ToBack();
        cgBundles.Insert(isAddBundleHead ? 0 : cgBundles.Count, offer);
        timeLimitBundleNode.Size += new Vector2(offer.Size.X, 0);
        var dot = pbBundleProgressItem.Copy(goBundleProgress);
        dot.IsActive = true;
        imgBundleProgress.Add(dot.Get<Image>()!);
        bundleScrollRect.NormalisedPosition = default;
        updateBundles();
        updateBundleProgress();
    }

    private void updateBundles()
    {
        foreach (var (index, offer) in cgBundles.Index())
            offer.Alpha = Math.Max(1 - FadeRate * Math.Abs(bundlePlace - index), LeastAlpha);
    }

    private void updateBundleProgress()
    {
        var seen = Math.Clamp((int)MathF.Round(bundlePlace), 0, imgBundleProgress.Count - 1);
        foreach (var (index, dot) in imgBundleProgress.Index())
            dot.Picture = index == seen ? spriteSelected : spriteUnselected;
        goBundleProgress.IsActive = imgBundleProgress.Count > 1;
    }

    private void followBundles()
    {
        updateBundles();
        updateBundleProgress();
        if (!needMoveCenter || isDraging || Math.Abs(bundleScrollRect.Speed.X) > autoMoveCenterSpeed)
            return;
        needMoveCenter = false;
        bundleScrollRect.StopMovement();
        var target = MathF.Round(bundlePlace);
        var time = Math.Abs(target - bundlePlace) * timeLimitBundleNode.Size.X / autoMoveCenterSpeed;
        moveAnim = Play(new Tween<float>(() => bundleScrollRect.NormalisedPosition.X, x => bundleScrollRect.NormalisedPosition = new(x, 0),
            target, time, float.Lerp, bundleScrollRect));
    }
}

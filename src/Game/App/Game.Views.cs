namespace LanternTiles;

// Pictures, animations and small views that many screens share.
public partial class Game
{
    private readonly List<RewardItemIconConfig> lstRewardItemIcon = [];

    /// <summary>The animations that explain a rule, in the order of the tutorial's numbers.</summary>
    private readonly List<GuideTipsItemConfig> lstGuideCfgs = [];

    /// <summary>The views of the sprites on the board, in the order of their kinds.</summary>
    private readonly List<Template> lstSpritePb2D = [];
    private readonly List<PuppetData?> spriteAnimData = [];

    private Node? howToPlayView;

    public class RewardItemIconConfig
    {
        /// <summary>The number of a Player.PROP_KEY.</summary>
        public int propId;
        public Picture? sprite;
    }

    public class GuideTipsItemConfig
    {
        public string Path = "";
    }

    private void initAsset() => spriteAnimData.AddRange(
    [
        loadAsset<PuppetData>("Assets/Update/Game/Common/Spine/Sprite/jl_SkeletonData.asset", "common"),
        loadAsset<PuppetData>("Assets/Update/Game/Common/Spine/Sprite/jl2_SkeletonData.asset", "common"),
    ]);

    public Picture? getRewardItemSprite(int propId) => lstRewardItemIcon.Find(icon => icon.propId == propId)?.sprite;
    public Picture? getRewardItemSprite(Player.PROP_KEY key) => getRewardItemSprite((int)key);

    public int getGuideTipCount() => lstGuideCfgs.Count;

    public PuppetData? getGuideTipAnim(int index)
    {
        const string ending = "_SkeletonData.asset";
        if (lstGuideCfgs.ElementAtOrDefault(index) is not { Path: var path })
            return null;
        return loadAsset<PuppetData>("Assets/Update/Game/Guide/Spines/Tips/" + (path.EndsWith(ending) ? path : path + ending), "guide");
    }

    /// <summary>A new view of a sprite, by its tile id.</summary>
    public SpriteUnit2D InstantiateSprite2D(int id)
    {
        var kind = GameConfig.getColorAndValue(id).value - 1;
        var view = lstSpritePb2D[kind].Make<SpriteUnit2D>();
        view.anim.Data = spriteAnimData[kind];
        view.playIdle();
        return view;
    }

    /// <summary>Shows the one view that explains the game.</summary>
    public void showHowToPlay()
    {
        if (!howToPlayView.Exists())
            howToPlayView = loadAsset<Template>("Assets/Update/Game/Common/Prefabs/howToPlay.prefab", "common")?.Make();
        howToPlayView?.SetParent(Util.getCurrentCanvas(), keepPlace: false);
    }

    public void clearHowToPlayView() => howToPlayView = null;

    public void showTipsOrShop(string src, string reason) =>
        Tell(EventConfig.GAME.OPEN_SHOP, new EVTOpenShop { isManually = false, src = src, reason = reason });

    /// <summary>Opens the page where the game is to be had.</summary>
    public static void androidGotoReview() => Browser.Open(IPConfig.GetString(IPConfig.UrlDownloadPage));

    /// <summary>Lets the background of the start come in once; then it goes on by itself.</summary>
    public void playBgAnim(Action? cb)
    {
        if (!bgAnim.Exists())
        {
            cb?.Invoke();
            return;
        }
        bgAnim.SetUp();
        bgAnim.Play("in", loops: false).Completed += () =>
        {
            bgAnim.Play("repeat", loops: true);
            cb?.Invoke();
        };
    }
}

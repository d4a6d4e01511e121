using static LanternTiles.Player;

namespace LanternTiles;

/// <summary>The level is about to be lost: an item lets it go on.</summary>
public class ReviveView : Behaviour
{
    public Button btnShuffle = null!, btnBack = null!;
    public Text imgDes = null!;
    public Image reviveItemImage = null!;

    /// <summary>For a shuffle, a timer and a hammer.</summary>
    public List<Picture> lstSprites = [];

    private PROP_KEY recoverItem;

    private static int indexOf(PROP_KEY item) => item switch { PROP_KEY.K_ITEM_TIMER => 1, PROP_KEY.K_ITEM_HAMMER => 2, _ => 0 };

    // TODO: stock and price, the video, what will be lost, the offers
    public void init(PreGame.MissionInfo missionInfo, PROP_KEY reviveItem, bool isFree, int removeNormalTilesNum)
    {
        recoverItem = reviveItem;
        reviveItemImage.Picture = lstSprites[indexOf(reviveItem)];
        imgDes.Value = indexOf(reviveItem) switch { 0 => "Shuffle and go on?", 1 => "More time?", _ => "Break a way with the hammer?" };
    }

    protected override void Started()
    {
        btnShuffle.Clicked += () =>
        {
            close();
            EventManager.GetInstance().DispachEvent(EventConfig.GAME.REVIVE_GAME, new EVTReviveGame { item = recoverItem });
        };
        btnBack.Clicked += () =>
        {
            close();
            Game.getInstance().mahjong.scene2D?.failLevel(recoverItem == PROP_KEY.K_ITEM_TIMER ? FailType.TimeUp : FailType.NoMath);
        };
    }

    private void close()
    {
        AudioManager.getInstance().PlayEffect("button");
        Get<ViewAction>()!.close();
    }
}

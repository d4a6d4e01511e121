namespace LanternTiles;

// The level is lost, or can go on at a price.
public partial class GameScene2D
{
    public Template reviveViewPb = null!, failViewPb = null!;

    /// <summary>Revives in this level.</summary>
    public int retryReviveTimes;

    /// <summary>The tutorial holds back the loss without a free tile.</summary>
    public bool isNoWayPause;
    public bool hasPlayBossFail;

    /// <summary>A shuffle worked out beforehand, to be offered.</summary>
    public MahjongLayout.ShuffleResult? preShuffleResult;

    public void revive() { } // TODO
    public void noway() { } // TODO
    public void timeup() { } // TODO
    public void reviveGame() { } // TODO
    public void showReviveView() { } // TODO

    /// <summary>Gives the level up.</summary>
    public void failLevel(FailType failType) { } // TODO
    private void showFailView(EVTFailMission e) { } // TODO
}

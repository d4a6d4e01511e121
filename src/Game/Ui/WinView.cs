namespace LanternTiles;

/// <summary>The level is won.</summary>
public class WinView : Behaviour
{
    public Text textScore = null!;
    public Button btnContinue = null!;
    public Puppet goTop = null!;

    private Data data = new();

    /// <summary>What a won level has brought. The scripts read it too.</summary>
    public class Data
    {
        public LevelInfo levelInfo = new();
        public int mode, score, star, time, tileNum;
        public bool hasWand, isTriggerWand;
        public int dessertRewardTimes, snowNum, jewelQuality;
        public bool isUnlockNew;

        /// <summary>The best results before this one.</summary>
        public int oldMissionStar, oldMissionScore;
        public bool isUseBuffPool;
    }

    // TODO: the boxes with rewards
    public void init(Data data)
    {
        this.data = data;
        textScore.Value = $"{data.score}";
    }

    protected override void Started()
    {
        if (data.star > 0)
            goTop.Play($"winview_0{data.star}");
        btnContinue.Clicked += () => Game.getInstance().mahjong.scene2D?.forceQuit(data.levelInfo);
    }
}

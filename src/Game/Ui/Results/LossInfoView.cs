namespace LanternTiles;

/// <summary>What a lost level costs. It stands in the dialogs where a level can be lost.</summary>
public class LossInfoView : Behaviour
{
    /// <summary>Several things stand closer together, and closer still where they would not fit.</summary>
    private const float ScaleOfSeveral = 0.75f;

    /// <summary>A lost thing leaves so much of itself behind, else its card would be empty.</summary>
    private const float AlphaOfLost = 0.3f;

    /// <summary>The heart by mode; that of the first one where a mode has none of its own. Not every level takes one.</summary>
    public List<ResInfo> resInfos = [];

    /// <summary>The row, and each thing in it.</summary>
    public Node goRoot = null!, goHeart = null!, goStreak = null!, climbTowerNode = null!, goSnow = null!, goJewel = null!, taskNode = null!, goTry = null!, goTiles = null!;
    public Text txtHeart = null!, txtTry = null!, txtSnowNum = null!, txtRemoveNoramlTiles = null!;

    private LossInfo lossInfo = null!;

    private static Game game => Game.getInstance();
    private bool isNormal => lossInfo.levelInfo.LevelType == LevelType.Normal;
    private ResInfo res => resInfos.Find(res => res.LevelType == lossInfo.levelInfo.LevelType) ?? resInfos[0];

    public class ResInfo
    {
        public LevelType LevelType;
        public PuppetData? Heart;
    }

    public class LossInfo
    {
        /// <summary>The level is lost, and the things go before the player's eyes. Otherwise they are what he could lose.</summary>
        public bool useAnim;

        /// <summary>An item is offered that would keep these things.</summary>
        public bool isOffer;
        public LevelInfo levelInfo = new();
        public int streak;
        public PreGame.MissionInfo missionInfo = new();
        public int removeNormalTilesNum;
    }

    public void init(LossInfo lossInfo)
    {
        this.lossInfo = lossInfo;
        taskNode.IsActive = game.preGame.isTaskPointVaild && isNormal;
        showTiles();
        goHeart.IsActive = lossInfo.levelInfo.LevelType == LevelType.Stage
            || game.mahjong.scene2D is { isHeartAtStake: true } && !game.mahjong.currentData.IsHeartBack;
        goHeart.GetBelow<Puppet>()!.Data = res.Heart;
        txtHeart.Value = LanguageMgr.getInstance().GetNumbered("loss_heart", 1);
        Break(goHeart);
        goTry.IsActive = lossInfo.levelInfo.LevelType == LevelType.Adventure && !lossInfo.isOffer; // not even a win brings it back
        txtTry.Value = LanguageMgr.getInstance().GetNumbered("loss_try", 1);
        showStreak();
        climbTowerNode.IsActive = lossInfo.levelInfo.LevelType == LevelType.ClimbTower;
        After(0.5f, () => Break(climbTowerNode));
        showGathered();
        goTiles.IsActive |= !goRoot.Children.Any(thing => thing.IsActive); // "0 tiles": it really costs nothing
        rescale();
    }

    private void showTiles()
    {
        goTiles.IsActive = lossInfo.removeNormalTilesNum > 0;
        txtRemoveNoramlTiles.Value = LanguageMgr.getInstance().GetNumbered("loss_tiles", lossInfo.removeNormalTilesNum);
    }

    /// <summary>Snow and jewel of the board.</summary>
    private void showGathered()
    {
        var board = game.mahjong.scene2D;
        goSnow.IsActive = board is { snowNum: > 0 };
        txtSnowNum.Value = lossInfo.useAnim ? "" : $"x{board?.snowNum}";
        Lose(goSnow, "snow_melt");
        goJewel.IsActive = board is { hasJewel: true };
        goJewel.GetBelow<Puppet>()!.Skin = $"t{board?.JewelQuality}";
        Lose(goJewel, "jewel_lost");
    }

    /// <summary>Breaks a thing, or shows it whole as long as the player can keep it.</summary>
    private void Break(Node thing) => thing.GetBelow<Puppet>()!.Play(lossInfo.useAnim ? "liekai" : "whole", loops: false);

    /// <summary>Takes a thing away, or shows it as long as it is there.</summary>
    private void Lose(Node thing, string sound)
    {
        if (lossInfo.useAnim && thing.IsActive)
            AudioManager.getInstance().PlayEffect(sound);
        var puppet = thing.GetBelow<Puppet>()!;
        puppet.Play("animation", loops: false);
        puppet.IsFrozen = !lossInfo.useAnim;
        if (lossInfo.useAnim && thing.IsActive)
            After(puppet.LengthOf("animation"), () => ShowLost(puppet));
    }

    private void ShowLost(Puppet puppet)
    {
        puppet.Play("animation", loops: false);
        puppet.IsFrozen = true;
        puppet.Node.Alpha = 0;
        Play(puppet.Node.FadeTo(AlphaOfLost, 0.3f));
    }

    // --- The row of wins

    /// <summary>A lost battle with the witch takes none.</summary>
    private void showStreak()
    {
        var level = lossInfo.levelInfo.Normal;
        goStreak.IsActive = lossInfo.streak > 0 && isNormal && !lossInfo.missionInfo.HasBoss
            && game.player.isStreakAvailable(level.Chapter, level.Mission, false);
        if (goStreak.IsActive && PetHead.Show(goStreak.Find("head")!, lossInfo.streak) is { } head)
            countDown(head);
    }

    /// <summary>The wins run off within a second.</summary>
    private void countDown(LuaBehaviour head)
    {
        if (!lossInfo.useAnim)
            return;
        var fall = new Sequence();
        for (var left = lossInfo.streak - 1; left >= 0; left--)
        {
            var num = left;
            fall.AppendInterval(1f / lossInfo.streak)
                .AppendCallback(() => head.doLuaFunction("setStreakNum", Json.Write(new StreakHead { streakNum = num })));
        }
        Play(fall);
    }

    private void rescale()
    {
        Node[] things = [.. goRoot.Children.Where(thing => thing.IsActive)];
        var gap = goRoot.Get<Row>()!.Spacing.X;
        if (things.Length > 1)
            goRoot.Scale = new(Math.Min(ScaleOfSeveral, Node.Size.X / (things.Sum(thing => thing.Size.X + gap) - gap)));
    }
}

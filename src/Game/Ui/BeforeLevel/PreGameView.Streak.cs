namespace LanternTiles;

// The row of wins with the pet, and the rewards that it brings into the level.
public partial class PreGameView
{
    /// <summary>The whole row, which opens its explanation.</summary>
    public Button goStreak = null!;
    public Node goStreakAvailable = null!, goStreakUnavailable = null!;

    /// <summary>The pet's head stands here.</summary>
    public Node headNode = null!;
    public Image goProgress = null!;

    /// <summary>One for each win, from left to right.</summary>
    public List<StreakSeat> lstGoRewards = [];

    /// <summary>The wins that are carried into the level.</summary>
    private int realStreak;

    /// <summary>This level neither gets the gifts of the row nor counts for it.</summary>
    private bool isStreakResting;

    private void initStreak()
    {
        var (chapter, mission) = (levelInfo.Normal.Chapter, levelInfo.Normal.Mission);
        goStreak.Node.IsActive = levelInfo.LevelType == LevelType.Normal && player.isStreakLevelAvailable(chapter, mission);
        if (!goStreak.Node.IsActive)
            return;
        realStreak = player.streakInfo.streak;
        isStreakResting = missionInfo.HasBoss || !player.isStreakAvailable(chapter, mission);
        goStreakAvailable.IsActive = !isStreakResting;
        goStreakUnavailable.IsActive = isStreakResting;
        if (missionInfo.HasBoss)
            LanguageMgr.getInstance().ApplyLanguage(goStreakUnavailable.Get<Text>(), "pregame_streak_boss");
        goProgress.Alpha = isStreakResting ? 0.5f : 1;
        PetHead.Show(headNode, realStreak);
        showRewards();
        if (!isStreakResting && player.streakInfo.needPlayStreakAdd && realStreak > 0 && realStreak <= player.getMaxStreakRecord())
            playStreakAdd();
        else
            showProgress(realStreak);
    }

    private void showRewards()
    {
        var rewards = player.PetStreakRewards;
        lstGoRewards.ForEach(seat => seat.Node.IsActive = false);
        foreach (var (index, (seat, reward)) in lstGoRewards.Zip(rewards).Index())
        {
            seat.Node.IsActive = true;
            seat.Node.Position = new(goProgress.Node.Size.X * ((index + 1f) / rewards.Length - 0.5f), 0);
            seat.init(reward with { propId = (int)missionInfo.getUsefulItem((Player.PROP_KEY)reward.propId) }, isReached: !isStreakResting && reward.streak <= realStreak);
        }
    }

    private void showProgress(int streak) => goProgress.FillAmount = PartOf(streak);

    private static float PartOf(int streak) => (float)Math.Min(streak, player.getMaxStreakRecord()) / player.getMaxStreakRecord();

    /// <summary>The last win is shown as it joins the row.</summary>
    private void playStreakAdd()
    {
        player.streakInfo.needPlayStreakAdd = false;
        player.saveStreak();
        showProgress(realStreak - 1);
        var add = new Sequence().AppendInterval(0.8f).Append(goProgress.FillTo(PartOf(realStreak), 1));
        if (lstGoRewards.ElementAtOrDefault(realStreak - 1) is { } seat)
            add.Append(seat.Jump());
        Play(add);
    }

    /// <summary>Explains the row of wins.</summary>
    public void showStreakView() => Util.showView("Assets/Update/Game/Pet/UI/Prefabs/StreakView.prefab", "pet");
}

/// <summary>The place of a reward on the row of wins.</summary>
public class StreakSeat : Behaviour
{
    public Image icon = null!;

    /// <summary>Shown when the reward comes along into the level.</summary>
    public Node reached = null!;

    /// <summary>"2x", for the combo alone.</summary>
    public Text count = null!;

    public void init(PetStreakReward reward, bool isReached)
    {
        icon.Picture = Game.getInstance().getRewardItemSprite(reward.propId);
        icon.Alpha = isReached ? 1 : 0.6f;
        reached.IsActive = isReached;
        count.Node.IsActive = reward.propId == (int)Player.PROP_KEY.K_COMBO;
        count.Value = $"{reward.count}x";
    }

    public Sequence Jump()
    {
        var jump = new Sequence();
        var rest = Node.Position.Y;
        foreach (var (height, frames) in new[] { (-6.8f, 4), (36, 16), (0, 10), (17, 4), (0, 4) })
            jump.Append(Node.MoveYTo(rest + height, frames / 60f));
        return jump;
    }
}

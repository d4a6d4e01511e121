using System.Globalization;

namespace LanternTiles;

/// <summary>The points of a level, and how far they are on the way to the next star.</summary>
public class Score : Behaviour
{
    public Text text = null!;
    public Image progressBar = null!;

    /// <summary>The spark at the tip of the bar.</summary>
    public Node lightAnim = null!;
    public List<Puppet> starList = [];

    private int score;
    private int[] levelList = [];
    private float maxScoreRate;

    /// <summary>The star reached last, −1 before the first.</summary>
    private int currentLevel = -1;
    private int oldStar;
    private Tween<float>? scoreTween;

    /// <param name="starList">The points for each star.</param>
    /// <param name="maxScoreRate">The bar is full at so many times the points of the last star.</param>
    public void setStarLevelList(int[] starList, float maxScoreRate)
    {
        this.maxScoreRate = maxScoreRate <= 1 ? 1.1f : maxScoreRate;
        levelList = starList;
        foreach (var (star, place) in this.starList.Zip(GameConfig.StarPosRate).Take(levelList.Length))
        {
            star.Node.Position = star.Node.Position with { X = placeOf(place) };
            play(star, "x1");
        }
        resetScore();
    }

    /// <summary>Goes on with the points of the maps before. Their stars are lit already.</summary>
    public void resume(int points)
    {
        oldStar = levelList.Count(needed => points >= needed);
        starList.Take(oldStar).ToList().ForEach(star => play(star, "x2"));
        currentLevel = oldStar - 1;
        setScore(points);
    }

    /// <param name="comboNum">Each counts 10 points.</param>
    /// <param name="isHalf">Each counts 5.</param>
    public void addScore(int comboNum, bool isHalf) => addScoreDirectly((isHalf ? 5 : 10) * comboNum);

    public void addScoreDirectly(int scoreAdd) => setScore(score + scoreAdd);
    public void resetScore() => setScore(0);
    public int getScore() => score;
    public static string Write(long score) => score.ToString("N0", CultureInfo.InvariantCulture);

    public void setScore(int score)
    {
        this.score = score;
        text.Value = Write(score);
        tryReachStar();
        if (progressBar.FillAmount < 1)
            fillTo(getProgress());
    }

    /// <summary>One star for each call.</summary>
    private void tryReachStar()
    {
        var star = Array.FindIndex(levelList, currentLevel + 1, points => score >= points);
        if (star < 0)
            return;
        play(starList[star], "x2");
        currentLevel = star;
        AudioManager.getInstance().PlayEffect("getstar", delay: 0.1f);
    }

    private static void play(Puppet star, string movement)
    {
        star.Clear();
        star.SetUp();
        star.Play(movement, loops: false);
    }

    /// <summary>How much of the bar is full: the stars cut it into parts, each as long as the way to its star.</summary>
    private float getProgress()
    {
        if (levelList.Length == 0)
            return 0;
        var (from, fromPlace) = currentLevel < 0 ? (0, 0) : (levelList[currentLevel], GameConfig.StarPosRate[currentLevel]);
        var (to, toPlace) = currentLevel < levelList.Length - 1
            ? (levelList[currentLevel + 1], GameConfig.StarPosRate[currentLevel + 1])
            : (getMaxScore(), 1);
        return to == from ? 0 : Math.Min(1, fromPlace + (float)(score - from) / (to - from) * (toPlace - fromPlace));
    }

    private void fillTo(float progress)
    {
        if (scoreTween is { IsAlive: true })
        {
            scoreTween.RetargetFrom(progressBar.FillAmount, progress, 0.5f);
            return;
        }
        scoreTween = Play(new Tween<float>(() => progressBar.FillAmount, fill, progress, 0.5f, float.Lerp));
    }

    private void fill(float amount)
    {
        progressBar.FillAmount = amount;
        lightAnim.Position = lightAnim.Position with { X = placeOf(amount) };
        lightAnim.IsActive = score > 0 && amount < 1;
    }

    private float placeOf(float part) => (part - 0.5f) * progressBar.Node.Size.X;

    /// <param name="bonus">Points that are still to come.</param>
    public int getStar(int bonus = 0) => levelList.Count(points => score + bonus >= points);
    public int getMaxScore() => levelList.Length == 0 ? 0 : (int)(maxScoreRate * levelList[^1]);
    public Node getStarNode(int index) => starList[index].Node;

    /// <summary>The stars for which the pet got its strength.</summary>
    public void setOldStar(int star) => oldStar = star;
    public int getOldStar() => oldStar;
}

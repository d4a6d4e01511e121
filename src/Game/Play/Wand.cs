namespace LanternTiles;

/// <summary>The meter of dessert time. Points scored meanwhile reach tasks that give more seconds.</summary>
public class Wand : TimeMeter
{
    public Image imgBG = null!;
    public Node? goEffect;

    private int currentCombo, activeCombo;
    private int[] tasks = [];
    private float[] rewards = [];

    public bool IsInDessertTime => IsCounting;

    /// <summary>The task to reach next.</summary>
    public int currentTaskIdx { get; private set; }
    public float dessertTimeCountDown => CountDown;

    /// <param name="comboX">The combos, added up, that fill the meter.</param>
    /// <param name="dessertTime">In seconds.</param>
    /// <param name="tasks">Points, ascending, and the seconds that each of them gives.</param>
    public void init(int comboX, float dessertTime, int[] tasks, float[] rewards)
    {
        (activeCombo, Duration, this.tasks, this.rewards) = (comboX, dessertTime, tasks, rewards);
        currentTaskIdx = 0;
    }

    /// <summary>Fills the meter by a combo count. Tells whether that makes it full.</summary>
    public bool setComboX(int combox, float animDur)
    {
        if (activeCombo <= 0 || combox == currentCombo)
            return false;
        currentCombo = combox;
        Util.LogF("wand combo: {0}", combox);
        var progress = (float)combox / activeCombo;
        setProgress(progress, animDur);
        return progress >= 1;
    }

    /// <summary>Notes the points of this dessert time and gives the seconds for the tasks that they reach.</summary>
    public List<float> SetScore(int score)
    {
        var reached = new List<float>();
        for (; currentTaskIdx < Math.Min(tasks.Length, rewards.Length) && score >= tasks[currentTaskIdx]; currentTaskIdx++)
            reached.Add(rewards[currentTaskIdx]);
        return reached;
    }

    public bool AddDessertTime(float dur) => AddTime(dur);

    /// <summary>The next frame ends dessert time.</summary>
    public void SetDessertTimeHardOver()
    {
        if (IsTicking)
            CountDown = Duration = 0;
    }

    public void DoFade(float endValue, float dur)
    {
        Play(imgBG.FadeTo(endValue, dur));
        Play(imgFill.FadeTo(endValue, dur));
        if (goLight is not null)
            Play(goLight.FadeTo(endValue, dur));
        if (endValue <= 0)
            goEffect?.IsActive = false;
    }

    public void SetAlpha(float a)
    {
        imgBG.Alpha = imgFill.Alpha = a;
        goLight?.Alpha = a;
    }
}

/// <summary>Announces that a golden tile or a wand lies in the board, or that dessert time is over.</summary>
public class WandView : Behaviour
{
    public const string TXT_FOUND = "There is a golden tile \nin this board.";
    public const string TXT_FINISH = "The Wand is over.";

    public Text txt = null!;
    public Node goldenTile = null!, wand = null!;

    public enum Type { Found, FoundWand, Finish }

    public void init(Type t)
    {
        var (key, text) = t switch
        {
            Type.Found => ("wand_found", TXT_FOUND),
            Type.FoundWand => ("wand_tile_found", TXT_FOUND),
            _ => ("wand_finish", TXT_FINISH),
        };
        txt.Value = LanguageMgr.getInstance().GetText(key, text);
        goldenTile.IsActive = t == Type.Found;
        wand.IsActive = t != Type.Found;
        AudioManager.getInstance().PlayEffect(t switch { Type.Found => "wand_find", Type.FoundWand => "wand_pop", _ => "comboover" });
    }
}

using System.Numerics;

namespace LanternTiles;

/// <summary>
/// The lantern that tells the combo. Each removal raises it and multiplies the points of the next one; when the time in
/// its ring has run out, it begins anew. A hot combo holds it high for a while.
/// </summary>
public class Combo : Behaviour, IUpdate
{
    public const int STYLE_INDEX_NORMAL = 0, STYLE_INDEX_BOSS = 1;
    public const int MIN_COMBO = 1, MAX_COMBO = 10;

    /// <summary>Seconds that each combo waits for the next removal.</summary>
    private static readonly float[] comboCountdons = [8, 8, 8, 8, 6, 5, 4, 3.5f, 3, 2.5f, 2];

    private const float RingRadius = 43;

    public Text text = null!;

    /// <summary>The ring of light; what is used up of its time lies over it.</summary>
    public Image bg2 = null!, up = null!;
    public Image inner = null!;

    /// <summary>The spark at the end of the light.</summary>
    public Node light = null!;

    /// <summary>Goes before the lantern does, when the head slides out.</summary>
    public Node goAdd = null!;

    /// <summary>The lantern, brighter and brighter: one picture for each combo, or fewer for several.</summary>
    public List<Picture> innerSpriteList = [];

    /// <summary>Swings the lantern when the combo rises.</summary>
    public Puppet swing = null!;
    public List<StyleConfig> styles = [];

    /// <summary>Seconds of a hot combo, and the combo that it holds.</summary>
    public float hotcountdownTime = 10;
    public int hotComboNum = MAX_COMBO;

    private int comboNum = MIN_COMBO;
    private int lastDisplayCombo = MIN_COMBO;
    private int minComboNum = MIN_COMBO;
    private readonly int maxComboNum = MAX_COMBO;
    private float currentCountdown, baseCountdownMax, shownLeft;
    private bool isGamePause;
    private bool isHotCombo;
    private Tween rotateAnim = null!;

    public class StyleConfig
    {
        public string name = "";
        public Picture spriteUP = null!;
    }

    /// <summary>The board wants the time to stand still.</summary>
    public bool IsPauseCountDown { get; private set; }

    /// <summary>Removals at a combo of 2 or more.</summary>
    public int TotalComboNum { get; set; }

    /// <summary>The combos of all removals, added up.</summary>
    public int ComboXNum { get; private set; }

    public float countdownMaxTime => comboCountdons[comboNum];

    protected override void Created()
    {
        rotateAnim = Play(bg2.Node.TurnTo(-360, 2).With(Ease.Linear).Repeat(Tween.Forever));
        resetCombo();
        EventManager.GetInstance().AddEventListener(EventConfig.UI.PAUSEVIEW_OPEN, this, _ => isGamePause = true);
        EventManager.GetInstance().AddEventListener(EventConfig.UI.PAUSEVIEW_CLOSED, this, _ => isGamePause = false);
    }

    protected override void Destroyed() => EventManager.GetInstance().RemoveEventListener(this);

    public void Update()
    {
        if (isGamePause || IsPauseCountDown)
            return;
        if (currentCountdown > 0)
        {
            currentCountdown -= Delta;
            if (currentCountdown <= 0)
                endCountdown();
        }
        showCountdown();
    }

    private void endCountdown()
    {
        if (!isHotCombo)
        {
            resetCombo();
            return;
        }
        isHotCombo = false;
        resetCountDowm();
    }

    private void showCountdown()
    {
        var left = shownLeft = Math.Min(currentCountdown / baseCountdownMax, shownLeft + 5 * Delta); // new light runs round the ring
        up.FillAmount = 1 - left;
        light.IsActive = left > 0;
        rotateAnim.IsPaused = left <= 0; // nobody sees the ring then
        var angle = 90 - 360 * left;
        var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
        light.Position = RingRadius * new Vector2(cos, sin);
        light.Rotation = angle;
    }

    public int getComboNum() => comboNum;

    /// <summary>Counts a removal and gives the combo for the next one.</summary>
    /// <param name="ignoreUpdate">The caller shows it later, with <see cref="playComboUpdate"/>.</param>
    public int increaseCombo(bool ignoreUpdate)
    {
        if (comboNum > MIN_COMBO)
            TotalComboNum++;
        ComboXNum += comboNum;
        if (!isHotCombo)
        {
            updateComboNum(comboNum + 1, ignoreUpdate);
            resetCountDowm(); // it may run out before the new combo is shown
        }
        return comboNum;
    }

    public void updateComboNum(int num, bool ignoreUpdate)
    {
        comboNum = Math.Min(num, maxComboNum);
        if (!ignoreUpdate)
            playComboUpdate(comboNum);
    }

    public void SetComboNum(int n) => updateComboNum(n, false);

    /// <summary>Shows a combo and gives it its time.</summary>
    public void playComboUpdate(int comboNum)
    {
        comboNum = Math.Min(comboNum, maxComboNum);
        text.Value = $"x{comboNum}";
        if (lastDisplayCombo < comboNum)
            pulse();
        lastDisplayCombo = comboNum;
        if (!isHotCombo)
            resetCountDowm();
        if (minComboNum < comboNum)
            AudioManager.getInstance().PlayEffect($"combo{comboNum}");
        inner.Picture = innerSpriteList[(comboNum - 1) * innerSpriteList.Count / MAX_COMBO];
    }

    private void pulse()
    {
        swing.Play("up");
        Tweens.Kill(text);
        text.Node.Scale = Vector2.One;
        Play(new Sequence().Append(text.Node.ScaleTo(1.5f, 0.2f)).Append(text.Node.ScaleTo(1, 0.2f)).For(text));
    }

    /// <summary>Back to where this level begins, without a running time. A hot combo ends with it.</summary>
    public void resetCombo()
    {
        isHotCombo = false;
        SetComboNum(minComboNum);
        currentCountdown = 0;
        baseCountdownMax = countdownMaxTime;
    }

    /// <param name="dur">Seconds; <see cref="hotcountdownTime"/> when left out.</param>
    public void hotCombo(float? dur = null)
    {
        isHotCombo = true;
        SetComboNum(hotComboNum);
        currentCountdown = baseCountdownMax = dur ?? hotcountdownTime;
    }

    /// <summary>The combo begins higher in this level.</summary>
    public void SetMinCombo(int min)
    {
        minComboNum = Math.Max(min, MIN_COMBO);
        resetCombo();
    }

    public void resetComboX() => ComboXNum = 0;
    public void resetCountDowm() => currentCountdown = baseCountdownMax = countdownMaxTime;
    public void fillCountDowm() => currentCountdown = baseCountdownMax;
    public void setPause(bool isPause) => IsPauseCountDown = isPause;

    public void SetStyle(int index)
    {
        if (index >= 0 && index < styles.Count)
            up.Picture = styles[index].spriteUP;
    }
}

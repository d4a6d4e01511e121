namespace LanternTiles;

/// <summary>The boss above the board, with his strength and what he gathers for a trick.</summary>
public class BossUI : Behaviour
{
    /// <summary>The stages of gathering that have a movement.</summary>
    public const int MaxChargeRound = 3;

    private const string ANIMATION_NAME_IDLE = "daiji", ANIMATION_NAME_CHARGE_PREFIX = "xuli", ANIMATION_NAME_CAST = "shifa",
        ANIMATION_NAME_ATTACKED = "shouji", ANIMATION_NAME_DIZZY = "xuanyun", ANIMATION_NAME_DEAD = "siwang1",
        ANIMATION_NAME_DISAPEAR = "siwang2", ANIMATION_NAME_WIN = "shengli";

    public Puppet animBoss = null!;
    public Node HPTrack = null!;
    public Image imgHPFill = null!;
    public Text txtHP = null!;

    /// <summary>His tricks fly from here.</summary>
    public Node goSkillEffectRoot = null!;

    /// <summary>One for each stage, the rest included.</summary>
    public List<Node> goSkillEffects = [];

    /// <summary>Rises from his strength when he is hit.</summary>
    public Template pbHPText = null!;
    public Node HPTextRoot = null!;

    private ObjectPool<Text>? poolHPText;
    private Tween<float>? animHP;
    private float currentHP;

    public int CurrentDisplayHP => (int)MathF.Round(currentHP);

    private void updateHP(float hp, int totalHP)
    {
        currentHP = hp;
        txtHP.Value = $"{CurrentDisplayHP}";
        imgHPFill.FillAmount = totalHP > 0 ? hp / totalHP : 0;
    }

    /// <summary>Shows his strength at once.</summary>
    public void refreshHP(int hp, int totalHP)
    {
        animHP?.Kill();
        updateHP(hp, totalHP);
    }

    /// <summary>Counts to his strength.</summary>
    public void playHPChangeAnim(int targetHP, int totalHP, float dur)
    {
        if (animHP is { IsAlive: true })
            animHP.RetargetFrom(currentHP, targetHP, dur);
        else
            animHP = Play(new Tween<float>(() => currentHP, hp => updateHP(hp, totalHP), targetHP, dur, float.Lerp));
    }

    public void playHPTextAnim(int damage)
    {
        poolHPText ??= new(() => pbHPText.Make<Text>(HPTextRoot));
        var text = poolHPText.Get()!;
        var node = text.Node;
        text.Value = $"-{damage}";
        (node.Position, node.Scale, node.Alpha, node.IsActive) = (default, System.Numerics.Vector2.One, 1, true);
        Play(new Sequence()
            .Append(node.ScaleTo(1.2f, 0.1f)).Append(node.ScaleTo(0.9f, 1 / 15f)).Append(node.ScaleTo(1.03f, 1 / 15f)).Append(node.ScaleTo(1, 1 / 15f))
            .AppendInterval(0.3f)
            .Append(node.MoveYTo(90, 7 / 30f)).Join(node.FadeTo(0, 7 / 30f))
            .AppendCallback(() =>
            {
                node.IsActive = false;
                poolHPText.Put(text);
            }));
    }

    // --- What he gathers

    public void SetSkillEffectEnable(bool enable) => goSkillEffectRoot.IsActive = enable;

    /// <param name="index">The stage; the last effect serves all that have none.</param>
    public void SetSkillEffect(int index)
    {
        var shown = Math.Clamp(index, 0, goSkillEffects.Count - 1);
        for (var i = 0; i < goSkillEffects.Count; i++)
            goSkillEffects[i].IsActive = i == shown;
    }

    // --- How he moves

    private void playAnim(string anim, bool loop, bool needSetupPose = false)
    {
        animBoss.Clear();
        if (needSetupPose)
            animBoss.SetUp();
        animBoss.Play(anim, loop);
    }

    public void playAnimIdle() => playAnim(ANIMATION_NAME_IDLE, true);
    public void playAnimDizzy() => playAnim(ANIMATION_NAME_DIZZY, true, needSetupPose: true);
    public void playAnimDead() => playAnim(ANIMATION_NAME_DEAD, false, needSetupPose: true);
    public void playAnimDisapear() => playAnim(ANIMATION_NAME_DISAPEAR, false);
    public void playAnimWin() => playAnim(ANIMATION_NAME_WIN, true);

    /// <summary>Gathers strength; later stages look stronger.</summary>
    public void playAnimCharge(int round)
    {
        var anim = $"{ANIMATION_NAME_CHARGE_PREFIX}{Math.Min(round, MaxChargeRound)}";
        if (animBoss.Playing()?.Movement != anim)
            playAnim(anim, true);
    }

    public void playAnimCast()
    {
        playAnim(ANIMATION_NAME_CAST, false);
        animBoss.Queue(ANIMATION_NAME_IDLE, loops: true);
    }

    /// <summary>A hit interrupts whatever he does for long, and he goes on with it. Nothing interrupts his end.</summary>
    public void playAnimAttacked()
    {
        var before = animBoss.Playing();
        if (before?.Movement is ANIMATION_NAME_ATTACKED or ANIMATION_NAME_DEAD or ANIMATION_NAME_DISAPEAR)
            return;
        playAnim(ANIMATION_NAME_ATTACKED, false, needSetupPose: true);
        animBoss.Queue(before is { Loops: true } ? before.Movement : ANIMATION_NAME_IDLE, loops: true);
    }
}

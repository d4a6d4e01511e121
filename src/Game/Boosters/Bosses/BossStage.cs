using System.Numerics;

namespace LanternTiles;

/// <summary>All that is seen of a boss battle beside the tiles. Levels without a boss don't have it.</summary>
public class BossStage : Behaviour
{
    private static readonly float[] bossAttackedAngles = [-10, 0, 10];

    /// <summary>Stands over the board; the rest lies under the tiles.</summary>
    public Node front = null!;

    /// <summary>The boss with his bars.</summary>
    public Node goBossUIRoot = null!;
    public BossUI bossUI = null!;
    public BossTimer bossTimer = null!;

    /// <summary>The light around the board in boss time.</summary>
    public Node goBossTimeFeect = null!;

    /// <summary>The witch is on the player's side. Her spells start at the tip of her wand.</summary>
    public Puppet gBossWitch = null!;
    public Node goBossWitchWand = null!;

    /// <summary>The strength that she holds, and how it goes when she has spent it.</summary>
    public Node goWitchEnergyRoot = null!, goWitchEnergyRootDisappear = null!;
    public Node goWinBossEffect = null!;
    public AttackBossTrigger attackBossTrigger = null!;

    /// <summary>Hides the board while another one takes its place.</summary>
    public Puppet goSwitchAnim = null!;

    /// <summary>What flies: a pair's light to the boss, strength to the witch, what she throws, and the tricks of the boss.</summary>
    public PuppetData pbAttackBoss = null!, pbEnergy = null!, pbFlyEnergy = null!, pbFlop = null!, pbInkFlight = null!;

    /// <summary>The burst where something hits the boss.</summary>
    public PuppetData pbAttackBossEffect = null!;

    public Vector2 BossPlace => goBossUIRoot.WorldPosition;
    public Vector2 WandTip => goBossWitchWand.WorldPosition;

    /// <summary>How a flight to the boss or to the witch is bent.</summary>
    public static float RandomAngle() => bossAttackedAngles[Util.Random(0, bossAttackedAngles.Length)];

    /// <summary>She appears with one movement, then does another for as long as she is wanted.</summary>
    public void ShowWitch(string first, string? then = null)
    {
        gBossWitch.Node.IsActive = true;
        gBossWitch.Clear();
        gBossWitch.SetUp();
        gBossWitch.Play(first, loops: false);
        if (then is not null)
            gBossWitch.Queue(then, loops: true);
    }

    /// <summary>The curtain closes, and opens again when the boards have changed.</summary>
    public void playSwitchAnim(Action afterCloseCB, Action afterOpenCB)
    {
        goSwitchAnim.Node.IsActive = true;
        goSwitchAnim.Clear();
        goSwitchAnim.Play("guan", loops: false).Completed += () =>
        {
            afterCloseCB();
            goSwitchAnim.Play("kai", loops: false).Completed += () =>
            {
                goSwitchAnim.Node.IsActive = false;
                afterOpenCB();
            };
        };
    }
}

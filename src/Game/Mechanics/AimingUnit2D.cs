using System.Numerics;

namespace LanternTiles;

/// <summary>
/// A ghost or an armourer: sleeps, aims at tiles, charges and strikes them. A match on one of its targets makes it dizzy; it is
/// caught when its own cell is free.
/// </summary>
public abstract class AimingUnit2D : BaseUnit2D
{
    public enum State { Idle, Charge, Dizzy }

    protected const string AudioRoot = "Assets/Update/Game/Game/Audio/";

    /// <summary>From the removal of its target until the blow lands on its head.</summary>
    public const float BREAK_AIM_HIT_DUR = 0.4f;
    private const int MaxChargeAnim = 3;

    /// <summary>How a kind stands on its cells.</summary>
    public class UnitConfig
    {
        public Vector2 Pos;
        public float Scale = 1;

        /// <summary>How often an armourer of this kind takes a tile that is free.</summary>
        public float FreePro;
    }

    /// <summary>Turns that each state lasts, in their order.</summary>
    public List<int> stateTurns = [1, 3, 2];

    /// <summary>By kind.</summary>
    public List<UnitConfig> UnitConfigs = [];
    public List<PuppetData> lstAnim = [];
    public Node goRoot = null!;
    public Puppet goAnim = null!;

    /// <summary>Lie on the targets while it charges, and with the unit otherwise.</summary>
    public List<Node> goAims = [];
    public PuppetData pbBreak = null!;

    private int turnCountdown;

    /// <summary>Its aim broke since the last turn, which therefore doesn't count.</summary>
    private bool isAimBreaking;

    /// <summary>The first part of the names of its sounds.</summary>
    protected abstract string SoundName { get; }

    public State state { get; private set; }
    public IReadOnlyList<Int3> targets { get; private set; } = [];
    public bool IsCollected { get; private set; }

    /// <summary>Something lay on it, or it was locked, at its last turn.</summary>
    public bool IsCovered { get; set; }

    public Tile tile => new(Pos, id);
    public bool isPrepared => state == State.Idle && turnCountdown <= 0;
    public bool isCharging => state == State.Charge && !IsCollected;
    public bool isCharged => isCharging && turnCountdown <= 0;

    protected UnitConfig Kind => UnitConfigs[GameConfig.getColorAndValue(id).value - 1];

    public override void init(Tile t)
    {
        base.init(t);
        goAnim.Data = lstAnim[GameConfig.getColorAndValue(id).value - 1];
        (goRoot.Position, goRoot.Scale) = (Kind.Pos, new Vector2(Kind.Scale));
        Enter(State.Idle);
        goAnim.Play("sleep", loops: true);
    }

    private void Enter(State next) => (state, turnCountdown) = (next, stateTurns[(int)next]);

    /// <summary>One turn less.</summary>
    public void IncreaseStep()
    {
        if (turnCountdown > 0 && !isAimBreaking)
            turnCountdown--;
        isAimBreaking = false;
        if (state == State.Dizzy && turnCountdown <= 0)
        {
            Enter(State.Idle);
            turnCountdown = 0; // aims at once
            goAnim.Play("sleep", loops: true);
        }
        else if (state == State.Charge && turnCountdown > 0)
        {
            PlayCharge();
            foreach (var aim in Marks)
                aim.UpdateCountDown(turnCountdown);
        }
    }

    private void PlayCharge() =>
        goAnim.Play($"xl{Math.Clamp(stateTurns[(int)State.Charge] - turnCountdown + 1, 1, MaxChargeAnim)}", loops: true);

    public void Aim(params Int3[] positions)
    {
        targets = positions;
        Enter(State.Charge);
        PlayCharge();
    }

    /// <summary>It strikes, or has nothing left to strike.</summary>
    public void EndCharge() => Enter(State.Idle);

    public void BreakAim()
    {
        isAimBreaking = true;
        Enter(State.Dizzy);
    }

    public void MarkCollected() => IsCollected = true;

    // --- What is seen

    private IEnumerable<UnitAttachment> Marks => goAims.Where(aim => aim.Exists() && aim.IsActive).Select(aim => aim.Get<UnitAttachment>()!);

    public void PlayAim(IReadOnlyList<BaseUnit2D?> tiles)
    {
        PlaySound("aim");
        UpdateAimTargets(tiles);
        foreach (var mark in Marks)
            mark.Restart();
    }

    /// <summary>The marks lie on these tiles, and not at all on a missing one.</summary>
    public void UpdateAimTargets(IReadOnlyList<BaseUnit2D?> tiles)
    {
        for (var i = 0; i < goAims.Count; i++)
        {
            if (!goAims[i].Exists())
                continue;
            var tile = tiles.ElementAtOrDefault(i);
            goAims[i].SetParent(tile?.Node ?? Node, keepPlace: false);
            goAims[i].IsActive = tile is not null;
        }
        foreach (var mark in Marks)
            mark.UpdateCountDown(turnCountdown);
    }

    /// <summary>No tile carries a mark of this unit any more.</summary>
    public void HideAims() => UpdateAimTargets([]);

    /// <summary>The unit falls asleep: nothing was left to strike.</summary>
    public void PlaySleep()
    {
        HideAims();
        goAnim.Play("sleep", loops: true);
    }

    public void PlaySwap()
    {
        PlaySound("cast");
        goAnim.Play("cast", loops: false).Completed += () =>
        {
            if (state == State.Idle && !IsCollected)
                goAnim.Play("sleep", loops: true);
        };
        HideAims();
    }

    public void PlayBreakAim()
    {
        HideAims();
        var blow = new Node("blow", Node.Parent) { WorldPosition = goRoot.WorldPosition, Scale = BlowScale * Node.Scale }.Add(new Particles { Data = pbBreak });
        blow.Node.Destroy(blow.Length);
        After(BREAK_AIM_HIT_DUR, () =>
        {
            PlaySound("hammer");
            if (state == State.Dizzy && !IsCollected)
                goAnim.Play("yun", loops: true);
        });
    }

    protected virtual Vector2 BlowScale => Vector2.One;

    public void PlayCollect()
    {
        IsCollected = true;
        HideAims();
        PlaySound("free");
        goAnim.Play("jump", loops: false).Completed += () => Node.IsActive = false;
    }

    private void PlaySound(string what) => Game.getInstance().audioManager.PlayEffect($"{AudioRoot}{SoundName}_{what}.mp3", "game");
}

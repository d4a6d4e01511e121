namespace LanternTiles;

/// <summary>Armour on a unit. It opens and closes in turn.</summary>
public class ArmourUnit2D : AttachedUnit2D
{
    /// <summary>From closed to open.</summary>
    public FrameAnimation anim = null!;

    public bool IsOpen { get; private set; }

    public override void init(Tile t)
    {
        base.init(t);
        UpdateState(0);
    }

    /// <summary>Shows at once how it is at a removal step.</summary>
    public void UpdateState(int step)
    {
        IsOpen = MahjongLayout.IsArmourOpen(id, step);
        anim.Show(IsOpen ? anim.Frames.Count - 1 : 0);
    }

    public void IncreaseStep()
    {
        IsOpen = !IsOpen;
        if (IsOpen)
            anim.Play();
        else
            anim.PlayReverse();
    }
}

public partial class GameScene2D
{
    /// <summary>Puts armour on a unit in play; null when it had some before or nothing stands there.</summary>
    public ArmourUnit2D? addArmour(Tile tile, int step)
    {
        if (layoutInfo.allArmours.ContainsKey(tile.pos) || mjArmours.ContainsKey(tile.pos)
            || GetRealbody(tile.pos) is not { } body || unitGenerator.InstantiateUnit2D<ArmourUnit2D>(tile) is not { } armour)
            return null;
        armour.UpdateState(step);
        layoutInfo.Attach(armour, body);
        return armour;
    }
}

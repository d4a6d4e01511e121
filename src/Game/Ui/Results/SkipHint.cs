namespace LanternTiles;

/// <summary>Tells a new player that a tap skips the animation. After a few wins he knows.</summary>
public class SkipHint : Behaviour
{
    private const int Wins = 3;

    protected override void Created() => Node.IsActive = Game.getInstance().player.getMaxLevel() <= 1 + Wins;
}

namespace LanternTiles;

// The books of the board when something leaves it.
public partial class GameScene2D
{
    // TODO: all of this

    /// <summary>Takes a unit off the board. It is still to be seen.</summary>
    /// <param name="affected">Receives what it has touched.</param>
    public void disposeMJ(BaseUnit2D unit, List<BaseUnit2D>? affected) { }

    /// <summary>Units whose neighbours have changed look again whether they are free.</summary>
    public void onEffectMJFree(IEnumerable<BaseUnit2D> units) { }

    /// <summary>Each jar shows what is in it.</summary>
    public void updateSpriteHomeCapacity() { }
}

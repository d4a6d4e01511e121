namespace LanternTiles;

/// <summary>Turns tiles face down for the rest of the level.</summary>
public sealed class GameMechanicFlopMJ : GameMechanics.IMJUnitOperator, GameMechanics.IMJUnitFilter
{
    public static GameMechanicFlopMJ Instance { get; } = new();

    public bool Filter(MahjongUnit2D mj) => mj.flopBackForver;

    public void OperateMJ(List<MahjongUnit2D>? mjs) => mjs?.ForEach(mj => mj.setFlopBackForver(true, skipFlop: true));

    /// <summary>The tile that the player has just chosen turns when he lets it go.</summary>
    public void PlayEffect(List<MahjongUnit2D>? mjs)
    {
        var chosen = Game.getInstance().mahjong.scene2D?.selectedMJ;
        foreach (var mj in mjs ?? [])
        {
            if (mj.Exists() && mj != chosen)
                mj.tryPlayFlopAnim(true);
        }
    }
}

namespace LanternTiles;

// What a tap on the board does.
public partial class GameScene2D
{
    // TODO: all of this

    /// <param name="skipFlop">The tile leaves and need not turn back.</param>
    public void unSelectMahjong(bool skipFlop) => selectedMJ = null;

    /// <summary>Shakes a blocked unit with all that holds it.</summary>
    public void playUnitFixAnim(BaseUnit2D unit, bool ignoreSelf) { }
    public void playFixAnim(BaseUnit2D unit) { }
    public void stopFixAnim(BaseUnit2D unit) { }

    /// <param name="force">Even while it is still coming in.</param>
    public void tryHideGoalView(bool force) { }
}

namespace LanternTiles;

public partial class GameScene2D
{
    private void registerNegatives() { } // TODO: ice, rocks and armour can be broken by a negative removal

    /// <summary>Some tile stands where icing was placed.</summary>
    /// <param name="hasArmour">Or armour.</param>
    private bool isTriggerNegativeDispose(List<MahjongUnit2D> mjs, out bool hasArmour) => hasArmour = false; // TODO

    /// <summary>Takes tiles that hold others up.</summary>
    /// <param name="isOnlyNegative">Only those with ice or armour.</param>
    private void DisposelNegative(int pair, bool isOnlyNegative, Action cb) => cb(); // TODO
}

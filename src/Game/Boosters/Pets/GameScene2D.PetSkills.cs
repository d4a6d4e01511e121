namespace LanternTiles;

public partial class GameScene2D
{
    // TODO: all of this
    private bool isDoubleScore() => false;

    /// <param name="skillId">A pet's skill.</param>
    public void handleSkill(int skillId) { }

    /// <summary>The chosen pet skill takes the tile as its target.</summary>
    private bool checkDoSkillPointer(MahjongUnit2D mj) => false;

    /// <summary>The skill that waits for its target is given up.</summary>
    public void cancelSkill(bool isManual) { }
    private void hideHelperEffects() { }
}

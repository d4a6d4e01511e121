namespace LanternTiles;

public partial class GameScene2D
{
    // TODO: all of this
    public LuaBehaviour? petSkillButton;
    public bool isNeedPetFirstStarGuide;

    private void setPetEnergy() { }
    private void tryDoPetEnergyPrivilegeAnim(Action cb) => cb();
    private void destroyEnergyPrivilegeView() { }
    private void checkDoPetFirstEnergyFull() { }
    private void checkDoPetFirstStarGuide() { }
    private void checkDoPetUseTips() { }
    private bool isPetSkillUse() => false;
    private void showPetSkillUseView(Action useCb, Action cancelCb) => cancelCb();

    /// <summary>Starts the pet's skill. One that only doubles the points has to look whether the game is over.</summary>
    /// <param name="cancelCb">Called when the player doesn't use it after all.</param>
    private void startPetSkill(Action cancelCb) { }
}

namespace LanternTiles;

public partial class GameScene2D
{
    public PetPanel petPanel = null!;

    private PetSkills petSkills => field ??= new(this);

    private bool isDoubleScore() => petSkills.IsDoubleScore;

    private void registerPetPanel()
    {
        ViewAction.press(petPanel.btnThrow, () =>
        {
            game.guide.dealClickUI(((int)GuideMap.GAME_VIEW.BTN_CONFIRM).ToString(), GuideView, guideRoot);
            game.hasDoFirstEnergyFullGuide = true;
            petSkills.doThrowSkill();
        });
        ViewAction.press(petPanel.btnCancel, petSkills.Cancel);
    }

    /// <param name="skillId">A pet's skill.</param>
    public void handleSkill(int skillId) => petSkills.Begin(skillId);

    /// <summary>Starts the pet's skill on a board that was lost.</summary>
    /// <param name="rescue">Where the pet helps.</param>
    /// <param name="cancelCb">Called when the player doesn't use it after all.</param>
    private void startPetSkill(PetSkills.Aim rescue, Action cancelCb) => petSkills.Begin(getSkillId(), rescue, cancelCb);

    /// <summary>The pet skill that waits takes the tile as its target.</summary>
    private bool checkDoSkillPointer(MahjongUnit2D mj) => petSkills.checkDoSkillPointer(mj);

    /// <summary>The skill that waits for its target is given up.</summary>
    public void cancelSkill(bool isManual) => petSkills.cancelSkill(isManual);

    /// <summary>Something flies from the pet to a tile that it takes.</summary>
    public void sendPetTo(MahjongUnit2D mj, PuppetData effect, float seconds)
    {
        var (from, to) = (petPanel.btnPet.WorldPosition, mj.Node.WorldPosition);
        Play(addTrailing(from, to, seconds, Ease.OutSine));
        playEffect(effect, to);
    }

    private void hideHelperEffects()
    {
        petSkills.cancelSkill(false);
        forceCloseFreeout();
        dessertTime.Stop();
    }
}

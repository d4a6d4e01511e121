/*
 * Follows the lessons that teach the player to use a pet: when they start, what they show, and
 * what ends them. OpenWithPet prepares the player and the pet first and opens the board last, then
 * gives the guide half a second to appear. From there a test taps the pet's button, may aim at a
 * tile, and sends the pet with btnThrow. AssertIsOver checks that the guide has stopped and has
 * left nothing on the screen. What was learned is kept in flags on Game, which decide whether a
 * lesson comes again.
 */
namespace LanternTiles.Tests;

public class PetLessonTests : PlayTest
{
    /// <summary>
    /// Three flat rows of four, in which each face occurs twice. Tiles are tapped by their index in
    /// this list: 0 and 7 are the two 11s, both at the end of a row and so free from the start.
    /// </summary>
    private const string Rows = "2 0 2 11, 4 0 2 12, 6 0 2 13, 8 0 2 14, 2 0 6 14, 4 0 6 13, 6 0 6 12, 8 0 6 11, 2 0 10 21, 4 0 10 22, 6 0 10 22, 8 0 10 21";

    private static Game Game => Game.getInstance();

    /// <summary>Opens the newest level with a pet that is new to the player.</summary>
    private void OpenWithPet(PetSkills.SkillID skill = PetSkills.SkillID.HorizontalDispose, int energy = 1000, string tiles = Rows, int limitTime = 0)
    {
        StartLevel(4);
        TakePet(skill, energy);
        Open(tiles, limitTime: limitTime);
        Host.Run(0.5f);
    }

    /// <summary>
    /// The guide must have stopped at once, but its views get half a second to disappear. It also
    /// holds where no lesson has started, so a test can use it to show that none came.
    /// </summary>
    private void AssertIsOver()
    {
        Assert.False(Game.guide.isGuidePlaying());
        Host.Run(0.5f);
        Assert.Empty(Scenes.Root.AllBelow<GuideSpeakView>());
        Assert.Empty(Scenes.Root.AllBelow<GuideMaskView>());
        Assert.Null(Scenes.Root.FindBelow("GuideFinger"));
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void The_first_time_there_is_only_the_way_on()
    {
        OpenWithPet();
        Host.Tap(Board.petSkillButton!.Node);
        Host.Run(0.5f);
        SavePicture("pet-first-use");
        Assert.False(Board.petPanel.btnCancel.Node.IsActive);
        Host.Tap("btnThrow");
        AssertIsOver();
        Host.WaitFor(() => Board.mjList.Count < 12);
    }

    [Fact]
    public void What_the_pet_aims_at_stays_in_sight()
    {
        // Each tile is alone in its row and has one partner elsewhere in the column, hence "x2"
        // for each aim. The column is long, so the speech bubble has to move out of the way of
        // some tiles.
        OpenWithPet(tiles: "8 0 0 11, 8 0 4 12, 8 0 8 13, 8 0 12 13, 8 0 16 12, 8 0 20 11");
        Host.Tap(Board.petSkillButton!.Node);
        Host.Run(0.5f);
        foreach (var tile in Board.mjList.ToArray())
        {
            Host.Tap(tile.Node);
            Host.Run(0.1f);
            var bubble = Scenes.Root.GetBelow<GuideSpeakView>()!.Node.FindBelow("bubble")!;
            Assert.True(Math.Abs(tile.Node.WorldPosition.Y - bubble.WorldPosition.Y) > bubble.Size.Y / 2, $"{tile.Pos} is hidden");
            Assert.Equal("x2", Board.petPanel.takenNum.Value);
        }
    }

    /// <summary>Some pets go where the player aims, others find their way alone.</summary>
    [Theory]
    [InlineData(PetSkills.SkillID.HorizontalDispose, true)]
    [InlineData(PetSkills.SkillID.FreeOut, false)]
    public void It_speaks_of_aiming_only_where_that_can_be_done(PetSkills.SkillID skill, bool canAim)
    {
        OpenWithPet(skill, tiles: "2 0 2 11, 4 0 2 12, 6 0 2 13, 2 0 6 13, 4 0 6 12, 6 0 6 11");
        Host.Tap(Board.petSkillButton!.Node);
        Host.Run(0.5f);
        SavePicture($"pet-first-use-{skill}");
        Assert.Equal(canAim, Board.petPanel.arrow.IsActive);
        Assert.Equal(canAim, Scenes.Root.GetBelow<GuideSpeakView>()!.text.Value.Contains("aim"));
        Host.Tap("btnThrow");
        AssertIsOver();
    }

    /// <summary>The lesson ends when the player can no longer do what it asks for.</summary>
    [Theory]
    [InlineData(true, "new faces")]
    [InlineData(true, "no time")]
    [InlineData(false, "no time")]
    [InlineData(true, "left")]
    [InlineData(false, "left")]
    public void The_lesson_goes_with_its_occasion(bool isAiming, string what)
    {
        // The lesson is already running here, before the pet's button is tapped; isAiming decides
        // whether it is interrupted at that point or in the aiming panel.
        OpenWithPet();
        Assert.True(Game.guide.isGuidePlaying());
        if (isAiming)
            Host.Tap(Board.petSkillButton!.Node);
        if (what == "new faces")
            Board.handleShuffle(false, null);
        else if (what == "no time")
            Board.timeup();
        else
            Board.failLevel(FailType.Quit);
        Host.Run(3);
        AssertIsOver();
        Assert.True(Board.petPanel.downBtnList.IsActive);
    }

    [Fact]
    public void No_lesson_sends_it_where_it_finds_nothing()
    {
        // The board has 3841 on each of its tiles, so the Dessert skill has nothing to change and
        // the lesson must not start although the pet is full.
        OpenWithPet(PetSkills.SkillID.Dessert, tiles: "2 0 2 3841, 4 0 2 3841, 6 0 2 3841, 8 0 2 3841, 2 0 6 3841, 4 0 6 3841");
        AssertIsOver();
    }

    [Fact]
    public void A_move_brings_one_lesson_and_the_next_one_another()
    {
        // With no energy the level opens without a lesson. Filling the pet and setting the flag
        // then makes two lessons due at the same move, and the first use has to win.
        OpenWithPet(energy: 0);
        TakePet();
        Board.isNeedPetFirstStarGuide = true;
        TapTiles(0, 7);
        Assert.Equal((true, false), (Game.guide.isGuidePlaying(Guide.SpecialTrigger.PetSkillFirstUse), Game.hasDoPetSkillGuide));
        Host.Run(0.5f);
        Host.Tap(Board.petSkillButton!.Node);
        Host.Run(0.5f);
        Host.Tap("btnThrow");
        Host.Run(0.5f);
        Host.WaitFor(() => !Board.isTouchLock());
        // TakePair returns false even after it has tapped, so the wait goes on taking pairs until
        // the second lesson has been given.
        Host.WaitFor(() => Game.hasDoPetSkillGuide || TakePair());
        Host.Run(0.5f);
        Host.Tap(Board.petSkillButton!.Node); // at which the hand points
        AssertIsOver();
    }

    [Fact]
    public void Combo_and_clock_stand_until_it_was_read()
    {
        OpenWithPet(energy: 0, limitTime: 60);
        Board.isNeedPetFirstStarGuide = true;
        TapTiles(0, 7);
        Assert.True(Game.guide.isGuidePlaying(Guide.SpecialTrigger.PetSkillGame));
        // Twenty seconds would cost a third of the 60 on the clock and let the combo drop, if the
        // lesson did not hold both.
        Host.Run(20);
        Assert.Equal((60, 2), (Board.goTimer!.countDown, Board.comboObject.getComboNum()));
        Host.Tap(Screen.Size / 2);
        Host.Run(10);
        // Ten seconds after the lesson was closed about 50 are left; the range allows for one
        // second either way.
        Assert.InRange(Board.goTimer.countDown, 49, 51);
        Assert.Equal(1, Board.comboObject.getComboNum());
        AssertIsOver();
    }

    /// <summary>
    /// Made for use inside WaitFor: the constant false means "not done yet", so that only the other
    /// half of the condition can end the wait.
    /// </summary>
    private bool TakePair()
    {
        if (Board.getFreePairMJ() is [var one, var other, ..])
            TapTilesOf(one, other);
        return false;
    }

    private void TapTilesOf(MahjongUnit2D one, MahjongUnit2D other)
    {
        Host.Tap(one.Node);
        Host.Tap(other.Node);
    }

    [Fact]
    public void Who_leaves_the_level_before_he_has_sent_it_is_told_in_the_next_one()
    {
        OpenWithPet();
        Board.failLevel(FailType.Quit);
        Host.Run(1);
        Assert.False(Game.guide.isGuidePlaying());
        // The pet was never sent, so the second board has to bring the same lesson again.
        Open(Rows);
        Host.Run(0.5f);
        Assert.True(Game.guide.isGuidePlaying(Guide.SpecialTrigger.PetSkillFirstUse));
    }

    /// <summary>A player who has left the level instead of sending the pet is told again.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_the_player_has_learned_outlives_the_program(bool isSent)
    {
        var folder = Directory.CreateTempSubdirectory("lantern-tiles-").FullName;
        Restart(folder);
        OpenWithPet();
        Host.Tap(Board.petSkillButton!.Node);
        Host.Run(0.5f);
        if (isSent)
            Host.Tap("btnThrow");
        Host.Run(3);
        // Starts again on the same folder, so the flag checked below can only come from what was
        // saved there.
        Restart(folder);
        StartMap();
        Assert.Equal(isSent, Game.hasDoFirstEnergyFullGuide);
        // The host goes first, so that it no longer uses the folder when that is deleted.
        Host.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}

/*
 * Plays levels with a pet and checks its skills, its aiming panel, the help it offers on a lost
 * board, and how it gains strength. OpenWithPet gives the player a full pet, marks its lessons as
 * done and opens a board from a list of "x y z face" entries. A skill starts from the pet's button
 * or from handleSkill, which brings up the panel, and takes effect after btnThrow; Cast does all
 * of this and waits for the board to settle. The choice of pet and its energy live in the Lua
 * module ui.pet.Pets, which some tests call through ScriptHost.
 */
using static LanternTiles.PetSkills;

namespace LanternTiles.Tests;

public class PetTests : PlayTest
{
    /// <summary>
    /// Three flat rows of four with two tiles of each face, so a count below 12 shows that the pet
    /// took something, and an odd count of a face that it broke a pair.
    /// </summary>
    private const string Rows = "2 0 2 11, 4 0 2 12, 6 0 2 13, 8 0 2 14, 2 0 6 14, 4 0 6 13, 6 0 6 12, 8 0 6 11, 2 0 10 21, 4 0 10 22, 6 0 10 22, 8 0 10 21";

    private static Player Player => Game.getInstance().player;

    /// <summary>Opens the newest level with a pet that is full of strength.</summary>
    private void OpenWithPet(string tiles, SkillID skill = SkillID.HorizontalDispose)
    {
        StartLevel(4);
        TakePet(skill);
        // Without these flags the guide would start on a full pet and get in the way of the taps.
        Game.getInstance().hasDoFirstEnergyFullGuide = Game.getInstance().hasDoPetSkillGuide = true;
        Open(tiles);
    }

    /// <summary>
    /// The second after the throw lets the skill begin; without it the wait could end before the
    /// board was locked. A finished game ends the wait too, since a won or lost board may stay
    /// locked.
    /// </summary>
    private void Cast(SkillID skill)
    {
        Board.handleSkill((int)skill);
        Host.Run(0.5f);
        Host.Tap("btnThrow");
        Host.Run(1);
        Host.WaitFor(() => !Board.isTouchLock() && !Board.isAnimPause || Board.isGameOver);
    }

    /// <summary>The hot combo opens at the ninth mission.</summary>
    [Theory]
    [InlineData("102|1", 8, 103)]
    [InlineData("102|1", 9, 102)]
    [InlineData("107|3", 8, 107)]
    public void The_longest_row_of_wins_brings_what_the_player_knows(string gift, int mission, int given)
    {
        StartMap();
        // Replaces the gift of pet 1, written as "item|number", and then chooses that pet. The
        // mission is set next, and the told event counts the win.
        ScriptHost.Run($"local Pets = require('ui.pet.Pets') Pets.get(1).gift = '{gift}' Pets.choose(1)", "test");
        Player.resetLevel(1, mission, 0, 0);
        Game.getInstance().Tell(EventConfig.GAME.COMPLETE_MISSION, new EVTCompleteMission { levelInfo = new LevelInfo() });
        var wins = Player.getMaxStreakRecord();
        // The longest row must bring all that the row one win shorter brings, and one more item at
        // the end. For 102|1 that is 103 at mission 8, but 102 itself at mission 9.
        Assert.Equal([.. Player.getStreakRewards(wins - 1), given], Player.getStreakRewards(wins));
    }

    [Fact]
    public void Each_pet_stands_in_every_view_of_them()
    {
        StartMap();
        // No level is open here, so the test loads the pictures of the pets itself before it makes
        // the three views.
        Game.loadAssetBundle("petcommon");
        var views = new[] { "Common/Prefabs/PetDisplayer", "Map/Prefabs/PetView", "Pet/Common/Prefabs/failChooseSkill" }
            .Select(path => Assets.Load<Template>($"Assets/Update/Game/{path}.prefab")!.Make(Util.getCurrentCanvas()!)).ToArray();
        // The names come back as one string split at spaces, so a name must not contain one. They
        // also serve as the names of the nodes looked up below.
        var pets = ScriptHost.Run("""
            local Pets, names = require('ui.pet.Pets'), {}
            for number = 1, Pets.count() do names[number] = Pets.get(number).name end
            return table.concat(names, ' ')
            """, "test").ToString().Split(' ');
        // Goes through each view with each pet and lists the pairs without a Puppet, so a failure
        // names the pet and the view.
        Assert.Empty(from view in views from pet in pets where view.FindBelow(pet)?.Get<Puppet>() is null select $"{pet} in {view.Name}");
    }

    /// <summary>As when a star makes it stronger by one and a half.</summary>
    [Fact]
    public void Half_a_point_of_strength_closes_no_level()
    {
        StartLevel(4);
        TakePet(energy: 4.5f);
        Open(Rows);
        Assert.True(Board.petSkillButton.Exists());
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void The_pet_asks_where_to_go_and_takes_a_row()
    {
        OpenWithPet(Rows);
        Assert.True(Player.isPetEnergyFull);
        Host.Tap(Board.petSkillButton!.Node);
        Host.Run(0.3f);
        SavePicture("pet-aims");
        // Aims at the third row, 21 22 22 21.
        Tap(4, 0, 10);
        Assert.Equal(12, Board.mjList.Count); // taps only aim
        Host.Tap("btnThrow");
        Host.WaitFor(() => Board.mjList.Count < 12);
        Host.WaitFor(() => !Board.isTouchLock());
        Assert.False(Player.isPetEnergyFull);
        // Two of each remaining face means that tiles left with their partners.
        Assert.All(Board.mjList.CountBy(mj => mj.id), kind => Assert.Equal(2, kind.Value));
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void Its_pictures_go_with_the_level()
    {
        OpenWithPet(Rows);
        Assert.NotNull(Game.getAssetBundleByName("petcommon"));
        // Without pet info the next level has no pet, and opening it must release the bundle that
        // the first one loaded.
        Game.getInstance().preGame.petInfoStr = "";
        Open(Rows);
        Assert.Null(Game.getAssetBundleByName("petcommon"));
    }

    [Fact]
    public void Testers_choose_what_the_pet_does()
    {
        OpenWithPet(Rows);
        // In test mode the number typed into the field replaces the pet's own skill: the pet was
        // taken with HorizontalDispose, yet the score rate of DoubleScore is expected.
        SecretDoor.isActivityTest = true;
        Board.inputSkillID.Text = $"{(int)SkillID.DoubleScore}";
        Host.Tap(Board.petSkillButton!.Node);
        Host.Run(0.5f);
        Host.Tap("btnThrow");
        Host.WaitFor(() => !Board.isTouchLock());
        Assert.Equal(2, Board.getComboScoreRate());
    }

    [Theory]
    [InlineData(SkillID.VerticalDispose)]
    [InlineData(SkillID.PillarDispose)]
    [InlineData(SkillID.MatchDispose)]
    [InlineData(SkillID.DoubleScore)]
    [InlineData(SkillID.NegativeDispose)]
    [InlineData(SkillID.FreeOut)]
    [InlineData(SkillID.Dessert)]
    [InlineData(SkillID.Bubble)]
    [InlineData(SkillID.Change2Item)]
    [InlineData(SkillID.Change2Gold)]
    public void Every_skill_leaves_a_board_to_go_on_with(SkillID skill)
    {
        OpenWithPet(Rows);
        Cast(skill);
        Assert.False(Board.isGameOver);
        // Whatever the skill did, there must still be a pair to take, an even number of each
        // common face, and a layout that agrees with the tiles on the screen.
        Assert.NotEmpty(Board.getFreePairMJ());
        Assert.All(Board.mjCommonList.CountBy(mj => mj.id), kind => Assert.Equal(0, kind.Value % 2));
        Assert.All(Board.mjList, mj => Assert.Equal(mj.id, Board.layout.Tiles[mj.Pos].value));
        Assert.Empty(Host.Errors);
        // Each skill must also have left its own mark. Those that only remove tiles fall through
        // to the last arm, where fewer than the 12 tiles of Rows have to be left.
        Assert.True(skill switch
        {
            SkillID.DoubleScore => Board.getComboScoreRate() == 2,
            SkillID.FreeOut => Board.mjList.TrueForAll(mj => !mj.isFixed()),
            SkillID.Dessert => Board.mjList.Exists(mj => GameConfig.isItemReplacedDessertMJ(mj.id)),
            SkillID.Change2Item => Board.mjItemList.Count == 2,
            SkillID.Change2Gold => Board.layoutInfo.mjDT2s.Count == 1,
            SkillID.Bubble => Board.mjList.Count < 12 || Board.mjBubbles.Count > 0, // those that are held burst later
            _ => Board.mjList.Count < 12,
        });
    }

    /// <summary>They leave as soon as nothing holds them: the level would be won without a move.</summary>
    [Fact]
    public void Free_tiles_let_nothing_else_go()
    {
        OpenWithPet($"2 0 2 11, 4 0 2 {(int)GameConfig.COLLECTION.CollectionSmall}, 6 0 2 11, 2 0 6 12, 4 0 6 {(int)GameConfig.GHOST.GhostSmall}, 6 0 6 12, "
            + $"2 0 10 13, 4 0 10 {(int)GameConfig.ARMOURER.Armourer}, 6 0 10 13, "
            + $"10 0 2 {Boards.ElementSmall}, 10 0 2 {Boards.ArmourOpen}, 12 0 10 {Boards.JarSmall} 1, 12 1 10 14, 16 0 2 14");
        Cast(SkillID.FreeOut);
        // The collection, the ghost, the armourer, the element and the jar make 5; the armour
        // shares the place of the element. A smaller number would mean that freeing the tiles had
        // let one of them go.
        Assert.Equal(5, Board.layoutInfo.BigUnits.Count());
    }

    [Fact]
    public void Free_tiles_last_for_three_moves()
    {
        OpenWithPet(Rows);
        Cast(SkillID.FreeOut);
        for (var move = 1; move <= 3; move++)
        {
            // The pair is asked for anew in each round, as the last move has changed the board.
            var pair = Board.getFreePairMJ();
            Host.Tap(pair[0].Node);
            Host.Tap(pair[1].Node);
            Host.Run(2);
        }
        Assert.Contains(Board.mjList, mj => mj.isFixed());
    }

    /// <summary>The tiles get other places while they jump, and other neighbours before it ends.</summary>
    [Fact]
    public void Free_tiles_lie_and_shine_as_they_should_after_a_shuffle()
    {
        OpenWithPet(Rows);
        Board.lstItem.Add(Player.PROP_KEY.K_ITEM_TORCH);
        Board.handleSkill((int)SkillID.FreeOut);
        Host.Tap("btnThrow");
        // Stops in the middle of the jump, so that the shuffle moves tiles that are still under
        // way.
        Host.Run(0.3f);
        Board.arrange(Board.layout.Copy().GetShuffleResult(new())!);
        Host.Run(3);
        Assert.All(Board.mjList, mj => Assert.Equal(MahjongUnit2D.getPos(mj.Pos), mj.Node.Position));
        Assert.All(Board.mjList, mj => Assert.False(mj.isFixed()));
        // Counts three turns without taking a pair, which ends the free tiles while all of them
        // are still there. The torch must then shade exactly those that are held again.
        for (var turn = 0; turn < 3; turn++)
            Board.DoDelayTurn(null, isItem: false);
        Assert.Contains(Board.mjList, mj => mj.isFixed());
        Assert.All(Board.mjList, mj => Assert.Equal(mj.isFixed(), mj.mask.Node.IsActive));
    }

    [Fact]
    public void It_goes_when_the_board_has_come_to_rest()
    {
        OpenWithPet(Rows, SkillID.MatchDispose);
        Host.Tap(Board.petSkillButton!.Node);
        // Stands for an animation that is still running. The throw is accepted but has to wait,
        // and the lock must be opened with the same key before tiles leave.
        Board.lockTouch("test");
        Host.Tap("btnThrow");
        Host.Run(1);
        Assert.Equal(12, Board.mjList.Count);
        Board.unlockTouch("test");
        Host.WaitFor(() => Board.mjList.Count < 12);
    }

    [Fact]
    public void No_time_passes_while_it_works()
    {
        OpenWithPet(Rows);
        Board.handleSkill((int)SkillID.Change2Item);
        Host.Tap("btnThrow");
        // Looks at each frame until the lock opens. If the lock had never closed, the loop would
        // be skipped, but the two items expected below would be missing.
        while (Board.isTouchLock())
        {
            Assert.True(Board.isAnimPause);
            Host.Step();
        }
        Assert.Equal((2, false), (Board.mjItemList.Count, Board.isAnimPause));
    }

    /// <summary>The boosters come back under the finger that has answered.</summary>
    [Theory]
    [InlineData("btnHelp", Player.PROP_KEY.K_ITEM_TIP)] // under the X
    [InlineData("btnHammer", Player.PROP_KEY.K_ITEM_HAMMER)] // under "Go"
    public void A_second_click_on_its_question_takes_no_booster(string button, Player.PROP_KEY booster)
    {
        OpenWithPet(Rows);
        Unlock(booster);
        Player.setItemNum(booster, 1, "TEST");
        // Read before the panel opens, because the same spot is tapped three times: first on the
        // panel's answer, then twice on the booster that returns there.
        var place = Host.Find(button).WorldPosition;
        Board.handleSkill((int)SkillID.DoubleScore);
        Host.Tap(place);
        Host.Run(0.5f);
        Host.Tap(place);
        // Half a second after the answer a tap must still do nothing; 0.2 seconds later it must
        // work. The protection therefore ends somewhere between 0.5 and 0.7 seconds.
        Assert.Equal(1, Player.getItemNum(booster));
        Host.Run(0.2f);
        Host.Tap(place);
        Assert.Equal(0, Player.getItemNum(booster));
    }

    /// <summary>Otherwise the pet would take other tiles than the player saw.</summary>
    [Fact]
    public void An_aim_ends_when_the_faces_change()
    {
        OpenWithPet(Rows, SkillID.MatchDispose);
        Host.Tap(Board.petSkillButton!.Node);
        // Gives all tiles the face 11 while the pet is aiming. The panel must close without using
        // up energy, and a tap must select a tile again instead of aiming.
        Board.layOutFlat(Board.getCurrentMJTile().ConvertAll(tile => tile with { value = 11 }));
        Host.Run(1);
        Assert.True(Board.petPanel.downBtnList.IsActive && Player.isPetEnergyFull);
        TapTiles(0);
        Assert.NotNull(Board.selectedMJ);
    }

    [Fact]
    public void A_hint_never_points_at_faces_that_were()
    {
        // Four free tiles of one face, so there is a hint to show both before and after the pet
        // changes some of them.
        OpenWithPet("2 0 2 11, 6 0 2 11, 10 0 2 11, 14 0 2 11");
        Board.handleHelpExt();
        Board.handleSkill((int)SkillID.Dessert);
        Host.Tap("btnThrow");
        for (var i = 0; i < 120; i++)
        {
            Host.Step();
            // Reads the faces under the visible hint frames in each frame of the animation. Either
            // no frame is shown or all of them lie on one face; a mixture would be a hint left
            // over from before the change.
            var hinted = Board.listHelpFrame.Where(frame => frame.Node.IsActive).Select(frame => frame.Node.Parent!.Get<MahjongUnit2D>()!.id).ToArray();
            Assert.True(hinted is [] || hinted.Distinct().Count() == 1, $"{i}: {string.Join(' ', hinted)}");
        }
        Assert.Contains(Board.listHelpFrame, frame => frame.Node.IsActive);
    }

    [Fact]
    public void A_new_tile_holds_the_free_one_below_it()
    {
        OpenWithPet(Rows);
        Cast(SkillID.FreeOut);
        // This tile has neighbours on both sides, so it is free here only through the skill. A
        // tile put on top of it must hold it all the same.
        var below = At(4, 0, 2);
        Assert.False(below.isFixed());
        Board.addMJSceneObject(new Tile(new Int3(4, 1, 2), 11), null, null, needUpdateSibling: true);
        Assert.True(below.isFixed());
    }

    /// <summary>The pet and the level are new to the player: one lesson comes after the other.</summary>
    [Fact]
    public void It_waits_with_its_lesson_until_the_level_has_explained_itself()
    {
        StartLevel(4);
        TakePet();
        // An empty guide record makes level 21 show its own explanation, which has to be confirmed
        // first. Even then the pet's lesson waits until a pair has been taken.
        Player.guideInfo = new();
        QuickStart.OpenLevel(21);
        Host.WaitFor(() => Scenes.Root.GetBelow<GuideTips>() is not null);
        Host.Run(1);
        Host.Tap("btnOK");
        Host.Run(1);
        Assert.False(Board.petLessons.IsLeadingFirstUse);
        var pair = Board.getFreePairMJ();
        Host.Tap(pair[0].Node);
        Host.Tap(pair[1].Node);
        Host.WaitFor(() => Board.petLessons.IsLeadingFirstUse);
        Assert.Empty(Host.Errors);
    }

    /// <summary>A player who declines the pet's help gets the usual offer; one who takes it plays on.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void It_offers_help_on_a_board_without_a_match(bool isTaken)
    {
        OpenWithPet(Stuck, SkillID.MatchDispose);
        // Takes the only pair that can be taken, after which the board has no match and the offer
        // follows.
        TapTiles(0, 1);
        Host.WaitFor(() => Scenes.Root.FindBelow("FailChooseSkill") is not null);
        Host.Run(1);
        SavePicture("pet-offers");
        Host.Tap(isTaken ? "btnYes" : "btnNo");
        Host.Run(1);
        if (isTaken)
        {
            Host.Tap("btnThrow");
            Host.WaitFor(() => Board.mjCommonList.Count == 2);
            Host.WaitFor(() => !Board.isTouchLock());
            Assert.False(Board.isGameOver);
        }
        else
        {
            Assert.NotNull(Scenes.Root.FindBelow("ReviveView"));
        }
        Assert.Empty(Host.Errors);
    }

    /// <summary>Otherwise the offer of more time would lie over that of the pet.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void No_time_runs_out_while_the_pet_that_saves_the_board_waits(bool isStillLost)
    {
        StartLevel(4);
        TakePet(SkillID.MatchDispose);
        Game.getInstance().hasDoFirstEnergyFullGuide = true;
        Open(Stuck, limitTime: 20);
        TapTiles(0, 1);
        Host.WaitFor(() => Scenes.Root.FindBelow("FailChooseSkill") is not null);
        Host.Run(1);
        Host.Tap("btnYes");
        var left = Board.goTimer!.countDown;
        // Runs 25 seconds on a limit of 20, so a clock that went on would certainly have run out.
        Host.Run(25);
        Assert.Equal(left, Board.goTimer.countDown);
        // A second 11 gives the board a match again. Declining must then let the game and its
        // clock go on, whereas a board that is still lost gets one ReviveView and a clock that
        // stands.
        if (!isStillLost)
            Board.changeFace(At(8, 1, 2), 11); // something on the board has changed it
        Host.Tap("btnCancel");
        Host.Run(2);
        Assert.Equal((isStillLost ? 1 : 0, isStillLost), (Scenes.Root.AllBelow<ReviveView>().Count(), Board.isGameOver));
        Assert.Equal(isStillLost, left == Board.goTimer.countDown);
    }

    [Theory]
    [InlineData(SkillID.Dessert, 3841)]
    [InlineData(SkillID.Change2Gold, 2817)]
    public void It_offers_no_help_where_it_finds_nothing(SkillID skill, int face)
    {
        // Once the 13s are gone, two equal tiles lie on one another and cannot be matched. They
        // already have the face that the skill would make, so the pet has nothing to offer.
        OpenWithPet($"2 0 2 13, 4 0 2 13, 8 0 2 {face}, 8 1 2 {face}");
        SecretDoor.isActivityTest = true;
        Board.inputSkillID.Text = $"{(int)skill}";
        TapTiles(0, 1);
        Host.WaitFor(() => Scenes.Root.GetBelow<ReviveView>() is not null);
        Assert.Null(Scenes.Root.FindBelow("FailChooseSkill"));
    }

    /// <summary>Four tiles lie on one another, and under each match lies one of the next.</summary>
    [Theory]
    [InlineData(SkillID.HorizontalDispose, false)]
    [InlineData(SkillID.PillarDispose, true)] // takes them all
    [InlineData(SkillID.Dessert, false)]
    [InlineData(SkillID.MatchDispose, false)]
    [InlineData(SkillID.FreeOut, false)]
    public void It_offers_help_only_where_that_helps(SkillID skill, bool helps)
    {
        // The tower reads 11, 12, 11, 12 from the bottom. Taking the two 12s leaves an 11 on an
        // 11, and only the upper one is free, so one match does not save the board.
        OpenWithPet("2 0 2 13, 4 0 2 13, 8 0 2 11, 8 1 2 12, 8 2 2 11, 8 3 2 12", skill);
        TapTiles(0, 1);
        Host.WaitFor(() => Scenes.Root.FindBelow(helps ? "FailChooseSkill" : "ReviveView") is not null);
        Assert.True(Player.isPetEnergyFull);
        if (!helps)
            return;
        Host.Run(1);
        Host.Tap("btnYes");
        Host.Run(1);
        Host.Tap("btnThrow");
        Host.WaitFor(() => Board.isGameWin);
    }

    /// <summary>Where four tiles lie on one another it would leave the board as lost as it was.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void It_goes_only_where_that_saves_the_board(bool isSentElsewhere)
    {
        // Adds four towers of two faces each; the first is 21, 31, 21, 31 at x 2. A match taken
        // from any of them leaves two equal tiles on one another and the board still lost.
        var stacks = Enumerable.Range(0, 4).Select(i => $"{2 + 4 * i} 0 8 {21 + i}, {2 + 4 * i} 1 8 {31 + i}, {2 + 4 * i} 2 8 {21 + i}, {2 + 4 * i} 3 8 {31 + i}");
        OpenWithPet($"{Stuck}, {string.Join(", ", stacks)}", SkillID.MatchDispose);
        TapTiles(0, 1);
        Host.WaitFor(() => Scenes.Root.FindBelow("FailChooseSkill") is not null);
        Host.Run(1);
        Host.Tap("btnYes");
        Host.Run(1);
        if (isSentElsewhere)
            TapTiles(9);
        Host.Tap("btnThrow");
        // The towers keep their 16 tiles and two are left of the rest, also when the player has
        // aimed at another tile before.
        Host.WaitFor(() => Board.mjCommonList.Count == 18);
        Host.WaitFor(() => !Board.isTouchLock());
        Assert.False(Board.isGameOver);
    }

    [Fact]
    public void Where_it_finds_nothing_to_take_the_lost_player_gets_the_usual_offer()
    {
        // After the 13s an 11 and a 12 are left, both free but without partners. The offer does
        // appear here, so it is the throw that finds nothing and has to lead on to the usual view.
        OpenWithPet("2 0 2 13, 4 0 2 13, 8 0 2 11, 12 0 2 12");
        SecretDoor.isActivityTest = true;
        Board.inputSkillID.Text = $"{(int)SkillID.NegativeDispose}";
        TapTiles(0, 1);
        Host.WaitFor(() => Scenes.Root.FindBelow("FailChooseSkill") is not null);
        Host.Run(1);
        Host.Tap("btnYes");
        Host.Run(1);
        Host.Tap("btnThrow");
        Host.WaitFor(() => Scenes.Root.FindBelow("ReviveView") is not null);
    }

    [Fact]
    public void Stars_make_it_stronger_and_the_map_lets_the_player_choose()
    {
        StartMap();
        Player.setMaxMission(1, 5, true, true);
        ScriptHost.Run("MapModule.show()", "test");
        Host.Run(2);
        Host.Tap("pet");
        Host.Run(1);
        Host.Tap("card4");
        SavePicture("pet-choice");
        Host.Tap("btnTake");
        Host.Run(1);
        // The light stays off because the chosen pet is not yet full.
        Assert.Equal((4, false), (Player.selectPetId, Host.Find("pet").Find("light")!.IsActive));
        SavePicture("pet-map");
        Game.getInstance().guide.skipAll();
        QuickStart.OpenLevel(20);
        WaitForPlay();
        SavePicture("pet-board");
        // Reaches the first star by score alone; the pair taken afterwards is the move after which
        // the pet gets its strength.
        Board.score.addScoreDirectly(Board.missionData.star[0]);
        var pair = Board.getFreePairMJ();
        Host.Tap(pair[0].Node);
        Host.Tap(pair[1].Node);
        Host.Run(3);
        var energy = Energy();
        Assert.True(energy > 0);
        ScriptHost.Run("require('ui.pet.Pets').addStars(1)", "test");
        // One star added by the script doubles the energy, so the star in the level was worth
        // exactly as much, and the pet had started from zero.
        Assert.Equal(2 * energy, Energy());
        Assert.Empty(Host.Errors);

        static float Energy() => (float)ScriptHost.Run("return require('ui.pet.Pets').energy(4)", "test").Read<double>();
    }

    /// <summary>The boosters make room for the pet, and a player who taps on cuts that movement short.</summary>
    [Fact]
    public void The_boosters_return_to_their_place()
    {
        Open(Rows);
        Host.Run(1);
        // Read after a second, when the bar has come to rest. The way back is then started after
        // 0.1 seconds, in the middle of the way out, and must still end at this place.
        var place = Board.bottom.Position;
        Board.startBottomAnim();
        Host.Run(0.1f);
        Board.finishBottomAnim(() => { });
        Host.Run(1);
        Assert.Equal(place, Board.bottom.Position);
    }

    [Fact]
    public void What_the_road_pass_tells_of_it_goes_with_a_lost_level()
    {
        StartLevel(4);
        ScriptHost.Run("require('ui.pet.Pets').choose(1)", "test");
        // The tip needs the pass as well as a chosen pet, and both are set before the board opens.
        Player.hasRoadPrivilege = true;
        Open(Rows);
        Host.Run(1);
        Assert.NotNull(Scenes.Root.FindBelow("PetEnergyTips"));
        Board.failLevel(FailType.Quit);
        Host.Run(1);
        Assert.Null(Scenes.Root.FindBelow("PetEnergyTips"));
    }
}

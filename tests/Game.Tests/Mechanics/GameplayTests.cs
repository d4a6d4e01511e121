/*
 * Tests board rules that are given as data: an operator has a timing, an id and a parameter text,
 * and acts on the tiles when its moment comes. OpenWith builds that configuration from short
 * texts, puts it in place and opens the board. TakeOthers and Take then spend turns by matching
 * pairs, the first keeping clear of marked tiles. Backs, Sweets, Marked and Inked read the board
 * anew at each use, so a list kept in a variable still holds the earlier choice.
 */
namespace LanternTiles.Tests;

public class GameplayTests : PlayTest
{
    private const int Turn = (int)OperateTiming.Turn, Disposed = (int)OperateTiming.Disposed;

    /// <summary>Eight pairs, each tile free.</summary>
    private const string Pairs = "2 0 2 11, 2 0 6 11, 6 0 2 12, 6 0 6 12, 10 0 2 13, 10 0 6 13, 14 0 2 14, 14 0 6 14, "
        + "2 0 10 15, 2 0 14 15, 6 0 10 16, 6 0 14 16, 10 0 10 17, 10 0 14 17, 14 0 10 18, 14 0 14 18";

    /// <summary>With a tower on which the last two stand.</summary>
    private const string Tower = Pairs + ", 20 0 2 21, 20 0 6 21, 20 1 2 22, 20 1 6 22, 20 2 2 23, 20 2 6 23";

    private List<MahjongUnit2D> Backs => Board.mjList.FindAll(mj => mj.flopBackForver);
    private List<MahjongUnit2D> Sweets => Board.mjList.FindAll(mj => GameConfig.isItemReplaceDessert(mj.id));
    /// <summary>
    /// Aim and ink are components below the tile's node, so they are looked for there and not in
    /// the tile's own state.
    /// </summary>
    private List<MahjongUnit2D> Marked => Board.mjList.FindAll(mj => mj.Node.GetBelow<GhostAim>() is not null);
    private List<MahjongUnit2D> Inked => Board.mjList.FindAll(mj => mj.Node.GetBelow<InkEffect>() is not null);

    /// <summary>Opens a board with one rule.</summary>
    /// <param name="operators">"timing id fields; ..."</param>
    /// <param name="unitColor">The tiles that are its units.</param>
    private void OpenWith(string board, string operators, string animators = "", GameConfig.COLOR unitColor = 0)
    {
        // The order counts: a running level comes first, then the configuration, then Open, which
        // lays the board under the new rules.
        StartLevel(1);
        WaitForPlay();
        Game.TryParse("gameplay.json.txt", $$"""
            {"Enable": true, "Gameplays": [{"Enable": true, "UnitColor": {{(int)unitColor}}, "GameplayOperators": [{{List(operators)}}], "GameplayAnimators": [{{List(animators)}}]}]}
            """, text => Game.getInstance().gameplayConfig = Json.Read<GameplayConfig>(text));
        Open(board);

        // An entry "1 6 2" becomes timing 1, id 6 and parameter "2"; without a third field the
        // parameter is empty. Timing and id are written without quotes, so a word there makes the
        // text unreadable.
        static string List(string text) => string.Join(", ", text.Split("; ", StringSplitOptions.RemoveEmptyEntries).Select(entry => entry.Split(' ', 3))
            .Select(fields => $$"""{"Timing": {{fields[0]}}, "ID": {{fields[1]}}, "Param": "{{fields.ElementAtOrDefault(2)}}"}"""));
    }

    /// <summary>Takes pairs that bear no mark.</summary>
    private void TakeOthers(int count)
    {
        // Partner gives the first match it finds, and a tile is passed over when that one is
        // marked. First throws when no pair qualifies.
        for (; count > 0; count--)
            Take(Board.mjList.First(mj => !mj.isFixed() && !Marked.Contains(mj) && Partner(mj) is { } other && !Marked.Contains(other)));
    }

    /// <summary>
    /// Null when no matching tile is free, be it covered or gone.
    /// </summary>
    private MahjongUnit2D? Partner(MahjongUnit2D mj) => Board.mjList.Find(other => other != mj && !other.isFixed() && MahjongUnit2D.isCouple(mj, other));

    private void Take(MahjongUnit2D mj)
    {
        // Found before the first tap, while both tiles still lie untouched. The caller must pass a
        // tile that has a free partner.
        var partner = Partner(mj)!;
        Host.Tap(mj.Node);
        Host.Tap(partner.Node);
    }

    [Fact]
    public void Marked_tiles_turn_their_backs_when_the_count_is_over()
    {
        OpenWith(Pairs, $"{Turn} 8 1|2|2|1; {Turn} 4");
        TakeOthers(1);
        // Keeps the chosen tiles, to compare them with Backs once the marks are gone.
        var targets = Marked;
        Assert.Equal(2, targets.Count);
        Assert.Equal("2", targets[0].Node.GetBelow<Text>()!.Value);
        Host.Run(0.5f);
        SavePicture("gameplay-aim");
        TakeOthers(1);
        // Marked on turn one with a count of 2, the tiles still show their faces after turn two
        // and turn over on turn three.
        Assert.Empty(Backs);
        TakeOthers(1);
        Host.Run(0.5f);
        Assert.Equal(targets, Backs);
        Assert.All(targets, mj => Assert.True(mj.isBack));
        Assert.Empty(Marked);

        TakeOthers(1);
        Assert.Equal(2, Marked.Count);
        // Tiles that have turned their backs are not chosen again.
        Assert.DoesNotContain(Marked, targets.Contains);
        Host.Run(1);
        SavePicture("gameplay-backs");
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void A_match_on_a_target_takes_the_aim_away()
    {
        OpenWith(Pairs, $"{Turn} 8 2|2|2|1; {Turn} 4");
        TakeOthers(1);
        // Matching one target ends the aim as a whole, and the next turn starts a new one with the
        // full count of 2.
        Take(Marked[0]);
        Assert.Empty(Marked);
        TakeOthers(1);
        Assert.Equal("2", Marked[0].Node.GetBelow<Text>()!.Value);
        Assert.Empty(Backs);
        Assert.Empty(Host.Errors);
    }

    [Theory]
    [InlineData(13, 0)]
    [InlineData(14, 4)]
    public void Pairs_are_aimed_at_while_there_are_enough(int least, int marked)
    {
        // The last field is the number of tiles needed. One turn leaves 14 of 16, so a minimum of
        // 14 still marks and 15 does not.
        OpenWith(Pairs, $"{Turn} 2 1|2|1|{least + 1}");
        TakeOthers(1);
        Assert.Equal(14, Board.mjList.Count);
        Assert.Equal(least == 13 ? 4 : 0, Marked.Count);
        Assert.Equal(4, marked + Marked.Count);
        // The marks come in whole pairs: a marked tile's partner is marked too.
        Assert.All(Marked, mj => Assert.Contains(Partner(mj), Marked));
    }

    [Fact]
    public void A_gate_lets_pairs_turn_sweet_now_and_then()
    {
        // The operator with id 0 gates the one after it: nothing happens on turns one and two, and
        // a pair turns sweet on turn three. Taking that pair is turn four, and after turn five
        // there is no new one.
        OpenWith(Pairs, $"{Turn} 0 3|1|12|0; {Turn} 1 1|false", $"{Turn} 1");
        TakeOthers(2);
        Assert.Empty(Sweets);
        TakeOthers(1);
        Assert.Equal(2, Sweets.Count);
        // The layout's tile must take the new face as well.
        Assert.All(Sweets, mj => Assert.Equal(mj.id, Board.layout.Tiles[mj.Pos].value));
        Host.Run(1);
        SavePicture("gameplay-sweet");
        Take(Sweets[0]);
        TakeOthers(1);
        Assert.Empty(Sweets);
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void New_pairs_fall_onto_the_board()
    {
        OpenWith(Pairs, $"{Turn} 5");
        TakeOthers(1);
        // 16 less the matched pair plus a new one. The board began with layer 0 alone, so what
        // lies on layer 1 is new.
        Assert.Equal(16, Board.mjList.Count);
        var added = Board.mjList.FindAll(mj => mj.Pos.y == 1);
        Assert.True(MahjongUnit2D.isCouple(added[0], added[1]));
        Assert.All(added, mj => Assert.True(Board.isRealbodyTopCover(mj.Pos - new Int3(0, 1, 0))));
        Take(added[0]);
        Host.Run(1);
        Assert.Empty(Host.Errors);
    }

    /// <summary>The tile that the player has just chosen lies over its neighbours.</summary>
    [Fact]
    public void New_pairs_count_for_the_goal_and_are_drawn_in_their_place()
    {
        OpenWith(Pairs + ", 2 1 10 21, 2 1 14 21", $"{(int)OperateTiming.Selected} 5 3");
        Tap(2, 1, 14);
        // 18 tiles and three new pairs, set off by a selection without a match.
        Assert.Equal("x24", Board.goTargetIcon.textTarget!.Value);
        Node[] drawn = [.. Board.mjLayer.Children];
        // Sorting again must change nothing, which shows that the new units were already in their
        // place.
        Board.sortSiblingIndex();
        Assert.Equal(Board.mjLayer.Children, drawn);
        Assert.Empty(Host.Errors);
    }

    [Theory]
    [InlineData(5)]
    [InlineData(6)]
    [InlineData(7)]
    public void A_rule_without_an_aim_acts_as_soon_as_its_tile_is_uncovered(int rule)
    {
        // The 3329 at (26, 0, 2) is the rule's unit and begins covered by a 32.
        OpenWith(Tower + ", 26 0 2 3329, 28 0 2 31, 26 1 2 32, 28 0 6 31, 28 1 6 32", $"{Turn} {rule}", unitColor: GameConfig.COLOR.ROCK);
        var (count, height) = Measure();
        Take(At(2, 0, 2));
        // While the unit is covered, the turn costs just the player's own pair.
        Assert.Equal((count - 2, height), Measure());
        Take(At(26, 1, 2));
        Host.WaitFor(() => !Board.hammer.isInHammer);
        // Both 32s stand on layer 1, so without the rule the result would be exactly count - 4 and
        // height - 2. A different one shows that it acted.
        Assert.NotEqual((count - 4, height - 2), Measure());
        Assert.Empty(Host.Errors);

        (int Tiles, int Height) Measure() => (Board.mjList.Count, Board.mjList.Sum(mj => mj.Pos.y));
    }

    [Theory]
    [InlineData((int)OperateTiming.Disposing)]
    [InlineData(Turn)]
    [InlineData(Disposed)]
    public void A_rule_that_takes_a_pair_does_not_set_itself_off(int timing)
    {
        OpenWith(Pairs, $"{timing} 6 2");
        TakeOthers(1);
        Host.Run(4);
        // The rule takes two pairs after the player's one: 16 - 6 = 10, and later 10 - 6 = 4. If
        // its own removals set it off, fewer tiles would be left.
        Assert.Equal(10, Board.mjList.Count);
        TakeOthers(1);
        Host.Run(4);
        Assert.Equal(4, Board.mjList.Count);
        // The units still shown must agree in number with the list, so none may linger after its
        // removal.
        Assert.Equal(4, Board.mjLayer.Children.Count(unit => unit.IsActiveInTree && unit.Get<MahjongUnit2D>() is not null));
        TakeOthers(2);
        Host.WaitFor(() => Scenes.Root.FindBelow("WinView") is not null);
        Assert.Empty(Host.Errors);
    }

    [Theory]
    [InlineData(Turn)]
    [InlineData(Disposed)]
    public void Tiles_come_down_from_a_tower(int timing)
    {
        OpenWith(Tower, $"{timing} 7 2|2");
        TapTiles(0, 1);
        // The two 23s began on layer 2 and have come down by one.
        Assert.Equal([1, 1], Board.mjList.FindAll(mj => mj.id == 23).Select(mj => mj.Pos.y));
        TapTiles(2, 3);
        Host.Run(3);
        Assert.Equal(0, Board.mjList.Max(mj => mj.Pos.y) - 1);
        Assert.All(Board.mjList, mj => Assert.Equal(mj.id, Board.layout.Tiles[mj.Pos].value));
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void Tiles_without_a_place_to_land_lie_apart_on_the_ground()
    {
        OpenWith(Tower, $"{Turn} 7 9|4");
        TapTiles(0, 1);
        foreach (var mj in Board.mjList.FindAll(mj => mj.id is 23))
        {
            Assert.Equal(0, mj.Pos.y);
            // Its own position is left out, or the tile would be measured against itself.
            Assert.True(Board.calcRealbodyMinDis(mj.tile, mj.Pos) >= 1);
        }
        Host.Run(2);
        Host.Run(4);
        SavePicture("gameplay-ground");
        Assert.Empty(Host.Errors);
    }

    [Theory]
    [InlineData((int)OperateTiming.Disposing)]
    [InlineData(Turn)]
    public void A_bubble_takes_the_place_of_a_tile_that_was_taken_from_under_another(int timing)
    {
        // Once the 11s are gone, the partner of each upper tile lies under another upper tile, so
        // no pair is free. The rule has to take a covered tile, and a bubble fills the hole
        // beneath the one on top.
        OpenWith("2 0 2 11, 6 0 2 11, 10 0 2 15, 10 1 2 12, 14 0 2 12, 14 1 2 13, 18 0 2 13, 18 1 2 14, 22 0 2 14, 22 1 2 15", $"{timing} 6 1");
        TapTiles(0, 1);
        Host.Run(2);
        Assert.Single(Board.mjList, mj => GameConfig.isBubble(mj.id));
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void On_a_full_ground_they_stay_where_they_are()
    {
        // A grid of five by five, 4 apart, which leaves gaps of 2 between tiles. Faces run in
        // pairs: i = 0 and 1 give 11, 16 and 17 give 19, and i / 18 then skips 20, so 18 gives 21.
        // The last, 24, has its partner on top as tile 25.
        var ground = Enumerable.Range(0, 25).Select(i => $"{2 + 4 * (i % 5)} 0 {2 + 4 * (i / 5)} {11 + i / 2 + i / 18}");
        OpenWith(string.Join(", ", [.. ground, "2 1 2 24", "6 1 6 31", "10 1 10 31"]), $"{Turn} 7 9|1");
        // These are the two 31s, so tile 25 is left as the one tile on the upper layer.
        TapTiles(26, 27);
        Assert.Equal(new Int3(2, 1, 2), Tile(25).Pos);
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void Ink_hits_the_targets_and_a_broken_aim_brings_a_tile_down()
    {
        // Rule 9 is a chain of others, read as id and parameter in turn: 8 with "1|2|1|1|false|2",
        // 3 with "2", and 7 with an empty parameter.
        OpenWith(Tower, $"{Turn} 9 8,1|2|1|1|false|2,3,2,7,");
        TakeOthers(1);
        var targets = Marked;
        TakeOthers(1);
        Assert.Equal(targets, Inked);
        Host.Run(1);
        SavePicture("gameplay-ink");
        TakeOthers(1);
        // The ink outlasts a further turn and goes when the aim is broken.
        Assert.Equal(targets, Inked);
        var height = Board.mjList.Sum(mj => mj.Pos.y);
        // A pair on the ground takes no height with it, so a smaller sum means that another tile
        // came down.
        Take(Marked.Find(mj => Partner(mj) is not null && mj.Pos.y == 0)!);
        Assert.Empty(Inked);
        Assert.InRange(Board.mjList.Sum(mj => mj.Pos.y), 0, height - 1);
        Host.Run(3);
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void All_of_it_belongs_to_places()
    {
        OpenWith(Pairs, $"{Turn} 8 1|2|1|1; {Turn} 3; {Turn} 4");
        TakeOthers(3);
        var before = Places();
        Board.handleShuffle(false, null);
        Host.Run(4);
        // The shuffle moves tiles about, yet marks, ink and backs are found at the same positions
        // as before.
        Assert.Equal(before, Places());
        // The product is zero if one of the three groups is empty, in which case the comparison
        // would say nothing about it.
        Assert.NotEqual(0, Marked.Count * Inked.Count * Backs.Count);
        Assert.Empty(Host.Errors);

        // Copied at once, so that the first result keeps the positions from before the shuffle.
        // Sorting makes it independent of the order of the tiles.
        IEnumerable<Int3> Places() => [.. new[] { Marked, Inked, Backs }.SelectMany(tiles => tiles.Select(mj => mj.Pos).OrderBy(pos => (pos.x, pos.z)))];
    }

    /// <summary>Whatever a designer gets wrong costs only itself.</summary>
    [Fact]
    public void What_is_unknown_is_logged_and_left_out()
    {
        OpenWith(Pairs, $"{Turn} 77; {Turn} 9 5,,66,,9,; {Turn} 5", $"{Turn} 5");
        string[] expected =
        [
            "CreateOperator unexist: 77", "CreateOperator unexist: 66", "AlchemyGamePlayOperator unvalid sub operator at: 0",
            "AlchemyGamePlayOperator unvalid sub operator at: 1", "AlchemyGamePlayOperator unvalid sub operator at: 2", "CreateAnimator unexist: 5",
        ];
        // Errors come in the order of the entries: 77, the unknown 66 inside rule 9, the three
        // parts of that rule by index, then the animator.
        Assert.Equal(expected, Host.Errors);
        TakeOthers(1);
        // The last operator, 5, still works and replaces the pair that was taken.
        Assert.Equal(16, Board.mjList.Count);
        Assert.Equal(expected.Length, Host.Errors.Count());
    }

    [Fact]
    public void Without_a_readable_file_there_are_no_rules()
    {
        // A bare word in place of the timing spoils the whole text, which gives one error that
        // names the file.
        OpenWith(Pairs, "nonsense 5");
        Assert.Contains("gameplay.json.txt", Assert.Single(Host.Errors));
        TakeOthers(1);
        Assert.Equal(14, Board.mjList.Count);
    }

    [Theory]
    [InlineData(true, 12, "1 2")]
    [InlineData(true, 13, "2")]
    [InlineData(false, 13, "1 2")]
    public void Rules_hold_in_their_levels(bool needReload, int level, string rules)
    {
        var config = Json.Read<GameplayConfig>($$"""
            {"Enable": true, "NeedReload": {{(needReload ? "true" : "false")}},
            "Gameplays": [{"Enable": true, "UnitNum": 1, "EnableLevels": [12, 40]}, {"UnitNum": 3}, {"Enable": true, "UnitNum": 2}]}
            """);
        // Unit 3 lacks Enable and is left out. Unit 1 names levels 12 and 40, which restricts it
        // while NeedReload is true and not otherwise; unit 2 names none and holds in both levels.
        Assert.Equal(rules, string.Join(' ', config.GetGameplays(level).Select(unit => unit.UnitNum)));
    }
}

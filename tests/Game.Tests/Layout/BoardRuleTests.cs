/*
 * Fixes the rules of the board: when a tile is free, what holds it, and what removing, adding,
 * moving and copying do to locks, keys, armour, icing, rocks and jars. A test builds a layout from
 * plain tiles and from overlays, which are further units at the same position. It then changes the
 * board through the layout's methods and asks again whether tiles are free. Many tests watch for
 * leftovers, since the layout keeps information by position that must follow a tile or go with it.
 */
using static LanternTiles.Tests.Boards;
using DIR = LanternTiles.MahjongLayout.DIR;

namespace LanternTiles.Tests;

public class BoardRuleTests
{
    /// <summary>
    /// The second coordinate is the layer. A tile is two units wide and two deep, so (8, 0, 11)
    /// touches this one on the left although it is shifted by half a tile, and (11, 1, 9) lies on
    /// its corner.
    /// </summary>
    private static readonly Int3 Middle = new(10, 0, 10);

    /// <summary>A plain tile in the middle, what stands on it, and neighbours by letter: l r u d t.</summary>
    private static MahjongLayout Around(string neighbours, params int[] overlays) => Of(
    [
        At(10, 0, 10),
        .. neighbours.Select(side => side switch
        {
            'l' => At(8, 0, 11),
            'r' => At(12, 0, 9),
            'u' => At(10, 0, 12),
            'd' => At(11, 0, 8),
            _ => At(11, 1, 9),
        }),
        .. overlays.Select(id => At(10, 0, 10, id)),
    ]);

    /// <summary>
    /// A plain tile needs its top and one of left and right clear. Half icing is stricter and wants
    /// both left and right clear, and full icing all four sides. Vertical half icing wants up and
    /// down clear and keeps the plain rule for left and right. A lock or closed armour holds a tile
    /// that has no neighbours at all.
    /// </summary>
    [Theory]
    [InlineData("", 0, true)]
    [InlineData("l", 0, true)]
    [InlineData("ud", 0, true)]
    [InlineData("lr", 0, false)]
    [InlineData("t", 0, false)]
    [InlineData("l", IcingHalf, false)]
    [InlineData("ud", IcingHalf, true)]
    [InlineData("u", IcingFull, false)]
    [InlineData("r", IcingFull, false)]
    [InlineData("l", IcingHalfVertical, true)]
    [InlineData("lr", IcingHalfVertical, false)]
    [InlineData("u", IcingHalfVertical, false)]
    [InlineData("", Lock1, false)]
    [InlineData("", ArmourOpen, true)]
    [InlineData("", ArmourClose, false)]
    public void A_tile_is_free_by_its_neighbours_and_what_stands_on_it(string neighbours, int overlay, bool isFree)
    {
        // 0 stands for no overlay and must not be passed on, as it would become a unit of its own.
        var layout = overlay == 0 ? Around(neighbours) : Around(neighbours, overlay);
        Assert.Equal(isFree, layout.IsFree(Middle));
        // The check used for dealing has to agree with the one for play in all these cases.
        Assert.Equal(isFree, layout.IsTileFreeGen(layout.Tiles[Middle]));
    }

    /// <summary>
    /// The sides come in a fixed order, not in that of the neighbours: "rlt" gives TOP LEFT RIGHT.
    /// Only sides that really hold are named: under vertical icing "lu" gives UP, as one side
    /// neighbour is allowed, while "lru" names left and right too. A lock adds no side.
    /// </summary>
    [Theory]
    [InlineData("", 0, "")]
    [InlineData("rlt", 0, "TOP LEFT RIGHT")]
    [InlineData("lu", IcingFull, "LEFT UP")]
    [InlineData("lu", IcingHalfVertical, "UP")]
    [InlineData("lru", IcingHalfVertical, "LEFT RIGHT UP")]
    [InlineData("t", Lock1, "TOP")]
    public void A_held_tile_names_the_sides_that_hold_it(string neighbours, int overlay, string dirs)
    {
        var layout = overlay == 0 ? Around(neighbours) : Around(neighbours, overlay);
        Assert.Equal(dirs, string.Join(' ', layout.GetTileDepDirs(Middle)));
    }

    [Fact]
    public void Armour_turns_with_every_step()
    {
        var layout = Around("", ArmourClose);
        var tile = layout.Tiles[Middle];

        // The armour starts closed and is open one step later. stepDelta asks about that step
        // without moving the board on, so the plain question below still says no.
        Assert.True(layout.IsFree(Middle, stepDelta: 1));
        Assert.False(layout.IsTileArmourDep(tile)); // as the last question saw it

        Assert.False(layout.IsFree(Middle));
        Assert.True(layout.IsTileArmourDep(tile));
        // The two methods with similar names differ: the tile is held by armour of its own, and
        // only IsTileArmourDep says so.
        Assert.False(layout.IsTileDepArmour(tile));

        layout.IncreaseStep();
        Assert.True(layout.IsFree(Middle));
        Assert.Null(layout.IsTileDepLock(tile));
    }

    [Fact]
    public void A_key_opens_the_first_lock_of_its_number()
    {
        // The first five units are tiles, the others overlays on them. The offset from Lock1 or
        // Key1 is the number that must match: one lock has 1, two locks and both keys have 2.
        Tile[] units =
        [
            At(0, 0, 0), At(4, 0, 0), At(8, 0, 0), At(12, 0, 0), At(16, 0, 0),
            At(0, 0, 0, Lock1 + 1), At(4, 0, 0, Lock1 + 2), At(8, 0, 0, Lock1 + 2),
            At(12, 0, 0, Key1 + 2), At(16, 0, 0, Key1 + 2),
        ];
        Int3 other = units[0].pos, first = units[1].pos, second = units[2].pos, key1 = units[3].pos, key2 = units[4].pos;

        var layout = Of(units);
        // A key works when its tile is disposed, and opens one lock only.
        layout.DisposeTileAt(null, key1);
        Assert.Equal((false, true, false), (layout.IsFree(other), layout.IsFree(first), layout.IsFree(second)));
        layout.DisposeTileAt(null, key1); // a cascade disposes a position twice
        // Disposing the position again must not use the key a second time, or this lock would open
        // too.
        Assert.False(layout.IsFree(second));
        layout.DisposeTileAt(null, key2);
        Assert.True(layout.IsFree(second));

        // The board in play first shows the key's flight.
        var played = Of(units);
        // With this set, disposing the key only marks its lock as opening, and the tile stays
        // held. ForceUpdateLockDeps, given the position of the key, completes it.
        played.SkipUpdateLockTiles = true;
        played.DisposeTileAt(null, key1);
        Assert.False(played.IsFree(first));
        Assert.True(played.lockDeps[first].IsOpening);
        played.ForceUpdateLockDeps(key1);
        Assert.True(played.IsFree(first));
    }

    [Fact]
    public void A_lock_whose_tile_leaves_opens_and_needs_no_key()
    {
        var layout = Of(
            At(0, 0, 0), At(4, 0, 0), At(8, 0, 0),
            At(0, 0, 0, Lock1), At(4, 0, 0, Lock1), At(8, 0, 0, Key1));

        // The lock goes with its tile and leaves the only key unused. If it still counted, the key
        // would be spent on it and the tile at 4 would stay locked.
        layout.DisposeTileAt(null, new Int3(0, 0, 0));
        Assert.True(layout.lockDeps[new Int3(0, 0, 0)].IsOpened);
        layout.DisposeTileAt(null, new Int3(8, 0, 0));
        Assert.True(layout.IsFree(new Int3(4, 0, 0)));
    }

    [Fact]
    public void Rocks_side_by_side_are_freed_together()
    {
        // The two lower rocks touch, the plain tile touches only the right one, and the upper rock
        // lies on both with a plain tile on top of it.
        Int3 left = new(0, 0, 0), right = new(2, 0, 1), tile = new(2, 0, 3), upper = new(1, 1, 0), onUpper = new(1, 2, 0);
        var layout = Of(
            new Tile(left, Rock), new Tile(right, Rock), new Tile(tile, Plain), new Tile(upper, Rock), new Tile(onUpper, Plain));
        bool[] Free() => [layout.IsFree(left), layout.IsFree(right), layout.IsFree(upper)];

        // The left rock has no plain neighbour, but is held through the right one.
        Assert.Equal([false, false, false], Free());
        layout.DisposeTileAt(null, tile);
        Assert.Equal([false, false, false], Free()); // the rock on them is held
        layout.DisposeTileAt(null, onUpper);
        // The upper rock still lies on the others, but a rock that is free itself doesn't hold
        // those below.
        Assert.Equal([true, true, true], Free());
        Assert.False(layout.IsSingleRock(left));
        // Lying on other rocks doesn't count; only a rock beside it would make it part of a group.
        Assert.True(layout.IsSingleRock(upper));
    }

    [Fact]
    public void Another_tile_where_a_rock_was_is_no_rock()
    {
        Int3 gone = new(0, 0, 0), between = new(2, 0, 0), last = new(4, 0, 0);
        var layout = Of(new Tile(gone, Rock), new Tile(between, Rock), new Tile(last, Rock));

        layout.DisposeTileAt(null, gone, between);
        // The tile at -2 touches only the place of the first rock. If that place still counted as
        // rock, the old chain would reach from there to the last one and hold it.
        layout.AddMJTile(null, new Tile(gone, Plain), At(-2, 0, 0));
        Assert.True(layout.IsFree(last));
        Assert.True(layout.IsTileFreeGen(layout.Tiles[last]));
    }

    [Fact]
    public void A_rock_waits_until_the_rock_on_it_is_out_of_its_armour()
    {
        // The upper rock has no neighbours, so its closed armour is all that holds it, and through
        // it the lower one.
        var layout = Of(At(0, 0, 0, Rock), At(1, 1, 0, Rock), At(1, 1, 0, ArmourClose));
        Assert.False(layout.IsFree(new Int3(0, 0, 0)));
        layout.IncreaseStep();
        Assert.True(layout.IsFree(new Int3(0, 0, 0)));
    }

    [Fact]
    public void A_locked_rock_is_held_for_play_and_for_the_deal()
    {
        // Nothing lies beside or on the rock, so the lock alone must hold it in both checks.
        var layout = Of(At(0, 0, 0, Rock), At(0, 0, 0, Lock1));
        Assert.False(layout.IsFree(new Int3(0, 0, 0)));
        Assert.False(layout.IsTileFreeGen(layout.Tiles[new Int3(0, 0, 0)]));
    }

    [Fact]
    public void A_question_about_another_board_is_answered_for_that_board()
    {
        var layout = Of(At(0, 0, 0, Rock), At(2, 0, 0));
        var rock = layout.Tiles[new Int3(0, 0, 0)];
        // Holds the rock without its neighbour. The first question is asked again at the end to
        // show that the answer for this board wasn't kept for the other.
        var trial = new OrderedDictionary<Int3, Tile> { [rock.pos] = rock };

        Assert.False(layout.IsTileFree(rock));
        Assert.True(layout.IsTileFree(rock, trial));
        Assert.False(layout.IsTileFree(rock));
    }

    /// <summary>
    /// The parameter of a jar is its capacity; an empty or unreadable one means 4.
    /// </summary>
    [Theory]
    [InlineData("6", 6)]
    [InlineData("", 4)]
    [InlineData("many", 4)]
    public void A_jar_takes_elements_until_it_is_full_and_is_then_taken_itself(string param, int capacity)
    {
        Int3 jar = new(0, 0, 0), lid = new(0, 1, 1);
        // One element more than the jar can take, for the end of the test.
        var elements = Enumerable.Range(0, capacity + 1).Select(i => At(10, 0, 4 * i, ElementSmall)).ToList();
        var layout = Of([new Tile(jar, JarSmall, param: param), new Tile(lid, Plain), .. elements]);

        var first = elements[0].pos;
        Assert.False(layout.IsFree(first)); // the jar is covered
        // Frees the element although no open jar waits for it. It is set back so that the lid
        // decides again.
        layout.homeSpriteInfos[first].IgnoreRelease = true;
        Assert.True(layout.IsFree(first));
        layout.homeSpriteInfos[first].IgnoreRelease = false;

        layout.DisposeTileAt(null, lid);
        foreach (var element in elements.Take(capacity))
        {
            // The jar is held until the last element is in. If the repeated disposal counted, a
            // jar for 6 would be full after three elements and this would fail.
            Assert.False(layout.IsFree(jar));
            Assert.True(layout.IsFree(element.pos));
            layout.DisposeTileAt(null, element.pos);
            layout.DisposeTileAt(null, element.pos); // a cascade disposes a position twice
        }
        Assert.True(layout.IsFree(jar));

        // Forced out, an element that no jar has room for just leaves.
        Assert.False(layout.IsFree(elements[^1].pos));
        layout.DisposeTileAt(null, elements[^1].pos);
        // Tile.Empty marks an element that left without a jar, and the count stays at the
        // capacity.
        Assert.Equal(Tile.Empty, layout.homeSpriteInfos[elements[^1].pos].TargetTile);
        Assert.Equal(capacity, layout.spriteHomeInfos[jar].UsedCapcity);
    }

    [Theory]
    [InlineData(false, ElementBig, ' ', "nrrbbbc")] // the least room first, the covered jar last
    [InlineData(false, ElementSmall, 'n', "rrbbbnc")]
    [InlineData(true, ElementSmall, ' ', "nrrc---")]
    [InlineData(true, ElementBig, ' ', "bbb----")]
    public void Elements_find_their_jar(bool isStrict, int element, char openedLater, string expected)
    {
        // The jars have room for 1 + 2 + 1 + 3 = 7, and each row sends seven elements. Letter i of
        // the expected text is the jar of element i, a dash means none. When not strict, any jar
        // will do: n has one place, r two, b three, and the covered c comes last. Strict elements
        // enter only jars of their own size, so three small ones or four big ones are left over.
        var jars = new Dictionary<char, Tile>
        {
            ['c'] = At(0, 0, 0, JarSmall, "1"),
            ['r'] = At(0, 0, 10, JarSmall, "2"),
            ['n'] = At(0, 0, 20, JarSmall, "1"),
            ['b'] = At(0, 0, 30, JarBig, "3"),
        };
        var elements = expected.Select((_, i) => At(20, 0, 10 * i, element)).ToArray();
        var layout = Of(
            new EditorData { isStrictSprite = isStrict }, [.. jars.Values, At(2, 1, 2), .. elements]);
        // An open jar with a later OpenStep comes after the other open ones, even with less room,
        // but still before the covered one. The blank in the other rows matches no jar.
        if (jars.TryGetValue(openedLater, out var late))
            layout.spriteHomeInfos[late.pos].OpenStep = 1;

        // One call for all of them, in which each element must see the places taken by those
        // before it.
        layout.DisposeTileAt(null, elements.Select(tile => tile.pos).ToArray());

        var targets = elements.Select(tile => layout.homeSpriteInfos[tile.pos].TargetTile);
        Assert.Equal(expected, string.Concat(targets.Select(
            target => jars.Where(jar => jar.Value == target).Select(jar => jar.Key).FirstOrDefault('-'))));
    }

    [Fact]
    public void Removing_counts_only_tiles_and_adding_only_free_places()
    {
        Int3 a = new(0, 0, 0), b = new(2, 0, 0), nothing = new(9, 0, 0);
        var layout = Of(new Tile(a, Plain), new Tile(b, Plain));
        List<Int3> effects = [];

        // The count leaves out a position without a tile.
        Assert.Equal(1, layout.DisposeTileAt(effects, a, nothing));
        // The effects name the neighbour whose state may change, not the tile that was removed.
        Assert.Equal([b], effects);
        // The place of b is taken, so that tile is refused, not counted, and the old value stays.
        Assert.Equal(1, layout.AddMJTile(null, new Tile(a, 12), new Tile(b, 12)));
        Assert.Equal(Plain, layout.Tiles[b].value);
        layout.UpdateMJTile(b, 13);
        layout.UpdateMJTile(nothing, 13);
        // An added tile goes to the end of the order, even where one stood before, while an update
        // keeps the place and does nothing at an empty position.
        Assert.Equal([new Tile(b, 13), new Tile(a, 12)], layout.Tiles.Values);
    }

    [Fact]
    public void Elements_and_jars_find_each_other_when_both_have_moved()
    {
        Int3 jar = new(0, 0, 0), newJar = new(0, 0, 10), element = new(10, 0, 0), newElement = new(10, 0, 10);
        var layout = Of(new Tile(jar, JarSmall, param: "1"), new Tile(element, ElementSmall), At(0, 1, 0, Plain));
        Assert.False(layout.IsFree(element)); // a tile lies on the jar

        // The tile that covered the jar stays behind, so the jar is open at its new place. Both
        // links between jar and element have to name the new positions.
        Assert.Equal(2, layout.MoveMJTile(null, [jar, element], [newJar, newElement]));
        Assert.True(layout.IsFree(newElement));
        layout.DisposeTileAt(null, newElement);
        // The capacity is 1, so this one element fills the jar.
        Assert.Equal((newJar, true), (layout.homeSpriteInfos[newElement].TargetTile.pos, layout.spriteHomeInfos[newJar].isFull));
    }

    [Fact]
    public void A_tile_moves_with_its_rule_and_a_refused_move_uses_no_key()
    {
        Int3 iced = new(0, 0, 0), key = new(4, 0, 0), locked = new(8, 0, 0), free = new(20, 0, 0), beside = new(22, 0, 0);
        var layout = Of(
            new Tile(iced, Plain), new Tile(key, Plain), new Tile(locked, Plain), new Tile(beside, Plain),
            new Tile(iced, IcingHalf), new Tile(key, Key1), new Tile(locked, Lock1));

        // The second target is occupied, so only the iced tile moves and the count is 1.
        Assert.Equal(1, layout.MoveMJTile(null, [iced, key], [free, locked]));
        Assert.False(layout.IsTileExist(iced));
        // The neighbour on the right alone wouldn't hold a plain tile; it does so only because the
        // half icing came along.
        Assert.False(layout.IsFree(free)); // its icing feels the neighbour
        Assert.Equal([DIR.RIGHT], layout.GetTileDepDirs(free));
        // A move must not take the key's tile off the board before it knows that the target is
        // free, as that would use the key and open the lock.
        Assert.False(layout.keyInfos[key].IsUsed);
        Assert.False(layout.IsFree(locked));
    }

    /// <summary>
    /// Equal values pair, and so do different ones from 51 to 54 or from 61 to 64, but not across
    /// these two groups. A rock and the value 71 don't even pair with their equals.
    /// </summary>
    [Theory]
    [InlineData(11, 11, true)]
    [InlineData(11, 12, false)]
    [InlineData(51, 54, true)]
    [InlineData(61, 64, true)]
    [InlineData(51, 61, false)]
    [InlineData(71, 71, false)]
    [InlineData(Rock, Rock, false)]
    [InlineData(Rune1, Rune1, true)]
    public void Pairs(int value1, int value2, bool isPair)
    {
        Assert.Equal(isPair, MahjongLayout.IsPair(value1, value2));
        // The order of the two tiles must not matter.
        Assert.Equal(isPair, MahjongLayout.IsPair(value2, value1));
    }

    [Fact]
    public void Another_tile_where_something_was_has_nothing_of_it()
    {
        Int3 armoured = new(0, 0, 0), iced = new(4, 0, 0), element = new(8, 0, 0), beside = new(30, 0, 0), jar = new(20, 0, 0);
        var layout = Of(
            new Tile(armoured, Plain), new Tile(iced, Plain), new Tile(element, ElementSmall), new Tile(beside, Plain), new Tile(jar, JarSmall, param: "2"),
            new Tile(armoured, ArmourClose), new Tile(iced, IcingFull));
        // The element goes into the jar, which then holds 1 of 2. All three places are filled
        // again with plain tiles, one by a move and two by adding.
        layout.DisposeTileAt(null, armoured, iced, element);
        layout.MoveMJTile(null, [beside], [armoured]);
        layout.AddMJTile(null, new Tile(iced, Plain), new Tile(element, Plain));

        Assert.Equal((false, false), (layout.HasArmour(armoured), layout.HasIcing(iced)));
        Assert.False(layout.IsTileArmourDep(layout.Tiles[armoured]));
        // A place cleared of its old armour can still be given a new one, which holds the tile as
        // usual.
        layout.AddArmour(new Tile(armoured, ArmourClose));
        Assert.False(layout.IsFree(armoured));

        layout.DisposeTileAt(null, element);
        // A plain tile left this time. If the place were still known as an element's, the jar
        // would count 2.
        Assert.Equal(1, layout.spriteHomeInfos[jar].UsedCapcity);
    }

    [Fact]
    public void The_free_out_rule_replaces_the_tiles_own_and_sees_its_armour()
    {
        var layout = Around("lr", ArmourOpen);
        // The rule looks at the armour through the tile it is given. IsTileArmourDep answers for
        // the step of the question being asked, so the rule also works when looking ahead.
        layout.CustomDep = new CustomDepInfo((_, _) => true, (param, _) => layout.IsTileArmourDep(param.Src));

        // Left and right are both blocked, which the tile's own rule would refuse.
        Assert.True(layout.IsFree(Middle));
        // The open armour is closed one step later, and the rule sees that.
        Assert.False(layout.IsFree(Middle, stepDelta: 1));
        // The check for dealing ignores the custom rule, so the two neighbours hold the tile.
        Assert.False(layout.IsTileFreeGen(layout.Tiles[Middle]));

        var moved = Middle + new Int3(20, 0, 0);
        layout.MoveMJTile(null, [Middle], [moved]);
        // No neighbours are left here, so only armour that moved along can hold the tile.
        Assert.False(layout.IsFree(moved, stepDelta: 1));
    }

    [Fact]
    public void A_copy_lives_on_its_own()
    {
        Tile[] units =
        [
            At(0, 0, 0, JarSmall, "2"), At(0, 0, 10, ElementSmall), At(0, 0, 14, ElementSmall),
            At(10, 0, 0), At(12, 0, 0, Rock), At(10, 0, 10), At(14, 0, 10), At(18, 0, 10),
            At(10, 0, 10, Key1), At(14, 0, 10, Key1), At(18, 0, 10, Lock1),
        ];
        // Puts what play changes into one text: the step, which tiles are free, the neighbours on
        // the right, the filling of jars and the used keys.
        static string State(MahjongLayout layout) => string.Join('\n',
            layout.ProgressStep,
            string.Join(' ', layout.Tiles.Values.Select(tile => $"{tile}={layout.IsTileFree(tile)}")),
            string.Join(' ', layout.Tiles.Keys.Select(pos => layout.depSetInfo[pos].GetDeps(DIR.RIGHT).Count)),
            string.Join(' ', layout.spriteHomeInfos.Values.Select(jar => jar.UsedCapcity)),
            string.Join(' ', layout.keyInfos.Values.Select(key => key.IsUsed)));

        // The board is played for a while before it is copied. A copy rebuilt from the units alone
        // would lack the element in the jar, the step and the added armour.
        var layout = Of(units);
        layout.DisposeTileAt(null, units[1].pos);
        layout.IncreaseStep();
        layout.AddArmour(At(10, 0, 10, ArmourOpen)); // an armourer put it there
        var before = State(layout);

        var copy = layout.Copy();
        Assert.Equal(before, State(copy));

        void PlayOn(MahjongLayout board)
        {
            // Fills the jar, removes the neighbour that touches the rock and uses the first key,
            // so that jar, neighbour and lock information all change.
            board.DisposeTileAt(null, units[2].pos, units[3].pos, units[5].pos);
            board.IncreaseStep();
        }
        PlayOn(copy);
        // Fails if the copy shares any of that information with the board it came from.
        Assert.Equal(before, State(layout));
        var after = State(copy);
        Assert.NotEqual(before, after);
        // The same moves must lead the first board to the same state, so the copy lacked nothing
        // that play needs.
        PlayOn(layout);
        Assert.Equal(after, State(layout));
    }
}

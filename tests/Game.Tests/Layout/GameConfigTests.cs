/*
 * Fixes how tile ids are built and sorted into kinds. An id packs a colour and a value, and the
 * tests check this packing in both directions before they cover names, colour sizes, kinds,
 * partners and difficulty levels. Saved levels hold these numbers, so changing one alters what a
 * level means.
 */
using static LanternTiles.GameConfig;

namespace LanternTiles.Tests;

public class GameConfigTests
{
    /// <summary>
    /// 79 splits into 7 and 9, while 80 is too small for a full 256 and stays colour 0. 2049 is 8 *
    /// 256 + 1. Negative ids divide towards zero, so -15 gives -1 and -5.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(-5, 0, -5)]
    [InlineData(-15, -1, -5)]
    [InlineData(79, 7, 9)]
    [InlineData(80, 0, 80)]
    [InlineData(256, 1, 0)]
    [InlineData(2049, 8, 1)]
    public void Ids_below_80_count_by_tens_the_others_by_256(int id, int color, int value) =>
        Assert.Equal(new MJ(color, value), getColorAndValue(id));

    [Fact]
    public void Every_id_packs_back_into_itself()
    {
        var ids = getAllIds();
        Assert.Equal(121, ids.Distinct().Count());
        Assert.All(ids, id =>
        {
            var (color, value) = getColorAndValue(id);
            // The way back has to choose between tens and 256 as well, which is why it runs over
            // all ids and not a sample.
            Assert.Equal(id, getId(color, value));
            Assert.NotEmpty(getMJNameById(id));
        });
    }

    /// <summary>
    /// The order is part of the contract: 31 to 39 come before 21 to 29.
    /// </summary>
    [Fact]
    public void Common_faces_list_circles_before_characters() => Assert.Equal(
        [.. Enumerable.Range(11, 9), .. Enumerable.Range(31, 9), .. Enumerable.Range(21, 9),
            .. Enumerable.Range(41, 7), .. Enumerable.Range(51, 4), .. Enumerable.Range(61, 4)],
        AllCommonMJIDs);

    /// <summary>
    /// An id without a tile gives an empty name and does not throw. 48 is such a gap, as colour 4
    /// ends at 47.
    /// </summary>
    [Theory]
    [InlineData(13, "3条")]
    [InlineData(29, "9万")]
    [InlineData(45, "红中")]
    [InlineData(64, "冬")]
    [InlineData(71, "HAMMER")]
    [InlineData(2306, "SpriteBig")]
    [InlineData(7176, "Lock8")]
    [InlineData(0, "")]
    [InlineData(48, "")]
    public void Names(int id, string name) => Assert.Equal(name, getMJNameById(id));

    /// <summary>
    /// Both ways of counting must agree, also for colours without tiles, where the list is empty.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(3, 9)]
    [InlineData(4, 7)]
    [InlineData(8, 15)]
    [InlineData(28, 8)]
    [InlineData(29, 0)]
    public void Colours_know_their_length(int color, int count)
    {
        Assert.Equal(count, getColorNum(color));
        Assert.Equal(count, getAllIDsByColor((COLOR)color).Count);
    }

    /// <summary>
    /// An open cell, id 0, counts as taking a cell, since a face will be dealt there.
    /// </summary>
    [Theory]
    // id, takes a cell, removed alone, group
    [InlineData(11, true, false, false)]
    [InlineData(0, true, false, false)]
    [InlineData(71, true, true, false)]
    [InlineData((int)SPRITE.SpriteBig, false, false, true)]
    [InlineData((int)ICING.IcingFull, false, false, false)]
    [InlineData((int)ROCK.RockNormal, true, true, false)]
    [InlineData((int)SPRITE_HOME.JarSmall, true, true, true)]
    [InlineData((int)HOME_SPRITE.ElementSmall, true, true, true)]
    [InlineData((int)BUBBLE.Bubble, true, true, true)]
    [InlineData((int)MAGIC.Magic1, true, false, false)]
    [InlineData((int)KEY.Key1, false, false, false)]
    public void Kinds(int id, bool isRealBody, bool isSingle, bool isInGroup)
    {
        Assert.Equal(isRealBody, isRealBodyMj(id));
        Assert.Equal(isSingle, isSingleMj(id));
        Assert.Equal(isInGroup, isGroup(id));
        // `isGroupMj` is narrower than `isGroup`: the big sprite is in a group but takes no cell,
        // so it passes only the second.
        Assert.Equal(isInGroup && isRealBody, isGroupMj(id));
    }

    [Fact]
    public void Candy_is_one_of_the_ids_that_replace_desserts()
    {
        // The two method names differ by one letter but not in this case alone by accident: 3840
        // passes the first and fails the second, so they can't be swapped.
        Assert.True(isItemReplacedDessertMJ(3840));
        Assert.False(isItemReplaceDessert(3840));
        Assert.True(isItemReplaceDessert(3841));
    }

    /// <summary>
    /// The mapping works both ways, and an id that isn't magic comes back unchanged.
    /// </summary>
    [Theory]
    [InlineData(6402, 6406)]
    [InlineData(6406, 6402)]
    [InlineData(12, 12)]
    public void Magic_tiles_have_a_partner(int id, int partner) => Assert.Equal(partner, GetMappedMagic(id));

    /// <summary>
    /// Hard begins at 3, and a negative difficulty falls back to normal.
    /// </summary>
    [Theory]
    [InlineData(-1, DifficultLevel.Normal)]
    [InlineData(2, DifficultLevel.Normal)]
    [InlineData(3, DifficultLevel.Hard)]
    [InlineData(5, DifficultLevel.SuperHard)]
    public void Difficulties(int difficulty, DifficultLevel level) => Assert.Equal(level, getDifficultLevel(difficulty));
}

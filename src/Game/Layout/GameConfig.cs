namespace LanternTiles;

/// <summary>
/// What a tile id means. An id packs a colour (the kind of unit) and an index that starts at 1 in every colour.
/// Zero and below mark a cell whose face has not been dealt.
/// </summary>
public static class GameConfig
{
    public enum COLOR
    {
        TIAO = 1,
        WAN,
        TONG,
        ZI,
        HUA,
        JIJIE,
        ITEM,
        RUNE,
        SPRITE,
        GOBLIN,
        DESSERT,
        ICING,
        ROCK,
        ARMOUR,
        ITEM_REPLACE_DESSERT,
        GROUP_UNIT,
        HOME_SPRITE,
        SPRITE_HOME,
        COLLECTION,
        GHOST,
        ARMOURER,
        FLOP,
        BUBBLE,
        BOSS,
        MAGIC,
        MAGIC_HOLDER,
        KEY,
        LOCK,
    }

    public enum ITEM_TABLET { HAMMER = 71, DASH, TIPS, WAND, TIMER, DESSERT }

    public enum RUNE
    {
        Rune1 = 2049, Rune2, Rune3, Rune4, Rune5, Rune6, Rune7, Rune8,
        Rune9, Rune10, Rune11, Rune12, Rune13, Rune14, Rune15,
    }

    public enum SPRITE { SpriteSmall = 2305, SpriteBig }

    public enum GOBLIN { GoblinSmall = 2561, GoblinMid, GoblinBig }

    public enum DESSERT { Dessert1 = 2817, Dessert2, Dessert3, Dessert4, Dessert5, Dessert6, Dessert7 }

    public enum ICING { IcingHalf = 3073, IcingFull, IcingHalfVertical }

    public enum ROCK { RockNormal = 3329 }

    public enum ARMOUR { ArmourOpen = 3585, ArmourClose }

    public enum ITEM_REPLACE_DESSERT { Candy = 3841 }

    public enum GROUP_UNIT { GroupUnit = 4097 }

    public enum HOME_SPRITE { ElementSmall = 4353, ElementBig }

    public enum SPRITE_HOME { JarSmall = 4609, JarBig }

    public enum COLLECTION { CollectionSmall = 4865, CollectionBig }

    public enum GHOST { GhostSmall = 5121, GhostBig }

    public enum ARMOURER { Armourer = 5377, ArmourerBig }

    public enum FLOP { FLOP = 5633 }

    public enum BUBBLE { Bubble = 5889 }

    public enum BOSS { Boss = 6145 }

    public enum MAGIC
    {
        Magic1 = 6401, Magic2, Magic3, Magic4,
        MagicSpecial1, MagicSpecial2, MagicSpecial3, MagicSpecial4,
    }

    public enum MAGIC_HOLDER { Holder = 6657 }

    public enum KEY { Key1 = 6913, Key2, Key3, Key4, Key5, Key6, Key7, Key8 }

    public enum LOCK { Lock1 = 7169, Lock2, Lock3, Lock4, Lock5, Lock6, Lock7, Lock8 }

    public enum DifficultLevel { Normal, Hard, SuperHard }

    /// <summary>A tile id taken apart.</summary>
    public readonly record struct MJ(int color, int value);

    public const int ColorBase = 256;

    /// <summary>How many faces are matched by face: three suits, honours, flowers and seasons.</summary>
    public const int AllCommonMJNUM = 42;

    private const int SuitLength = 9;

    /// <summary>Where the three stars stand along the score bar.</summary>
    public static readonly IReadOnlyList<float> StarPosRate = [0.2642f, 0.5717f, 0.8834f];

    /// <summary>The display names of every colour above the three suits, by index.</summary>
    public static readonly IReadOnlyDictionary<COLOR, string[]> mjNames = new Dictionary<COLOR, string[]>
    {
        [COLOR.ZI] = ["东风", "南风", "西风", "北风", "红中", "发财", "白板"],
        [COLOR.HUA] = ["梅", "兰", "竹", "菊"],
        [COLOR.JIJIE] = ["春", "夏", "秋", "冬"],
        [COLOR.ITEM] = Enum.GetNames<ITEM_TABLET>(),
        [COLOR.RUNE] = Enum.GetNames<RUNE>(),
        [COLOR.SPRITE] = Enum.GetNames<SPRITE>(),
        [COLOR.GOBLIN] = Enum.GetNames<GOBLIN>(),
        [COLOR.DESSERT] = Enum.GetNames<DESSERT>(),
        [COLOR.ICING] = Enum.GetNames<ICING>(),
        [COLOR.ROCK] = Enum.GetNames<ROCK>(),
        [COLOR.ARMOUR] = Enum.GetNames<ARMOUR>(),
        [COLOR.ITEM_REPLACE_DESSERT] = Enum.GetNames<ITEM_REPLACE_DESSERT>(),
        [COLOR.GROUP_UNIT] = Enum.GetNames<GROUP_UNIT>(),
        [COLOR.HOME_SPRITE] = Enum.GetNames<HOME_SPRITE>(),
        [COLOR.SPRITE_HOME] = Enum.GetNames<SPRITE_HOME>(),
        [COLOR.COLLECTION] = Enum.GetNames<COLLECTION>(),
        [COLOR.GHOST] = Enum.GetNames<GHOST>(),
        [COLOR.ARMOURER] = Enum.GetNames<ARMOURER>(),
        [COLOR.FLOP] = Enum.GetNames<FLOP>(),
        [COLOR.BUBBLE] = Enum.GetNames<BUBBLE>(),
        [COLOR.BOSS] = Enum.GetNames<BOSS>(),
        [COLOR.MAGIC] = Enum.GetNames<MAGIC>(),
        [COLOR.MAGIC_HOLDER] = Enum.GetNames<MAGIC_HOLDER>(),
        [COLOR.KEY] = Enum.GetNames<KEY>(),
        [COLOR.LOCK] = Enum.GetNames<LOCK>(),
    };

    /// <summary>The colours that are matched by face. Circles come before characters.</summary>
    public static readonly IReadOnlyList<COLOR> s_AllCommonMJColors =
        [COLOR.TIAO, COLOR.TONG, COLOR.WAN, COLOR.ZI, COLOR.HUA, COLOR.JIJIE];

    public static readonly IReadOnlyList<int> AllCommonMJIDs =
        [.. s_AllCommonMJColors.SelectMany(c => getAllIDsByColor(c))];

    // --- Packing

    public static int getId(int color, int value) => value + color * (color < 8 ? 10 : ColorBase);

    public static int getId(COLOR color, int value) => getId((int)color, value);

    public static MJ getColorAndValue(int id)
    {
        var tens = id / 10;
        return tens <= 7 ? new MJ(tens, id % 10) : new MJ(id / ColorBase, id % ColorBase);
    }

    public static COLOR getColor(int id) => (COLOR)getColorAndValue(id).color;

    /// <summary>How many indexes a colour has.</summary>
    public static int getColorNum(int color)
    {
        if (color is >= (int)COLOR.TIAO and <= (int)COLOR.TONG)
            return SuitLength;
        return mjNames.TryGetValue((COLOR)color, out var names) ? names.Length : 0;
    }

    /// <summary>Appends the ids of a colour to a list, a new one when none is given.</summary>
    public static List<int> getAllIDsByColor(COLOR c, List<int>? lst = null)
    {
        var count = getColorNum((int)c);
        lst ??= new List<int>(count);
        for (var value = 1; value <= count; value++)
            lst.Add(getId(c, value));
        return lst;
    }

    /// <summary>Whether there is a unit of that id.</summary>
    public static bool isKnown(int id) => getColorAndValue(id) is var (color, value) && value >= 1 && value <= getColorNum(color);

    public static List<int> getAllIds() => [.. Enum.GetValues<COLOR>().SelectMany(c => getAllIDsByColor(c))];

    public static string getMJNameById(int id)
    {
        var (color, value) = getColorAndValue(id);
        return (COLOR)color switch
        {
            COLOR.TIAO => $"{value}条",
            COLOR.WAN => $"{value}万",
            COLOR.TONG => $"{value}筒",
            var c when mjNames.TryGetValue(c, out var names) && value >= 1 && value <= names.Length => names[value - 1],
            _ => "",
        };
    }

    public static DifficultLevel getDifficultLevel(int difficult) => difficult switch
    {
        <= 2 => DifficultLevel.Normal,
        <= 4 => DifficultLevel.Hard,
        _ => DifficultLevel.SuperHard,
    };

    /// <summary>The special form of a magic tile, the plain form of a special one, and any other id itself.</summary>
    public static int GetMappedMagic(int magicID) => magicID switch
    {
        >= (int)MAGIC.Magic1 and <= (int)MAGIC.Magic4 => magicID + 4,
        >= (int)MAGIC.MagicSpecial1 and <= (int)MAGIC.MagicSpecial4 => magicID - 4,
        _ => magicID,
    };

    // --- Kinds

    public static bool isEmptyMj(int id) => id <= 0;
    public static bool isCommonMJ(int id) => id is >= 1 and <= 70;

    /// <summary>Whether the level fixes this common face.</summary>
    public static bool isCommonMJFix(Tile tile) => isCommonMJ(tile.value) && tile.generateFix;

    public static bool isMJColor(int id, COLOR c) => getColor(id) == c;
    public static bool isMJColor(int id, params ReadOnlySpan<COLOR> cs) => cs.Contains(getColor(id));

    public static bool isTiao(int id) => isMJColor(id, COLOR.TIAO);
    public static bool isWan(int id) => isMJColor(id, COLOR.WAN);
    public static bool isTong(int id) => isMJColor(id, COLOR.TONG);
    public static bool isTiaoWanTong(int id) => getColor(id) is COLOR.TIAO or COLOR.WAN or COLOR.TONG;
    public static bool isZi(int id) => isMJColor(id, COLOR.ZI);
    public static bool isFlower(int id) => isMJColor(id, COLOR.HUA);
    public static bool isSeason(int id) => isMJColor(id, COLOR.JIJIE);
    public static bool isItem(int id) => isMJColor(id, COLOR.ITEM);
    public static bool isRune(int id) => isMJColor(id, COLOR.RUNE);
    public static bool isSprite(int id) => isMJColor(id, COLOR.SPRITE);
    public static bool isGoblin(int id) => isMJColor(id, COLOR.GOBLIN);
    public static bool isDessert(int id) => isMJColor(id, COLOR.DESSERT);
    public static bool isIcing(int id) => isMJColor(id, COLOR.ICING);
    public static bool isRock(int id) => isMJColor(id, COLOR.ROCK);
    public static bool isArmour(int id) => isMJColor(id, COLOR.ARMOUR);
    public static bool isItemReplacedDessertMJ(int id) => isMJColor(id, COLOR.ITEM_REPLACE_DESSERT);
    public static bool isItemReplaceDessert(int id) => id == (int)ITEM_REPLACE_DESSERT.Candy;
    public static bool isGroupUnit(int id) => isMJColor(id, COLOR.GROUP_UNIT);
    public static bool isHomeSprite(int id) => isMJColor(id, COLOR.HOME_SPRITE);
    public static bool isSpriteHome(int id) => isMJColor(id, COLOR.SPRITE_HOME);
    public static bool isCollection(int id) => isMJColor(id, COLOR.COLLECTION);
    public static bool isGhost(int id) => isMJColor(id, COLOR.GHOST);
    public static bool isArmourer(int id) => isMJColor(id, COLOR.ARMOURER);
    public static bool isFLOP(int id) => isMJColor(id, COLOR.FLOP);
    public static bool isBubble(int id) => isMJColor(id, COLOR.BUBBLE);
    public static bool isBoss(int id) => isMJColor(id, COLOR.BOSS);
    public static bool isMagic(int id) => isMJColor(id, COLOR.MAGIC);
    public static bool isMagicHolder(int id) => isMJColor(id, COLOR.MAGIC_HOLDER);
    public static bool isKey(int id) => isMJColor(id, COLOR.KEY);
    public static bool isLock(int id) => isMJColor(id, COLOR.LOCK);

    /// <summary>Whether the unit takes a cell of its own; the others stand on a tile.</summary>
    public static bool isRealBodyMj(int id) => getColor(id) is not
        (COLOR.SPRITE or COLOR.GOBLIN or COLOR.ICING or COLOR.ARMOUR
        or COLOR.FLOP or COLOR.MAGIC_HOLDER or COLOR.KEY or COLOR.LOCK);

    /// <summary>Creatures with cells of their own, each in a small and a big size. Deals and the checks of levels go by this.</summary>
    public static bool isCreature(int id) => getColor(id) is COLOR.COLLECTION or COLOR.GHOST or COLOR.ARMOURER;

    /// <summary>Whether the unit is removed alone, never as half of a pair.</summary>
    public static bool isSingleMj(int id) => isCreature(id) || getColor(id) is
        COLOR.ITEM or COLOR.ROCK or COLOR.GROUP_UNIT or COLOR.SPRITE_HOME or COLOR.HOME_SPRITE or COLOR.BUBBLE;

    /// <summary>Units bigger than a tile, and those whose kind comes in a big size.</summary>
    public static bool isGroup(int id)
    {
        getMJWL(id, out var w, out var l);
        return w > 1 || l > 1 || isCreature(id) || getColor(id) is COLOR.SPRITE_HOME or COLOR.HOME_SPRITE or COLOR.BUBBLE;
    }

    public static bool isGroupMj(int id) => isGroup(id) && isRealBodyMj(id);

    /// <summary>The size of a unit in tiles: width along x, length along z.</summary>
    public static void getMJWL(int id, out int w, out int l) => (w, l) = id switch
    {
        (int)SPRITE_HOME.JarBig => (3, 2),
        (int)SPRITE.SpriteBig or (int)HOME_SPRITE.ElementBig or (int)SPRITE_HOME.JarSmall
            or (int)COLLECTION.CollectionBig or (int)GHOST.GhostBig or (int)ARMOURER.ArmourerBig => (2, 2),
        _ => (1, 1),
    };
}

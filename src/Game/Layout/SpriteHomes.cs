using System.Globalization;
using DIR = LanternTiles.MahjongLayout.DIR;

namespace LanternTiles;

/// <summary>A jar (sprite home). It takes elements while nothing lies on it, and is itself taken once it is full.</summary>
public class SpriteHomeDepInfo(MahjongLayout layout, Tile selfTile)
    : DepSetDepInfo(layout, [DIR.TOP]), MahjongLayoutTools.ISaveLoadable
{
    private record State(int UsedCapcity, int OpenStep) : MahjongLayoutTools.Memoment;

    public Tile SelfTile { get; internal set; } = selfTile;

    /// <summary>How many elements the jar takes.</summary>
    public int Capcity { get; } = ParseCapacity(selfTile.param);
    public int UsedCapcity { get; private set; }
    public int RestCapcity => Capcity - UsedCapcity;
    public bool isFull => RestCapcity <= 0;

    /// <summary>The step at which the jar could first receive; -1 before.</summary>
    public int OpenStep { get; internal set; }

    public static int ParseCapacity(string? s) =>
        int.TryParse(s, NumberStyles.Integer, CultureInfo.InvariantCulture, out var capacity) ? capacity : 4;

    public override bool IsDep(in DepInfoParam param) => !isFull || IsTileDep(param.Tiles);

    /// <summary>Whether something lies on the jar.</summary>
    public bool IsTileDep(OrderedDictionary<Int3, Tile> from) => IsDirDep(new DepInfoParam(SelfTile, from, 0), DIR.TOP);

    public bool IsCanRecieve(OrderedDictionary<Int3, Tile> from) => !isFull && !IsTileDep(from);

    /// <summary>Takes one element; false when full.</summary>
    public bool Recieve()
    {
        if (isFull)
            return false;

        UsedCapcity++;
        return true;
    }

    public void Reset() => (UsedCapcity, OpenStep) = (0, -1);
    public MahjongLayoutTools.Memoment Save() => new State(UsedCapcity, OpenStep);

    public void Load(MahjongLayoutTools.Memoment? m)
    {
        if (m is State state)
            (UsedCapcity, OpenStep) = (state.UsedCapcity, state.OpenStep);
    }
}

/// <summary>An element (home sprite). It is taken alone, when a jar can receive it.</summary>
public class HomeSpriteDepInfo(MahjongLayout layout, Tile selfTile) : DepSetDepInfo(layout, MahjongLayoutTools.DirsTLR)
{
    public Tile SelfTile { get; internal set; } = selfTile;

    /// <summary>The jar that received the element.</summary>
    public Tile TargetTile { get; internal set; }

    /// <summary>While set, the answer leaves out whether a jar can receive the element.</summary>
    public bool IgnoreRelease { get; set; }

    public override bool IsDep(in DepInfoParam param) =>
        base.IsDep(param) || !(IgnoreRelease || isCanRelease(param.Tiles));

    /// <summary>Whether some jar can receive the element now.</summary>
    public bool isCanRelease(OrderedDictionary<Int3, Tile> from)
    {
        foreach (var home in Layout.spriteHomeInfos.Values)
        {
            if (Layout.IsHomeFor(home, SelfTile) && home.IsCanRecieve(from))
                return true;
        }
        return false;
    }
}

public partial class MahjongLayout
{
    public OrderedDictionary<Int3, SpriteHomeDepInfo> spriteHomeInfos { get; private set; } = [];
    public OrderedDictionary<Int3, HomeSpriteDepInfo> homeSpriteInfos { get; private set; } = [];

    /// <summary>Elements go only to jars of their own size.</summary>
    public bool isStrictSprite { get; set; }

    internal bool IsHomeFor(SpriteHomeDepInfo home, Tile homeSprite) => !isStrictSprite
        || GameConfig.getColorAndValue(home.SelfTile.value).value == GameConfig.getColorAndValue(homeSprite.value).value;

    private void CreateGroups(IReadOnlyList<Tile> units)
    {
        foreach (var unit in units)
        {
            if (GameConfig.isSpriteHome(unit.value))
                tileDeps[unit.pos] = spriteHomeInfos[unit.pos] = new SpriteHomeDepInfo(this, unit);
            else if (GameConfig.isHomeSprite(unit.value))
                tileDeps[unit.pos] = homeSpriteInfos[unit.pos] = new HomeSpriteDepInfo(this, unit);
        }
    }

    /// <summary>A jar or an element keeps its rule at its new place.</summary>
    private void MoveSpriteHome(Int3 from, Int3 to)
    {
        if (MoveRule(spriteHomeInfos, from, to))
            spriteHomeInfos[to].SelfTile = spriteHomeInfos[to].SelfTile with { pos = to };
        if (MoveRule(homeSpriteInfos, from, to))
            homeSpriteInfos[to].SelfTile = homeSpriteInfos[to].SelfTile with { pos = to };
    }

    /// <summary>Notes for the jars that can receive from now on when they opened.</summary>
    public void updateSpriteHomeOpenStatus(OrderedDictionary<Int3, Tile> from)
    {
        foreach (var home in spriteHomeInfos.Values)
        {
            if (home.OpenStep < 0 && home.IsCanRecieve(from))
                home.OpenStep = ProgressStep + 1;
        }
    }

    /// <summary>
    /// Puts an element into a jar: an open one before a covered one, then the one that opened first,
    /// then the one with the least room. Gives none when all are full.
    /// </summary>
    private SpriteHomeDepInfo? receiveHomeSprite(Tile homeSprite, OrderedDictionary<Int3, Tile> from)
    {
        var home = spriteHomeInfos.Values
            .Where(home => !home.isFull && IsHomeFor(home, homeSprite))
            .MinBy(home => (home.IsTileDep(from), home.OpenStep, home.RestCapcity));
        home?.Recieve();
        return home;
    }

    /// <summary>Sends the elements that leave into jars.</summary>
    private void updateDisposeSpriteHome(ReadOnlySpan<Int3> poss)
    {
        updateSpriteHomeOpenStatus(tiles);
        foreach (var pos in poss)
        {
            if (tiles.ContainsKey(pos) && StandingRule(homeSpriteInfos, pos) is { } element
                && receiveHomeSprite(element.SelfTile, tiles) is { } home)
                element.TargetTile = home.SelfTile;
        }
    }
}

using DIR = LanternTiles.MahjongLayout.DIR;

namespace LanternTiles;

/// <summary>When and where snow falls, melts and falls again. Steps are those of the removals.</summary>
public class Snowfall
{
    /// <summary>A complexity that no tile with a way to it has.</summary>
    private const int MAX_COMPLEXITY = 100000;

    /// <summary>One flake that comes and goes.</summary>
    public class Flake
    {
        public int NextBornStep, NextDisappearStep;
        public Int3 pos;
        public MahjongUnit2D? tile;
        public SnowUnit2D? view;

        /// <summary>What its tile showed when it fell there: no other flake takes that face meanwhile.</summary>
        public int face;

        public bool IsAlive => tile is not null;
    }

    private readonly GameScene2D board;
    private readonly SnowConfigUnit config;
    private readonly int tileNum;
    private readonly List<Flake> flakes;
    private readonly Dictionary<int, int> facesFreeFrom = [];

    /// <param name="tileNum">Tiles that can carry snow, as dealt.</param>
    public Snowfall(GameScene2D board, SnowConfigUnit config, int tileNum)
    {
        (this.board, this.config, this.tileNum) = (board, config, tileNum);
        flakes = config.GenerateTimings.ConvertAll(timing => new Flake { NextBornStep = Step + Between(timing) });
    }

    private int Step => board.layout.ProgressStep;

    public IEnumerable<Flake> Alive => flakes.Where(flake => flake.IsAlive);

    private static int Between((int min, int max) timing) => Util.RandomOf(timing.min, timing.max);

    /// <summary>Gives the flakes that fall now.</summary>
    public List<Flake> Generate()
    {
        var born = new List<Flake>();
        var tiles = board.mjCommonList;
        if (tileNum <= 0 || board.isInDessertTime || tiles.Count(GameScene2D.isLegalSnowMJ) < config.termination * tileNum)
            return born;
        var due = flakes.FindAll(flake => !flake.IsAlive && Step >= flake.NextBornStep);
        if (due.Count == 0)
            return born;

        var complexity = new Complexity(board);
        var start = Util.Random(0, tiles.Count);
        var next = 0;
        foreach (var flake in due)
        {
            MahjongUnit2D? tile = null;
            while (tile is null && next < tiles.Count)
            {
                var candidate = tiles[(start + next++) % tiles.Count];
                if (CanCarry(candidate, complexity))
                    tile = candidate;
            }
            if (tile is null)
                break;
            (flake.tile, flake.pos) = (tile, tile.Pos);
            flake.face = Normalize(tile.id);
            flake.NextDisappearStep = Step + config.SnowStep;
            flake.NextBornStep = Step + Between(config.RegenerateTiming);
            born.Add(flake);
        }
        return born;
    }

    /// <summary>Not too deep, and its partners not too easy.</summary>
    private bool CanCarry(MahjongUnit2D tile, Complexity complexity)
    {
        if (!GameScene2D.isLegalSnowMJ(tile) || IsFaceUsed(tile.id) || board.mjIcings.ContainsKey(tile.Pos) || board.isRealbodyTopCover(tile.Pos))
            return false;
        var depth = complexity[tile.Pos];
        if (depth > config.Complexity1)
            return false;
        var partners = board.getPairMJsExcept(tile);
        return partners.Count > 0 && partners.TrueForAll(partner => complexity[partner.Pos] >= config.ComplexitySum - depth);
    }

    private bool IsFaceUsed(int id)
    {
        var face = Normalize(id);
        return Alive.Any(flake => flake.face == face) || facesFreeFrom.GetValueOrDefault(face) > Step;
    }

    /// <summary>All seasons count as one face, and all flowers.</summary>
    private static int Normalize(int id) =>
        GameConfig.isSeason(id) || GameConfig.isFlower(id) ? GameConfig.getId(GameConfig.getColor(id), 1) : id;

    /// <summary>Gives the flakes that melt now.</summary>
    public List<SnowUnit2D> Melt() => Release(flake => Step >= flake.NextDisappearStep);

    /// <summary>Gives the flakes on these tiles, which the player has.</summary>
    public List<SnowUnit2D> Catch(IReadOnlyCollection<MahjongUnit2D> tiles) => Release(flake => tiles.Contains(flake.tile!));

    private List<SnowUnit2D> Release(Predicate<Flake> isDue)
    {
        var released = new List<SnowUnit2D>();
        foreach (var flake in Alive.Where(flake => isDue(flake)).ToArray())
        {
            facesFreeFrom[flake.face] = Step + config.CD;
            released.Add(flake.view!);
            (flake.tile, flake.view) = (null, null);
        }
        return released;
    }

    /// <summary>Tiles have moved, and their flakes with them.</summary>
    public void Follow()
    {
        foreach (var flake in Alive)
            flake.pos = flake.tile!.Pos;
    }

    /// <summary>After the board was laid out anew the flakes lie on what now stands at their places.</summary>
    public void Settle()
    {
        foreach (var flake in Alive)
        {
            if (board.GetRealbody(flake.pos) is not MahjongUnit2D tile)
                continue;
            facesFreeFrom[flake.face] = Step + config.CD;
            (flake.tile, flake.face) = (tile, Normalize(tile.id));
            flake.view!.attach(tile);
        }
    }

    /// <summary>How many tiles have to go on its cheaper side before a tile can be taken.</summary>
    public class Complexity
    {
        private readonly Dictionary<Int3, int> values;

        public Complexity(GameScene2D board)
        {
            var surface = board.layout.Tiles.Values.Where(tile => !board.isRealbodyTopCover(tile.pos)).ToArray();
            var left = Measure(board, surface.OrderBy(tile => tile.pos.x), DIR.LEFT);
            var right = Measure(board, surface.OrderByDescending(tile => tile.pos.x), DIR.RIGHT);
            values = left.ToDictionary(side => side.Key, side => Math.Min(side.Value, right[side.Key]));
        }

        public int this[Int3 pos] => values.GetValueOrDefault(pos, MAX_COMPLEXITY);

        /// <param name="surface">Begins at the end that is open.</param>
        private static Dictionary<Int3, int> Measure(GameScene2D board, IEnumerable<Tile> surface, DIR dir)
        {
            var values = surface.ToDictionary(tile => tile.pos, tile =>
                GameConfig.isRock(tile.value) || board.mjIcings.ContainsKey(tile.pos) ? MAX_COMPLEXITY : 0);
            foreach (var pos in values.Keys.ToArray())
            {
                if (values[pos] >= MAX_COMPLEXITY || !board.layout.depSetInfo.TryGetValue(pos, out var deps))
                    continue;
                foreach (var neighbour in deps.GetDeps(dir))
                    values[pos] = values.TryGetValue(neighbour, out var value) ? Math.Min(values[pos] + value + 1, MAX_COMPLEXITY) : MAX_COMPLEXITY;
            }
            return values;
        }
    }
}

public partial class GameScene2D
{
    public Template snowPb = null!, snowTextPb = null!;
    public SnowNumView goSnowNum = null!;

    /// <summary>Flakes that were caught in this level.</summary>
    public int snowNum;

    /// <summary>None when no snow falls in this level.</summary>
    private Snowfall? snowfall;

    public bool hasSnow => snowfall is not null;

    /// <summary>Flakes on the tiles that are left. Those whose tile has burst as a bubble lie nowhere until they melt.</summary>
    private int leftSnowNum => snowfall?.Alive.Count(flake => mjList.Contains(flake.tile!)) ?? 0;

    /// <summary>Snow falls on the newest level while the scripts allow it.</summary>
    private void initSnow()
    {
        snowfall = null;
        if (!hasBoss && game.couldColletcSnow && isNewestLevel)
        {
            snowfall = new Snowfall(this, game.snowConfig.Config, initMjNum);
            showSnows(snowfall.Generate());
            goSnowNum.SetSnow(snowNum);
        }
        goSnowNum.Node.IsActive = hasSnow;
    }

    /// <summary>Puts new flakes on their tiles, not yet to be seen.</summary>
    private List<SnowUnit2D> showSnows(List<Snowfall.Flake> flakes) => flakes.ConvertAll(flake =>
    {
        var view = flake.view = snowPb.Make<SnowUnit2D>();
        view.attach(flake.tile!);
        view.imgContent.Alpha = 0;
        return view;
    });

    public static bool isLegalSnowMJ(MahjongUnit2D mj) => GameConfig.isCommonMJ(mj.id) || GameConfig.isItemReplacedDessertMJ(mj.id);

    private List<SnowUnit2D> getAliveSnows() => [.. snowfall?.Alive.Select(flake => flake.view!) ?? []];

    /// <summary>Flakes melt, others fall.</summary>
    private void DoSnowTurn(Sequence? s)
    {
        if (snowfall is null)
            return;
        var melted = snowfall.Melt();
        var born = showSnows(snowfall.Generate());
        var show = s ?? new Sequence();
        if (melted.Count > 0)
        {
            show.AppendCallback(() =>
            {
                game.audioManager.PlayEffect("snow_melt");
                melted.ForEach(snow => snow.PlayMelt());
            }).AppendInterval(0.5f);
        }
        AddSnowGenerateAnim(show, born);
        if (s is null)
            Play(show);
    }

    private static void AddSnowGenerateAnim(Sequence s, List<SnowUnit2D> snows)
    {
        if (snows.Count > 0)
            s.AppendCallback(() => snows.Where(snow => snow.Exists()).ToList().ForEach(snow => snow.Fall())).AppendInterval(1);
    }

    /// <summary>The player gets the flakes on these tiles.</summary>
    public List<SnowUnit2D> tryCatchSnow(List<MahjongUnit2D> mjs)
    {
        var caught = snowfall?.Catch(mjs) ?? [];
        snowNum += caught.Count;
        if (caught.Count > 0)
            goSnowNum.SetSnow(snowNum);
        return caught;
    }

    public void showSnowCaught(List<SnowUnit2D> snows)
    {
        if (snows.Count > 0)
            game.audioManager.PlayEffect("snow_catch");
        foreach (var snow in snows.Where(snow => snow.Exists()))
        {
            addSnowText(snow.Node.WorldPosition);
            snow.PlayCatch();
        }
    }

    private void addSnowText(System.Numerics.Vector2 position)
    {
        var text = snowTextPb.Make(mjScaleRoot);
        text.WorldPosition = position;
        Play(RisingSign(text));
    }
}

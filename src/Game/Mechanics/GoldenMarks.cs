namespace LanternTiles;

/// <summary>The trim of a golden tile. Tiles can have one of their own.</summary>
public class DTDecorator : Behaviour
{
    public class UnitConfig
    {
        /// <summary>The tile id that it is for.</summary>
        public int id;
        public Picture? spriteDecoration;
        public PuppetData? pbBreakEffect;
    }

    private static List<UnitConfig> s_UnitConfigs = [];
    private static UnitConfig s_DefaultConfig = new();

    public List<UnitConfig> UnitConfigs = [];
    public UnitConfig DefaultConfig = new();
    public Image imgDecoration = null!;

    public static UnitConfig GetConfig(int id) => s_UnitConfigs.Find(config => config.id == id) ?? s_DefaultConfig;

    public void SetID(int id) => imgDecoration.Picture = GetConfig(id).spriteDecoration;

    protected override void Created() => (s_UnitConfigs, s_DefaultConfig) = (UnitConfigs, DefaultConfig);
}

/// <summary>Chooses the tiles that start dessert time and keeps their golden trim on them.</summary>
public sealed class GoldenMarks(GameScene2D board)
{
    private IReadOnlyDictionary<Int3, DTDecorator?> Marks => board.layoutInfo.mjDT2s;

    /// <summary>Chooses one more place, as deep in the board as the difficulty asks for.</summary>
    public void ChoosePlace(MahjongLayout layout)
    {
        var game = Game.getInstance();
        if (game.dt2Config.info is not { } config)
            return;
        var complexity = MahjongLayout.CalComplexityByWeight(layout);
        var candidates = layout.Tiles.Values.Where(CanBeGolden).Select(tile => tile.pos).OrderBy(pos => complexity[pos]).ToList();
        if (candidates.Count == 0)
            return;

        var difficulty = (int)GameConfig.getDifficultLevel(board.missionData.difficulty);
        var part = config.diffi2Complex[difficulty] - 1;
        var (start, width) = (config.complexInterval.Take(part).Sum(), config.complexInterval[part]);
        var first = (int)(start * candidates.Count);
        var index = Util.Random(first, first + Math.Max((int)(width * candidates.Count), 1));
        var place = candidates[Math.Clamp(index, 0, candidates.Count - 1)];
        board.layoutInfo.MarkGolden(place);
        Util.LogF("initDT2Poss: {0}, {1}, {2}, {3}, {4}, {5}", difficulty, part, start, width, index, complexity[place]);
        EventManager.GetInstance().DispachEvent(EventConfig.GAME.ENTER_DT, new EVTEnterDT { levelInfo = board.levelInfo });
    }

    public bool FindsPlace => board.layout.Tiles.Values.Any(CanBeGolden);

    private bool CanBeGolden(Tile tile) =>
        (GameConfig.isCommonMJ(tile.value) || GameConfig.isItemReplacedDessertMJ(tile.value))
        && !board.layoutInfo.mjDT2Poss.Contains(tile.pos) && !board.IsReplacedByItem(tile.pos);

    /// <summary>Gives a chosen place its trim. Null when all have theirs.</summary>
    public MahjongUnit2D? MarkNext()
    {
        if (board.mjList.Find(mj => Marks.TryGetValue(mj.Pos, out var mark) && mark is null) is not { } mj)
            return null;
        board.layoutInfo.MarkGolden(mj.Pos, board.dt2Pb2D.Make<DTDecorator>());
        Link(mj.Pos, mj);
        return mj;
    }

    /// <summary>The mark of a place is on the tile that stands there now.</summary>
    public void Link(Int3 pos, MahjongUnit2D? mj)
    {
        if (Marks.GetValueOrDefault(pos) is not { } mark || !mark.Exists())
            return;
        mark.Node.IsActive = mj is not null;
        if (mj is null)
            return;
        mark.SetID(mj.id);
        mark.Node.SetParent(mj.mjImage.Node, keepPlace: false);
    }

    public void LinkAll()
    {
        foreach (var pos in Marks.Keys)
            Link(pos, GameHelper.GetRealbodyMJ(board, pos));
    }
}

public partial class GameScene2D
{
    public Template dt2Pb2D = null!;

    private GoldenMarks goldenMarks => field ??= new(this);

    /// <summary>Some tile can still turn golden.</summary>
    public bool canMarkGold => goldenMarks.FindsPlace;

    public void initDT2Poss(MahjongLayout layout) => goldenMarks.ChoosePlace(layout);

    /// <summary>At the start of the level.</summary>
    private void addDT2s()
    {
        while (goldenMarks.MarkNext() is not null) { }
    }

    /// <summary>In play. False when no chosen place waits for its trim.</summary>
    public bool changeSingleMj2Dt(Action finishCb)
    {
        if (goldenMarks.MarkNext() is not { } mj)
            return false;
        mj.playFlashAnim();
        game.audioManager.PlayEffect("gold_glimmer");
        finishCb();
        return true;
    }

    /// <summary>The tile at a place has changed.</summary>
    public void updateDT2At(Int3 pos, MahjongUnit2D mj) => goldenMarks.Link(pos, mj);
    private void updateDT2s() => goldenMarks.LinkAll();
    private void moveDT2s(MoveParam param) => param.Units.ForEach(unit => layoutInfo.MoveGolden(unit.from, unit.to));
}

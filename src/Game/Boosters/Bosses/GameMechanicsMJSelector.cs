namespace LanternTiles;

/// <summary>Chooses tiles at random on which nothing lies.</summary>
public class GameMechanicsMJSelector : GameMechanics.IMJUnitSelector
{
    private static readonly GameConfig.COLOR[] filterColors = [GameConfig.COLOR.ROCK];

    private readonly GameScene2D game;

    /// <param name="param">MaxNum|MinNum|IsFilterIcing; what is missing stays as it is.</param>
    public GameMechanicsMJSelector(GameScene2D game, string param)
    {
        this.game = game;
        SetParam(param);
    }

    /// <summary>With fewer to choose from it chooses none.</summary>
    public int MinNum { get; private set; } = 1;

    public int MaxNum { get; private set; } = 1;

    /// <summary>Leaves out tiles with ice.</summary>
    public bool IsFilterIcing { get; private set; } = true;

    /// <summary>Leaves out what it is true for.</summary>
    public Predicate<MahjongUnit2D>? filterMJUnit { get; set; }

    public void SetParam(string param)
    {
        var parser = StringParser.CreateParser(param);
        MaxNum = parser.GetNextInt(MaxNum);
        MinNum = parser.GetNextInt(MinNum);
        IsFilterIcing = parser.GetNextBool(IsFilterIcing);
    }

    public List<MahjongUnit2D>? SelectMJ()
    {
        var mjs = GameHelper.FilterMjColor(game.getSurfaceMjExcept(null), filterColors)!;
        mjs.RemoveAll(mj => IsFilterIcing && game.HasIcing(mj.Pos) || filterMJUnit?.Invoke(mj) == true);
        if (mjs.Count < MinNum)
            return null;
        CollectHelper.Shuffle(mjs);
        return [.. mjs.Take(MaxNum)];
    }
}

using MoveParam = LanternTiles.GameScene2D.MoveParam;

namespace LanternTiles;

/// <summary>Tells the rules of the level what happens on the board.</summary>
public sealed class GameplayManager(GameScene2D board)
{
    private IReadOnlyList<Gameplay> Gameplays => board.layoutInfo.gameplays;

    /// <summary>Makes the rules anew for the map that was laid out.</summary>
    public void Init()
    {
        var levelInfo = board.levelInfo;
        var levelId = levelInfo.LevelType == LevelType.Normal ? Player.getLevelID(levelInfo.Normal.Chapter, levelInfo.Normal.Mission) : 0;
        board.layoutInfo.gameplays = [.. Game.getInstance().gameplayConfig.GetGameplays(levelId).Select(unit => new Gameplay(board, unit))];
        Util.LogF("gameplay manager init, gameplay num: {0}", Gameplays.Count);
    }

    public void TriggerOperator(OperateTiming timing) => Gameplays.ForEach(gameplay => gameplay.TriggerOperator(timing));
    public void TriggerAnimator(AnimationTiming timing) => Gameplays.ForEach(gameplay => gameplay.TriggerAnimator(timing));

    /// <summary>Tiles are matched or struck, and still stand.</summary>
    public void OnBreak(List<MahjongUnit2D> mjs) => Gameplays.ForEach(gameplay => gameplay.OnBreak(mjs));

    /// <summary>The tiles that were matched or struck have left the board, with all that this has set free.</summary>
    public void OnBroken() => Gameplays.ForEach(gameplay => gameplay.OnBroken());

    public void OnMove(MoveParam param) => Gameplays.ForEach(gameplay => gameplay.OnMove(param));

    /// <summary>The board was laid out anew.</summary>
    public void OnShuffled() => Gameplays.ForEach(gameplay => gameplay.OnShuffled());
}

public partial class GameScene2D
{
    /// <summary>Marks of tiles at which a rule aims.</summary>
    public List<Template> pbAims = [];

    public GameplayManager gameplayManager => field ??= new(this);
}

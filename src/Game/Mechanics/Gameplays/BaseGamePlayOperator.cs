using MoveParam = LanternTiles.GameScene2D.MoveParam;

namespace LanternTiles;

/// <summary>A part of a rule, which acts at its own moment. It hears of the board at all times.</summary>
public abstract class BaseGamePlayOperator(Gameplay gameplay)
{
    protected Gameplay Gameplay => gameplay;
    protected GameScene2D Board => gameplay.Board;

    public abstract void Operate();

    /// <summary>Tiles are matched or struck, and still stand.</summary>
    public virtual void OnBreak(List<MahjongUnit2D> mjs) { }

    /// <summary>The tiles that were matched or struck have left the board.</summary>
    public virtual void OnBroken() { }

    /// <summary>Tiles have other places, which the rule and its units know already.</summary>
    public virtual void OnMove(MoveParam param) { }

    /// <summary>The board was laid out anew.</summary>
    public virtual void OnShuffled() { }
}

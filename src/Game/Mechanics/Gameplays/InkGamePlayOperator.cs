/*
 * Ages its blots at each trigger, even while the gate is closed, then inks the aimed tiles that
 * the filter doesn't catch; breaks, moves and shuffles go straight to the mechanic.
 */
using MoveParam = LanternTiles.GameScene2D.MoveParam;

namespace LanternTiles;

/// <summary>Covers the targets with ink for some turns.</summary>
public sealed class InkGamePlayOperator(Gameplay gameplay, StringParser param) : BaseGamePlayOperator(gameplay)
{
    private readonly GameMechanicInkMJ ink = new(gameplay.Board.pbInk, gameplay.Board.mjScaleRoot, $"{param.GetInt(0, 5)}");

    public override void Operate()
    {
        ink.OnDelayTurn(); // first: the turn that makes a blot doesn't count
        if (!Gameplay.IsAimed)
            return;
        var tiles = Gameplay.AimedTiles.FindAll(mj => !ink.Filter(mj));
        ink.OperateMJ(tiles);
        ink.PlayEffect(tiles);
        // Takes in all places of the aimed units, also those of tiles filtered out above.
        Gameplay.RecordHistory();
    }

    public override void OnBreak(List<MahjongUnit2D> mjs) => ink.OnBreak(mjs);
    public override void OnMove(MoveParam param) => ink.OnMove(param);
    public override void OnShuffled() => ink.OnShuffled(Board);
}

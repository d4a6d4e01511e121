namespace LanternTiles;

// Tiles that change their places or faces in play.
public partial class GameScene2D
{
    public class MoveParam
    {
        public record MoveUnitInfo(MahjongUnit2D mj, Int3 from, Int3 to);

        public readonly List<MoveUnitInfo> Units = [];

        /// <summary>Where what stood at a position stands now.</summary>
        public Int3 Follow(Int3 pos) => Units.Find(unit => unit.from == pos)?.to ?? pos;
    }

    /// <summary>Removals and moves that are being worked out. What they set off leaves the end of the level to the outermost.</summary>
    private int changesUnderWay;

    /// <summary>Moves tiles to free places. Only their way there takes time. True when that ends the level.</summary>
    public bool handleMoveMJ(MoveParam param)
    {
        var moved = new MoveParam();
        var effects = new List<Int3>();
        foreach (var unit in param.Units)
        {
            if (layout.MoveMJTile(effects, [unit.from], [unit.to]) > 0) // not to a place that is taken
                moved.Units.Add(unit);
        }
        if (moved.Units.Count == 0)
            return false;

        var mjs = moved.Units.ConvertAll(unit => unit.mj);
        changesUnderWay++;
        moved.Units.ForEach(unit => unit.mj.updateView(unit.to, isUpdateSpace: false));
        updateLayerInfo();
        OnMJMoved(moved);
        var cascade = updateMultiDisposeNew(mjs, moved);
        updateSpriteHomeCapacity();
        var climbs = new Sequence();
        updateSpriteDepFrees(climbs);
        changesUnderWay--;
        var endCb = changesUnderWay > 0 ? null : checkGameOver(false);
        cancelPendingCameraMove();
        tryHelp();
        setMJToCenter(false, 1, null, isForce: true); // they may lie beside the board now
        PlayMove(moved, () =>
        {
            sortSiblingIndex();
            dealMJInclusionDeps(false);
            onEffectMJFree([.. cascade.newFrees, .. GetRealbodys(effects), .. mjs]);
            Play(climbs);
            PlayConsequences(cascade, false, null, endCb);
        });
        return endCb is not null;
    }

    /// <summary>The tiles light up and glide to their new places. No tap takes them on the way.</summary>
    private void PlayMove(MoveParam param, Action then)
    {
        var move = new Sequence();
        foreach (var (mj, _, to) in param.Units)
        {
            mj.setColliderEnable(false);
            move.InsertCallback(0, mj.playFlashAnim);
            move.Insert(0, mj.Node.MoveTo(MahjongUnit2D.getPos(to), 0.5f));
        }
        Play(move.AppendInterval(0.5f).AppendCallback(() =>
        {
            param.Units.ForEach(unit => unit.mj.setColliderEnable(true));
            then();
        }));
    }

    /// <summary>Gives tiles another face, for all to see.</summary>
    public void changeListToOtherMj(List<MahjongUnit2D> mjs, int id, Action next)
    {
        lockTouch("changeListToOtherMj");
        StopClocks("changeListToOtherMj");
        checkDoVibrate();
        mjs.ForEach(mj => changeFace(mj, id));
        After(0.8f, () =>
        {
            unlockTouch("changeListToOtherMj");
            next();
            RunClocks("changeListToOtherMj");
        });
    }

    public void changeFace(MahjongUnit2D mj, int id)
    {
        if (mj == selectedMJ)
            unSelectMahjong(false); // the player has chosen another face
        mj.playFlashAnim();
        SetMJID(mj, id, ignoreSprite: false);
        updateDT2At(mj.Pos, mj);
    }
}

/*
 * Turns a left click on the board into a move or a refusal. Click finds what kind of unit was hit;
 * a tile then passes the checks of touchMJUnit and ends as unchosen, refused, matched or newly
 * chosen. Between taps selectedMJ holds the choice: selectMahjong sets it and unSelectMahjong
 * clears it. A blocked unit shakes together with its holders, which FindHolders reads from the
 * layout.
 */
using DIR = LanternTiles.MahjongLayout.DIR;

namespace LanternTiles;

// What a tap on the board does.
public partial class GameScene2D : IClick
{
    /// <summary>A tapped sprite cries at most this often, in seconds.</summary>
    private const long spriteCryCD = 600;
    private long lastSpriteCryAt;

    public void Click(PointerEvent pointer)
    {
        if (pointer.Button != PointerButton.Left)
            return;
        if (isTouchLock() || isGameOver || pointer.Pressed is not { } hit)
            return;
        if (hit.GetAbove<MahjongUnit2D>() is { } mj) // whatever rides the tile
            touchMJUnit(mj);
        else if (hit.GetAbove<HomeSpriteUnit2D>() is { } element)
            touchHomeSprite(element);
        else if (hit.GetAbove<CollectionUnit2D>() is { } collection)
            touchCollection(collection);
        else if (hit.GetAbove<SpriteUnit2D>() is not null)
            touchSprite();
    }

    // --- Tiles

    public void touchMJUnit(MahjongUnit2D mj)
    {
        if (!mjList.Contains(mj)) // it was taken while the player held it down
            return;
        // A covered tile swallows the tap silently, while one that is merely fixed answers below
        // with a sound and a shake.
        if (!game.guide.dealSelect_MJ(mj.Pos, GuideView, guideRoot) || mj.isTopAllCover())
            return;
        game.guide.dealClickAnyMJ(mj.Pos, GuideView, guideRoot);
        if (checkDoSkillPointer(mj))
            return;
        tryFirstOp();

        // The order matters: the chosen tile comes first, so it is never compared with itself, and
        // fixed tiles are sorted out before pairs, so a blocked tile can't be matched.
        if (mj == selectedMJ)
            touchSelected(mj);
        else if (GameConfig.isRock(mj.id))
            return;
        else if (mj.isFixed())
            touchFixed(mj);
        else if (selectedMJ is not null && MahjongUnit2D.isCouple(selectedMJ, mj))
            touchPair(selectedMJ, mj);
        else
            touchOther(mj);
    }

    /// <summary>The player taps the chosen tile again, and it is chosen no more.</summary>
    private void touchSelected(MahjongUnit2D mj)
    {
        game.audioManager.PlayEffect("selectfree");
        mj.playMahjongSelectAnim();
        unSelectMahjong(false);
        ShowOwnFrames();
    }

    private void touchFixed(BaseUnit2D unit)
    {
        game.audioManager.PlayEffect("selectnotfree");
        playUnitFixAnim(unit, false);
    }

    private void touchOther(MahjongUnit2D mj)
    {
        game.audioManager.PlayEffect("selectfree");
        // Must come before the new choice, which overwrites selectedMJ; the old tile would
        // otherwise not turn back.
        unSelectMahjong(false);
        selectMahjong(mj, GameConfig.isItem(mj.id) ? charms.buffsAfterRemoval(mj) : null);
    }

    private void touchPair(MahjongUnit2D selected, MahjongUnit2D mj)
    {
        resetTipsData();
        // The single | makes both tiles turn; with || the second would be skipped once the first
        // had turned.
        var isFlopping = selected.tryPlayFlopAnim(false) | mj.tryPlayFlopAnim(false);
        var delay = isFlopping ? MahjongUnit2D.FLOP_DURATION : 0;
        // The charms are asked while both tiles are still on the board; what they give runs when
        // the tiles have gone.
        handleDispelExt(selected, mj, delay, finishCb: charms.buffsAfterRemoval(mj, selected));
        tryHelp();
        // Also takes the frame off the chosen tile's node before that node is destroyed.
        unSelectMahjong(true);
    }

    /// <param name="skipFlop">The tile leaves and need not turn back.</param>
    public void unSelectMahjong(bool skipFlop)
    {
        hideSelectFrame();
        if (selectedMJ is null)
            return;
        if (!skipFlop)
        {
            sortSiblingIndex(); // it lay over its neighbours
            selectedMJ.tryPlayFlopAnim(true);
        }
        // Both triggers run while selectedMJ is still set, so what they call can still read it.
        gameplayManager.TriggerOperator(OperateTiming.Unselected);
        gameplayManager.TriggerAnimator(AnimationTiming.Unselected);
        selectedMJ = null;
    }

    // --- Other units

    private void touchSprite()
    {
        Util.Log("touchSprite");
        // Only a cry moves the mark: after one at 1000, a tap at 1599 is silent and one at 1600
        // cries again.
        if (Game.now(true) - lastSpriteCryAt < spriteCryCD)
            return;
        game.audioManager.PlayEffect("elfcry");
        lastSpriteCryAt = Game.now(true);
    }

    /// <summary>An element that could go points to the jars.</summary>
    private void touchHomeSprite(HomeSpriteUnit2D element)
    {
        var rule = layout.homeSpriteInfos[element.Pos];
        // Raised for this one question only; left on, it would change later answers about the same
        // element.
        rule.IgnoreRelease = true;
        var isFree = layout.IsTileFree(rule.SelfTile);
        rule.IgnoreRelease = false;
        if (!isFree)
        {
            touchFixed(element);
            return;
        }
        game.audioManager.PlayEffect("selectnotfree");
        playFixAnim(element);
        foreach (var jar in mjSpriteHomes.Values)
            playUnitFixAnim(jar, false);
    }

    private void touchCollection(CollectionUnit2D collection)
    {
        if (!collection.IsIdel)
            return;
        collection.PlayTap();
        // The collection has its own tap animation, so only its holders shake.
        playUnitFixAnim(collection, true);
    }

    // --- Shaking

    /// <summary>Shakes a blocked unit with all that holds it.</summary>
    public void playUnitFixAnim(BaseUnit2D unit, bool ignoreSelf)
    {
        if (!ignoreSelf)
            playFixAnim(unit);
        foreach (var pos in FindHolders(new Tile(unit.Pos, unit.id)))
        {
            if (GetRealbody(pos) is { } holder)
                playFixAnim(holder);
        }
    }

    /// <summary>
    /// Gives the positions of what blocks a tile: neighbours, except those below, and for a lock
    /// also its keys. A position may appear twice; its shake then just restarts.
    /// </summary>
    private List<Int3> FindHolders(Tile tile)
    {
        var holders = new List<Int3>();
        var dirs = layout.GetTileDepDirs(tile.pos); // to be asked first: the answers about armour and lock go by the question before them
        if (layout.IsTileDepArmour(tile) == false)
            return holders; // nothing but its armour

        if (layout.IsTileDepLock(tile) != false && layout.depSetInfo.TryGetValue(tile.pos, out var deps))
        {
            foreach (var dir in dirs)
            {
                if (dir != DIR.BOTTOM)
                    holders.AddRange(deps.GetDeps(dir));
            }
        }
        if (layout.IsTileLockDep(tile.pos))
        {
            // Only the number has to agree, not the colour: a lock with number 3 shakes every
            // unused key with number 3.
            var number = GameConfig.getColorAndValue(layout.lockDeps[tile.pos].SelfTile.value).value;
            holders.AddRange(layout.keyInfos.Values
                .Where(key => !key.IsUsed && GameConfig.getColorAndValue(key.SelfTile.value).value == number)
                .Select(key => key.SelfTile.pos));
        }
        return holders;
    }

    /// <summary>The units that shake.</summary>
    public readonly Dictionary<BaseUnit2D, Tween> dictRealBodyAnim = [];

    public void playFixAnim(BaseUnit2D unit)
    {
        // The old shake must end before the new one is stored, because its end callback removes
        // the entry by unit. Finishing the move and zeroing the rotation let the new shake start
        // from the proper place, upright.
        stopFixAnim(unit);
        Tweens.Complete(unit.Node.PlaceTarget());
        unit.Node.Rotation = 0;
        dictRealBodyAnim[unit] = Play(TweenHelper.DOFix(unit.Node)).OnEnded(() => dictRealBodyAnim.Remove(unit));
    }

    public void stopFixAnim(BaseUnit2D unit) => dictRealBodyAnim.GetValueOrDefault(unit)?.Kill();
}

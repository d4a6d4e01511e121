using static LanternTiles.Player;

namespace LanternTiles;

// The chosen tile, and the points of removals.
public partial class GameScene2D
{
    /// <summary>The frame around the chosen tile.</summary>
    public EffectUnit2D selectFrame = null!;
    public Wand wand = null!;

    /// <summary>Tiles matched in this level, also on the maps before.</summary>
    public int totalMatchCardNum;

    /// <summary>Points of pairs that are taken but still to be seen, as before a hammer's blow: the score doesn't have them yet.</summary>
    private int pointsUnderWay;

    /// <summary>Points of dessert time.</summary>
    private int dessertScore;

    /// <summary>2 while the pet's skill doubles every point.</summary>
    public int getComboScoreRate() => isDoubleScore() ? 2 : 1;

    /// <summary>In dessert time points bring more of it.</summary>
    public void addWandScore(int score)
    {
        if (!isInDessertTime)
            return;
        dessertScore += score;
        wand.SetScore(dessertScore).ForEach(addDeseertTime);
    }

    /// <summary>Marks a tile as chosen. A hint for the same tile gives way.</summary>
    public void showSelectFrame(MahjongUnit2D mj)
    {
        selectFrame.UnitPos = mj.Pos;
        selectFrame.Node.IsActive = true;
        ShowOwnFrames();
    }

    /// <summary>Takes the frame back from the tile, which may leave the board.</summary>
    public void hideSelectFrame()
    {
        selectFrame.Node.SetParent(Node, keepPlace: false);
        selectFrame.Node.IsActive = false;
    }

    /// <summary>Chooses a free tile. An item tile is used up at once.</summary>
    /// <param name="disposeCb">Called when an item tile has gone.</param>
    public void selectMahjong(MahjongUnit2D mj, Action? disposeCb)
    {
        isOperateDoing = true;
        if (GameConfig.isRock(mj.id))
            return;
        if (GameConfig.isItem(mj.id))
        {
            takeItemTile(mj, disposeCb);
            if (isGameOver)
                return;
        }
        else
        {
            selectedMJ = mj;
            mj.playMahjongSelectAnim();
            mj.tryPlayFlopAnim(false);
            showSelectFrame(mj);
            selectFrame.Node.SetParent(mj.Node, keepPlace: false);
            lift(mj);
        }
        gameplayManager.TriggerOperator(OperateTiming.Selected);
        gameplayManager.TriggerAnimator(AnimationTiming.Selected);
    }

    private void takeItemTile(MahjongUnit2D mj, Action? disposeCb)
    {
        var hasTurned = mj.tryPlayFlopAnim(false);
        resetTipsData();
        var item = mj2prop.GetValueOrDefault(mj.id, PROP_KEY.K_COIN);
        totalMatchCardNum++;

        var (combo, rate) = (comboObject.getComboNum(), getComboScoreRate());
        score.addScore(combo * rate, true);
        addWandScore(5 * combo * rate);
        addScoreTextExt(5 * combo, mj.Node, true);
        setPetEnergy();
        comboObject.increaseCombo(false);

        // What these two do can give the player a match again.
        var skipRevive = item is PROP_KEY.K_TABLET_WAND or PROP_KEY.K_TABLET_HAMMER;
        handleDispelOneExt(mj, hasTurned ? MahjongUnit2D.FLOP_DURATION : 0, skipRevive, finishCb: disposeCb);
        updateTargetNum();
        tryHelp();
        if (isGameOver)
            return;
        EventManager.GetInstance().DispachEvent(EventConfig.GAME.USE_ITEM, new EVTUseItem(levelInfo) { item = item, inGameTile = true, tilePos = mj.Pos });
    }
}

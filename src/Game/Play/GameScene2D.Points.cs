namespace LanternTiles;

// What is chosen, and the points of removals.
public partial class GameScene2D
{
    /// <summary>The frame around the chosen tile.</summary>
    public EffectUnit2D selectFrame = null!;
    public Wand wand = null!;

    /// <summary>Points of the running dessert time.</summary>
    private int dessertScore;

    /// <summary>2 while the pet's skill doubles every point.</summary>
    public int getComboScoreRate() => isDoubleScore() ? 2 : 1;

    public void addWandScore(int score)
    {
        if (!isInDessertTime)
            return;
        dessertScore += score;
        wand.SetScore(dessertScore).ForEach(addDeseertTime);
    }

    public void showSelectFrame(MahjongUnit2D mj)
    {
        selectFrame.UnitPos = mj.Pos;
        selectFrame.Node.IsActive = true;
        // TODO: hides the hint frame of the same tile
    }

    /// <summary>Takes the frame back from the tile, which may leave the board.</summary>
    public void hideSelectFrame()
    {
        selectFrame.Node.SetParent(Node, keepPlace: false);
        selectFrame.Node.IsActive = false;
    }

    /// <summary>Chooses a tile. One that gives an item goes at once.</summary>
    /// <param name="disposeCb">Called when it has gone.</param>
    public void selectMahjong(MahjongUnit2D mj, Action? disposeCb)
    {
        isOperateDoing = true;
        if (GameConfig.isRock(mj.id))
            return;
        // TODO: item tiles
        selectedMJ = mj;
        mj.playMahjongSelectAnim();
        mj.tryPlayFlopAnim(false);
        showSelectFrame(mj);
        selectFrame.Node.SetParent(mj.Node, keepPlace: false);
    }
}

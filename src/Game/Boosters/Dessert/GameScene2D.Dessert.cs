namespace LanternTiles;

public partial class GameScene2D
{
    public bool isInDessertTime;
    public Tween? bgmTween;

    private void addDeseertTime(float dur) { } // TODO: dessert time goes on longer
    private void forceCloseDessert() { } // TODO

    /// <summary>Dessert time begins.</summary>
    private void handleWand()
    {
        // TODO: dessert time. Without it the board only goes on, which waited since the tile of the wand was taken.
        isAnimPause = false;
        checkGameOver(false)?.Invoke();
    }

    private void addPlayWandStartToastAnim(Sequence s, BaseUnit2D target) { } // TODO
    private void addPlayWandStartAnim(Sequence s, BaseUnit2D target) { } // TODO

    /// <summary>Works out the desserts; false when no order was found for them.</summary>
    private bool getDessertShuffleResult() => false; // TODO
}

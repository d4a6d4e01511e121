namespace LanternTiles;

// What the tutorial will do on the board.
public partial class GameScene2D
{
    private void registerGuideHighlights() { } // TODO: frames, masks and fingers for HIGHLIGHT_UI, HIGHLIGHT_MJ, FINGER_UI, ...
}

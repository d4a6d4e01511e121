namespace LanternTiles;

// What testers can do on the board.
public partial class GameScene2D
{
    private void registerTesterEvents() { } // TODO: the buttons to win, to lose, to use a skill and to run a command
}

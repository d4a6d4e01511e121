namespace LanternTiles;

// The change from one scene to the next, behind falling leaves where that is wanted.
public partial class Game
{
    /// <summary>A scene that <see cref="loadScene"/> has asked for is on its way.</summary>
    public static bool isLoadingScene { get; private set; }

    public bool isInGameScene() => mahjong.getRoot().Exists();

    /// <summary>Changes to another scene, one at a time; while one is on its way further calls are ignored.</summary>
    /// <param name="sceneName">The scene.</param>
    /// <param name="isLeafAnim">Leaves cover the screen first.</param>
    /// <param name="hasLeafOutAnim">Leaves uncover the new scene.</param>
    /// <param name="finishedCb">Called when the new scene stands, before it starts; not when it can't be loaded.</param>
    /// <param name="leafInCb">Called when the screen is covered, before the old scene ends.</param>
    public static void loadScene(string sceneName, bool isLeafAnim = false, bool hasLeafOutAnim = false,
        Action? finishedCb = null, Action? leafInCb = null)
    {
        if (isLoadingScene)
            return;
        isLoadingScene = true;
        var load = Scenes.Prepare(sceneName); // while the leaves fall
        if (isLeafAnim)
            Util.playLeafAnim("in", Change, false);
        else
            Change();

        void Change()
        {
            if (isLeafAnim)
                GC.Collect(); // nobody sees the pause
            Guard.Call(leafInCb);
            if (load.IsFailed)
            {
                GiveUp();
                return;
            }
            Scenes.Loaded += Finish;
            load.Failed += _ => GiveUp();
            load.Show();
        }

        void Finish(string _)
        {
            End(hasLeafOutAnim);
            finishedCb?.Invoke();
        }

        void GiveUp() => End(isLeafAnim); // the old scene is still there, behind the leaves

        void End(bool hasLeaves)
        {
            Scenes.Loaded -= Finish;
            isLoadingScene = false;
            if (hasLeaves)
                Util.playLeafAnim("out", null, false);
        }
    }
}

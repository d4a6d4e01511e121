/*
 * Checks how Game counts the users of an asset bundle, which copy of a bundle it opens, and how
 * scene changes, the leaf animation and the back key work together. The constructor makes the
 * services before each test; the tests then go through static calls of Game and read errors and
 * scenes from Host. The bundle tests depend on the order of their calls, because a load or unload
 * changes the count that the next check sees.
 */
namespace LanternTiles.Tests;

public class AssetTests : GameTest
{
    public AssetTests() => GameStart.makeServices();

    [Fact]
    public void A_bundle_stays_open_until_its_last_user_lets_it_go()
    {
        var bundle = Game.loadAssetBundle("common");
        Assert.Same(bundle, Game.loadAssetBundle("common"));
        Game.unloadAssetBundle("common");
        Assert.NotNull(Game.getAssetBundleByName("common"));
        Game.unloadAssetBundle("common");
        Assert.Null(Game.getAssetBundleByName("common"));
        Game.unloadAssetBundle("common");
        Assert.Equal(0, Game.decreaseABRef("common"));

        Game.loadAssetBundle("common");
        // An asynchronous load counts as a user too, even for a bundle that is already open: two
        // loads less one unload leave it open.
        Game.loadAssetBundleAsync("common", null);
        Game.unloadAssetBundle("common");
        Assert.NotNull(Game.getAssetBundleByName("common"));

        // One user is still left from above, so this makes four, and the hard unload drops them
        // all at once.
        for (var i = 0; i < 3; i++)
            Game.loadAssetBundle("common");
        Game.unloadAssetBundleHard("common");
        Assert.Null(Game.getAssetBundleByName("common"));
        Assert.Equal(0, Game.decreaseABRef("common"));
    }

    [Fact]
    public void A_missing_bundle_is_reported_unless_that_is_expected()
    {
        Assert.Null(Game.loadDynamicAssetBundle("mj_sea", ignoreNull: true));
        Assert.Empty(Host.Errors);
        Assert.Null(Game.loadAssetBundle("mj_sea"));
        Assert.StartsWith("loadAssetBundle failed: ab:mj_sea", Assert.Single(Host.Errors));
    }

    [Fact]
    public void A_downloaded_bundle_goes_before_the_packaged_one()
    {
        Directory.CreateDirectory(UserFolder.Current + Game.AssetBundlePath);
        // The content of "start" goes under the name "common", so tx_1, which is found only in the
        // packaged "common", tells which copy was opened.
        File.Copy(Assets.Folder + Game.AssetBundlePath + "start", UserFolder.Current + Game.AssetBundlePath + "common");
        var md5 = VersionManager.inPackageAbList.Single(element => element.file == "AssetBundle/start").md5;
        var list = new VersionElementData { resVersion = VersionManager.resVersion, data = [new() { file = "AssetBundle/common", md5 = md5 }] };
        File.WriteAllText(Path.Combine(UserFolder.Current, VersionManager.VERSION_FILE), Json.Write(list));
        VersionManager.dealPersistentCache();
        Assert.Null(Game.loadAssetBundle("common")!.Load<Picture>("tx_1"));
        // Without this the next load would hand back the bundle that is already open, and the
        // switch below would change nothing.
        Game.unloadAssetBundle("common");
        LoadingScene.isStaticHotUpdate = false;
        Assert.NotNull(Game.loadAssetBundle("common")!.Load<Picture>("tx_1"));
    }

    [Fact]
    public void One_scene_is_loaded_at_a_time_and_a_failed_one_leaves_the_way_free()
    {
        var calls = new List<string>();
        Game.loadScene("Nowhere", true, true, () => calls.Add("nowhere"));
        // The first load is still under way, so this one is dropped and its callback doesn't run;
        // the list at the end would show it.
        Game.loadScene("Start", false, false, () => calls.Add("too early"));
        Host.Run(2);
        Assert.False(Game.isLoadingScene);
        Assert.Contains(Host.Errors, error => error.StartsWith("Loading scene \"Nowhere\""));

        Game.loadScene("Start", true, false, () => calls.Add("start"), () => calls.Add("covered"));
        Host.WaitForScene("Start", 3);
        Assert.Equal(["covered", "start"], calls);
    }
    [Fact]
    public void Leaves_that_are_asked_for_twice_keep_both_promises()
    {
        var calls = new List<string>();
        Util.playLeafAnim("in", () => calls.Add("next map"), stayCover: true);
        Host.Run(0.2f);
        Game.loadScene("Start", isLeafAnim: true, leafInCb: () => calls.Add("covered"));
        Host.WaitForScene("Start", 3);
        Assert.Equal(["next map", "covered"], calls);
    }

    [Fact]
    public void The_back_key_presses_nothing_behind_the_leaves()
    {
        var presses = 0;
        // The increment comes first, so the handler returns true from the first press on, and the
        // count shows whether the key reached it.
        BackeyManager.getInstance()!.registBackeyHandlerEvent(this, () => ++presses > 0, BackeyPriority.SECOND_SUB_VIEW);
        Game.loadScene("Start", isLeafAnim: true);
        Host.Run(0.2f);
        Host.Press(Key.Escape);
        Assert.Equal(0, presses);
        Host.WaitForScene("Start", 3);
        Host.Press(Key.Escape);
        Assert.Equal(1, presses);
    }
}

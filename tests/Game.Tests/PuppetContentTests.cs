/*
 * Checks that the puppet files hold what the game asks of them by name, since a wrong name would
 * otherwise show only when the movement is played. One test loads the puppet files of all bundles,
 * one looks up a table of puppets with the movements and skins they must have, and one compares
 * the length of three movements in seconds. The tests are independent and only read; names go to
 * Assets.Load as they stand in the table, be they short names or whole asset paths. A movement
 * that the game newly plays by name belongs in the table.
 */
namespace LanternTiles.Tests;

/// <summary>
/// xUnit makes one GameContent for the class and hands it to each test object, so the content is
/// not set up again for each of the many rows. Classes of the same collection don't run at the same
/// time.
/// </summary>
[Collection("Game")]
public sealed class PuppetContentTests(GameContent content) : IClassFixture<GameContent>
{
    [Fact]
    public void Every_puppet_file_can_be_read()
    {
        // Asks the bundles for their files, so a new puppet is covered without being listed here.
        var files = content.Bundles.SelectMany(bundle => bundle.Files.Where(file => file.EndsWith(".puppet"))).ToArray();
        // Assert.All is content with an empty list, so without this line the test would pass if no
        // puppet were found.
        Assert.NotEmpty(files);
        // Goes through all files before it fails, and reports the ones that didn't load or have no
        // movement.
        Assert.All(files, file => Assert.NotEmpty(Assets.Load<PuppetData>(file)!.MovementNames));
    }

    /// <summary>The movements that the game plays by name.</summary>
    [Theory]
    [InlineData("effect/logo", "animation")]
    [InlineData("effect/leaves", "in stay out")]
    [InlineData("Assets/Update/Game/Loading/Spine/BG/start_SkeletonData.asset", "in repeat")]
    [InlineData("Assets/Update/Game/Loading/Spine/Loading/loading_SkeletonData.asset", "animation")]
    [InlineData("Assets/Update/Game/Loading/Spine/Cursor/xjl_SkeletonData.asset", "animation")]
    [InlineData("bgLanternClearing_SkeletonData", "in out static")]
    [InlineData("bgMillPond_SkeletonData", "in out static")]
    [InlineData("bgMushroomHollow_SkeletonData", "in out static")]
    [InlineData("bgLibraryTree_SkeletonData", "in out static")]
    [InlineData("bgFrozenBrook_SkeletonData", "in out static")]
    [InlineData("bgNightMarket_SkeletonData", "in out static")]
    [InlineData("bgMossyRuins_SkeletonData", "in out static")]
    [InlineData("bgCloudTerrace_SkeletonData", "in out static")]
    [InlineData("bgRune_SkeletonData", "in out static")]
    [InlineData("bgElf_SkeletonData", "in out static")]
    [InlineData("bgGoblin_SkeletonData", "in out static")]
    [InlineData("bgbottle_SkeletonData", "in out static")]
    [InlineData("bgBoss_SkeletonData", "in out static")]
    [InlineData("bg_tower_SkeletonData", "in out static")]
    [InlineData("cloud_SkeletonData", "in out")]
    [InlineData("effect/star", "x1 x2")]
    [InlineData("effect/clock", "animation")]
    [InlineData("effect/tile-flash", "animation")]
    [InlineData("Assets/Update/Game/Mj/Collection/Spine/glow-grub_SkeletonData.asset", "idle1 idle2 idle3 idle4 click jump")]
    [InlineData("Assets/Update/Game/Mj/Collection/Spine/seed-puff_SkeletonData.asset", "idle1 idle2 idle3 idle4 click jump")]
    [InlineData("Assets/Update/Game/Common/Spine/Sprite/jl_SkeletonData.asset", "idle move out1 out2")]
    [InlineData("Assets/Update/Game/Common/Spine/Sprite/jl2_SkeletonData.asset", "idle move out1 out2")]
    [InlineData("creature/cage-small", "idle shake")]
    [InlineData("creature/cage-big", "idle shake")]
    [InlineData("creature/cage-small-open", "open")]
    [InlineData("creature/cage-big-open", "open")]
    [InlineData("creature/goblin-small", "jump stay die")]
    [InlineData("creature/goblin", "jump stay die")]
    [InlineData("creature/goblin-big", "jump stay die")]
    [InlineData("creature/ghost-small", "sleep xl1 xl2 xl3 yun cast jump")]
    [InlineData("creature/ghost-big", "sleep xl1 xl2 xl3 yun cast jump")]
    [InlineData("creature/armourer-small", "sleep xl1 xl2 xl3 yun cast jump")]
    [InlineData("creature/armourer-big", "sleep xl1 xl2 xl3 yun cast jump")]
    [InlineData("creature/boss", "daiji xuli1 xuli2 xuli3 shifa shouji xuanyun siwang1 siwang2 shengli")]
    [InlineData("creature/witch", "in shifa2 shifa2a shifa2b_30 shifa2c qinzhu out")]
    [InlineData("creature/pet-hare", "idle run skill happy sad")]
    [InlineData("creature/pet-mole", "idle run skill happy sad")]
    [InlineData("creature/pet-snail", "idle run skill happy sad")]
    [InlineData("creature/pet-cat", "idle run skill happy sad")]
    [InlineData("creature/pet-moth", "idle run skill happy sad")]
    [InlineData("creature/guide", "calm happy surprised thinking worried cheeky proud talk")]
    [InlineData("creature/hand", "tap point")]
    [InlineData("effect/lock", "animation", "t1 t2 t3 t4 t5 t6 t7 t8")]
    [InlineData("effect/jewel", "animation", "t1 t2 t3 t4")]
    [InlineData("effect/hit", "animation")]
    [InlineData("effect/hammer", "animation")]
    [InlineData("effect/torch", "animation")]
    [InlineData("effect/clock-gains", "animation")]
    [InlineData("effect/curtain", "guan kai")]
    [InlineData("effect/heart-lost", "liekai")]
    [InlineData("effect/heart-stage-lost", "liekai")]
    [InlineData("effect/tower-lost", "liekai")]
    [InlineData("effect/snow-lost", "animation")]
    [InlineData("effect/banner-congratulation", "auto")]
    [InlineData("effect/box", "animation auto animation2")]
    [InlineData("view/toast", "toast_start toast_end")]
    [InlineData("view/NoMatch", "NoMatch_start NoMatch_end")]
    [InlineData("view/pregame", "pregame_start pregame_end")]
    [InlineData("view/ReviveView", "ReviveView_start ReviveView_end")]
    [InlineData("view/failview", "failview_strat")]
    [InlineData("view/winview", "winview_01 winview_02 winview_03")]
    [InlineData("view/MultiLevelTransitionView", "MultiLevelTransitionView")]
    [InlineData("view/PreGame_one", "PreGame_one")]
    [InlineData("view/PreGame_xingxing", "PreGame_xingxing")]
    public void A_puppet_has_the_movements_that_the_game_plays(string name, string movements, string skins = "")
    {
        var puppet = Assets.Load<PuppetData>(name);
        // Tells a puppet that is missing altogether from one that lacks a movement.
        Assert.NotNull(puppet);
        // What remains after Except are the names asked for but not present; further movements in
        // the file do no harm. The comparison is exact, so a name in the table must be spelled as
        // in the data, even where it looks odd, such as "failview_strat". Names are parted by
        // single spaces and can't contain any.
        Assert.Empty(movements.Split(' ').Except(puppet.MovementNames));
        // Most rows name no skins. Without RemoveEmptyEntries the empty default would split into
        // one empty name, which would then be looked for among the skins.
        Assert.Empty(skins.Split(' ', StringSplitOptions.RemoveEmptyEntries).Except(puppet.SkinNames));
    }

    /// <summary>Moments that the game's own sequences count on.</summary>
    [Theory]
    [InlineData("creature/goblin", "jump", 0.8333f)]
    [InlineData("creature/boss", "siwang1", 2.6f)]
    [InlineData("effect/hammer", "animation", 1.4f)]
    public void Lengths_are_exact(string name, string movement, float seconds) =>
        Assert.Equal(seconds, new Puppet { Data = Assets.Load<PuppetData>(name) }.LengthOf(movement));
}

/*
 * Fills every profile key with the same unsuitable text, starts the whole map and asks the scripts
 * for their state. Each script has to fall back to its first values, whether the text is broken,
 * of another kind or has wrong fields.
 */
using PROP_KEY = LanternTiles.Player.PROP_KEY;

namespace LanternTiles.Tests;

/// <summary>Players whose profile came from a faulty copy.</summary>
public sealed class OddProfileTests : GameTest
{
    [Theory]
    [InlineData("{")]
    [InlineData("5")]
    [InlineData("""{"chosen":"x","energy":7,"level":{},"charms":3,"openedAt":"now","played":"long","began":[],"lastVideo":"","videos":{}}""")]
    [InlineData("""{"chosen":9,"energy":{"9":"much"},"charms":{"1":"x","2":999}}""")]
    public void Whatever_stands_there_the_map_has_all_its_parts(string text)
    {
        foreach (var key in Enum.GetValues<PROP_KEY>())
            Store.Set(key.ToString(), text);
        StartMap();
        Host.Run(2);
        // No pet, trail level 1, no charms and all 3 shop videos left: the values of a new player.
        Assert.Equal("0 1 0 3 true", ScriptHost.Run("""
            local Pets, Trail = require('ui.pet.Pets'), require('ui.trail.Trail')
            Pets.choose(2)
            Pets.choose(0)
            EventCenter:sendLua('OPEN_SHOP', '{"isManually":true}')
            return table.concat({ Pets.chosen(), Trail.level(), #Trail.charms(), require('ui.shop.ShopVideo').left(), tostring(Trail.isThere() ~= nil) }, ' ')
            """, "test").ToString());
        Host.Run(1);
        Assert.NotNull(Scenes.Root.FindBelow("ShopView"));
        // Other errors may be reported while reading; only those that name a script count.
        Assert.DoesNotContain(Host.Errors, error => error.Contains("lua", StringComparison.OrdinalIgnoreCase) || error.Contains("ui."));
    }
}

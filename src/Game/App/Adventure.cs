/*
 * Sets the config's limits against the counts in the player's adventureInfo, which is handed the
 * game clock in seconds.
 */
namespace LanternTiles;

/// <summary>How often the player may enter a dungeon today.</summary>
public class Adventure(Game game)
{
    public int MaxChallengeTimes => game.adventureConfig.Overall.ChallengeTimes;

    public int RestChallengeTimes
    {
        get
        {
            var info = game.player.adventureInfo;
            info.UpdateChallengeTimes(Game.now(true));
            // With 3 allowed, 1 extra and 5 used this gives 0, not -1.
            return Math.Max(MaxChallengeTimes + info.extraChallengeTimes - info.challengeTimes, 0);
        }
    }

    public bool IsCanExtra() =>
        game.player.adventureInfo.GetExtraChallengeTimes(Game.now(true)) < game.adventureConfig.Overall.ExtraTimes;
}

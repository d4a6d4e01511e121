namespace LanternTiles;

/// <summary>Tells that some boosters of a kind expire, and when the next ones do.</summary>
public class TimeLimitInfo : Behaviour
{
    public Text txtTimeLimitCountdown = null!;

    /// <param name="matters">False where no booster is taken from the stock, or none of those that expire.</param>
    public void show(Player.BoosterInfo booster, bool matters)
    {
        Node.IsActive = matters && booster is { hasTimeLimit: true, hasInfinite: false };
        txtTimeLimitCountdown.Value = Util.FormatShortTimer((int)Math.Max(booster.nextTimeLimitEndTime - Game.now(true), 0));
    }
}

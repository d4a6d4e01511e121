namespace LanternTiles;

/// <summary>What the player has agreed to.</summary>
public static class LWConsent
{
    /// <summary>Where the player lives, advertising for him alone needs his consent.</summary>
    public static bool IsNeedTargetingAdsAgree => false; // TODO: asked at the first start
}

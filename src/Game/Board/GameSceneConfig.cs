namespace LanternTiles;

/// <summary>Timing of the board's key flights and removals, in seconds and degrees.</summary>
public class GameSceneConfig
{
    /// <summary>How much is left of what lies above a lock while its key is on the way.</summary>
    public float lockTopAlpha = 0.35f;

    public float keyFlyDelayDur = 0.3f;
    public float keyFlyDur = 1;
    public float minKeyFlyAngle = 5;
    public float maxKeyFlyAngle = 15;
    public float quickDisposeWaitDur = 0.5f;
    public float playOutAnimWaitDur = 0.4f;
}

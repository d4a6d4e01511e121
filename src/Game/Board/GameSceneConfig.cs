namespace LanternTiles;

/// <summary>Timing of the board's key flights and removals, in seconds and degrees.</summary>
public class GameSceneConfig
{
    public float lockTopAlpha;
    public float keyFlyDelayDur = 0.3f;
    public float keyFlyDur = 1;
    public float minKeyFlyAngle = 5;
    public float maxKeyFlyAngle = 15;
    public float quickDisposeWaitDur = 0.5f;
    public float playOutAnimWaitDur = 0.67f;
}

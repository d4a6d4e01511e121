/*
 * Fills the testers' inspector with a control for each field that steers how pairs fly off and how
 * a shuffle moves. Each row reads its field once, when it is made, and writes it whenever the
 * control changes. A value that other code sets later is therefore not shown, while a tester's
 * change counts from the next time the game reads the field.
 */
namespace LanternTiles;

// How pairs and shuffled tiles fly, for testers to try out.
public partial class GameScene2D
{
    /// <summary>
    /// Rows are added and never replaced, so the panel must be empty when this is called.
    /// </summary>
    private void initDynamicInspector(DynamicInspector panel)
    {
        panel.Add(nameof(isFixedTimeDispose), () => isFixedTimeDispose, value => isFixedTimeDispose = value);
        // Without a last argument the slider ends at 1, so this wait can be set from 0 to 1.
        panel.AddFloat(nameof(disposeFlyWaitTime), () => disposeFlyWaitTime, value => disposeFlyWaitTime = value);
        // Speeds need a much longer slider than the default, here from 0 to 5000. A new row for a
        // large value must pass its own end too.
        panel.AddFloat(nameof(disposeFlyMidSpeed), () => disposeFlyMidSpeed, value => disposeFlyMidSpeed = value, 5000);
        panel.AddFloat(nameof(disposeFlyTargetSpeed), () => disposeFlyTargetSpeed, value => disposeFlyTargetSpeed = value, 5000);
        // Minimum and maximum have separate sliders, and neither moves the other.
        panel.AddFloat(nameof(disposeMinFlyTime), () => disposeMinFlyTime, value => disposeMinFlyTime = value);
        panel.AddFloat(nameof(disposeMaxFlyTime), () => disposeMaxFlyTime, value => disposeMaxFlyTime = value);
        panel.AddFloat(nameof(fixedDisposeFlyMidTime), () => fixedDisposeFlyMidTime, value => fixedDisposeFlyMidTime = value);
        panel.AddFloat(nameof(fixedDisposeFlyTargetTime), () => fixedDisposeFlyTargetTime, value => fixedDisposeFlyTargetTime = value);
        panel.AddFloat(nameof(disposeidDistance), () => disposeidDistance, value => disposeidDistance = value, 1000);
        panel.AddFloat(nameof(disposeidMidDegRate), () => disposeidMidDegRate, value => disposeidMidDegRate = value);

        panel.Add(nameof(isNewShuffle), () => isNewShuffle, value => isNewShuffle = value);
        panel.AddFloat(nameof(shufflePreTime), () => shufflePreTime, value => shufflePreTime = value, 2);
        panel.AddFloat(nameof(shufflePreMinRadius), () => shufflePreMinRadius, value => shufflePreMinRadius = value, 500);
        panel.AddFloat(nameof(shufflePreMaxRadius), () => shufflePreMaxRadius, value => shufflePreMaxRadius = value, 500);
        panel.AddFloat(nameof(shufflePreMinAngle), () => shufflePreMinAngle, value => shufflePreMinAngle = value, 360);
        panel.AddFloat(nameof(shufflePreMaxAngle), () => shufflePreMaxAngle, value => shufflePreMaxAngle = value, 360);
        panel.AddFloat(nameof(shufflePreExplosionAngle), () => shufflePreExplosionAngle, value => shufflePreExplosionAngle = value, 50);
        panel.AddFloat(nameof(shuffleLoopTime), () => shuffleLoopTime, value => shuffleLoopTime = value, 10);
        // Passes no end, so it stops at 1 while shuffleLoopTime above goes to 10.
        panel.AddFloat(nameof(shuffleLoopMinTime), () => shuffleLoopMinTime, value => shuffleLoopMinTime = value);
        panel.AddFloat(nameof(shuffleFinishRecoverAngle), () => shuffleFinishRecoverAngle, value => shuffleFinishRecoverAngle = value, 50);
        panel.AddFloat(nameof(shuffleFinishTime), () => shuffleFinishTime, value => shuffleFinishTime = value, 2);
    }
}

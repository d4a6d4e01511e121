using System.Numerics;

namespace LanternTiles;

// The tiles fall into their places, then the level is introduced and play starts.
public partial class GameScene2D
{
    private void playMJStageActionNew(bool needReset) => startGame(); // TODO

    /// <summary>Paused falls of all units, in a wave from one tile. Each begins startOff from its place and ends endOff from it.</summary>
    /// <param name="delayTime">Seconds until the last one lies still.</param>
    public List<Sequence> getStageActionAnim(out float delayTime, Vector2 startOff, Vector2 endOff, bool isStart)
    {
        delayTime = 0;
        return []; // TODO
    }
}

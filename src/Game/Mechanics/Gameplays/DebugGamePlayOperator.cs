namespace LanternTiles;

/// <summary>A gate: the operators after it act only now and then.</summary>
public sealed class DebugGamePlayOperator(Gameplay gameplay, StringParser param) : BaseGamePlayOperator(gameplay)
{
    private readonly int m_initCountdown = param.GetInt(0, 3);

    /// <summary>Ordinary tiles on the board.</summary>
    private readonly int m_minMJNum = param.GetInt(1, 1), m_maxMJNum = param.GetInt(2, 144);

    /// <summary>Seconds of play.</summary>
    private readonly float m_initPassTime = param.GetFloat(3, 5);

    private int turns;
    private float openedAt = gameplay.Board.playTime;

    public override void Operate()
    {
        turns++;
        var tileNum = Board.mjCommonList.Count;
        Gameplay.IsAimed = turns >= m_initCountdown && Board.playTime - openedAt >= m_initPassTime && tileNum >= m_minMJNum && tileNum <= m_maxMJNum;
        if (Gameplay.IsAimed)
            (turns, openedAt) = (0, Board.playTime);
    }
}

namespace LanternTiles;

/// <summary>One goal of a level and how much of it there is.</summary>
public class TargetIcon : Behaviour
{
    public void init(EditorData data, int mode) { } // TODO
}

/// <summary>Counts down how much of a goal is left.</summary>
public class GameTargetIcon : Behaviour
{
    public Text textTarget = null!;

    public void updateTargetNum(int leftNum) => textTarget.Value = $"x{leftNum}"; // TODO: the check mark
}

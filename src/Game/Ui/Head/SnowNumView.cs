namespace LanternTiles;

/// <summary>Counts the snow that was caught in the level.</summary>
public class SnowNumView : Behaviour
{
    public Text txtNum = null!;

    public void SetSnow(int num) => txtNum.Value = $"{num}";
}

namespace LanternTiles;

/// <summary>The points of a level, on a bar with three stars.</summary>
public class Score : Behaviour
{
    public void setStarLevelList(int[] levels, float maxScoreRate) { } // TODO
}

namespace LanternTiles;

/// <summary>The progress bar of a level that has several maps.</summary>
public class MultiPartProgress : Behaviour
{
    // TODO: parts and fill
    public void SetNodeNum(int n, int currentIndex) { }
    public void SetPartProgress(float progress, float duration) { }
}

/// <summary>The view between two maps of a level.</summary>
public class MultiLevelTransition : Behaviour
{
    public MultiPartProgress progress = null!;

    // TODO: parts, stars and the time left
    public void Init(Mahjong.TransitionParam param) => SetNodeNum(param.PartNum, param.CurrentIndex);
    public void SetNodeNum(int n, int currentIndex) => progress.SetNodeNum(n, currentIndex);
}

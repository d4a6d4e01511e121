namespace LanternTiles;

/// <summary>Reports that a view was opened.</summary>
public class ViewStatistics : Behaviour
{
    /// <summary>What analytics call the view; empty for the name of its node.</summary>
    public string viewName = "";

    protected override void Started() => FirebaseManager.LogEnterViewEvent(viewName == "" ? Node.Name : viewName);
}

namespace LanternTiles;

/// <summary>Reports that a view was opened.</summary>
public class ViewStatistics : Behaviour
{
    public string viewName = "";

    protected override void Started() => FirebaseManager.LogEnterViewEvent(viewName);
}

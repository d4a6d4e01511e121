namespace LanternTiles;

/// <summary>A long list to try out: each cell shows its number.</summary>
public sealed class ReuseableListViewTest : Behaviour
{
    private readonly ReusableListView view = null!;
    private readonly Button btnReset = null!;

    public int CellNum, InitIndex;

    protected override void Started()
    {
        view.onCellReused += (cell, index) => cell.GetBelow<Text>()!.Value = $"{index}";
        btnReset.Clicked += init;
        init();
    }

    private void init() => view.InitData(CellNum, InitIndex);
}

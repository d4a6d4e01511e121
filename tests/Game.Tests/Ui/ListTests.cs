/*
 * Checks the scrolling views by their arithmetic: which cells a ReusableListView keeps while it
 * scrolls, and where ZoomScrollView stops zooming. The list tests mirror the live cells in
 * `shown`, which the reuse and unuse callbacks fill and empty.
 */
namespace LanternTiles.Tests;

public class ListTests : GameTest
{
    [Fact]
    public void A_long_list_has_cells_only_for_what_is_seen()
    {
        var view = new Node("view", Scenes.Root) { Size = new(400, 600) };
        var scroll = view.Add(new ScrollView { Content = new Node("content", view) { Size = new(400, 0), Pivot = new(0.5f, 1) } });
        var list = view.Add(new ReusableListView { Cell = Assets.Load<Template>("ui/button-round")! });
        var step = 92f; // the height of that button
        List<int> shown = [];
        // Has to be connected before InitData, which already hands out the first cells.
        list.onCellReused += (_, index) => shown.Add(index);
        list.onCellUnused += (_, index) => shown.Remove(index);

        list.InitData(50, 0);
        // A view of 600 holds about 6.5 rows of 92, and the list keeps 8 cells for them.
        Assert.Equal(Enumerable.Range(0, 8), shown);
        Assert.Equal(50 * step, scroll.Content!.Size.Y);

        list.LocateAt(10);
        Host.Step();
        Assert.Equal(Enumerable.Range(10, 8), shown.Order());
        Assert.Equal(8, scroll.Content.Children.Length);

        // A shorter list must give back the cells of the old one. Its three rows take 276 of 600,
        // so they fit although the start is at index 2.
        list.InitData(3, 2);
        Assert.Equal([0, 1, 2], shown);
    }

    [Fact]
    public void A_list_with_margins_shows_every_cell_in_sight()
    {
        var view = new Node("view", Scenes.Root) { Size = new(400, 600) };
        var scroll = view.Add(new ScrollView { Content = new Node("content", view) { Size = new(400, 0), Pivot = new(0.5f, 1) } });
        var list = view.Add(new ReusableListView { Cell = Assets.Load<Template>("ui/button-round")!, paddingTop = 150, paddingBottom = 200 });
        List<int> shown = [];
        list.onCellReused += (_, index) => shown.Add(index);
        list.onCellUnused += (_, index) => shown.Remove(index);
        list.InitData(20, 0);
        // How far the content can scroll. A normalised position of 1 is the top and 0 the bottom,
        // hence the 1 - top / hidden below.
        var hidden = scroll.Content!.Size.Y - view.Size.Y;
        for (var top = 0f; top <= hidden; top += 35)
        {
            scroll.NormalisedPosition = new(0, 1 - top / hidden);
            Host.Step();
            // Row i reaches from 150 + 92i to 150 + 92(i + 1); a sliver of 1 at either edge is
            // forgiven. With top at 0, row 4 starts at 518 and counts, row 5 at 610 does not.
            var inSight = Enumerable.Range(0, 20).Where(i => 150 + (i + 1) * 92 > top + 1 && 150 + i * 92 < top + 599);
            Assert.Empty(inSight.Except(shown));
        }
    }

    /// <summary>
    /// The scale stays between 0.1 and 16: 15.9 + 0.5 is cut to 16, and 0.1 - 0.5 is raised to 0.1.
    /// </summary>
    [Theory]
    [InlineData(1, 0.5f, 1.5f)]
    [InlineData(15.9f, 0.5f, 16)]
    [InlineData(16, 0.5f, 16)]
    [InlineData(0.1f, -0.5f, 0.1f)]
    public void Zoom_keeps_to_its_limits(float from, float delta, float to)
    {
        var view = new Node("view", Scenes.Root) { Size = new(400, 400) }.Add(new ZoomScrollView { IsSupportZoom = true });
        view.Content = new Node("content", view.Node) { Size = new(800, 800) };
        view.Zoom(from);
        view.ZoomBy(delta);
        Assert.Equal(to, view.CurrentScale, 0.001f);
    }
}

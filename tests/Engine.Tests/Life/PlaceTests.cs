/*
 * Checks where nodes end up: when they change parents, when the canvas changes size, and when an
 * Arranger or Fills sets their place and size. The tests set values and read positions back
 * without running a frame, so any pending arrangement has to be done by the time a value is read.
 */
using System.Numerics;

namespace LanternTiles.Engine.Tests;

[Collection("Engine")]
public class PlaceTests : EngineTest
{
    [Fact]
    public void A_node_moves_to_another_parent_and_keeps_its_place_on_screen_or_its_local_values()
    {
        var board = new Node("board", Scenes.Root) { Position = new(100, 200), Scale = new(2), Rotation = 90 };
        var layer = new Node("layer", Scenes.Root) { Position = new(300, 50), Scale = new(0.5f) };
        var tile = new Node("tile", board) { Position = new(10, 5), Scale = new(-1, 1), Rotation = 380 };
        var before = (tile.Position, tile.Scale, tile.Rotation);
        // The second point lies away from the tile's origin, so it also catches a wrong rotation,
        // scale or mirroring, which the place alone wouldn't show.
        var (place, corner) = (tile.WorldPosition, tile.ToWorld(new(20, 10)));

        tile.SetParent(layer);
        AssertNear(place, tile.WorldPosition);
        AssertNear(corner, tile.ToWorld(new(20, 10)));
        tile.SetParent(board);
        AssertNear(before.Position, tile.Position);
        AssertNear(before.Scale, tile.Scale);
        Assert.Equal(before.Rotation, tile.Rotation, 0.01f);

        (tile.Position, tile.Scale, tile.Rotation) = before;
        // With its local values kept, the tile lands at 300 + 0.5 * 10 = 305 and 50 + 0.5 * 5 =
        // 52.5. A node can't go below its own descendant, so the last call throws.
        tile.SetParent(layer, keepPlace: false);
        Assert.Equal(before, (tile.Position, tile.Scale, tile.Rotation));
        AssertNear(new(305, 52.5f), tile.WorldPosition);
        Assert.Throws<InvalidOperationException>(() => layer.SetParent(tile));

        static void AssertNear(Vector2 expected, Vector2 place) => Assert.Equal(0, Vector2.Distance(expected, place), 0.01f);
    }

    [Fact]
    public void Scene_and_survivors_take_the_size_of_the_canvas()
    {
        var dialog = new Node("dialog", Scenes.Survivors) { Fills = true };
        Screen.Size = new(1920, 1080);
        Assert.Equal((Screen.Size, Screen.Size), (dialog.Size, Scenes.Root.Size));
        // The canvas fits the window's width at half size, 960 by 540, with bars of 270 above and
        // below. The point 810 is the lower edge of the picture: (810 - 270) / 0.5 = 1080 from the
        // top, which is 0 counted from below.
        Assert.Equal(new Vector2(1920, 0), new WindowFit(new(960, 1080)).ToWorld(new(960, 810)));
    }

    [Fact]
    public void A_column_of_many_rows_is_placed_once_and_by_their_newest_pivots()
    {
        var column = new CountingColumn { FitsNode = true };
        var list = new Node("list", Scenes.Root) { Pivot = new(0.5f, 1) };
        list.Add(column);
        var frame = new Node("frame", list) { Fills = true };
        // Each row gets its size and pivot after it has joined the list, so placing must wait for
        // the read below. Four passes at most are allowed for 1000 rows.
        for (var i = 0; i < 1000; i++)
            _ = new Node($"{i}", list) { Size = new(200, 40), Pivot = new(0, 1) };
        Assert.Equal(new Vector2(-100, -999 * 40), list.Children[^1].Position);
        Assert.InRange(column.Times, 1, 4);
        Assert.Equal(40_000, frame.Size.Y);

        var corner = frame.ToWorld(frame.Rect.Min);
        // The list hangs by its top edge, so losing a row of 40 raises its lower edge by 40.
        // Children[0] is the frame, which fills the list and isn't a row; Children[2] now comes
        // first.
        list.Children[1].IsActive = false;
        Assert.Equal(corner + new Vector2(0, 40), frame.ToWorld(frame.Rect.Min));
        list.Children[2].Position += new Vector2(5, 0); // stands elsewhere until the next change
        Assert.Equal(new Vector2(-95, 0), list.Children[2].Position);
        // The new pivot has the row placed again, which discards the shift by 5. Its right edge is
        // at 100, as the row is 200 wide around the middle.
        list.Children[2].Pivot = Vector2.One;
        Assert.Equal(new Vector2(100, 0), list.Children[2].Position);
    }

    private sealed class CountingColumn : Arranger
    {
        public int Times { get; private set; }

        /// <summary>
        /// Offsets count from the top left corner and downwards, so row 999 ends at -999 * 40. The
        /// returned size becomes the list's own through FitsNode.
        /// </summary>
        protected override Vector2 Place(Node[] shown, Vector2[] places)
        {
            Times++;
            for (var i = 0; i < shown.Length; i++)
                places[i] = new(0, 40 * i);
            return new(200, 40 * shown.Length);
        }
    }

    [Fact]
    public void What_fills_its_parent_takes_the_size_of_a_new_one()
    {
        var row = new Node("row") { Fills = true };
        row.Add(new Row { Align = Align.Start });
        var icon = new Node("icon", row) { Size = new(10) };

        row.SetParent(new Node("panel", Scenes.Root) { Size = new(100) }, keepPlace: false);
        // The icon's middle is half its width from the row's left edge: -50 + 5 = -45, and -30 + 5
        // = -25 once the panel has shrunk to 60.
        Assert.Equal((new Vector2(100), -45), (row.Size, icon.Position.X));
        row.Parent!.Size = new(60);
        Assert.Equal(-25, icon.Position.X);
    }
}

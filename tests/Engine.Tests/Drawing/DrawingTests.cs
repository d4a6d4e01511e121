/*
 * Draws small scenes and compares single pixels, coloured areas and hit tests with values worked
 * out from the places and sizes of the nodes. A node is centred on its position, so one of size 40
 * at (100, 100) reaches from 80 to 120. The usual path is Add, then Seen, then At or Room, with y
 * growing upwards. Tests that follow several frames call Renderer.Draw on a canvas of their own
 * instead and wait until Worker is idle between the frames, because pictures may be prepared on
 * other threads.
 */
using System.Numerics;
using SkiaSharp;

namespace LanternTiles.Engine.Tests;

[Collection("Engine")]
public class DrawingTests : DrawingTest
{
    private static readonly Vector2 middle = new(100, 100);

    [Fact]
    public void Later_nodes_lie_over_earlier_ones_and_sorting_order_over_both()
    {
        Add(middle, 100, SKColors.Red);
        var high = Add(middle, 60, SKColors.Blue);
        var canvas = Add(middle, 20, SKColors.Lime);
        canvas.SortingOrder = 1;
        // Being moved to the back would put this node under the red and blue ones, so only its
        // sorting order can bring it to the top.
        canvas.ToBack();
        var survivor = Add(new Vector2(140, 100), 20, SKColors.White);
        Scenes.Survive(survivor);

        using var seen = Seen();
        // Red reaches from 50 to 150, blue from 70 to 130, lime from 90 to 110 and white from 130
        // to 150. Each point is chosen where the expected node competes with those below it.
        Assert.Equal(SKColors.Red, At(seen, 60, 100));
        Assert.Equal(SKColors.Blue, At(seen, 80, 100));
        Assert.Equal(SKColors.Lime, At(seen, 100, 100));
        Assert.Equal(SKColors.White, At(seen, 140, 100));
        Assert.Equal(high, Renderer.HitTest(new Vector2(80, 100)));
        Assert.Equal(canvas, Renderer.HitTest(middle));
        Assert.Equal(survivor, Renderer.HitTest(new Vector2(140, 100)));
    }

    [Fact]
    public void Art_stands_upright_and_gives_its_node_its_size()
    {
        var node = Add(middle, Vector2.Zero, new Image { Picture = Svg("40 40", """<rect width="40" height="10" fill="#f00"/>""") });

        using var seen = Seen();
        Assert.Equal(new Vector2(40), node.Size);
        // The node starts with size zero and takes 40 by 40 from the art. The strip is at the top
        // of the SVG, so with y upwards it fills 110 to 120, not 80 to 90.
        Assert.Equal(new Rect(new Vector2(80, 110), new Vector2(40, 10)), Room(seen, SKColors.Red));
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(1.5f, 150)]
    public void Edges_in_a_slightly_turned_picture_are_smooth(float degrees, int fewestSoft)
    {
        var halves = Svg("200 200", """<rect width="200" height="200"/><rect width="200" height="100" fill="#fff"/>""");
        Add(new Vector2(300, 300), new Vector2(200), new Image { Picture = halves }).Rotation = degrees;
        using var seen = Seen();
        // The only edge looked at is the one between white and black at height 300. Of the 180
        // columns from 210 to 389, those with a grey point within ten units of it are counted:
        // none when upright, at least 150 when turned. The outer ten units are left out, as the
        // picture ends there.
        var soft = Enumerable.Range(210, 180).Count(x => Enumerable.Range(290, 20).Any(y => At(seen, x, y).Red is > 20 and < 235));
        Assert.InRange(soft, fewestSoft, degrees == 0 ? 0 : 180);
    }

    [Fact]
    public void Pixels_grow_with_their_node()
    {
        using var pixels = new SKBitmap(10, 10);
        pixels.Erase(SKColors.Red);
        Add(middle, new Vector2(40), new Image { Picture = new Picture(pixels) });

        using var seen = Seen();
        Assert.InRange(Room(seen, SKColors.Red).Size.X, 35, 40); // soft edges
        Assert.Equal(middle, Room(seen, SKColors.Red).Centre);
    }

    [Fact]
    public void Blurred_art_glows_to_all_sides()
    {
        const string Glow = """<filter id="soft"><feGaussianBlur stdDeviation="4"/></filter><g transform="translate(30 30)"><rect width="40" height="40" filter="url(#soft)"/></g>""";
        Add(middle, 100, SKColors.White);
        Add(middle, Vector2.Zero, new Image { Picture = Svg("100 100", Glow) });

        using var seen = Seen();
        // The square reaches 20 from the middle, so a point at 22 lies just outside it. Without
        // the blur it would be pure white at 255, and a glow cut off on one side would show there
        // too.
        foreach (var side in (ReadOnlySpan<(int, int)>)[(-1, 0), (1, 0), (0, -1), (0, 1)])
            Assert.InRange(At(seen, 100 + 22 * side.Item1, 100 + 22 * side.Item2).Red, 100, 230);
    }

    [Fact]
    public void Alpha_of_all_groups_comes_into_each_picture()
    {
        var group = new Node("group", Scenes.Root) { Alpha = 0.5f };
        Add(new Vector2(400, 100), 20, SKColors.White).Alpha = 1.2f; // an ease may go past its end
        var inner = Add(middle, 20, SKColors.White.WithAlpha(128), group);
        var free = Add(new Vector2(200, 100), 20, SKColors.White, group);
        free.IgnoresGroupsAbove = true;

        using var seen = Seen();
        // The background has red 7 and white adds 248. The colour's own half alpha and the half of
        // the group leave a quarter of that, so about 69 is expected.
        Assert.InRange(At(seen, 100, 100).Red, 7 + 248 / 4 - 2, 7 + 248 / 4 + 2);
        Assert.Equal((SKColors.White, SKColors.White), (At(seen, 200, 100), At(seen, 400, 100)));
        Assert.Equal(inner, Renderer.HitTest(middle)); // whatever its alpha
    }

    /// <summary>
    /// Paints four overlapping, half-transparent copies and counts how often it has to. DrawStill
    /// answers true when the kept image could be shown, which ends the drawing early; otherwise the
    /// copies are painted between BeginParts and EndParts. State is handed to DrawStill so that a
    /// change of it makes the kept image outdated.
    /// </summary>
    private sealed class Layers(Picture picture) : Visual
    {
        private readonly StillImage image = new();

        public int Painted { get; private set; }
        public int State { get; set; }

        public override void Draw(Painter painter)
        {
            if (painter.DrawStill(image, State))
                return;
            Painted++;
            painter.BeginParts(image);
            for (var i = 0; i < 4; i++)
                painter.Draw(picture, Matrix3x2.CreateTranslation(20 * i - 300, 10 * i - 300), Colour.WithAlpha(200));
            painter.EndParts();
        }
    }

    [Fact]
    public void Large_pictures_that_stand_still_are_painted_once()
    {
        var layers = new Layers(Svg("600 600", "<circle cx='300' cy='300' r='280' fill='#4a8'/>"));
        var node = Add(new Vector2(300, 700), new Vector2(10), layers);
        using var window = new SKBitmap(720, 1280);
        using var canvas = new SKCanvas(window);
        var seen = new List<byte[]>();
        for (var i = 0; i < 20; i++)
            Draw();
        // Twenty frames give the kept image time to be made. From then on one more frame must not
        // raise the count.
        var painted = layers.Painted;
        Draw();
        Assert.Equal(painted, layers.Painted);
        // The two frames may differ by at most 2 in any byte, so switching to the kept image must
        // not be visible.
        Assert.InRange(Difference(seen[8], seen[^1]), 0, 2);

        layers.State++;
        Draw();
        node.Alpha = 0.5f;
        Draw();
        // The two frames are both painted anew, one for the new State and one for the halved
        // alpha.
        Assert.Equal(painted + 2, layers.Painted);
        Assert.InRange(Difference(seen[8], seen[^1]), 50, 255);

        void Draw()
        {
            // Waits for work begun by earlier frames, so that the count does not depend on how
            // fast the threads are.
            SpinWait.SpinUntil(() => Worker.Running == 0);
            Renderer.Draw(canvas, window.Width, window.Height);
            seen.Add(window.GetPixelSpan().ToArray());
        }

        static int Difference(byte[] a, byte[] b)
        {
            var most = 0;
            for (var i = 0; i < a.Length; i++) // of millions
                most = Math.Max(most, Math.Abs(a[i] - b[i]));
            return most;
        }
    }

    [Fact]
    public void A_clip_hides_what_reaches_out_of_it_from_eyes_and_touches()
    {
        var window = new Node("window", Scenes.Root) { Position = middle, Size = new Vector2(40) };
        window.Add<Clip>();
        var content = Add(new Vector2(20, 0), 40, SKColors.Red, window);

        using var seen = Seen();
        // The window reaches from 80 to 120 and the content from 100 to 140, which leaves 100 to
        // 120 in sight. The touch at 130 is on the content but outside the window, so it finds
        // nothing.
        Assert.Equal(new Rect(new Vector2(100, 80), new Vector2(20, 40)), Room(seen, SKColors.Red));
        Assert.Equal(content, Renderer.HitTest(new Vector2(110, 100)));
        Assert.Null(Renderer.HitTest(new Vector2(130, 100)));
    }

    [Fact]
    public void Touches_pass_what_is_hidden_or_takes_none()
    {
        var under = Add(middle, 60, SKColors.Red);
        // Three nodes lie over the red one, and each is passed for a different reason: it is
        // inactive, its node takes no hits, or its image is not hittable.
        Add(middle, 40, SKColors.Blue).IsActive = false;
        Add(middle, 40, SKColors.Blue).TakesHits = false;
        Add(middle, 40, SKColors.Blue).Get<Image>()!.IsHittable = false;

        Assert.Equal(under, Renderer.HitTest(middle));
    }

    [Fact]
    public void A_dimming_leaves_a_hole_for_eyes_and_touches()
    {
        var button = Add(Screen.Centre, Screen.Size, new Image { Colour = SKColors.Red });
        var hole = new Node("hole", Scenes.Root) { Position = new Vector2(300, 300), Size = new Vector2(100, 60) };
        var dimming = Add(default, Screen.Size * 2, new HoleImage { Alpha = 0.6f }, hole);

        using var seen = Seen();
        Assert.Equal(SKColors.Red, At(seen, 300, 300));
        Assert.Equal(SKColors.Red, At(seen, 340, 320));
        // The hole reaches from 250 to 350 across and 270 to 330 upwards. Outside it an alpha of
        // 0.6 leaves 0.4 of the red, which is 102; the point at 357 is only 7 past the edge and
        // still lighter than that.
        Assert.InRange(At(seen, 300, 400).Red, 101, 103);
        Assert.InRange(At(seen, 357, 300).Red, 110, 240); // its edge is soft
        Assert.Equal(button, Renderer.HitTest(new Vector2(300, 300)));
        Assert.Equal(dimming, Renderer.HitTest(new Vector2(300, 400)));
    }

    /// <summary>The ends of a sliced picture keep their size.</summary>
    [Theory]
    [InlineData(100, 10, 80)]
    [InlineData(20, 10, 0)]
    [InlineData(10, 5, 0)]
    public void Only_the_middle_of_a_sliced_picture_is_stretched(float width, float end, float between)
    {
        var art = Svg("40 20", """<rect width="10" height="20" fill="#f00"/><rect x="10" width="20" height="20" fill="#0f0"/><rect x="30" width="10" height="20" fill="#00f"/>""");
        // Columns 10 to 30 of the art may stretch. At width 100 the ends keep 10 each and 80
        // remain between them; at 20 the ends use up everything; at 10 there is no room even for
        // them, and they shrink to 5 each.
        Add(middle, new Vector2(width, 20), new Image { Picture = art, StretchX = new Vector2(10, 30) });

        using var seen = Seen();
        Assert.Equal(end, Room(seen, SKColors.Red).Size.X, 1.01f);
        Assert.Equal(end, Room(seen, SKColors.Blue).Size.X, 1.01f);
        if (between > 0)
            Assert.Equal(between, Room(seen, SKColors.Lime).Size.X, 4.01f);
    }

    /// <summary>
    /// The shown text has one sign for each quarter of the square, x where it is red. Half a radial
    /// fill covers the right side clockwise and the left side counterclockwise, so both begin at
    /// the top.
    /// </summary>
    [Theory]
    [InlineData(Fill.FromLeft, "x.x.")]
    [InlineData(Fill.FromRight, ".x.x")]
    [InlineData(Fill.FromTop, "xx..")]
    [InlineData(Fill.FromBottom, "..xx")]
    [InlineData(Fill.Radial, ".x.x")]
    [InlineData(Fill.RadialCounterClockwise, "x.x.")]
    public void Half_a_fill_shows_one_half(Fill fill, string shown)
    {
        Add(middle, new Vector2(40), new Image { Colour = SKColors.Red, Fill = fill, FillAmount = 0.5f });

        using var seen = Seen();
        var corners = new[] { (90, 110), (110, 110), (90, 90), (110, 90) }; // upper left, upper right, lower left, lower right
        Assert.Equal(shown, string.Concat(corners.Select(at => At(seen, at.Item1, at.Item2) == SKColors.Red ? 'x' : '.')));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_canvas_is_fitted_into_the_window_and_the_rest_is_empty_or_shows_the_surroundings(bool hasSurroundings)
    {
        Add(Screen.Centre, Screen.Size * 2, new Image { Colour = SKColors.Red });
        Renderer.Surroundings = hasSurroundings ? new Node { Size = new Vector2(4000) } : null;
        Renderer.Surroundings?.Add(new Image { Colour = SKColors.Lime });
        using var window = new SKBitmap(1000, 640);
        using (var canvas = new SKCanvas(window))
            Renderer.Draw(canvas, window.Width, window.Height);

        // Surroundings is static, so it is cleared before the assertions; a failing one would
        // otherwise leave it to the next test.
        Renderer.Surroundings = null;
        // The height decides the scale: 640 / 1280 is 0.5, so the canvas is 360 wide and leaves
        // 320 on either side. The red node is twice as large as the screen and must still not
        // reach into these margins.
        Assert.Equal(new Rect(new Vector2(320, 0), new Vector2(360, 640)), Room(window, SKColors.Red));
        Assert.Equal(hasSurroundings ? SKColors.Lime : Nothing, window.GetPixel(10, 10));
        Assert.Equal(new Vector2(0, 1280), new WindowFit(new Vector2(1000, 640)).ToWorld(new Vector2(320, 0)));
    }

    /// <summary>Drawn at once in the first frame, by a worker for its true size in the next ones.</summary>
    [Fact]
    public void A_picture_looks_the_same_from_its_first_frame_on()
    {
        Add(middle, new Vector2(60), new Image { Picture = Svg("30 30", """<rect x="10" width="10" height="30" fill="#f00"/>""") }).Scale = new Vector2(0.5f);
        using var window = new SKBitmap(720, 1280);
        using var canvas = new SKCanvas(window);
        for (var frame = 0; frame < 4; frame++)
        {
            // Clears the wish for another frame, so that the check after the loop tells only of
            // the last round: by then nothing may be left to improve.
            Redraw.Done();
            Renderer.Draw(canvas, 720, 1280);
            // The node of 60 is scaled to 30 and reaches from 85 to 115. The stripe is the middle
            // third, 95 to 105, so 100 is red and 93 is just beside it.
            Assert.Equal(SKColors.Red, At(window, 100, 100));
            Assert.Equal(Nothing, At(window, 93, 100));
            SpinWait.SpinUntil(() => Worker.Running == 0);
        }
        Assert.False(Redraw.IsWanted);
    }

    [Fact]
    public void Pictures_on_a_sheet_are_still_themselves()
    {
        // Each square has its own side length as its blue value, for example c8 for 200. A picture
        // that was mixed up with another or overwritten on the sheet therefore shows a colour that
        // does not fit its size.
        var rasters = Enumerable.Range(1, 200).Select(i => Svg($"{i} {i}", $"""<rect width="{i}" height="{i}" fill="#0000{i:x2}"/>""").Draw(Vector2.One)!).ToArray();

        var gathered = Sheet.Gather(rasters);
        Assert.Equal(200, gathered.Select(pair => pair.Old).Distinct().Count());
        Assert.InRange(gathered.Select(pair => pair.New.Sheet).Distinct().Count(), 2, 4);
        foreach (var sheet in gathered.GroupBy(pair => pair.New.Sheet))
        {
            using var pixels = SKBitmap.FromImage(sheet.Key.Image);
            foreach (var (_, raster) in sheet)
            {
                var colour = new SKColor(0, 0, (byte)raster.Picture.Size.X);
                // Both points lie one pixel inside the corners of the place, and the colour has to
                // be there even for the square of side 1.
                Assert.Equal(colour, pixels.GetPixel(raster.Place.Left + 1, raster.Place.Top + 1));
                Assert.Equal(colour, pixels.GetPixel(raster.Place.Right - 2, raster.Place.Bottom - 2));
            }
        }
    }
}

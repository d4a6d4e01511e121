/*
 * Poses the body and the pieces of the running movements and draws them. Draw lays down the pieces
 * of the constant movements, then the body, then the pieces of the tracks, so later ones cover
 * earlier ones. PoseBody fills poses and places anew from what each track shows, and those arrays
 * stay after drawing because BeginGlide copies them as the start of the next glide. MoveNodes
 * works apart from drawing: it applies movements to nodes of the view and is called when movements
 * start or advance.
 */
using System.Numerics;
using SkiaSharp;

namespace LanternTiles.Engine;

// How a puppet looks at this moment.
public partial class Puppet
{
    /// <summary>Limbs glide from one movement into the next for so long; the whole creature is where it should be at once.</summary>
    private const float GlideSeconds = 0.12f;

    private readonly List<MovedNode> movedNodes = [];
    private Pose[] poses = [];
    private Pose[] posesBefore = [];
    private Matrix3x2[] places = [];
    /// <summary>
    /// Starts at its full length, which means that no glide is running.
    /// </summary>
    private float glide = GlideSeconds;
    /// <summary>
    /// Set by drawing, and unset when the data changes or the puppet is disabled. Without it a
    /// glide would start from poses that were not on screen.
    /// </summary>
    private bool isSeen;
    private bool isWhole;
    private readonly StillImage still = new();

    public override void Draw(Painter painter)
    {
        if (data is null)
            return;
        isSeen = true;
        foreach (var play in always)
            DrawPieces(painter, play);
        DrawBody(painter, data.Body);
        foreach (var track in tracks)
        {
            if (track.Shown is { } play)
                DrawPieces(painter, play);
        }
    }

    private void DrawBody(Painter painter, Body body)
    {
        if (body.Joints.Length == 0)
            return;
        PoseBody(body);
        var look = body.Skins[0];
        foreach (var other in body.Skins)
        {
            if (other.Name == skin)
                look = other;
        }
        // Once the whole picture is shown it stays, even when a movement begins, until the looks
        // of the parts are ready. Choosing single parts rules it out, since the whole can't leave
        // any out.
        isWhole = parts.Length == 0 && (IsAtRest || isWhole && !look.AreLooksReady()); // the parts may have been dropped while it was at rest
        if (isWhole && look.Whole is { } whole)
        {
            Draw(painter, whole, Matrix3x2.CreateTranslation(-body.Pivot), Colour, 1);
            return;
        }
        if (painter.DrawStill(still, IsStill ? StateOf(look) : null))
            return;
        painter.BeginParts(still);
        for (var i = 0; i < places.Length; i++)
        {
            if (PartOf(body, look, i) is { } picture)
                Draw(painter, picture, places[i], Colour, poses[i].Alpha);
        }
        painter.EndParts();
    }

    private Picture? PartOf(Body body, Skin look, int joint)
    {
        var pictures = look.Looks[joint];
        var isShown = parts.Length == 0 || parts.Contains(body.Joints[joint].Name);
        // A look outside the list, such as -1, hides the part.
        return isShown && poses[joint].Look is >= 0 and var number && number < pictures.Length ? pictures[number].Now : null;
    }

    /// <summary>Nothing goes on.</summary>
    private bool IsStill => IsFrozen || glide >= GlideSeconds && !Array.Exists(tracks, static track => track.Playing is { IsOver: false });

    /// <summary>Another number for whatever looks different.</summary>
    private int StateOf(Skin look)
    {
        // Whatever changes the drawn body must be counted here, or DrawStill would be given the
        // same number for a different look. The parts array counts by reference, which works
        // because the setter makes a new one.
        var state = new HashCode();
        state.Add(look);
        state.Add(Assets.Version); // its pictures may have ended
        state.Add(Colour);
        state.Add(isFlipped);
        state.Add(parts);
        for (var i = 0; i < places.Length; i++)
        {
            state.Add(places[i]);
            state.Add(poses[i].Alpha);
            state.Add(poses[i].Look);
        }
        return state.ToHashCode();
    }

    /// <summary>Nothing goes on, and every part is where the picture of the whole has it.</summary>
    private bool IsAtRest => IsStill && !Array.Exists(poses, static pose => pose != Pose.Rest);

    private void PoseBody(Body body)
    {
        if (poses.Length != body.Joints.Length)
        {
            poses = new Pose[body.Joints.Length];
            places = new Matrix3x2[poses.Length];
        }
        // Without this, a part that no track names any more would keep its last pose. Tracks then
        // write in rising order, word by word: if track 0 moves and turns an arm and track 1 only
        // turns it, the move of track 0 remains.
        Array.Fill(poses, Pose.Rest);
        foreach (var track in tracks)
        {
            foreach (var (joint, changes) in track.Shown?.Data.Body ?? [])
                poses[joint].Take(changes, track.Shown!.Time);
        }
        if (glide < GlideSeconds && !IsFrozen)
        {
            for (var i = Body.Air + 1; i < poses.Length; i++)
                poses[i].GlideFrom(posesBefore[i], Ease.OutSine.At(glide / GlideSeconds));
        }
        // The order must put a parent before its children, as they read its finished place and
        // alpha. A parent at 0.5 with a child at 0.5 leaves the child at 0.25.
        foreach (var i in body.Order)
        {
            var (_, pivot, parent) = body.Joints[i];
            places[i] = poses[i].About(pivot) * (parent < 0 ? Matrix3x2.CreateTranslation(-body.Pivot) : places[parent]);
            if (parent >= 0)
                poses[i].Alpha *= poses[parent].Alpha;
        }
    }

    /// <summary>The next movement starts from what is seen now.</summary>
    private void BeginGlide()
    {
        // Leaves glide as it is, so the new movement shows its own pose at once.
        if (!isSeen)
            return;
        glide = 0;
        Array.Resize(ref posesBefore, poses.Length);
        poses.CopyTo(posesBefore, 0);
    }

    private void DrawPieces(Painter painter, PuppetPlay play)
    {
        foreach (var piece in play.Data.Pieces)
        {
            // A piece without a picture only moves a node and is left to MoveNodes.
            for (var copy = 0; piece.Picture is { } picture && copy < piece.Copies; copy++)
            {
                if (play.Follow(piece, copy, out var time, out var seed))
                {
                    var pose = piece.PoseOf(copy, time, seed, play.Seed);
                    var place = Matrix3x2.CreateTranslation(-picture.Size / 2) * pose.About(piece.Pivot);
                    Draw(painter, picture, place, Mix(Colour, piece.Tint), pose.Alpha);
                }
            }
        }
    }

    private void Draw(Painter painter, Picture picture, Matrix3x2 place, SKColor colour, float alpha)
    {
        if (alpha <= 0)
            return;
        // Applied last, so the mirror line runs through the place of the puppet: what stood 30 to
        // the right stands 30 to the left.
        if (isFlipped)
            place *= Matrix3x2.CreateScale(-1, 1);
        painter.Draw(picture, place, colour.WithAlpha((byte)MathF.Round(colour.Alpha * alpha)));
    }

    /// <summary>
    /// Each channel is multiplied as a share of 255: 200 with 128 gives 100. The alpha of b is
    /// ignored.
    /// </summary>
    private static SKColor Mix(SKColor a, SKColor b) => b == SKColors.White
        ? a
        : new SKColor((byte)(a.Red * b.Red / 255), (byte)(a.Green * b.Green / 255), (byte)(a.Blue * b.Blue / 255), a.Alpha);

    /// <summary>Puts the nodes that the movements name where they belong now, the others back to their place.</summary>
    private void MoveNodes()
    {
        // Everything returns to rest first, so a node that no movement names now goes back. If
        // several pieces name one node, the last track and piece win.
        foreach (var moved in movedNodes)
            moved.Pose = Pose.Rest;
        foreach (var track in tracks)
        {
            foreach (var piece in track.Shown?.Data.Pieces ?? [])
            {
                if (piece.Node is null)
                    continue;
                var moved = MovedNodeOf(piece.Node);
                moved.Pivot = piece.Picture is null ? null : piece.Pivot;
                // A node is a single thing, so only copy 0 counts; while that copy isn't there,
                // the node is invisible.
                moved.Pose = track.Shown!.Follow(piece, 0, out var time, out var seed)
                    ? piece.PoseOf(0, time, seed, track.Shown.Seed)
                    : Pose.Rest with { Alpha = 0 };
            }
        }
        foreach (var moved in movedNodes)
            moved.Place();
    }

    private MovedNode MovedNodeOf(string name)
    {
        var moved = movedNodes.Find(known => known.Name == name);
        // The node is looked up once, as a path and then by name below. One that isn't found is
        // kept as null, and Place passes over it.
        if (moved is null)
            movedNodes.Add(moved = new MovedNode(name, name == "" ? Node : Node.Find(name) ?? Node.FindBelow(name)));
        return moved;
    }
}

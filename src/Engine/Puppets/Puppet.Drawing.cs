using System.Numerics;
using SkiaSharp;

namespace LanternTiles.Engine;

// How a puppet looks at this moment.
public partial class Puppet
{
    private Pose[] poses = [];
    private Matrix3x2[] places = [];
    private readonly List<MovedNode> movedNodes = [];

    public override void Draw(Painter painter)
    {
        if (data is null)
            return;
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
        var skin = Array.Find(body.Skins, skin => skin.Name == this.skin) ?? body.Skins[0];
        for (var i = 0; i < places.Length; i++)
        {
            if (parts.Length > 0 && !parts.Contains(body.Joints[i].Name))
                continue;
            if (poses[i].Look >= 0 && poses[i].Look < skin.Looks[i].Length && skin.Looks[i][poses[i].Look] is { } picture)
                Draw(painter, picture, places[i], Colour, poses[i].Alpha);
        }
    }

    private void PoseBody(Body body)
    {
        if (poses.Length != body.Joints.Length)
        {
            poses = new Pose[body.Joints.Length];
            places = new Matrix3x2[poses.Length];
        }
        Array.Fill(poses, Pose.Rest);
        foreach (var track in tracks)
        {
            if (track.Shown is not { } play)
                continue;
            foreach (var (joint, changes) in play.Data.Body)
                poses[joint].Take(changes, play.Time);
        }
        foreach (var i in body.Order)
        {
            var joint = body.Joints[i];
            places[i] = poses[i].About(joint.Pivot);
            if (joint.Parent < 0)
            {
                places[i] *= Matrix3x2.CreateTranslation(-body.Pivot);
                continue;
            }
            places[i] *= places[joint.Parent];
            poses[i].Alpha *= poses[joint.Parent].Alpha;
        }
    }

    private void DrawPieces(Painter painter, PuppetPlay play)
    {
        foreach (var piece in play.Data.Pieces)
        {
            for (var copy = 0; piece.Picture is { } picture && copy < piece.Copies; copy++)
            {
                if (play.Follow(piece, copy, out var time, out var seed))
                {
                    var pose = piece.PoseOf(copy, time, seed, play.Seed);
                    Draw(painter, picture, pose.About(piece.Pivot), Mix(Colour, piece.Tint), pose.Alpha);
                }
            }
        }
    }

    private void Draw(Painter painter, ArtPicture picture, Matrix3x2 place, SKColor colour, float alpha)
    {
        if (alpha <= 0)
            return;
        var at = Matrix3x2.CreateTranslation(picture.Corner) * place;
        if (isFlipped)
            at *= Matrix3x2.CreateScale(-1, 1);
        painter.Draw(picture.Picture, at, colour.WithAlpha((byte)MathF.Round(colour.Alpha * alpha)));
    }

    private static SKColor Mix(SKColor a, SKColor b) => b == SKColors.White
        ? a
        : new SKColor((byte)(a.Red * b.Red / 255), (byte)(a.Green * b.Green / 255), (byte)(a.Blue * b.Blue / 255), a.Alpha);

    /// <summary>Puts the nodes that the movements name where they belong now, the others back to their place.</summary>
    private void MoveNodes()
    {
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
        if (moved is null)
            movedNodes.Add(moved = new MovedNode(name, name == "" ? Node : Node.Find(name) ?? Node.FindBelow(name)));
        return moved;
    }
}

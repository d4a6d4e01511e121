using System.Numerics;

namespace LanternTiles.Engine;

/// <summary>Where the words of a movement have brought a part, counted from its place at rest: right, down, clockwise.</summary>
internal record struct Pose(Vector2 Move, float Away, Vector2 Scale, float Turn, float Alpha, int Look)
{
    public static readonly Pose Rest = new(Vector2.Zero, 0, Vector2.One, 0, 1, 0);

    /// <summary>Value of a word at rest.</summary>
    public static Vector2 RestOf(Word word) => word is Word.Scale or Word.Alpha ? Vector2.One : Vector2.Zero;

    public void Take(Timeline[] timelines, float time, uint seed = 0)
    {
        foreach (var timeline in timelines)
        {
            var value = timeline.At(time, seed);
            switch (timeline.Word)
            {
                case Word.Move: Move = value; break;
                case Word.Away: Away = value.X; break;
                case Word.Scale: Scale = value; break;
                case Word.Turn: Turn = value.X; break;
                case Word.Alpha: Alpha = Math.Clamp(value.X, 0, 1); break;
                case Word.Show: Look = (int)value.X; break;
            }
        }
    }

    public void GlideFrom(Pose before, float part)
    {
        Move = Vector2.Lerp(before.Move, Move, part);
        Scale = Vector2.Lerp(before.Scale, Scale, part);
        Turn = float.Lerp(before.Turn, Turn, part);
    }

    /// <summary>Scaled and turned about a point, then moved.</summary>
    public readonly Matrix3x2 About(Vector2 joint) =>
        Matrix3x2.CreateTranslation(-joint)
        * Matrix3x2.CreateScale(Scale)
        * Matrix3x2.CreateRotation(Turn * MathF.PI / 180)
        * Matrix3x2.CreateTranslation(joint + Move);
}

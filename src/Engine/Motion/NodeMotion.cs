/*
 * Builds tweens that read and write a node through a getter and a setter, and gives each the
 * target by which Tweens finds it. Whatever changes position, scale, rotation or size goes through
 * Place and shares one target, so killing that target ends those tweens together but leaves a fade
 * running. Unless From gives a start, the getter is first asked when the first value is set, not
 * when the tween is built.
 */
using System.Numerics;

namespace LanternTiles.Engine;

/// <summary>The tweens of a node's place and group alpha: node.MoveTo(place, 0.3f).</summary>
public static class NodeMotion
{
    public static TweenTarget PlaceTarget(this Node node) => new(node, TargetPart.Place);
    public static TweenTarget AlphaTarget(this Node node) => new(node, TargetPart.Alpha);

    public static Tween<Vector2> MoveTo(this Node node, Vector2 end, float seconds) =>
        Place(node, () => node.Position, value => node.Position = value, end, seconds, Vector2.Lerp);

    public static Tween<Vector2> MoveInWorldTo(this Node node, Vector2 end, float seconds) =>
        Place(node, () => node.WorldPosition, value => node.WorldPosition = value, end, seconds, Vector2.Lerp);

    /// <summary>
    /// Y is taken from the position of that moment, so a MoveYTo can run beside this without either
    /// undoing the other.
    /// </summary>
    public static Tween<float> MoveXTo(this Node node, float end, float seconds) =>
        Place(node, () => node.Position.X, value => node.Position = node.Position with { X = value }, end, seconds, float.Lerp);

    public static Tween<float> MoveYTo(this Node node, float end, float seconds) =>
        Place(node, () => node.Position.Y, value => node.Position = node.Position with { Y = value }, end, seconds, float.Lerp);

    public static Tween<Vector2> ScaleTo(this Node node, float end, float seconds) => ScaleTo(node, new Vector2(end), seconds);

    public static Tween<Vector2> ScaleTo(this Node node, Vector2 end, float seconds) =>
        Place(node, () => node.Scale, value => node.Scale = value, end, seconds, Vector2.Lerp);

    /// <summary>By the numbers given: from 0 to -360 is a full turn clockwise.</summary>
    public static Tween<float> TurnTo(this Node node, float degrees, float seconds) =>
        Place(node, () => node.Rotation, value => node.Rotation = value, degrees, seconds, float.Lerp);

    public static Tween<Vector2> SizeTo(this Node node, Vector2 end, float seconds) =>
        Place(node, () => node.Size, value => node.Size = value, end, seconds, Vector2.Lerp);

    public static Tween<float> FadeTo(this Node node, float alpha, float seconds)
    {
        // Not built by Place, whose target would let a kill of the node's movement end its fade
        // too.
        var tween = new Tween<float>(() => node.Alpha, value => node.Alpha = value, alpha, seconds, float.Lerp, node);
        tween.For(node.AlphaTarget());
        return tween;
    }

    /// <summary>Through all points, beginning where the node stands, at an even speed before the ease.</summary>
    public static Tween<float> MoveAlong(this Node node, Curve curve, float seconds, bool inWorld = false)
    {
        // Replaced once, at the first value set. A repeat or restart then follows the same way
        // from the same start.
        var way = curve;
        var isBegun = false;
        // The tween runs from 0 to 1 and the setter turns that into a place. Curve.At clamps it,
        // so a back ease stops at the ends of the curve instead of passing them.
        return Place(node, () => 0f, part =>
        {
            if (!isBegun)
            {
                way = curve.From(inWorld ? node.WorldPosition : node.Position);
                isBegun = true;
            }
            if (inWorld)
                node.WorldPosition = way.At(part);
            else
                node.Position = way.At(part);
        }, 1f, seconds, float.Lerp);
    }

    /// <summary>Trembles about its place, ever less, and ends there.</summary>
    public static Tween<float> Shake(this Node node, float seconds, Vector2 strength, int vibrato = 10)
    {
        Vector2? home = null;
        return Place(node, () => 0f, part =>
        {
            // A shake begun during another takes over its home, provided the node still stands
            // where the last shake put it; otherwise the present position is home. Without this,
            // the offset of that moment would become the new resting place.
            home ??= node.Shaken.Home is { } first && node.Shaken.Now == node.Position ? first : node.Position;
            // Makes vibrato / 2 full swings a second, so 5 for vibrato 10. The factor 1 - part
            // shrinks them and is 0 at the end, which puts the node exactly home.
            var swing = MathF.Sin(part * vibrato * seconds * MathF.Tau / 2) * (1 - part);
            var turn = MathF.Cos(part * vibrato * seconds * 2.3f);
            node.Position = home.Value + swing * new Vector2(strength.X, strength.Y * turn);
            node.Shaken = (home, node.Position);
        }, 1f, seconds, float.Lerp).With(Ease.Linear);
    }

    private static Tween<T> Place<T>(Node node, Func<T> get, Action<T> set, T end, float seconds, Func<T, T, float, T> between)
    {
        // The node is also passed as what is moved, so the tween sets nothing once it is
        // destroyed.
        var tween = new Tween<T>(get, set, end, seconds, between, node);
        tween.For(node.PlaceTarget());
        return tween;
    }
}

using System.Numerics;

namespace LanternTiles.Engine;

/// <summary>Finds what stands at a point of the screen.</summary>
internal static class Hits
{
    // TODO: ask what is drawn there: pictures that can be hit, sorting orders, masks
    public static Node? At(Vector2 point) => At(Scenes.Survivors, point) ?? At(Scenes.Root, point);

    private static Node? At(Node node, Vector2 point)
    {
        if (!node.IsActiveInTree)
            return null;
        for (var i = node.Children.Count - 1; i >= 0; i--)
        {
            if (At(node.Children[i], point) is { } found)
                return found;
        }
        return node.Behaviours.Any(IsHandler) && node.TakesHitsInTree && node.Contains(point) ? node : null;
    }

    private static bool IsHandler(Behaviour behaviour) => behaviour is IPress or IClick or IHover or IMove or IDrag or IWheel;
}

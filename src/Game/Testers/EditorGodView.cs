using System.Numerics;

namespace LanternTiles;

/// <summary>W, A, S and D fly over the scene, E and Q half as fast up and down. What outlives scenes stays where it is.</summary>
public sealed class EditorGodView : Behaviour, IUpdate
{
    /// <summary>Design pixels a frame.</summary>
    public float FlySpeed = 20;

    public void Update()
    {
        if (Input.IsTyping)
            return;
        var way = new Vector2(Way(Key.D, Key.A), Way(Key.W, Key.S) + Way(Key.E, Key.Q) / 2);
        Scenes.Camera.Position += FlySpeed * way;
    }

    protected override void Disabled() => Scenes.Camera.Position = default;

    private static float Way(Key forth, Key back) => Input.IsHeld(forth) ? 1 : Input.IsHeld(back) ? -1 : 0;
}

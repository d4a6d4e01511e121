using System.Numerics;

namespace LanternTiles;

/// <summary>Something that happens in a show. What isn't named stays as it is.</summary>
public class ShowStep
{
    /// <summary>Seconds since the show began, and how long it takes; 0 is at once.</summary>
    public float at, lasts;
    public Ease ease = Ease.Linear;

    public List<Node> who = [];
    public bool? isShown, isMirrored;

    /// <summary>Is drawn over all others from now on.</summary>
    public bool isInFront;

    /// <summary>A movement of the puppet.</summary>
    public string plays = "";
    public Picture? picture;

    public Vector2? to;
    public float? x, y, size, turn, alpha;

    /// <summary>Goes there in an arc, so high above the straight line: "x y height".</summary>
    public Vector3? hops;

    /// <summary>Turns to and fro by these degrees, once in the time it lasts, until it is turned otherwise.</summary>
    public float? sways;

    public string sound = "";

    /// <summary>A piece of the levels' music, and how loud it is.</summary>
    public string music = "";
    public float? musicVolume;

    public void AddTo(Sequence play, List<ShowStep> steps)
    {
        play.InsertCallback(at, Begin);
        foreach (var tween in who.SelectMany(MovementsOf).OfType<ValueTween>())
            play.Insert(at, tween.With(ease));
        if (musicVolume is { } volume)
            play.Insert(at, Music.FadeTo(volume, lasts).With(ease));
        if (sways is { } degrees)
            who.ForEach(node => play.Insert(at, Sway(node, degrees, UntilTurned(node, steps))));
    }

    private void Begin()
    {
        var audio = AudioManager.getInstance();
        if (music != "")
            audio.PlayMusic($"Assets/Update/Game/Game/Audio/{music}", force: true, Show.MusicBundle);
        if (sound != "")
            audio.PlayEffect(sound);
        foreach (var node in who)
            Change(node);
    }

    private void Change(Node node)
    {
        node.IsActive = isShown ?? node.IsActive;
        if (isInFront)
            node.ToFront();
        if (picture is not null)
            node.Get<Image>()!.Picture = picture;
        if (node.Get<Puppet>() is not { } puppet)
            return;
        puppet.IsFlipped = isMirrored ?? puppet.IsFlipped;
        if (plays != "")
            puppet.Play(plays);
    }

    private IEnumerable<ValueTween?> MovementsOf(Node node) =>
    [
        to is { } place ? node.MoveTo(place, lasts) : null,
        x is { } right ? node.MoveXTo(right, lasts) : null,
        y is { } up ? node.MoveYTo(up, lasts) : null,
        hops is { } arc ? Hop(node, new(arc.X, arc.Y), arc.Z) : null,
        size is { } scale ? node.ScaleTo(scale, lasts) : null,
        turn is { } degrees ? node.TurnTo(degrees, lasts) : null,
        alpha is { } seen ? node.FadeTo(seen, lasts) : null,
    ];

    private Tween<float> Hop(Node node, Vector2 end, float height)
    {
        Vector2? start = null;
        return new(() => 0, part =>
        {
            start ??= node.Position;
            node.Position = Vector2.Lerp(start.Value, end, part) + new Vector2(0, 4 * height * part * (1 - part));
        }, 1, lasts, float.Lerp, node);
    }

    private ValueTween Sway(Node node, float degrees, float seconds) =>
        new Tween<float>(() => 0, time => node.Rotation = degrees * MathF.Sin(time / lasts * MathF.Tau), seconds, seconds, float.Lerp, node).With(Ease.Linear);

    private float UntilTurned(Node node, List<ShowStep> steps) =>
        steps.Where(step => step.at > at && step.turn is not null && step.who.Contains(node)).Select(step => step.at).Append(ShowStage.Length).Min() - at;
}

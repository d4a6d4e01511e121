using System.Numerics;

namespace LanternTiles;

// How a tile moves in its place. Each movement has a slot, and a new one takes the place of the one before.
public partial class MahjongUnit2D
{
    public const float FLOP_DURATION = 0.2f;
    public const float HALF_FLOP_DURATION = FLOP_DURATION / 2;

    private const float Beat = 1 / 15f;

    private enum Motion { Select, Fix, Tips, Flop }

    private readonly Tween?[] sequences = new Tween?[4];

    /// <summary>Bounces when it is chosen.</summary>
    public void playMahjongSelectAnim()
    {
        Stop(Motion.Select);
        Node.Scale = new Vector2(DEFAULT_SCALE);
        Start(Motion.Select, new Sequence()
            .Append(Node.ScaleTo(new Vector2(0.8f, 0.6f), Beat))
            .Append(Node.ScaleTo(new Vector2(0.6f, 0.7333333f), Beat))
            .Append(Node.ScaleTo(new Vector2(0.7f, 0.6333333f), Beat))
            .Append(Node.ScaleTo(DEFAULT_SCALE, Beat)));
    }

    /// <summary>Wobbles because it is blocked.</summary>
    public void playMahjongFixAnim()
    {
        stopFixAnim();
        Tweens.Complete(Node.PlaceTarget());
        Node.Rotation = 0;
        Start(Motion.Fix, TweenHelper.DOFix(Node));
    }

    /// <summary>Shakes again and again, as a hint.</summary>
    public void playTipsShakeScaleAnim()
    {
        stopTipShakeScaleAnim();
        var shake = new Sequence().Append(Node.ScaleTo(0.7333333f, 2 * Beat));
        foreach (var degrees in (ReadOnlySpan<int>)[10, -10, 10, -10, 0])
            shake.Append(Node.TurnTo(degrees, 0.2f));
        shake.Append(Node.ScaleTo(DEFAULT_SCALE, 2 * Beat)).AppendInterval(0.7f).Repeat(Tween.Forever);
        Start(Motion.Tips, shake);
    }

    /// <summary>Turns a face-down tile, if it shows the other side yet. Tells whether it does.</summary>
    public bool tryPlayFlopAnim(bool isBack)
    {
        if (!flopBackForver || this.isBack == isBack)
            return false;
        playFlopAnim(isBack);
        return true;
    }

    public void playFlopAnim(bool isBack)
    {
        stopFlopAnim();
        this.isBack = isBack;
        Node.Scale = new Vector2(DEFAULT_SCALE);
        Start(Motion.Flop, new Sequence()
            .Append(Node.ScaleTo(new Vector2(0, DEFAULT_SCALE), HALF_FLOP_DURATION))
            .AppendCallback(() => showSide(isBack))
            .Append(Node.ScaleTo(DEFAULT_SCALE, HALF_FLOP_DURATION)));
    }

    /// <summary>Lights up when its face changes.</summary>
    public void playFlashAnim()
    {
        goAnim.Node.IsActive = true;
        goAnim.Play("animation", loops: false).Completed += () => goAnim.Node.IsActive = false;
    }

    /// <summary>Ends all movements where they stand.</summary>
    public void stopAnim()
    {
        foreach (var sequence in sequences)
            sequence?.Kill();
    }

    public void stopFixAnim() => Stop(Motion.Fix);

    public void stopTipShakeScaleAnim()
    {
        if (!Stop(Motion.Tips))
            return;
        Node.Rotation = 0;
        Node.Scale = new Vector2(DEFAULT_SCALE);
    }

    public void stopFlopAnim()
    {
        if (Stop(Motion.Flop))
            Node.Scale = new Vector2(DEFAULT_SCALE);
    }

    private void Start(Motion motion, Tween tween) => sequences[(int)motion] = Play(tween);

    private bool Stop(Motion motion)
    {
        if (sequences[(int)motion] is not { IsAlive: true } running)
            return false;
        running.Kill();
        return true;
    }

    public void SetAlpha(float target) => Node.Alpha = target;

    /// <param name="needCancelOld">Ends a fade that is under way.</param>
    /// <param name="needSkipIfTweening">Leaves it to that one instead, and gives null.</param>
    public Tween? DOFade(float target, float dur, bool needCancelOld = false, bool needSkipIfTweening = false)
    {
        if (needCancelOld)
            Tweens.Kill(Node.AlphaTarget());
        return needSkipIfTweening && Tweens.IsMoving(Node.AlphaTarget()) ? null : Play(Node.FadeTo(target, dur));
    }

    /// <summary>Takes along an effect, behind the tile.</summary>
    public void addTrailing(Node trailing)
    {
        trailing.SetParent(Node, keepPlace: false);
        trailing.ToBack();
        trailing.Position = Vector2.Zero;
    }
}

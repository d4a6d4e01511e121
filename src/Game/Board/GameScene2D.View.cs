using System.Numerics;

namespace LanternTiles;

// Keeps the board in the middle and as large as fits, its units in draw order.
public partial class GameScene2D
{
    public const float MAX_SCALE = 1.25f;
    public const float MIN_SCALE = 0.92f;

    /// <summary>The board moves to the middle this long after the last removal.</summary>
    public const float MIN_MOVE_CAMERA_DELAY = 2;
    private const int maxAudioNum = 24;

    /// <summary>The area to fill. Panels that need room take it from the last two.</summary>
    private readonly float MaxMjLayerWidth = 670;
    private readonly float MaxMjLayerHeight = 880;
    private Vector2 centerVec2 = new(7, -10);
    private Vector2 centerSizeDelta;
    private float leastScale = MIN_SCALE;

    private bool isAdjustCenter;
    private Tween? centring;

    /// <summary>The board was once as large as it may be. From then on it stays where it is until it is laid out anew.</summary>
    private bool isAdjustMax;
    private float nextCameraMoveDelay;
    private bool isPlayBottomAnim;

    /// <summary>Where the boosters' bar rests, and its way there or out.</summary>
    private float bottomRest;
    private Tween? bottomMove;
    private int currentAudioIndex;

    /// <summary>The place of one unit in the tile layer; w and l are its size in tiles.</summary>
    public static Rect calOneMjBound(Int3 pos, int w, int l)
    {
        var half = new Vector2(MahjongUnit2D.GRID_WIDTH * w, MahjongUnit2D.GRID_LENGTH * l);
        return new Rect(MahjongUnit2D.getPos(pos) - half, 2 * half);
    }

    /// <summary>What encloses everything on the board but goblins.</summary>
    public Rect calMjBound()
    {
        var min = new Vector2(float.MaxValue);
        var max = new Vector2(float.MinValue);
        foreach (var unit in layoutInfo.AllUnits)
        {
            GameConfig.getMJWL(unit.id, out var w, out var l);
            var bound = calOneMjBound(unit.Pos, w, l);
            min = Vector2.Min(min, bound.Min);
            max = Vector2.Max(max, bound.Max);
        }
        return new Rect(min, max - min);
    }

    private float getFittingScale(Vector2 size) =>
        Math.Min((MaxMjLayerWidth + centerSizeDelta.X) / size.X, (MaxMjLayerHeight + centerSizeDelta.Y) / size.Y);

    public void setMJToCenter(bool isImmediately, float duration, Action? cb, bool isForce)
    {
        if (!isForce && (isAdjustCenter || hasBoss) || mjList.Count == 0)
            return;
        var bound = calMjBound();
        var place = mjLayer.Position + centerVec2 - Vector2.Transform(bound.Centre, mjLayer.LocalTransform);
        var scale = getFittingScale(bound.Size);
        if (scale > MAX_SCALE)
        {
            if (isAdjustMax && !isForce)
                return;
            isAdjustMax = true;
        }
        scale = Math.Clamp(scale, leastScale, MAX_SCALE);
        if (!isForce && Math.Abs(mjScaleRoot.Scale.X - scale) < 0.02f)
            return;

        centring?.Kill(); // the board may have been laid out anew meanwhile
        isAdjustCenter = false;
        if (isImmediately)
        {
            mjLayer.Position = place;
            mjScaleRoot.Scale = new Vector2(scale);
            return;
        }
        isAdjustCenter = true;
        centring = Play(new Sequence()
            .Append(mjLayer.MoveTo(place, duration).With(Ease.OutSine))
            .Join(mjScaleRoot.ScaleTo(scale, duration))
            .AppendCallback(() =>
            {
                isAdjustCenter = false;
                cb?.Invoke();
            }));
    }

    public void pendingCameraMove(float delay) =>
        nextCameraMoveDelay = Math.Max(nextCameraMoveDelay, delay + MIN_MOVE_CAMERA_DELAY);

    public void cancelPendingCameraMove() => nextCameraMoveDelay = -1;

    private void checkCameraMove()
    {
        if (nextCameraMoveDelay <= 0 || isGameOver || isAnimPause || isGamePause || selectedMJ is not null)
            return; // with a tile chosen the player is about to tap its partner, which must not slide away
        nextCameraMoveDelay -= Delta;
        if (nextCameraMoveDelay <= 0)
            setMJToCenter(false, 1, null, false);
    }

    /// <summary>What stands higher is drawn over what stands lower. Things that are no units come last.</summary>
    public static int getUnitOrder(Node go) =>
        go.Get<BaseUnit2D>() is { } unit ? MahjongUnit2D.getZOrder(unit.Pos.x, unit.Pos.y, unit.Pos.z) : int.MaxValue;

    private LayerShades layerShades => field ??= new(this);

    public void sortSiblingIndex()
    {
        mjLayer.SortChildren((a, b) => getUnitOrder(a).CompareTo(getUnitOrder(b)));
        foreach (var frame in (ReadOnlySpan<EffectUnit2D>)[selectFrame, .. listHelpFrame])
        {
            if (frame.Node.Parent?.Get<MahjongUnit2D>() is { } marked && marked.Node.Parent == mjLayer)
                lift(marked);
        }
        layerShades.Apply();
    }

    public void startBottomAnim()
    {
        if (isPlayBottomAnim)
            return;
        isPlayBottomAnim = true;
        moveBottom(isOut: true, 0.5f);
    }

    public void finishBottomAnim(Action finishCb)
    {
        if (!isPlayBottomAnim)
        {
            finishCb();
            return;
        }
        moveBottom(isOut: false, 0.5f);
        isPlayBottomAnim = false;
        var coming = After(0.5f, finishCb);
        sights.Watch(() =>
        {
            bottomMove?.Complete(); // lessons point at what the bar holds
            coming.Complete();
        });
    }

    /// <summary>Slides the boosters' bar out or in. A player who skips what is shown turns it back on its way.</summary>
    private void moveBottom(bool isOut, float time)
    {
        bottomMove?.Kill();
        bottomMove = Play(bottom.MoveYTo(bottomRest - (isOut ? 2 * bottom.Size.Y : 0), time).With(Ease.OutCubic));
    }

    /// <param name="rate">How far, in heights of the thing itself.</param>
    public void moveGODown(Node go, float time, float rate) => Play(go.MoveYTo(go.Position.Y - rate * go.Size.Y, time));

    /// <summary>The next sound of a rising row.</summary>
    public void playChangeTileAudio()
    {
        currentAudioIndex = Math.Min(currentAudioIndex + 1, maxAudioNum);
        game.audioManager.PlayEffect($"c{currentAudioIndex}");
    }
}

/*
 * Sends off a removed pair: each tile gets its own Sequence, which playDispelActionExtNew fills
 * step by step and starts only when both are complete. TakeOff comes first, because it moves the
 * tiles under mjScaleRoot, and the positions read afterwards for the flight belong to that node.
 * SKILL pairs are struck by lightning on the spot, while the others fly apart and meet again. The
 * second sequence also carries what concerns both tiles: the callback, the burst, the vanishing,
 * the rune's light and the end. actNum covers a pair from the call until EndPair, its delay
 * included.
 */
using System.Numerics;
using DisposeAnimType = LanternTiles.GameScene2D.DisposeAnimType;

namespace LanternTiles;

/// <summary>How a pair goes that the board's model has lost already: the tiles part, pause, and burst where they meet.</summary>
public sealed class PairAnimation(GameScene2D board)
{
    // Seconds, and design pixels a second. Testers can try out other values.
    private float disposeFlyWaitTime = 0.2f;
    /// <summary>
    /// Speeds only count while the resulting time lies between the limits below. At 800 that means
    /// ways of 80 to 128 pixels, at 1200 of 120 to 192.
    /// </summary>
    private float disposeFlyMidSpeed = 800, disposeFlyTargetSpeed = 1200;
    private float disposeMinFlyTime = 0.1f, disposeMaxFlyTime = 0.16f;

    /// <summary>All pairs fly equally long, and in a bow: so far to the sides, and bent by this part of the angle at which they lie.</summary>
    private bool isFixedTimeDispose;
    private float fixedDisposeFlyMidTime = 0.1f, fixedDisposeFlyTargetTime = 0.1f;
    /// <summary>
    /// Half of the distance goes to each side, so 250 sends a tile 125 beyond its meeting place.
    /// </summary>
    private float disposeidDistance = 250, disposeidMidDegRate = 0.2f;

    /// <summary>A flying tile is nearer to the eye, and leans outwards.</summary>
    private const float disposeFlyScale = 1.12f * MahjongUnit2D.DEFAULT_SCALE, disposeFlyLean = 9;

    private static Game game => Game.getInstance();

    /// <summary>Pairs that are flying.</summary>
    public int actNum { get; private set; }

    /// <summary>Seconds until the last pair of a level has met.</summary>
    public float LongestFlight => disposeMaxFlyTime + disposeFlyWaitTime + 0.1f;

    /// <summary>Lets testers try out other values.</summary>
    public void AddTo(DynamicInspector panel)
    {
        // All these values are read while a pair's sequences are built, so a change shows from the
        // next pair on and leaves flying ones as they are.
        panel.Add(nameof(isFixedTimeDispose), () => isFixedTimeDispose, value => isFixedTimeDispose = value);
        panel.AddFloat(nameof(disposeFlyWaitTime), () => disposeFlyWaitTime, value => disposeFlyWaitTime = value);
        panel.AddFloat(nameof(disposeFlyMidSpeed), () => disposeFlyMidSpeed, value => disposeFlyMidSpeed = value, 5000);
        panel.AddFloat(nameof(disposeFlyTargetSpeed), () => disposeFlyTargetSpeed, value => disposeFlyTargetSpeed = value, 5000);
        panel.AddFloat(nameof(disposeMinFlyTime), () => disposeMinFlyTime, value => disposeMinFlyTime = value);
        panel.AddFloat(nameof(disposeMaxFlyTime), () => disposeMaxFlyTime, value => disposeMaxFlyTime = value);
        panel.AddFloat(nameof(fixedDisposeFlyMidTime), () => fixedDisposeFlyMidTime, value => fixedDisposeFlyMidTime = value);
        panel.AddFloat(nameof(fixedDisposeFlyTargetTime), () => fixedDisposeFlyTargetTime, value => fixedDisposeFlyTargetTime = value);
        panel.AddFloat(nameof(disposeidDistance), () => disposeidDistance, value => disposeidDistance = value, 1000);
        panel.AddFloat(nameof(disposeidMidDegRate), () => disposeidMidDegRate, value => disposeidMidDegRate = value);
    }

    /// <param name="cb">Called when the tiles have parted: the consequences begin.</param>
    /// <param name="completeCb">Called at the end.</param>
    public void playDispelActionExtNew(
        MahjongUnit2D tile1, MahjongUnit2D tile2, int score, int damage, Action? cb, DisposeAnimType animType, float delay, Action? completeCb)
    {
        actNum++;
        // Read before TakeOff gives the tiles another parent and before they fly, as the rune's
        // light starts from where the pair lay.
        var middle = (tile1.Node.WorldPosition + tile2.Node.WorldPosition) / 2;
        var (first, second) = (TakeOff(tile1, delay), TakeOff(tile2, delay));
        // HAMMER pairs only skip this update; below they fly like the other pairs.
        if (animType != DisposeAnimType.HAMMER)
            board.updateTargetNum();

        // Lightning takes neither score nor damage, so a SKILL pair shows no points and hits no
        // boss from here.
        if (animType == DisposeAnimType.SKILL)
            StrikeByLightning(first, second, tile1, tile2, cb);
        else
            playMajongDispelAnim(first, second, tile1, tile2, score, damage, cb);
        // The second sequence can act for both tiles because both last equally long: the flight
        // uses the same times for each, and so does the lightning.
        second.AppendCallback(() =>
        {
            Vanish(tile1);
            Vanish(tile2);
        });
        if (GameConfig.isRune(tile1.id))
            LightRune(second, tile1.id, middle);
        // Appended after the rune's steps, so completeCb also waits for the rune's flight.
        second.AppendCallback(() => EndPair(tile1, completeCb));
        board.Play(first);
        board.Play(second);
    }

    /// <summary>Takes a tile out of the board, to fly over it with a tail of light.</summary>
    private Sequence TakeOff(MahjongUnit2D mj, float delay)
    {
        // The board is unblocked and the parent changed at once; only the steps in the returned
        // sequence wait for the delay.
        board.unblockMj(mj);
        mj.Node.SetParent(board.mjScaleRoot);
        var trailing = board.mjTrailingPb.Make();
        trailing.IsActive = false;
        mj.addTrailing(trailing);
        return new Sequence().AppendInterval(delay).AppendCallback(() =>
        {
            // Until the delay is over the tile may still be playing a board animation. It is
            // stopped here, and turn and scale are reset, so that the flight starts from a known
            // pose.
            mj.stopAnim();
            board.stopFixAnim(mj);
            mj.Node.Rotation = 0;
            mj.Node.Scale = new Vector2(MahjongUnit2D.DEFAULT_SCALE);
            trailing.IsActive = true;
        });
    }

    private void playMajongDispelAnim(
        Sequence first, Sequence second, MahjongUnit2D tile1, MahjongUnit2D tile2, int score, int damage, Action? cb)
    {
        var (from1, from2) = (tile1.Node.Position, tile2.Node.Position);
        var centre = (from1 + from2) / 2;

        // Each flies out to its own side and comes back beside the other. In one column the upper one goes left.
        var isFirstLeft = from1.X < from2.X || from1.X == from2.X && from1.Y > from2.Y;
        // Points to the side of tile1; tile2 uses the opposite. If tile1 lies at x 0 and tile2 at
        // 300, they meet around 150, tile1 one grid width to the left and tile2 one to the right.
        var side = new Vector2(isFirstLeft ? -1 : 1, 0);
        var (target1, target2) = (centre + MahjongUnit2D.GRID_WIDTH * side, centre - MahjongUnit2D.GRID_WIDTH * side);
        var swing = (isFixedTimeDispose ? 0.5f * disposeidDistance : 1.5f * tile1.Node.Size.X) * side;
        // Turning points lie at the height of the centre, as do the targets, so the way back is
        // level. With fixed times they are measured from the targets, otherwise from each tile's
        // own column.
        var (mid1, mid2) = isFixedTimeDispose
            ? (KeepOnScreen(target1 + swing), KeepOnScreen(target2 - swing))
            : (KeepOnScreen(new Vector2(from1.X, centre.Y) + swing), KeepOnScreen(new Vector2(from2.X, centre.Y) - swing));
        // Measured on tile1 but used for both tiles, which keeps them in step.
        var outTime = isFixedTimeDispose ? fixedDisposeFlyMidTime : FlyTime(from1, mid1, disposeFlyMidSpeed);
        var backTime = isFixedTimeDispose ? fixedDisposeFlyTargetTime : FlyTime(mid1, target1, disposeFlyTargetSpeed);
        // The vector is mirrored when tile1 lies left of the centre, so swapping the tiles of a
        // slanting pair gives the same bend. An angle of 30 at a rate of 0.2 bends by 6.
        var bend = isFixedTimeDispose ? disposeidMidDegRate * Util.AngleOf((from1 - centre) * (from1.X < centre.X ? -1 : 1)) : 0;

        FlyOut(first, tile1, mid1, bend, outTime, isFirstLeft).AppendInterval(disposeFlyWaitTime);
        FlyBack(first, tile1, target1, backTime);
        // The callback sits between the way out and the pause, so the consequences begin before
        // the tiles meet.
        FlyOut(second, tile2, mid2, bend, outTime, !isFirstLeft).AppendCallback(() => cb?.Invoke()).AppendInterval(disposeFlyWaitTime);
        FlyBack(second, tile2, target2, backTime).AppendCallback(() => Meet(centre, tile1.Node.Size.Y, score, damage));

        (isFirstLeft ? tile1 : tile2).Node.ToFront();
        (isFirstLeft ? tile2 : tile1).Node.ToFront();
    }

    /// <summary>
    /// Moving, scaling and turning run together. The sequence passed in is itself extended, so
    /// callers may drop the result. A curved path starts at the position the tile has while the
    /// sequence is built.
    /// </summary>
    private static Sequence FlyOut(Sequence flight, MahjongUnit2D mj, Vector2 to, float bend, float time, bool isLeft) => flight
        .Append(bend == 0 ? mj.Node.MoveTo(to, time).With(Ease.OutCubic) : mj.Node.MoveAlong(Util.CreateShootPath(mj.Node.Position, to, bend), time).With(Ease.OutCubic))
        .Join(mj.Node.ScaleTo(disposeFlyScale, time))
        .Join(mj.Node.TurnTo(isLeft ? disposeFlyLean : -disposeFlyLean, time));

    private static Sequence FlyBack(Sequence flight, MahjongUnit2D mj, Vector2 to, float time) => flight
        .Append(mj.Node.MoveTo(to, time))
        .Join(mj.Node.ScaleTo(MahjongUnit2D.DEFAULT_SCALE, time))
        .Join(mj.Node.TurnTo(0, time));

    /// <summary>A tile from the edge of the board has less room to part.</summary>
    private Vector2 KeepOnScreen(Vector2 place)
    {
        // Half the screen's width in mjScaleRoot's units, less a margin; x 0 counts as the middle.
        // It must not become negative, as Math.Clamp throws when the lower bound exceeds the
        // upper.
        var room = Screen.Size.X / 2 / board.mjScaleRoot.Scale.X - 1.4f * MahjongUnit2D.GRID_WIDTH;
        return place with { X = Math.Clamp(place.X, -room, room) };
    }

    /// <summary>
    /// At speed 800, 100 pixels take 0.125 seconds, while 400 would take 0.5 and are cut to 0.16. A
    /// speed below 1 counts as 1, which avoids dividing by zero, and the minimum wins if it exceeds
    /// the maximum.
    /// </summary>
    private float FlyTime(Vector2 from, Vector2 to, float speed) =>
        Math.Max(disposeMinFlyTime, Math.Min(disposeMaxFlyTime, Vector2.Distance(from, to) / Math.Max(speed, 1)));

    private void Meet(Vector2 centre, float tileHeight, int score, int damage)
    {
        game.audioManager.PlayEffect("peng");
        board.addBoom(centre);
        // The centre is in mjScaleRoot's space, whereas the attack and the score text get a world
        // position, raised by a part of the tile's height.
        var above = board.mjScaleRoot.ToWorld(centre + new Vector2(0, GameScene2D.scoreOffYRate * tileHeight));
        board.playAttackBoss(above, damage);
        board.addScoreText(score, above, true);
    }

    /// <summary>Lightning strikes both tiles; they swell and fade.</summary>
    private void StrikeByLightning(Sequence first, Sequence second, MahjongUnit2D tile1, MahjongUnit2D tile2, Action? cb)
    {
        board.After(0.1f, () =>
        {
            board.checkDoVibrate();
            board.Play(Scenes.Camera.Shake(0.3f, new Vector2(30), vibrato: 20));
        });
        AddStrike(first, tile1);
        AddStrike(second, tile2);
        // Comes after the fade, 0.8 seconds after the delay, not halfway as in the flight.
        second.AppendCallback(() => cb?.Invoke());

        void AddStrike(Sequence sequence, MahjongUnit2D mj) => sequence
            .AppendInterval(0.1f)
            .AppendCallback(() => board.playThunder(mj.Node.WorldPosition, skipBE: true))
            .AppendInterval(0.2f)
            .Append(mj.Node.ScaleTo(1.5f * MahjongUnit2D.DEFAULT_SCALE, 0.3f).With(Ease.OutCirc))
            .AppendCallback(() => board.setDownGoblin(mj))
            .Append(mj.Node.ScaleTo(MahjongUnit2D.DEFAULT_SCALE, 0.2f).With(Ease.OutCirc))
            .Join(mj.Node.FadeTo(0, 0.2f));
    }

    /// <summary>The flash swallows the tile.</summary>
    private void Vanish(MahjongUnit2D mj)
    {
        board.setDownGoblin(mj);
        // Plays on its own, so the pair's sequence goes on without waiting for the fade. The node
        // must outlive these 0.1 seconds, hence the delay given to Destroy.
        board.Play(new Sequence()
            .Append(mj.Node.FadeTo(0, 0.1f))
            .AppendCallback(() => mj.Node.IsActive = false));
        mj.Node.Destroy(GameScene2D.MJ_DESTROY_DELAY);
    }

    private void LightRune(Sequence sequence, int id, Vector2 from)
    {
        // Runs while the sequence is being built, not when the tiles meet; the rune list below is
        // also checked at that moment.
        if (board.playRuneAction(id, from) is { } flight)
            sequence.Append(flight);
        if (board.isRuneMission && board.mjRuneList.Count == 0)
            sequence.AppendCallback(() => board.playRuneActive());
        sequence.AppendCallback(() => game.guide.dealRuneDispel(GameScene2D.GuideView, board.guideRoot));
    }

    private void EndPair(MahjongUnit2D tile1, Action? completeCb)
    {
        // Lowered first, so the guide and completeCb see the count without this pair.
        actNum--;
        game.guide.dealMJ_DISPEL(GameScene2D.GuideView, board.guideRoot);
        board.startMagicTileGuide(tile1);
        completeCb?.Invoke();
    }
}

public partial class GameScene2D
{
    /// <summary>
    /// Made on first use and then kept, so the scene's pairs share one count and the testers'
    /// values.
    /// </summary>
    public PairAnimation pairAnimation => field ??= new(this);
}

using System.Numerics;

namespace LanternTiles;

/// <summary>
/// A caged sprite below a column of tiles. It climbs as far as what is left above it allows, and flies off when nothing is.
/// </summary>
public class SpriteUnit2D : BaseUnit2D
{
    private const float OpenedAfter = 1;
    private static readonly string[] cageEffectName = ["elf1", "elf2", "elf3"];

    public Node goSprite = null!;

    /// <summary>The halves of the closed cage, behind the sprite and before it.</summary>
    public List<Node> goCage = [];

    /// <summary>The same of the open one.</summary>
    public List<Node> goCageOpen = [];
    public Node goSpeedLine = null!;
    public PuppetData glitterPb = null!;

    private Tween? sequence;

    /// <summary>The cage has opened.</summary>
    public bool free { get; private set; }

    public Puppet anim => goSprite.Get<Puppet>()!;

    public void init(Int3 pos, int value)
    {
        (Pos, id) = (pos, value);
        Node.Position = MahjongUnit2D.getPos(pos);
        playIdle();
    }

    /// <summary>Half its width and height in half tiles.</summary>
    public int Off => id == (int)GameConfig.SPRITE.SpriteBig ? 2 : 1;

    public void playIdle() => anim.Play("idle", loops: true);

    /// <summary>Begins its idle movement anew.</summary>
    public void resetIdle()
    {
        anim.Clear();
        anim.SetUp();
        playIdle();
    }

    public void SetFlipX(bool isFlipped) => anim.IsFlipped = isFlipped;

    /// <summary>Climbs to its new place.</summary>
    public void move(float duration)
    {
        if (free)
            return;
        anim.Play("move", loops: true);
        goSpeedLine.IsActive = true;
        Begin(new Sequence()
            .Append(Node.MoveTo(MahjongUnit2D.getPos(Pos), duration).With(Ease.OutBounce))
            .Join(TweenHelper.DOOutBounce(Node, duration, MahjongUnit2D.DEFAULT_SCALE))
            .AppendCallback(() =>
            {
                playIdle();
                goSpeedLine.IsActive = false;
            }));
    }

    /// <summary>The cage springs open, and he leaves the board.</summary>
    public void release()
    {
        if (free)
            return;
        Util.Log("sprite release");
        free = true;
        goSpeedLine.IsActive = false;
        goCageOpen.ForEach(part => part.IsActive = true);
        goCage.ForEach(part => part.Destroy());
        goSprite.SortingOrder = 100;
        Game.getInstance().audioManager.PlayEffect(CollectHelper.Rand(cageEffectName)!);
        Begin(new Sequence().AppendInterval(OpenedAfter).AppendCallback(fly));
    }

    private void fly()
    {
        Game.getInstance().audioManager.PlayEffect("elffly");
        var exit = Util.Random(1, 3);
        anim.Play($"out{exit}", loops: false).Completed += () => Node.Destroy();
        After(exit == 1 ? 0.4f : 0.65f, () => new Node("glitter", Node).Add(new Particles { Data = glitterPb }));
    }

    /// <summary>What it was doing ends where it stands.</summary>
    private void Begin(Tween tween)
    {
        sequence?.Kill();
        sequence = Play(tween);
    }
}

/// <summary>
/// Which sprites the board holds, and how far each can climb. It asks the layout anew each time, so tiles that were moved or
/// laid on later hold them too.
/// </summary>
public class SpriteCages(IEnumerable<SpriteUnit2D> sprites, MahjongLayout layout)
{
    private readonly List<SpriteUnit2D> caged = [.. sprites];

    /// <param name="distance">Half tiles that it climbs; none when it is freed.</param>
    public readonly record struct Change(SpriteUnit2D sprite, bool isRelease, int distance);

    /// <summary>Lets all climb and go that can, the highest first: the next ones then find the room that it has left.</summary>
    public List<Change> Update()
    {
        var changes = new List<Change>();
        foreach (var sprite in caged.OrderByDescending(sprite => sprite.Pos.z).ToArray())
        {
            var holders = layout.Tiles.Values.Where(tile => Holds(tile.pos, tile.value, sprite)).ToArray();
            if (holders.Length == 0)
            {
                caged.Remove(sprite);
                changes.Add(new(sprite, true, 0));
            }
            else if (getFreeDistance(sprite, holders) is var distance and > 0)
            {
                sprite.Pos += new Int3(0, 0, distance);
                changes.Add(new(sprite, false, distance));
            }
        }
        return changes;
    }

    /// <summary>The unit would lie wholly above the sprite in its column, on whatever layer.</summary>
    public static bool Holds(Int3 pos, int id, SpriteUnit2D sprite) => LevelCheck.HoldsSprite(new Tile(pos, id), new Tile(sprite.Pos, sprite.id));

    private int getFreeDistance(SpriteUnit2D sprite, Tile[] holders)
    {
        var toTile = holders.Min(tile =>
        {
            GameConfig.getMJWL(tile.value, out _, out var l);
            return tile.pos.z - sprite.Pos.z - sprite.Off - l;
        });
        return caged
            .Where(other => Math.Abs(other.Pos.x - sprite.Pos.x) < sprite.Off + other.Off)
            .Select(other => other.Pos.z - sprite.Pos.z - sprite.Off - other.Off)
            .Where(distance => distance >= 0)
            .Append(toTile).Min();
    }
}

public partial class GameScene2D
{
    /// <summary>Seconds for half a tile that a sprite climbs.</summary>
    private const float ClimbTime = 0.5f;

    private SpriteUnit2D InstantiateSprite2D(int id) => game.InstantiateSprite2D(id);

    /// <param name="goReason">What has left from above the sprite.</param>
    /// <param name="isRelease">It leaves the board; otherwise it climbs.</param>
    /// <param name="moveDistance">In half tiles.</param>
    private record SpriteDepChangeResultUnit(SpriteUnit2D goSprite, BaseUnit2D goReason, bool isRelease, int moveDistance);

    /// <summary>Each sprite that climbs or goes follows the lowest unit that has left from above it.</summary>
    private List<SpriteDepChangeResultUnit> updateSpriteDepFreesNew(List<BaseUnit2D> gos)
    {
        var gone = gos.FindAll(go => !layout.Tiles.ContainsKey(go.Pos));
        var held = mjSpriteList.ToDictionary(sprite => sprite, sprite => gone.FindAll(go => SpriteCages.Holds(go.Pos, go.id, sprite)));
        var reasons = held.Values.SelectMany(above => above).ToArray();
        if (reasons.Length == 0)
            return [];
        return updateSprites().ConvertAll(change => new SpriteDepChangeResultUnit(
            change.sprite,
            (held[change.sprite] is { Count: > 0 } above ? above : [.. reasons]).MinBy(go => go.Pos.z)!,
            change.isRelease,
            change.distance));
    }

    /// <summary>After tiles were moved or laid out anew: sprites that nothing holds fly off, others climb.</summary>
    private void updateSpriteDepFrees(Sequence s)
    {
        var changes = updateSprites();
        if (changes.Count == 0)
            return;
        s.AppendCallback(() => changes.ForEach(change => playSpriteChange(change.sprite, change.isRelease, change.distance)));
        s.AppendInterval(1 + changes.Min(change => change.isRelease ? 2 : ClimbTime * change.distance));
    }

    private List<SpriteCages.Change> updateSprites()
    {
        var changes = new SpriteCages(mjSpriteList, layout).Update();
        foreach (var change in changes.Where(change => change.isRelease))
        {
            layoutInfo.TakeOff(change.sprite);
            takenUnits.Count(change.sprite);
        }
        return changes;
    }

    private void playSpriteChange(SpriteUnit2D sprite, bool isRelease, int distance)
    {
        if (isRelease)
        {
            sprite.release();
            game.guide.dealSpriteRelease(GuideView, guideRoot);
        }
        else
        {
            sprite.move(ClimbTime * distance);
        }
    }

    /// <summary>Cages don't show through the next scene.</summary>
    private void hideSpritePS()
    {
        foreach (var part in mjSpriteList.SelectMany(sprite => (Node[])[.. sprite.goCage, .. sprite.goCageOpen]))
            part.IsActive = false;
    }
}

/*
 * Shows collectable creatures and sends them off the board. Each one, once set up from its tile,
 * plays idle clips in an endless chain; a tap breaks in and leads back to it, while collecting
 * ends with the node destroyed. The board-wide class picks the creatures whose own tile is free
 * and queues their departure on a sequence, and the scene offers them by position.
 */
using System.Numerics;

namespace LanternTiles;

/// <summary>A creature in its box. It jumps off as soon as nothing holds it.</summary>
public class CollectionUnit2D : BaseUnit2D
{
    private const string Audio = "Assets/Update/Game/Game/Audio/";

    private static readonly int[] IdleChance = [30, 15, 15, 40];
    private static readonly string[] collectedEffectName = [Audio + "collection_get1.mp3", Audio + "collection_get2.mp3"];

    public class UnitConfig
    {
        public Vector2 Pos, Scale;
    }

    /// <summary>Where it stands, by its size.</summary>
    public List<UnitConfig> UnitConfigs = [];
    public Puppet goAnim = null!;

    /// <summary>It takes a tap.</summary>
    public bool IsIdel { get; private set; } = true;

    public override void init(Tile t)
    {
        base.init(t);
        // Tile values count from 1 and the lists from 0: value 2 gives kind 1, the second entry.
        // UnitConfigs and mainAssets both need an entry for each value in use, or the indexer
        // throws.
        var kind = GameConfig.getColorAndValue(id).value - 1;
        GameConfig.getMJWL(id, out var width, out var length);
        Node.Size = MahjongUnit2D.FaceSize * new Vector2(width, length);
        (goAnim.Node.Position, goAnim.Node.Scale) = (UnitConfigs[kind].Pos, UnitConfigs[kind].Scale);
        goAnim.Data = CollectionManager.CurrentRes.mainAssets[kind];
        PlayIdle();
    }

    /// <summary>One small movement after the other.</summary>
    private void PlayIdle()
    {
        IsIdel = true;
        // The drawn index 0 to 3 plus 1 names the clip, so index 3 plays idle4.
        goAnim.Play($"idle{Util.RandomIndex(IdleChance) + 1}", loops: false).Completed += PlayIdle;
    }

    public void PlayTap()
    {
        IsIdel = false;
        Game.getInstance().audioManager.PlayEffect(Audio + "collection_tap.mp3", "game");
        goAnim.Play("click", loops: false).Completed += PlayIdle;
    }

    public void PlayCollect()
    {
        IsIdel = false;
        Game.getInstance().audioManager.PlayEffect(CollectHelper.Rand(collectedEffectName)!, "game");
        // PlayIdle isn't hooked on here, so IsIdel stays false until the node goes.
        goAnim.Play("jump", loops: false).Completed += Node.Destroy;
    }
}

/// <summary>The creatures of a board that can be collected.</summary>
public sealed class Collections(GameScene2D board) : UnitKind<CollectionUnit2D>(board, GameConfig.COLOR.COLLECTION)
{
    public override IEnumerable<CollectionUnit2D> GetReleased() => Units.Where(creature => Board.layout.IsTileFree(Board.layout.Tiles[creature.Pos]));

    protected override void AddLeaving(Sequence s, List<CollectionUnit2D> creatures)
    {
        foreach (var creature in creatures)
            Board.AddAttachDisappearAnim(s, creature.Pos, 0.5f);
        // Runs when the sequence gets here, not while it is built. The jumps aren't part of the
        // sequence, which doesn't wait for them.
        s.AppendCallback(() =>
        {
            foreach (var creature in creatures)
            {
                creature.Node.SetParent(Board.getCurrentCanvas()); // over the tiles
                creature.PlayCollect();
            }
        });
    }
}

public partial class GameScene2D
{
    public IReadOnlyDictionary<Int3, CollectionUnit2D> mjCollections => layoutInfo.UnitsOf<CollectionUnit2D>();
}

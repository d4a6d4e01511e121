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
        goAnim.Play("jump", loops: false).Completed += Node.Destroy;
    }
}

public partial class GameScene2D
{
    public List<CollectionUnit2D> getReleaseCollections() =>
        [.. mjCollections.Values.Where(collection => layout.IsTileFree(layout.Tiles[collection.Pos]))];

    private void AddCollectionCollectAnim(Sequence s, List<CollectionUnit2D> collections)
    {
        foreach (var collection in collections)
            AddAttachDisappearAnim(s, collection.Pos, 0.5f);
        s.AppendCallback(() =>
        {
            foreach (var collection in collections)
            {
                collection.Node.SetParent(getCurrentCanvas()); // over the tiles
                collection.PlayCollect();
            }
        });
    }
}

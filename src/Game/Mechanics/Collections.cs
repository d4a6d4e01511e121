namespace LanternTiles;

public class CollectionUnit2D : BaseUnit2D
{
    /// <summary>It takes a tap.</summary>
    public bool IsIdel => true; // TODO

    public void PlayTap() { } // TODO
}

public partial class GameScene2D
{
    private void addCollections(List<EditorMJUnit> units) { } // TODO
    private List<CollectionUnit2D> getReleaseCollections() => []; // TODO
    private void AddCollectionCollectAnim(Sequence s, List<CollectionUnit2D> collections) { } // TODO
}

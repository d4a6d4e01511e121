namespace LanternTiles;

/// <summary>Keeps copies of one template.</summary>
public class SceneObjectPool(Template pb, int capacity = ObjectPool<Node>.DefaultCapacity)
    : ObjectPool<Node>(capacity, () => pb.Make(), node => node.Destroy());

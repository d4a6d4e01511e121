namespace LanternTiles;

public partial class GameScene2D
{
    private readonly List<AttachManager> attachManagers = []; // TODO

    /// <summary>Things of one kind that ride tiles and work for some turns.</summary>
    public abstract class AttachManager
    {
        public virtual void OnBreak(BreakParam param) { }
        public virtual void OnDelayTurn() { }
        public virtual void OnMove(MoveParam param) { }
        public virtual void UnattachAll() { }
    }
}

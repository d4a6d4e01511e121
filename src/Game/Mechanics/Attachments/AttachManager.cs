using System.Numerics;

namespace LanternTiles;

public static partial class GameMechanics
{
    /// <summary>
    /// Things of one kind that ride tiles and work for some turns. Each belongs to a place: it goes along when its tile moves,
    /// and when the board is laid out anew it rides the tile that stands there then.
    /// </summary>
    public abstract class AttachManager
    {
        private readonly Node defaultRoot;
        private readonly ObjectPool<AttachInfo> poolAttachInfo;
        private readonly List<AttachInfo> goAttachs = [];

        /// <summary>Off their tiles, but perhaps still to be seen.</summary>
        private readonly List<AttachInfo> goRecycleAttachs = [];

        /// <param name="defaultRoot">Holds what rides no tile.</param>
        protected AttachManager(Template pbAttach, Node defaultRoot)
        {
            this.defaultRoot = defaultRoot;
            poolAttachInfo = new(() => new AttachInfo(pbAttach.Make(defaultRoot)), reuser: info => OnReuseAttach(info.goAttach));
        }

        /// <summary>Seconds from leaving a tile until it may serve again.</summary>
        public float RecycleDelay { get; protected set; }

        /// <param name="skipDisplay">They stay hidden for now.</param>
        public void AddAttachs(List<MahjongUnit2D> mjs, bool skipDisplay)
        {
            foreach (var mj in mjs)
            {
                var info = poolAttachInfo.Get()!;
                info.pos = mj.Pos;
                Attach(info, mj, skipDisplay);
                goAttachs.Add(info);
            }
        }

        /// <summary>A turn has ended.</summary>
        public void OnDelayTurn()
        {
            foreach (var info in goRecycleAttachs.FindAll(info => info.RecycleTime <= Time.Now))
            {
                goRecycleAttachs.Remove(info);
                Recycle(info);
            }
            foreach (var info in goAttachs.ToArray())
            {
                info.Counter?.UpdateCountDown();
                if (info.Counter is { IsFinished: true })
                    TakeOff(info);
            }
        }

        public void OnBreak(List<MahjongUnit2D> mjs)
        {
            foreach (var info in goAttachs.FindAll(info => mjs.Exists(mj => mj.Pos == info.pos)))
                TakeOff(info);
        }

        public void OnMove(GameScene2D.MoveParam param)
        {
            foreach (var info in goAttachs)
                info.pos = param.Follow(info.pos);
        }

        /// <summary>The board was laid out anew.</summary>
        public void OnShuffled(GameScene2D board)
        {
            foreach (var info in goAttachs)
                Attach(info, GameHelper.GetRealbodyMJ(board, info.pos), skipDisplay: false);
        }

        /// <summary>Takes all off at once.</summary>
        public void UnattachAll()
        {
            goAttachs.ForEach(Recycle);
            goAttachs.Clear();
        }

        protected AttachInfo? Find(MahjongUnit2D mj) => goAttachs.Find(info => info.goAttach.Parent == mj.Node);

        /// <summary>Prepares one that may have served before.</summary>
        protected virtual void OnReuseAttach(Node attach) =>
            (attach.Position, attach.Scale, attach.Rotation) = (Vector2.Zero, Vector2.One, 0);

        /// <summary>It leaves its tile, and stays to be seen there until it is recycled.</summary>
        protected virtual void OnUnAttach(AttachInfo info) { }

        private void Attach(AttachInfo info, MahjongUnit2D? mj, bool skipDisplay)
        {
            info.goAttach.SetParent(mj?.Node ?? defaultRoot, keepPlace: false);
            info.goAttach.IsActive = !skipDisplay && mj is not null;
        }

        private void TakeOff(AttachInfo info)
        {
            goAttachs.Remove(info);
            OnUnAttach(info);
            info.goAttach.SetParent(defaultRoot);
            info.RecycleTime = Time.Now + RecycleDelay;
            goRecycleAttachs.Add(info);
        }

        private void Recycle(AttachInfo info)
        {
            Attach(info, null, skipDisplay: true);
            poolAttachInfo.Put(info);
        }

        protected sealed class AttachInfo(Node goAttach)
        {
            public readonly Node goAttach = goAttach;
            public readonly UnitAttachment? Counter = goAttach.Get<UnitAttachment>();
            public Int3 pos;

            /// <summary>When it may serve again.</summary>
            public double RecycleTime;
        }
    }
}

public partial class GameScene2D
{
    /// <summary>A blot of ink.</summary>
    public Template pbInk = null!;

    /// <summary>What a boss has on the tiles of the normal board.</summary>
    public readonly List<GameMechanics.AttachManager> attachManagers = [];

    /// <summary>While the boss shows his own board, nothing happens to the tiles of the other.</summary>
    private List<GameMechanics.AttachManager> activeAttachManagers => isBossLayout ? [] : attachManagers;
}

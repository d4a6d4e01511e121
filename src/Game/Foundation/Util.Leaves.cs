namespace LanternTiles;

// The change of scenes behind a gust of leaves: they cover the old one ("in"), hold ("stay") and show the new one ("out").
public static partial class Util
{
    private static Leaf? leaf;

    public static bool isLeafAnimFinished { get; private set; } = true;

    /// <summary>Lets the leaves fly. They are destroyed with their scene, and made anew for the next one.</summary>
    /// <param name="anim">"in", "stay" or "out".</param>
    /// <param name="cb">Called at the end of the movement.</param>
    /// <param name="stayCover">Touches stay blocked after the movement.</param>
    public static Node? playLeafAnim(string anim, Action? cb, bool stayCover)
    {
        if (UtilObject.Instance is not { } util)
        {
            if (cb is not null)
                MainThread.Post(cb);
            return null;
        }
        if (anim == "in")
            EventManager.GetInstance().DispachEvent(EventConfig.UI.BEFORE_SCENE_LOAD, new EVTBeforeLoadScene());
        if (leaf.Exists() && leaf.IsComingIn)
        {
            // Leaves are covering a scene that is about to be left: nothing uncovers it again, and a second call to cover it waits
            // for them.
            if (anim == "in")
                leaf.Join(stayCover, cb);
            return leaf.Node;
        }
        isLeafAnimFinished = false;
        if (!leaf.Exists())
            leaf = util.leafAnim.Make<Leaf>(getCurrentCanvas());
        leaf.Node.SetParent(getCurrentCanvas(), keepPlace: false);
        leaf.Node.ToFront();
        if (anim != "stay")
            AudioManager.getInstance().PlayEffect($"leaves_{anim}");
        Action finished = () => isLeafAnimFinished = true;
        leaf.Play(anim, stayCover, finished + cb);
        return leaf.Node;
    }
}

/// <summary>The leaves that cover a scene.</summary>
public class Leaf : Behaviour
{
    /// <summary>The leaves fly faster than they were drawn, as players see them before and after each level.</summary>
    private const float Speed = 1.5f;

    public Puppet puppet = null!;

    /// <summary>Blocks the touches.</summary>
    public Node cover = null!;

    private bool staysCovered;
    private Action? finished;

    public bool IsComingIn { get; private set; }

    public void Play(string anim, bool stayCover, Action finished)
    {
        (staysCovered, this.finished) = (stayCover, finished);
        CalmView.Wake();
        Node.IsActive = cover.IsActive = true;
        IsComingIn = anim == "in";
        puppet.SetUp();
        puppet.TimeScale = anim == "stay" ? 1 : Speed;
        var play = puppet.Play(anim, loops: false);
        play.Completed += Finish;

        void Finish()
        {
            play.Completed -= Finish;
            IsComingIn = false;
            cover.IsActive = staysCovered;
            Node.IsActive = anim != "out"; // nothing of them is left to see
            Guard.Call(this.finished, this);
        }
    }

    /// <summary>Adds to what happens at the end of the running movement.</summary>
    public void Join(bool stayCover, Action? finished)
    {
        staysCovered |= stayCover;
        this.finished += finished;
    }

    protected override void Destroyed() => EventManager.GetInstance().DispachEvent(EventConfig.UI.LEAF_DESTROY);
}

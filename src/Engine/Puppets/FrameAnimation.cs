namespace LanternTiles.Engine;

/// <summary>Shows pictures one after the other in the image of its node.</summary>
public class FrameAnimation : Behaviour, IUpdate
{
    private Image? image;
    private float sinceChange;

    public List<Picture> Frames { get; set; } = [];
    public float FramesPerSecond { get; set; } = 5;
    public bool PlaysByItself { get; set; }
    public bool Loops { get; set; }
    public bool IsPlaying { get; private set; }
    public bool IsForward { get; private set; } = true;

    /// <summary>The place of the picture that is shown.</summary>
    public int Frame { get; private set; }

    public void Play() => Start(isForward: true);

    /// <summary>From the last picture to the first.</summary>
    public void PlayReverse() => Start(isForward: false);

    public void Show(int frame)
    {
        Frame = frame;
        if (image is null || frame < 0 || frame >= Frames.Count)
            return;
        image.Picture = Frames[frame];
        image.UseNativeSize();
    }

    protected override void Created() => image = Get<Image>();

    protected override void Started()
    {
        if (PlaysByItself)
            Play();
    }

    public void Update()
    {
        if (!IsPlaying || Frames.Count == 0)
            return;
        sinceChange += Delta;
        if (sinceChange <= 1 / FramesPerSecond)
            return;
        sinceChange = 0; // at most one picture further in a frame, whatever time is left
        Step();
    }

    private void Step()
    {
        var next = Frame + (IsForward ? 1 : -1);
        if (next >= 0 && next < Frames.Count)
            Show(next);
        else if (Loops)
            Show(IsForward ? 0 : Frames.Count - 1);
        else
            IsPlaying = false;
    }

    private void Start(bool isForward)
    {
        IsPlaying = true;
        IsForward = isForward;
        Show(isForward ? 0 : Frames.Count - 1);
    }
}

using System.Numerics;

namespace LanternTiles;

/// <summary>The progress bar of a level that has several maps, cut into as many parts. Once full, it stays full.</summary>
public class MultiPartProgress : Behaviour
{
    public Image progressBar = null!;

    /// <summary>At the end of the fill.</summary>
    public Node lightAnim = null!;
    public Node goNodeRoot = null!;

    /// <summary>The mark between two parts.</summary>
    public Template pbNodeTemplate = null!;

    private readonly List<Node> goNodes = [];
    private Tween<float>? scoreTween;
    private int partNum = 1, partIndex;

    public void SetNodeNum(int n, int currentIndex)
    {
        (partNum, partIndex) = (n, currentIndex);
        while (goNodes.Count < n)
            goNodes.Add(pbNodeTemplate.Make(goNodeRoot));
        for (var i = 0; i < goNodes.Count; i++)
        {
            goNodes[i].IsActive = i < n - 1;
            goNodes[i].Position = new Vector2(PlaceOf((i + 1f) / n), 0);
        }
        SetPartProgress(0, 0);
    }

    /// <param name="progress">How much of the part in play is done, 0 to 1.</param>
    public void SetPartProgress(float progress, float duration)
    {
        if (progressBar.FillAmount >= 1)
            return;
        var target = Math.Min((partIndex + progress) / partNum, 1);
        scoreTween?.Kill();
        scoreTween = null;
        if (duration > 0)
            scoreTween = Play(new Tween<float>(() => progressBar.FillAmount, Fill, target, duration, float.Lerp));
        else
            Fill(target);
    }

    private void Fill(float amount)
    {
        progressBar.FillAmount = amount;
        lightAnim.IsActive = amount < 1;
        lightAnim.Position = new Vector2(PlaceOf(amount), 0);
    }

    private float PlaceOf(float part) => (part - 0.5f) * progressBar.Node.Size.X;
}

/// <summary>The view between two maps of a level.</summary>
public class MultiLevelTransition : Behaviour
{
    public MultiPartProgress progress = null!;
    public Text textTitle = null!;
    public Text textTime = null!;

    /// <summary>Tells that the next map is on its way.</summary>
    public Text textContent = null!;

    /// <summary>Seconds that each step of that line stays.</summary>
    public float stayTime = 0.5f;

    public void Init(Mahjong.TransitionParam param)
    {
        SetNodeNum(param.PartNum, param.CurrentIndex);
        SetLeftTime(param.LeftTime);
        var title = LanguageMgr.getInstance().GetText(Language.LanguageID.game_multiLevel_title);
        textTitle.Value = title.Replace("{0}", $"{param.CurrentIndex + 1}/{param.PartNum}");
    }

    public void SetNodeNum(int n, int currentIndex) => progress.SetNodeNum(n, currentIndex);

    private void SetLeftTime(int secs)
    {
        textTime.Node.IsActive = secs > 0;
        var time = LanguageMgr.getInstance().GetText(Language.LanguageID.game_multiLevel_time);
        textTime.Value = time.Replace("{0}", Util.FormatShortTimer(secs));
    }

    protected override void Started()
    {
        var line = LanguageMgr.getInstance().GetText(Language.LanguageID.game_multiLevel_content);
        var dots = 0;
        Every(stayTime, () => textContent.Value = line + new string('.', dots++ % 3 + 1));
    }
}

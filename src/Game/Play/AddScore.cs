/*
 * Drives a number in a Text: targetTo stores the range and the time, then Update interpolates
 * until the time is up, shows the exact target and calls back.
 */
using System.Globalization;

namespace LanternTiles;

/// <summary>A number that counts up to another one.</summary>
public class AddScore : Behaviour, IUpdate
{
    private Text? target;
    private string template = "";
    private float time, currentTime;
    private int originScore, targetScore;
    private bool isProcess;
    private Action? cb;

    protected override void Created() => target = Get<Text>();

    /// <param name="tmp">A text with {0} in the place of the number.</param>
    public void setTemplate(string tmp) => template = tmp;

    /// <summary>
    /// A call during a count replaces it, and the earlier callback is dropped.
    /// </summary>
    public void targetTo(float time, int originScore, int targetScore, Action? finishCb)
    {
        if (target is null)
            return;
        this.time = currentTime = time;
        (this.originScore, this.targetScore) = (originScore, targetScore);
        cb = finishCb;
        isProcess = true;
        show(originScore);
    }

    public void Update()
    {
        if (!isProcess)
            return;
        currentTime -= Delta;
        if (currentTime > 0)
        {
            // From 100 to 200 in 2 seconds, with 0.5 left: 1.5 / 2 * 100 + 100 = 175. A time of 0
            // never gets here to divide.
            show((int)MathF.Floor((time - currentTime) / time * (targetScore - originScore) + originScore));
            return;
        }
        // Cleared before the callback, which may itself call targetTo and begin another count.
        isProcess = false;
        show(targetScore);
        cb?.Invoke();
    }

    private void show(int score)
    {
        var number = score.ToString(CultureInfo.InvariantCulture);
        target!.Value = template == "" ? number : string.Format(CultureInfo.InvariantCulture, template, number);
    }
}

/*
 * Shows the stage hearts beside a label that holds either the time to the next heart or the text
 * for a full stock. Started fills both once; then change events bring the number and a tick each
 * second brings the time.
 */
using static LanternTiles.Language.LanguageID;
using static LanternTiles.Player;

namespace LanternTiles;

/// <summary>The hearts of the stage mode, and the time to the next one.</summary>
public class StageHeartView : Behaviour
{
    public Text heartText = null!, countdown = null!;

    private static Player player => Game.getInstance().player;
    private static EventManager Bus => EventManager.GetInstance();

    protected override void Started()
    {
        updateHeartNum(player.getStageHeart());
        formatCountdown(player.GetNextStageHeartLeftTime());
        Every(1, secondStep);
        Bus.On<EVTPropChange>(EventConfig.GAME.PROP_CHANGE, this, evt =>
        {
            if (evt.key == nameof(PROP_KEY.K_STAGE_HEART))
                updateHeartNum(evt.currentValue);
        });
    }

    protected override void Destroyed() => Bus.RemoveEventListener(this);

    /// <summary>
    /// At the maximum the label is replaced here too, since secondStep passes on nothing but times
    /// above zero.
    /// </summary>
    public void updateHeartNum(int heartNum)
    {
        heartText.Value = $"{heartNum}";
        if (heartNum >= player.getMaxHeart())
            countdown.Value = LanguageMgr.getInstance().GetText(player_heart_full);
    }

    /// <summary>
    /// The player's stock, not the argument, chooses between time and text. With hearts missing and
    /// 0 seconds, the whole SECOND_EVERY_HEART is shown.
    /// </summary>
    public void formatCountdown(int seconds) => countdown.Value = player.getStageHeart() < player.getMaxHeart()
        ? Util.FormatShortTimer(seconds > 0 ? seconds : SECOND_EVERY_HEART)
        : LanguageMgr.getInstance().GetText(player_heart_full);

    private void secondStep()
    {
        if (player.GetNextStageHeartLeftTime() is > 0 and var left)
            formatCountdown(left);
    }
}

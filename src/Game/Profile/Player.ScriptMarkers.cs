/*
 * Hands texts between the store and their callers unparsed: a getter falls back to an empty text,
 * and a setter goes through saveProp, which ignores an unchanged value and otherwise stores it and
 * notes it for the cloud's next batch. Only the tile set is also read as a record here.
 */
using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles;

// Texts that belong to the scripts. The profile only keeps them.
public partial class Player
{
    public string getPlotProgress() => getProp(K_PLOT_PROGRESS, "");
    public void setPlotProgress(string value) => saveProp(K_PLOT_PROGRESS, value);

    public string getAchievementsProgress() => getProp(K_ACHIEVEMENTS_PROGRESS, "");
    public void setAchievementsProgress(string value) => saveProp(K_ACHIEVEMENTS_PROGRESS, value);

    public string getFlyIcon() => getProp(K_ACHIEVEMENTS_FLY_ICON, "");
    public void setFlyIcon(string value) => saveProp(K_ACHIEVEMENTS_FLY_ICON, value);

    /// <summary>
    /// The text is stored under the name of the enum member, so renaming K_BUY_NEWER_GIFT would
    /// lose what players have stored.
    /// </summary>
    public string getPopBundle() => getProp(K_BUY_NEWER_GIFT, "");
    public void setPopBundle(string value) => saveProp(K_BUY_NEWER_GIFT, value);

    public string getManorProgress() => getProp(K_MANOR_BOX_PROGRESS, "");
    public void setManorProgress(string value) => saveProp(K_MANOR_BOX_PROGRESS, value);

    public string getActivityProgress() => getProp(K_ACTIVITY_PROGRESS, "");
    public void setActivityProgress(string value) => saveProp(K_ACTIVITY_PROGRESS, value);

    public string getTurnplateStatus() => getProp(K_TURNPLATE_STATUS, "");
    public void setTurnplateStatus(string value) => saveProp(K_TURNPLATE_STATUS, value);

    public string getPiggyStatus() => getProp(K_PIGGY_STATUS, "");
    public void setPiggyStatus(string value) => saveProp(K_PIGGY_STATUS, value);

    /// <summary>The chosen tile set, as a <see cref="TileSetProgress"/>.</summary>
    public string getSelectedTileID() => getProp(K_SELECTED_TILED_ID, "");
    /// <summary>
    /// This key is in lstAmplitudeFilter, so a changed text also goes to the analytics with the
    /// next batch.
    /// </summary>
    public void setSelectedTileID(string value) => saveProp(K_SELECTED_TILED_ID, value);

    /// <summary>
    /// Parses the stored text anew on each call; one that can't be read counts as a record with its
    /// defaults. A selectedId of 7 gives 7, while 0 or -1 gives defaultValue.
    /// </summary>
    public int getSelectedTileIDInt(int defaultValue) =>
        initJsonInfo<TileSetProgress>(K_SELECTED_TILED_ID).selectedId is > 0 and var id ? id : defaultValue;
}

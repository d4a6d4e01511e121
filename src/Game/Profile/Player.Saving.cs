using static LanternTiles.Language.LanguageID;

namespace LanternTiles;

// What the player did must not be lost unnoticed: neither by a fault while reading nor on a disk that takes nothing.
public partial class Player
{
    /// <summary>Where the player was told that nothing is saved.</summary>
    private readonly HashSet<string> toldScenes = [];

    /// <summary>
    /// Reads the profile whole or not at all. After an error this run is that of a new player, and what is stored stays as
    /// it is: half a profile would soon overwrite the whole one.
    /// </summary>
    private void ReadWhole(Action read)
    {
        try
        {
            ByItself(read);
        }
        catch (Exception error)
        {
            Log.Exception(error, "The profile can't be read");
            Store.StopSaving();
            foreach (var key in Enum.GetNames<PROP_KEY>())
                Store.Delete(key);
            ByItself(readProfile);
            ByItself(read);
        }
    }

    /// <summary>Tells the player when nothing can be saved: at once in a level, with more words on the map.</summary>
    private void tellUnsaved()
    {
        if (Store.CanSave)
            toldScenes.Clear();
        else if (Scenes.Current is "Map" or "Game" && !ScriptGame.HasDialog() && !toldScenes.Contains("Map") && toldScenes.Add(Scenes.Current))
            ShowUnsaved();
    }

    private static void ShowUnsaved()
    {
        if (Scenes.Current == "Game")
        {
            Util.showToast(LanguageMgr.getInstance().GetText(unsaved_toast), stayTime: 5);
            return;
        }
        var texts = new EvtInfoViewParam
        {
            titleKey = nameof(unsaved_title),
            contentKey = Store.IsLeftAlone ? nameof(unsaved_unread) : nameof(unsaved_full),
            isShowRight = true,
        };
        Util.showInfoView(Json.Write(texts), null, null, null);
    }
}

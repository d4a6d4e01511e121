/*
 * Chooses a title text and a number by the kind of level, then writes both into one text field
 * through the language manager.
 */
using static LanternTiles.Language.LanguageID;

namespace LanternTiles;

/// <summary>Writes the name of a level: "Level 12".</summary>
public class Level : Behaviour
{
    public Text textTitle = null!;

    public void init(LevelInfo info)
    {
        // Adventure levels count from 0, so index 11 is written as 12. Types not listed share the
        // tower title, with DisplayLevel as their number.
        var (title, number) = info.LevelType switch
        {
            LevelType.Normal => (level_title_normal, info.getLevelId()),
            LevelType.Adventure => (level_title_adventure, info.Adventure.LevelIndex + 1),
            LevelType.Stage => (level_title_stage, info.Stage.Level),
            LevelType.Trail => (level_title_trail, info.Trail.Level),
            LevelType.ClimbTower => (level_title_tower, info.ClimbTower.Level),
            _ => (level_title_tower, info.DisplayLevel),
        };
        LanguageMgr.getInstance().ApplyLanguage(textTitle, title);
        textTitle.Value = LanguageMgr.getInstance().GetNumbered(title.ToString(), number);
    }
}

/*
 * Builds a level's title from its type, which picks the language key, the word and the source of
 * the number.
 */
namespace LanternTiles;

/// <summary>Writes the name of a level: "Level 12".</summary>
public class Level : Behaviour
{
    public Text textTitle = null!;

    public void init(LevelInfo info)
    {
        var (key, word, number) = info.LevelType switch
        {
            LevelType.Normal => ("level_title_normal", "Level ", info.getLevelId()),
            LevelType.Adventure => ("level_title_adventure", "Rank ", info.Adventure.ID),
            LevelType.Stage => ("level_title_stage", "Level ", info.Stage.Level),
            LevelType.Trail => ("level_title_trail", "Level ", info.Trail.Level),
            LevelType.ClimbTower => ("level_title_tower", "Level ", info.ClimbTower.Level),
            _ => ("level_title_tower", "Level ", info.DisplayLevel),
        };
        // The number is appended to what this call leaves in the title, so the order matters: an
        // adventure with ID 7 takes "Rank " and then 7.
        LanguageMgr.getInstance().ApplyLanguage(textTitle, key, word);
        textTitle.Value += number;
    }
}

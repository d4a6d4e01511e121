using System.Numerics;

namespace LanternTiles;

// What lies behind the board, and the level's music.
public partial class GameScene2D
{
    public const string DEFAULT_AB_NAME = "game";
    public const string DEFAULT_BGM = "Assets/Update/Game/Game/Audio/bgm5.mp3";

    /// <summary>Music and background of a mode, and the bundle they lie in. Without a background it has that of the chapter.</summary>
    public record ModeConfig(string bgmName, string? bgPath = null, string abName = DEFAULT_AB_NAME);

    private static readonly ModeConfig bossModeConfig = new("Assets/Update/Game/Game/Audio/Boss_Time.mp3", "bgBoss_SkeletonData");

    private static readonly Dictionary<MissionMode, ModeConfig> modeConfig = new()
    {
        [MissionMode.Normal] = new(DEFAULT_BGM),
        [MissionMode.Rune] = new("Assets/Update/Game/Game/Audio/bgm_rune.mp3", "bgRune_SkeletonData"),
        [MissionMode.Sprite] = new("Assets/Update/Game/Game/Audio/bgm_elf.mp3", "bgElf_SkeletonData"),
        [MissionMode.Goblin] = new("Assets/Update/Game/Game/Audio/bgm_goblin.mp3", "bgGoblin_SkeletonData"),
        [MissionMode.Element] = new(DEFAULT_BGM, "bgbottle_SkeletonData"),
    };

    public Puppet bgAnim = null!;
    public Puppet goCloudAnim = null!;

    /// <summary>The music of the level, and the bundle it lies in.</summary>
    public string bgmNormal = DEFAULT_BGM;
    public string bgmAB = DEFAULT_AB_NAME;

    /// <summary>A level with several modes looks and sounds like a normal one.</summary>
    private ModeConfig? currentModeConfig =>
        modeConfig.GetValueOrDefault(missionData.modes.Length < 2 ? (MissionMode)missionData.mode : MissionMode.Normal);

    private void initBackground()
    {
        show(goCloudAnim, "cloud_SkeletonData", DEFAULT_AB_NAME);
        playCloudAnim("in");
        goCloudAnim.IsFrozen = true; // the clouds take long to draw for the first time: that is done before the leaves part
        var (path, bundle) = hasBoss ? (bossModeConfig.bgPath, bossModeConfig.abName) : findActivityBackground();
        if (!hasBoss)
            bgAnim.Node.Scale = new Vector2(getBackgroundScale(Screen.Size.X / Screen.Size.Y));
        if (string.IsNullOrEmpty(path) || string.IsNullOrEmpty(bundle))
            (path, bundle) = findModeBackground();
        show(bgAnim, path, bundle);

        static void show(Puppet puppet, string? path, string? bundle)
        {
            if (!string.IsNullOrEmpty(path) && !string.IsNullOrEmpty(bundle) && game.loadAsset<PuppetData>(path, bundle) is { } data)
                puppet.Data = data;
        }
    }

    /// <summary>Wider screens see a smaller picture: whole at 9:16, four fifths from 3:4 on.</summary>
    private static float getBackgroundScale(float aspect) => Math.Clamp(1 - (aspect - 0.5625f) / 0.1875f * 0.2f, 0.8f, 1);

    private (string? Path, string? Bundle) findActivityBackground()
    {
        switch (levelInfo.LevelType)
        {
            case LevelType.Trail:
                var trail = game.trailConfig?.OverallConfig.Unit;
                return (CollectHelper.GetItemWrap(trail?.BGPaths, levelInfo.Trail.Page - 1, null), trail?.BGabName);
            case LevelType.ClimbTower:
                return ("bg_tower_SkeletonData", DEFAULT_AB_NAME);
            case LevelType.Festival or LevelType.FestivalAdventure:
                var festival = game.festivalConfig.overallConfig.Unit;
                return (festival?.BGPaths.FirstOrDefault(), festival?.BGabName);
            default:
                var activity = game.GetActivityLevelInfo(levelInfo.LevelType)?.Config.OverallConfig.Unit;
                return (activity?.BGPath, activity?.BGabName);
        }
    }

    private (string? Path, string? Bundle) findModeBackground()
    {
        if (currentModeConfig is { bgPath: not null } mode)
            return (mode.bgPath, mode.abName);
        var chapter = game.chapterConfig.getDataById(levelInfo.Normal.Chapter);
        return (chapter?.BGPath, chapter?.AssetBundleName);
    }

    private void initBGM()
    {
        if (currentModeConfig is { } mode)
            (bgmNormal, bgmAB) = (mode.bgmName, mode.abName);
        var activity = levelInfo.LevelType is LevelType.Festival or LevelType.FestivalAdventure
            ? game.festivalConfig.overallConfig.Unit
            : game.GetActivityLevelInfo(levelInfo.LevelType)?.Config.OverallConfig.Unit;
        if (activity is { BGMPath: not "" })
            (bgmNormal, bgmAB) = (activity.BGMPath, activity.BGMabName);
        if (levelInfo.LevelType == LevelType.Adventure && game.adventureConfig.Overall is { BGMPath: not "" } adventure)
            (bgmNormal, bgmAB) = (adventure.BGMPath, adventure.BGMabName);
        if (hasBoss)
            (bgmNormal, bgmAB) = (bossModeConfig.bgmName, bossModeConfig.abName);
        Util.LogF("init bgm: {0}, {1}", bgmAB, bgmNormal);
    }

    /// <summary>Plays a movement of the background once, from its beginning.</summary>
    public void playBGAnim(string anim)
    {
        bgAnim.IsFrozen = false;
        bgAnim.Clear();
        bgAnim.SetUp();
        play(bgAnim, anim);
    }

    public void playCloudAnim(string anim)
    {
        goCloudAnim.IsFrozen = false;
        goCloudAnim.Clear();
        play(goCloudAnim, anim);
    }

    /// <summary>Without a background asset there is nothing to move.</summary>
    private static void play(Puppet puppet, string anim)
    {
        if (puppet.Data is not null)
            puppet.Play(anim, loops: false);
    }
}

namespace LanternTiles;

/// <summary>One goal of a level and how much of it there is.</summary>
public class TargetIcon : Behaviour
{
    /// <summary>Goals that no map has by itself: the witch, and several maps.</summary>
    public const int BossMode = 7, SeveralMapsMode = 8;

    /// <summary>The rune that stands for all of them.</summary>
    private const int AnyRune = (int)GameConfig.RUNE.Rune1;

    /// <summary>One picture for each <see cref="MissionMode"/>, 4 for levels with a big goblin, then those of the other goals.</summary>
    public List<Node> lstIcon = [];
    public Text? textTarget;

    public void init(EditorData data, int mode)
    {
        initTargetIcon(data, mode);
        initTargetNum(data, mode);
    }

    public void initTargetIcon(EditorData data, int mode)
    {
        var index = (MissionMode)mode == MissionMode.Goblin && data.units.Any(unit => unit.v == (int)GameConfig.GOBLIN.GoblinBig) ? mode + 1 : mode;
        if (index < 0 || index >= lstIcon.Count)
        {
            Util.LogF(LogLevel.Error, "invalid target idx: {0}, icons num: {1}", index, lstIcon.Count);
            return;
        }
        lstIcon.ForEach(icon => icon.IsActive = false);
        var shown = lstIcon[index];
        shown.IsActive = true;
        if ((MissionMode)mode == MissionMode.Rune)
        {
            shown.Find("mj")?.Get<MahjongImage>()?.setId(AnyRune);
            shown.Find("mj2")?.Get<MahjongImage>()?.setId(AnyRune);
        }
        if ((MissionMode)mode == MissionMode.Collect)
            shown.Get<Image>()!.Picture = CollectionManager.CurrentRes.spriteGoal;
        if ((MissionMode)mode == MissionMode.Normal && Game.instance?.tilesetConfig.GetUnit((int)MahjongImage.CurrentTileInfo!.ID) is { } set)
            shown.Get<TilesetIcon>()!.init(set.ID);
    }

    public void initTargetNum(EditorData data, int mode)
    {
        if (textTarget is null)
            return;
        Predicate<int> isCounted = (MissionMode)mode switch
        {
            MissionMode.Rune => GameConfig.isRune,
            MissionMode.Sprite => GameConfig.isSprite,
            MissionMode.Goblin => GameConfig.isGoblin,
            MissionMode.Element => GameConfig.isSpriteHome,
            MissionMode.Collect => GameConfig.isCollection,
            _ => id => GameConfig.isRealBodyMj(id) && !GameConfig.isSingleMj(id),
        };
        textTarget.Value = $"x{(mode is BossMode or SeveralMapsMode ? 1 : data.units.Count(unit => isCounted(unit.v)))}";
        textTarget.Node.IsActive = mode != SeveralMapsMode;
    }
}

/// <summary>Counts down how much of a goal is left.</summary>
public class GameTargetIcon : Behaviour
{
    public Text textTarget = null!;
    public Node goCheckMark = null!;

    public void updateTargetNum(int leftNum)
    {
        textTarget.Value = $"x{leftNum}";
        textTarget.Node.IsActive = leftNum > 0;
        goCheckMark.IsActive = leftNum <= 0;
    }
}

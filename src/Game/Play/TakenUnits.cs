namespace LanternTiles;

/// <summary>What was taken in this level, for results and achievements.</summary>
public sealed class TakenUnits(GameScene2D board)
{
    /// <summary>Ordinary tiles of the maps before.</summary>
    private readonly int clearedBefore = Game.getInstance().mahjong.currentData.ClearedTiles;

    /// <summary>The numbers that the scripts get at the end.</summary>
    internal EvtAchievementSettlement Settlement { get; } = new();

    public int collectCollectionNum { get; private set; }
    public int catchGhostNum { get; private set; }
    public int catchArmourerNum { get; private set; }

    /// <summary>Ordinary tiles, also those of the maps before.</summary>
    public int clearedTilesNum => clearedBefore + Settlement.removeNormalTilesNum;

    /// <summary>To be called once for each unit, when it has left the board or was freed or caught.</summary>
    public void Count(BaseUnit2D unit)
    {
        switch (unit)
        {
            case MahjongUnit2D:
                CountTile(unit.id);
                break;
            case IcingUnit2D:
                Settlement.disposeIcing++;
                break;
            case ArmourUnit2D:
                Settlement.disposeArmour++;
                break;
            case SpriteUnit2D:
                Settlement.rescueSpriteNum++;
                break;
            case GoblinUnit2D:
                CountGoblin((GameConfig.GOBLIN)unit.id);
                break;
            case HomeSpriteUnit2D:
                Settlement.collectElements++;
                break;
            case CollectionUnit2D:
                collectCollectionNum++;
                break;
            case GhostUnit2D:
                catchGhostNum++;
                break;
            case ArmourerUnit2D:
                catchArmourerNum++;
                break;
        }
    }

    private void CountTile(int id)
    {
        switch (GameConfig.getColor(id))
        {
            case GameConfig.COLOR.ITEM:
                Settlement.removePropTilesNum++;
                break;
            case GameConfig.COLOR.RUNE:
                Settlement.removeRuneTilesNum++;
                break;
            case GameConfig.COLOR.DESSERT:
                Settlement.removeCandiesTilesNum++;
                break;
            case GameConfig.COLOR.ROCK:
                Settlement.disposeRock++;
                Settlement.removeNormalTilesNum++;
                break;
            default:
                Settlement.removeNormalTilesNum++;
                break;
        }
    }

    private void CountGoblin(GameConfig.GOBLIN kind)
    {
        Settlement.catchGoblinsNum++;
        _ = kind switch
        {
            GameConfig.GOBLIN.GoblinSmall => Settlement.catchSmallGoblinsNum++,
            GameConfig.GOBLIN.GoblinBig => Settlement.catchBigGoblinsNum++,
            _ => Settlement.catchMidGoblinsNum++,
        };
    }

    /// <param name="timeLeft">Seconds on the level's clock.</param>
    /// <param name="isFirstPass">The newest level was won at the first try.</param>
    /// <param name="newestLevel">As far as the player had come before.</param>
    public void sendAchievenment(int timeLeft, bool isFirstPass, LevelInfoNormal newestLevel)
    {
        (Settlement.timerMissionLeftTime, Settlement.isFirstPass) = (timeLeft, isFirstPass);
        (Settlement.chapterId, Settlement.missionId) = (newestLevel.Chapter, newestLevel.Mission);
        Settlement.currentLevelId = board.levelInfo.getLevelId();
        EventManager.GetInstance().DispachLuaEvent(EventConfig.GAME.GAMEOVER_SETTLEMENT, Json.Write(Settlement));
    }
}

public partial class GameScene2D
{
    public TakenUnits takenUnits => field ??= new(this);
}

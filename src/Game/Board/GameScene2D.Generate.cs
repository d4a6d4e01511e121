using System.Collections;
using System.Numerics;

namespace LanternTiles;

// From the level record to the board in play: deals on a worker, then makes and files every unit.
public partial class GameScene2D
{
    /// <summary>The chance that the deal can be cleared.</summary>
    public float genSuccessRate = 1;

    /// <summary>Tiles that snow may use, as dealt.</summary>
    public int initMjNum;

    /// <summary>Ends the search for a deal when its board is gone.</summary>
    private readonly CancellationTokenSource dealCancellation = new();

    /// <summary>Deals the level of the layout in play, lays it out and lets it enter.</summary>
    public void startGenerate(Action? cb = null) => generate(missionData, () =>
    {
        cb?.Invoke();
        Run(afterGenerateCo(false));
        EventManager.GetInstance().DispachEvent(EventConfig.GAME.ENTER_GAME);
    });

    /// <param name="needReset">The bars are in already.</param>
    private IEnumerator afterGenerateCo(bool needReset)
    {
        yield return Wait.Seconds(0.1f);
        game.audioManager.PlayMusic(bgmNormal, false, bgmAB);
        if (isStageNew)
            playMJStageActionNew(needReset);
        else
            playMJStageAction(needReset);
    }

    /// <summary>Lays a level out on the layout in play. The search for a deal runs on a worker.</summary>
    public void generate(EditorData data, Action? successCB) => orGiveUp(() =>
    {
        var deal = prepareDeal(data);
        // The game waits for the result, not the board: when the player has left the scene meanwhile, the end of the search is
        // reported all the same.
        Worker.Run(deal.Search, result => orGiveUp(() => layOut(deal, result, successCB)), game);
    });

    private Deal prepareDeal(EditorData data)
    {
        fileUnits(data);
        var srcData = data.units.Where(unit => isDealt(GameConfig.getColor(unit.v))).Select(unit => Unit2Tile(unit, true)).ToList();
        var config = game.inGameConfig;
        var model = new MahjongLayout(srcData, data.difficulty, data, game.gameDifficultyDis)
        {
            SkipUpdateFreeTiles = true,
            SkipUpdateLockTiles = true,
            MaxShuffleTimes = config.MaxGenerateShuffleTimes,
            MaxShuffleTime = config.MaxGenerateShuffleTime,
        };
        layoutInfo.layout = model;

        return new Deal(data, model, srcData, config, chooseDealParam(srcData.Count, config))
        {
            PrebuildTimes = game.player.getPropInt(Player.PROP_KEY.K_PREBUILD_LAYOUT_USE_TIMES, 0),
        };
    }

    /// <summary>Sprites and goblins come after the deal; what holds magic tiles isn't on the board at first.</summary>
    private static bool isDealt(GameConfig.COLOR color) =>
        color is not (GameConfig.COLOR.SPRITE or GameConfig.COLOR.GOBLIN or GameConfig.COLOR.MAGIC_HOLDER);

    private void fileUnits(EditorData data)
    {
        layoutInfo.generateTileInfo.Clear();
        foreach (var unit in data.units)
            layoutInfo.generateTileInfo.AddTile(Unit2Tile(unit, true), (int)GameConfig.getColor(unit.v));
    }

    /// <summary>A few deals are meant to block before their end; the configuration says how many and where.</summary>
    internal MahjongLayout.ShuffleParam chooseDealParam(int tileNum, InGameConfig config)
    {
        var param = new MahjongLayout.ShuffleParam { IsGenerate = true, Cancel = dealCancellation.Token };
        var streak = game.player.levelStreakData.Streak;
        var isNormal = levelInfo.LevelType == LevelType.Normal;
        if (!isNormal || Player.getLevelID(levelInfo.Normal.Chapter, levelInfo.Normal.Mission) >= config.FailLayoutUnlockLevel)
        {
            var unit = config.GetFailLayoutConfigUnit(getDifficult());
            var failRate = unit?.FailProbability ?? 0;
            if (unit is not null && isNormal)
                failRate += config.GetFailLayoutStreakConfigUnit(streak)?.ProbabilityCorrection ?? 0;
            genSuccessRate = 1 - failRate;
            if (unit is not null && Util.DefaultRandom.NextSingle() < failRate)
            {
                param.IsIgnoreFillAll = true;
                param.MinStep = (int)(unit.MinStepRate * (tileNum / 2));
                param.MaxStep = (int)(unit.MaxStepRate * (tileNum / 2));
                Util.LogF("fail layout generate: pro:{0}, cnt:{3}, min:{1}, max:{2}", failRate, param.MinStep, param.MaxStep, tileNum);
            }
        }
        Util.LogF("layout generate: pro:{0}, diff:{1}, streak:{2}", genSuccessRate, getDifficult(), streak);
        return param;
    }

    /// <summary>One search for a deal. It has the board model for itself until it ends.</summary>
    private sealed class Deal(
        EditorData data, MahjongLayout model, List<Tile> srcData, InGameConfig config, MahjongLayout.ShuffleParam param)
    {
        /// <summary>Prebuilt deals that this player has had: they are taken in turn.</summary>
        public int PrebuildTimes { get; set; }

        private PrebuildInfoUnit[] Prebuilt => data.prebuildInfo?.units ?? [];

        public MahjongLayout.ShuffleResult? Search()
        {
            var usesPrebuilt = config.MaxPrebuildNum > 0 && Prebuilt.Length > 0;
            var result = usesPrebuilt ? null : model.Generate(data.fix, param);
            model.MaxShuffleTimes = config.MaxNoGenerateShuffleTimes;
            model.MaxShuffleTime = config.MaxNoGenerateShuffleTime;
            if (result is not { IsSuccess: true })
                Util.Log("generate shuffle", LogLevel.Warning);

            if (SecretDoor.prebuildIndex >= Prebuilt.Length)
                Util.LogF(LogLevel.Warning, "want use prebuild:{0}, but max is {1}", SecretDoor.prebuildIndex, Prebuilt.Length - 1);
            else if (SecretDoor.prebuildIndex >= 0)
                result = Use(SecretDoor.prebuildIndex);

            if (result is null && usesPrebuilt)
                result = Use(PrebuildTimes++ % Math.Min(Prebuilt.Length, config.MaxPrebuildNum));
            return result ?? DealAnyhow();
        }

        private MahjongLayout.ShuffleResult? Use(int index)
        {
            Util.LogF("use prebuild: {0}", index);
            return model.Generate(data.fix, new() { IsGenerate = true, PrebuildInfoUnit = Prebuilt[index] });
        }

        /// <summary>Deals without the rules that make a deal good. Perhaps the board can't be cleared then.</summary>
        private MahjongLayout.ShuffleResult? DealAnyhow() =>
            model.ResetTiles(srcData, true, false) ? model.Shuffle(new() { Cancel = param.Cancel }) : null;
    }

    private void layOut(Deal deal, MahjongLayout.ShuffleResult? result, Action? successCB)
    {
        if (!this.Exists())
        {
            Util.Log("generate fail: gameobject is destroyed");
            FirebaseManager.LogEvent(nameof(EventConfig.Exception.LayoutGenerateError));
            return;
        }
        game.player.ByItself(() => game.player.saveProp(Player.PROP_KEY.K_PREBUILD_LAYOUT_USE_TIMES, deal.PrebuildTimes));
        if (result is not { Result.Count: > 0 }) // a board without tiles would never end
        {
            onGenerateFail();
            return;
        }
        Util.LogF("generate fail times: {0}", layout.LastGenerateFailTimes);
        addTiles(result.Result.Values);
        if (isBossLayout)
        {
            updateRealBody(false);
            updateLayerInfo();
            sortSiblingIndex();
        }
        else
        {
            checkDT2Trigger();
            addUnits();
            showLayout();
        }
        successCB?.Invoke();
    }

    private void addTiles(IEnumerable<Tile> tiles)
    {
        foreach (var tile in tiles)
        {
            if (LayoutInfo.isMovedByShuffle(tile))
                addMJSceneObject(tile, null, null, false);
        }
        initMjNum = mjCommonList.Count(isLegalSnowMJ);
    }

    /// <summary>Everything that stands beside the tiles, on them or in their place.</summary>
    private void addUnits()
    {
        addSprites(unitsOf(GameConfig.COLOR.SPRITE));
        addGoblins(unitsOf(GameConfig.COLOR.GOBLIN));
        foreach (var kind in UnitKinds)
            addUnits(unitsOf(kind.Colour));
        gameplayManager.Init();
        updateRealBody(false);
        addAttachs();
        Util.LogF("common:{0}, rune:{1}, sprite:{2}, goblins:{3}", mjCommonList.Count, mjRuneList.Count, mjSpriteList.Count, mjGoblinList.Count);

        handlePreGameReplaceItem();
        if (isTriggerDT2)
        {
            initDT2Poss(layout);
            addDT2s();
        }
        dealMJInclusionDeps(true);
        initSnow();
        initJewel();
        UnitKinds.ForEach(kind => kind.Begin());
    }

    /// <summary>Sprites look towards the middle of the board.</summary>
    private void addSprites(List<EditorMJUnit> units)
    {
        var middle = mjList.Count == 0 ? 0 : (mjList.Min(mj => mj.Pos.x) + mjList.Max(mj => mj.Pos.x)) / 2;
        foreach (var unit in units)
        {
            var sprite = InstantiateSprite2D(unit.v);
            sprite.Node.SetParent(mjLayer, keepPlace: false);
            sprite.Node.Scale = new Vector2(MahjongUnit2D.DEFAULT_SCALE);
            sprite.init(unit.pos, unit.v);
            sprite.SetFlipX(unit.x < middle);
            layoutInfo.Add(sprite);
        }
    }

    private List<EditorMJUnit> unitsOf(GameConfig.COLOR color) => [.. missionData.units.Where(unit => GameConfig.isMJColor(unit.v, color))];

    private void showLayout()
    {
        updateLayerInfo();
        sortSiblingIndex();
        initTargetIcon();
        multiLevelProgressNum = mjCommonList.Count;
        updateTargetNum();
        setMJToCenter(true, 0, null, true);
    }

    /// <summary>The difficulty of the map in play.</summary>
    public int getDifficult()
    {
        var (preGame, mahjong) = (game.preGame, game.mahjong);
        return missionInfo.Difficults.Count == 0
            ? preGame.currentDifficult
            : missionInfo.Difficults[Math.Min(mahjong.currentData.MapIndex, missionInfo.Difficults.Count - 1)];
    }

    /// <summary>The next map of an adventure comes on the same board, behind the leaves.</summary>
    public void NextAdventureMap()
    {
        var adventure = levelInfo.Adventure;
        adventure.MapIndex++;
        var mapId = game.adventureConfig.getMapId(adventure.ID, adventure.Times, adventure.MapIndex);
        if (game.mission.parseMission(mapId) is not { } data)
        {
            onGenerateFail();
            return;
        }
        Util.playLeafAnim("in", () =>
        {
            layoutInfo.missionData = data;
            regenerate(data);
        }, stayCover: true);
    }

    /// <summary>Lays another map out on this board. The bars stay, what was there goes.</summary>
    public void regenerate(EditorData data)
    {
        state.Reenter();
        isCovered = true;
        clearMjLayer();
        generate(data, () => Run(afterGenerateCo(true)));
    }

    /// <summary>Destroys and forgets everything that was laid out.</summary>
    private void clearMjLayer()
    {
        selectedMJ = null;
        hideSelectFrame();
        hideHelpFrame();
        attachManagers.ForEach(manager => manager.UnattachAll());
        foreach (var node in mjLayer.Children.Concat(mjScaleRoot.Children)) // units that fly have left the layer of the tiles
        {
            if (node.Get<BaseUnit2D>() is not null)
                node.Destroy();
        }
        layoutInfo = layoutInfos[MultiLayoutNormal] = new LayoutInfo { missionData = missionData };
        replacedItemMjs.Clear();
        clearRunes();
    }
}

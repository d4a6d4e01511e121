using System.Numerics;

namespace LanternTiles;

// In the first mode the boss has a board of his own, full of magic tiles. Boss time shows it, each time as it was left.
public partial class GameScene2D
{
    public Template pbMagicShowView = null!;

    /// <summary>The board of the boss is in play.</summary>
    private bool isBossLayout => layoutInfo != layoutInfos[MultiLayoutNormal];

    /// <summary>The record of the level itself, whichever board is in play.</summary>
    private EditorData levelData => layoutInfos[MultiLayoutNormal].missionData!;

    /// <summary>Deals the boss's board first, then that of the level.</summary>
    private void startBossMissionGenerate(BossBattle battle)
    {
        var data = game.preGame.bossMissionData ?? game.mission.parseMission(battle.Config.damageLevel);
        if (data is null)
        {
            onGenerateFail();
            return;
        }
        layoutInfo = layoutInfos[MultiLayoutBoss] = new LayoutInfo { missionData = replaceBossMission(data, battle.Tiles.currentBossTileIDs) };
        generate(missionData, () =>
        {
            updateBossTileNum();
            switchLayout(layoutInfos[MultiLayoutNormal]);
            startGenerate(battle.Tiles.prepareBossMJ);
        });
    }

    /// <summary>A copy of a level in which all ordinary tiles are magic.</summary>
    internal static EditorData replaceBossMission(EditorData data, IReadOnlyList<int> replaceIDs)
    {
        var copy = data.ShallowCopy();
        copy.prebuildInfo = null; // the deals stored with the level have its ordinary faces
        copy.units = [.. data.units.Select(unit => unit.Clone())];
        EditorMJUnit[] replaced = [.. copy.units.Where(isReplaced)];
        foreach (var (unit, face) in replaced.Zip(FaceChange.Spread(replaceIDs, replaced.Length)))
            unit.v = face;
        return copy;

        static bool isReplaced(EditorMJUnit unit) =>
            unit.v <= 0 || GameConfig.isCommonMJ(unit.v) || GameConfig.isMJColor(unit.v, GameConfig.COLOR.ITEM_REPLACE_DESSERT);
    }

    private void switchLayout(LayoutInfo newLayout)
    {
        unSelectMahjong(false);
        hideHelpFrame();
        var oldLayout = layoutInfo;
        changeParent(mjLayer, rootOf(oldLayout));
        layoutInfo = newLayout;
        setMJToCenter(true, 0, null, isForce: true);
        changeParent(rootOf(newLayout), mjLayer);
        dealMJInclusionDeps(false); // the torch shines on the boss's board, too
        tryHelp();

        Node rootOf(LayoutInfo info) => info.goRoot ??= new Node("layoutRoot", mjScaleRoot) { IsActive = false };
    }

    private static void changeParent(Node from, Node to)
    {
        foreach (var unit in from.Children)
            unit.SetParent(to, keepPlace: false);
    }

    /// <summary>Boss time begins.</summary>
    public void switchIntoBossLayout()
    {
        resetForSwitch();
        After(0.8f, showMagicShowView);
        switchBehindCurtain("swicth boss layout", layoutInfos[MultiLayoutBoss], () =>
        {
            updateBossTileNum();
            battle!.Stage.bossTimer.SetMeaning("boss_bar_left");
            battle.Stage.bossUI.playAnimIdle();
            After(0.8f, () => setBossEffectEnable(true));
        });
    }

    /// <summary>Boss time is over. A pair that opens the next one is there at once.</summary>
    public void switchIntoPreBossLayout()
    {
        resetForSwitch();
        switchBehindCurtain("swicth pre boss layout", layoutInfos[MultiLayoutNormal], () =>
        {
            battle!.Tiles.tryGenerateBossMJ(ignoreMJSprite: false);
            battle.Stage.bossTimer.SetMeaning("boss_bar_tiles");
            tryHelp();
        });
    }

    private void switchBehindCurtain(string reason, LayoutInfo newLayout, Action switched)
    {
        lockTouch(reason);
        StopClocks(reason);
        battle!.Stage.playSwitchAnim(() =>
        {
            switchLayout(newLayout);
            switched();
            updateTargetNum();
        }, () =>
        {
            RunClocks(reason);
            unlockTouch(reason);
            checkGameOver(false)?.Invoke();
        });
    }

    /// <summary>Neither a combo nor dessert time goes over to another board.</summary>
    private void resetForSwitch()
    {
        comboObject.resetCombo();
        Play(comboObject.Node.ScaleTo(1, 0.5f));
    }

    private void showMagicShowView()
    {
        var banner = pbMagicShowView.Make<ViewAction>(Util.getCurrentCanvas());
        banner.After(1.67f, () => banner.close());
    }

    /// <summary>The timer tells how many magic tiles wait on the boss's board.</summary>
    private void updateBossTileNum()
    {
        if (battle is { HasOwnBoard: true })
            battle.Stage.bossTimer.updateMagicNum(layoutInfos[MultiLayoutBoss].mjCommonList.Count);
    }
}

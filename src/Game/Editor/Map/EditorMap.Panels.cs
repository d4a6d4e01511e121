/*
 * Builds the panels around the board and connects their controls to the methods that edit, save
 * and leave a map. initComponent creates the layers, goals, palette and counters and fills the
 * choice lists; initEvents wires the buttons, the drag, the toggles and the repeated look at the
 * file. Buttons that leave the map go through wrapExitAction, which asks first when work is
 * unsaved. The goal toggles write into modes, from which dump takes the level's goals.
 */
namespace LanternTiles;

// The panels around the board.
public partial class EditorMap
{
    private readonly EditorJump jumper = null!;
    private readonly Button btnReturn = null!, btnPrevLevel = null!, btnNextLevel = null!, btnSetMission = null!;
    private readonly Button btnSave = null!, btnSaveAs = null!, btnExport = null!, btnRedo = null!, btnUndo = null!;
    private readonly Button btnCopyLayer = null!, btnPasteLayer = null!, btnDelLayer = null!, btnDelPrebuild = null!;
    private readonly TextField inputDelPrebuildNum = null!;
    private readonly Toggle toggleEffect = null!, toggleTorch = null!, toggleArgs = null!;

    /// <summary>The settings that hardly any level changes.</summary>
    private readonly Node goUnusualy = null!;
    private readonly ChoiceList dropdownMode = null!;
    private readonly Node toggleGroupModes = null!;
    private readonly Template pbToggleMode = null!;
    private readonly ToggleGroup layerGroup = null!;
    private readonly ChapterDrag boardDrag = null!;
    private readonly OrderedDictionary<int, Toggle> modeToggles = [];

    private void initComponent()
    {
        Util.Log("create layers");
        for (var i = 0; i < layerNum; i++)
        {
            var layer = i;
            // Must come before the toggle is used, since lstLayerToggle is indexed by layer right
            // after.
            createLayer(layer);
            lstLayerToggle[layer].Group = layerGroup;
            lstLayerToggle[layer].Changed += isOn =>
            {
                if (isOn)
                    switchLayer(layer, updateToggle: false);
            };
        }
        initModes();
        initDropMJs();
        initCounts();
        dropOper.Add(Enum.GetNames<OPType>());
        // Offers 0 to 5, so the chosen index is the difficulty itself and dump can store it
        // unchanged.
        difficulty.Add(Enumerable.Range(0, 6).Select(level => $"{level}"));
        difficultyArithmetic.Add(Enum.GetNames<MahjongLayout.DifficultyArithmetic>());
        specialType.Add(Enum.GetNames<MahjongLayout.SpecialType>());
    }

    private void initModes()
    {
        dropdownMode.Add(Enum.GetNames<MissionMode>());
        dropdownMode.Changed += idx => Util.LogF("mode onValueChanged idx = {0}", idx);
        foreach (var mode in Enum.GetValues<MissionMode>())
        {
            var toggle = pbToggleMode.Make<Toggle>(toggleGroupModes);
            foreach (var label in toggle.Node.AllBelow<Text>())
                label.Value = $"{mode}";
            // Switching a goal off stores false and keeps its key, so a goal that is switched on
            // again returns to its old place in the order.
            toggle.Changed += isOn => modes[(int)mode] = isOn;
            modeToggles[(int)mode] = toggle;
        }
        // Comes after the handlers are connected, so that Normal also gets into modes.
        modeToggles[(int)MissionMode.Normal].IsOn = true;
    }

    private void updateModeToggles()
    {
        var goals = modes.ToList(); // the toggles write into it
        foreach (var (mode, toggle) in modeToggles)
            toggle.IsOn = goals.Contains(new(mode, true));
    }

    private void initEvents()
    {
        jumper.initEvent(wrapExitAction, force: true);
        Loop.MayClose = MayClose;
        btnReturn.Clicked = wrapExitAction(editor.showChapters);
        // mapID is read at the click, not here, so after saveAs the neighbours are those of the
        // new map.
        btnPrevLevel.Clicked = wrapExitAction(() => editor.showMap(mapID.GetNewMapInfo(-1)));
        btnNextLevel.Clicked = wrapExitAction(() => editor.showMap(mapID.GetNewMapInfo(+1)));
        btnSetMission.Clicked = setMission;
        btnSave.Clicked = save;
        btnSaveAs.Clicked = saveAs;
        btnExport.Clicked = () =>
        {
            if (dump() is { } data)
                editor.exportMap(mapID, data, isChapter: true);
        };
        btnUndo.Clicked = undo;
        btnRedo.Clicked = redo;
        btnCopyLayer.Clicked = () => tryOp(OPType.CopyLayer);
        btnPasteLayer.Clicked = () => tryOp(OPType.PasteLayer);
        btnDelLayer.Clicked = () => tryOp(OPType.EraseLayer);
        btnDelPrebuild.Clicked = deletePrebuild;
        btnTest.Clicked = () =>
        {
            calComplexity();
            test();
        };
        boardDrag.EOnDrag += pointer =>
        {
            // Only the middle button moves the board; opUpdate uses the left and right ones.
            if (pointer.Button == PointerButton.Middle)
                mjScaleRoot.WorldPosition += pointer.Movement;
        };
        initToggles();
        Every(FileCheckInterval, followFile);
    }

    private void initToggles()
    {
        toggleFix.Changed += isOn =>
        {
            // Refuses to fix the level while a tile is empty. Resetting the toggle below raises
            // this handler again, which then returns at once because isOn is false.
            if (!isOn || lstMj.Find(mj => GameConfig.isEmptyMj(mj.id)) is not { } empty)
                return;
            Util.LogF(LogLevel.Error, "存在未固定牌面: {0} (this tile has no fixed face yet)", empty.Pos);
            toggleFix.IsOn = false;
        };
        toggleEffect.Changed += showWithoutGrid;
        toggleTorch.Changed += isOn =>
        {
            // updateFix reads this flag, so it has to be set first.
            isTorchOn = isOn;
            updateFix();
        };
        toggleArgs.Changed += isOn => goUnusualy.IsActive = isOn;
        // The record is thrown away; dump is called because it runs tryUpdatePairsCount on the
        // way.
        toggleAutoPairsCount.Changed += _ => dump();
    }
}

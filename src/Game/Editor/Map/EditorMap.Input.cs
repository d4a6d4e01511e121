/*
 * Turns mouse strokes, shortcuts and the wheel into operations on the map. Update replays the
 * collected strokes first, then brings the cursor, the shortcuts and the zoom up to date. Clicks
 * and layer shortcuts meet in tryOp, which builds a unit at the cursor and hands it to doOp. No
 * shortcut works before initShortcuts has filled the list.
 */
using System.Numerics;

namespace LanternTiles;

// Mouse and keys.
public partial class EditorMap
{
    private const float MinScale = 0.5f, MaxScale = 16;
    private const float ZoomStep = 0.05f; // of the scale, for a notch of the wheel

    private readonly ChoiceList dropOper = null!;

    /// <summary>The last key of each is the one that must go down, the others are held.</summary>
    private readonly List<(Key[] Keys, Action Action)> shortcuts = [];

    /// <summary>
    /// The index is cast straight to OPType. The list is filled from Enum.GetNames, which sorts by
    /// value, so the values must run from 0 without gaps.
    /// </summary>
    public OPType currentOperType => (OPType)dropOper.Chosen;

    public void Update()
    {
        if (Time.Scale == 0)
            return; // a question is open
        foreach (var stroke in boardPointer.Strokes)
        {
            // The cursor has to be at the stroke's place first, because tryOp takes the unit's
            // position from it.
            updateCursor(stroke.Place, isOver: true);
            opUpdate(stroke);
        }
        updateCursor();
        updateShortCut();
        updateMjRootScale();
    }

    /// <summary>Does something with a new unit at the cursor.</summary>
    public void tryOp(OPType op) => doOp(op, new EditorMJUnit(getEditCenterPos(), editValue, inputUnitParam.Text));

    private void opUpdate(BoardPointer.Stroke stroke)
    {
        var isSelecting = Input.IsHeld(Key.Space);
        switch (stroke)
        {
            case { Button: PointerButton.Left, IsDown: true } when isSelecting:
                clipboard.StartSelectedPos = null;
                tryOp(OPType.StartSelect);
                break;
            case { Button: PointerButton.Left, IsDown: false }:
                tryOp(isSelecting ? OPType.FinishSelect : clipboard.Count > 0 ? OPType.Paste : currentOperType);
                break;
            case { Button: PointerButton.Right, IsDown: false }:
                tryOp(clipboard.Count > 0 ? OPType.ClearClipboard : OPType.Erase);
                break;
        }
    }

    private void initShortcuts()
    {
        registerShortCut(save, Key.Space, Key.S);
        registerShortCut(undo, Key.Space, Key.Z);
        registerShortCut(redo, Key.Space, Key.Y);
        registerShortCut(() => tryOp(OPType.CopyLayer), Key.Space, Key.C);
        registerShortCut(() => tryOp(OPType.PasteLayer), Key.Space, Key.V);
        registerShortCut(() => tryOp(OPType.EraseLayer), Key.Space, Key.D);
        registerShortCut(() => tryOp(OPType.EraseSelect), Key.Space, Key.Delete);
        registerShortCut(dumpHistory, Key.Space, Key.H);
        for (var i = 0; i < layerNum; i++)
        {
            // Each closure needs its own copy; the loop variable is shared and would end as
            // layerNum for them all.
            var layer = i;
            registerShortCut(() => switchLayer(layer, updateToggle: true), Key.Digit0 + layer);
            registerShortCut(() => switchLayer(layer, updateToggle: true), layer == 0 ? Key.Keypad0 : Key.Keypad1 + layer - 1);
        }
    }

    private void registerShortCut(Action action, params Key[] keys) => shortcuts.Add((keys, action));

    private void updateShortCut()
    {
        if (Input.IsTyping)
            return;
        foreach (var (keys, action) in shortcuts)
        {
            // A shortcut of one key leaves an empty range, for which TrueForAll is true, so a
            // digit also works while Space is held.
            if (Input.WasPressed(keys[^1]) && Array.TrueForAll(keys[..^1], Input.IsHeld))
                action();
        }
    }

    private void updateMjRootScale()
    {
        var (step, scale) = (boardPointer.Wheel * ZoomStep, mjScaleRoot.Scale.X);
        // Each limit stops only its own direction, so the way back stays open. The step is added,
        // not multiplied: a Wheel of 1 gives 0.05 at scale 1 and at scale 10.
        if (step < 0 && scale > MinScale || step > 0 && scale < MaxScale)
            mjScaleRoot.Scale = new Vector2(scale + step);
    }
}

using System.Numerics;
using SkiaSharp;

namespace LanternTiles;

// The cursor: a frame around the cells that the next unit would take.
public partial class EditorMap
{
    private static readonly SKColor editorDefaultColor = SKColors.White;

    private static readonly Dictionary<GameConfig.COLOR, SKColor> editorColors = new()
    {
        [GameConfig.COLOR.RUNE] = SKColors.Blue,
        [GameConfig.COLOR.SPRITE] = SKColors.Magenta,
        [GameConfig.COLOR.GOBLIN] = SKColors.Lime,
    };

    private readonly Node editTile = null!;
    private readonly BoardPointer boardPointer = null!;
    private readonly TextField inputUnitParam = null!;

    /// <summary>The cell under the pointer, as (x, z).</summary>
    private (int x, int z) editPos;

    /// <summary>The unit that a click places; the empty tile at first.</summary>
    private int editValue = -1;

    /// <summary>Of that unit, in cells.</summary>
    private int editWidth = MahjongUnit2D.DEFAULT_WIDTH, editLength = MahjongUnit2D.DEFAULT_LENGTH;

    private bool isCursorShown => editTile.IsActive;

    /// <summary>Chooses what a click places.</summary>
    /// <param name="param">Its setting; the old one stays when left out.</param>
    public void updateSelectedMJ(int mjID, string? param)
    {
        GameConfig.getMJWL(mjID, out var w, out var l);
        (editValue, editWidth, editLength) = (mjID, w * MahjongUnit2D.DEFAULT_WIDTH, l * MahjongUnit2D.DEFAULT_LENGTH);
        editTile.Scale = new Vector2(w, l) * UnitGenerator.DefaultScale;
        editTile.Get<Image>()!.Colour = editorColors.GetValueOrDefault(GameConfig.getColor(mjID), editorDefaultColor);
        inputUnitParam.Text = param ?? inputUnitParam.Text;
        dropMJ.Chosen = allIDs.IndexOf(mjID);
        updateCursor();
    }

    private (int x, int z) getMousePos(Vector2 pointer)
    {
        var place = mjLayer.ToLocal(pointer) - MahjongUnit2D.getLayerOff(layerID);
        return ((int)(place.X / MahjongUnit2D.GRID_WIDTH), (int)(place.Y / MahjongUnit2D.GRID_LENGTH));
    }

    /// <summary>The middle of the unit whose upper left cell is the one under the pointer.</summary>
    private Int3 getEditCenterPos() => new(editPos.x + editWidth / 2, layerID, editPos.z - editLength / 2 + 1);

    private void updateCursor() => updateCursor(Input.Pointer, boardPointer.IsOver);

    /// <summary>Shows the cursor where the unit fits into the grid, with what waits to be pasted.</summary>
    /// <param name="pointer">Its place, on screen.</param>
    /// <param name="isOver">It is on the board, and nothing is before it.</param>
    private void updateCursor(Vector2 pointer, bool isOver)
    {
        editPos = getMousePos(pointer);
        var centre = getEditCenterPos();
        editTile.IsActive = isOver && !isOverRangeTile(new EditorMJUnit(centre, editValue));
        editTile.Position = MahjongUnit2D.getPos(centre);
        goClipBoard.IsActive = isCursorShown && clipboard.Count > 0;
        goClipBoard.Position = editTile.Position + new Vector2(
            MahjongUnit2D.GRID_WIDTH * (1 - clipboard.Left), MahjongUnit2D.GRID_LENGTH * (lengthNum - 1 - clipboard.Top));
    }
}

/*
 * Carries the clipboard card along with the pointer and, when it is let go over a level, writes
 * its map over that level's map. BeginDrag notes the card's parent and position, and EndDrag needs
 * both to put it back if no level was hit. After a hit the card is destroyed, even if the question
 * in PutInto is still open.
 */
using System.Numerics;

namespace LanternTiles;

/// <summary>The copy in the clipboard slot. Dragged onto a level, its map takes the place of the one there.</summary>
public sealed class EditorLevelCopyDrag : Behaviour, IDrag
{
    private Vector2 oldPos;
    private Node? oldParent;

    public bool BeginDrag(PointerEvent pointer)
    {
        if (pointer.Button != PointerButton.Left)
            return false;
        Util.Log("start drag level");
        (oldPos, oldParent) = (Node.Position, Node.Parent);
        Node.SetParent(Util.getCurrentCanvas());
        // Otherwise the card itself would lie under the pointer, and EndDrag would not find the
        // level beneath it.
        Node.TakesHits = false;
        Drag(pointer);
        return true;
    }

    public void Drag(PointerEvent pointer) => Node.WorldPosition = pointer.Position;

    public void EndDrag(PointerEvent pointer)
    {
        Util.LogF("drag level copy to: {0}", pointer.Over);
        if (pointer.Over?.GetAbove<EditorLevelDrag>()?.Get<EditorLevelIcon>() is { } level)
        {
            PutInto(level.config.MapID!);
            Node.Destroy();
            return;
        }
        Node.SetParent(oldParent, keepPlace: false);
        Node.Position = oldPos;
        Node.TakesHits = true;
    }

    /// <summary>The map may have been edited since it was laid down here.</summary>
    private void PutInto(MapInfo target)
    {
        var (copy, editor) = (Get<EditorLevelIcon>()!, MapEditorScene2D.getInstance()!);
        var source = copy.config.MapID!;
        // The map is read now, not in Put, which may run from the dialog when this card is already
        // gone.
        if (editor.pool.ReadNewest(copy.data?.guid ?? "", source) is not { } map)
            Util.LogF(LogLevel.Error, "map: {0}, don`t exist", source);
        else if (editor.pool.IsOnlyOne(target))
            editor.map.showDialog($"Replace {target.Name}?", "Its map is nowhere else: it would be gone.", "Replace", "Keep it", Put, null);
        else
            Put();

        void Put() => editor.pool.RefreshAfter(() => EditorTarget.Replace(target, map));
    }
}

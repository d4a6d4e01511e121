namespace LanternTiles;

/// <summary>A level that is dragged leaves a copy in the clipboard slot.</summary>
public sealed class EditorLevelDrag : Behaviour, IDrag
{
    private readonly Template dragPb = null!;
    private EditorLevelIcon? drag;

    /// <summary>The slot; the grid sets it.</summary>
    public Node? goTarget;

    public bool BeginDrag(PointerEvent pointer)
    {
        if (pointer.Button != PointerButton.Left)
            return false;
        drag = dragPb.Make<EditorLevelIcon>(Util.getCurrentCanvas());
        drag.init(Get<EditorLevelIcon>()!.config);
        drag.Node.TakesHits = false; // else it always lies under the pointer itself
        Drag(pointer);
        return true;
    }

    public void Drag(PointerEvent pointer)
    {
        if (drag.Exists())
            drag.Node.WorldPosition = pointer.Position;
    }

    public void EndDrag(PointerEvent pointer)
    {
        if (!drag.Exists())
            return;
        Util.LogF("drag level to: {0}", pointer.Over);
        if (goTarget is not null && pointer.Over?.IsBelow(goTarget) == true)
        {
            goTarget.DestroyChildren();
            drag.Node.SetParent(goTarget, keepPlace: false);
            drag.Node.Position = default;
            drag.Node.TakesHits = true;
        }
        else
        {
            drag.Node.Destroy();
        }
        drag = null;
    }
}

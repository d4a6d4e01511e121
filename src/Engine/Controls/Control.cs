namespace LanternTiles.Engine;

/// <summary>Something to press. A disabled one lets the press through to what is above it in the tree.</summary>
public abstract class Control : Behaviour, ISelect
{
    /// <summary>False: it takes the press but doesn't react. This is apart from being enabled.</summary>
    public bool IsInteractable { get; set; } = true;

    public bool Reacts => IsRunning && IsInteractable && Node.IsInteractableInTree;

    public virtual void Select() { }
    public virtual void Deselect() { }
}

namespace LanternTiles;

/// <summary>Something that rides a tile and counts the turns.</summary>
public abstract class UnitAttachment : Behaviour
{
    /// <summary>Its turns are over.</summary>
    public bool IsFinished { get; set; }

    public virtual void Reset() { }
    public virtual void Restart() { }
    public virtual void Unattach() { }
    public virtual void SetMaxCountDown(int turns) { }

    /// <summary>One turn less.</summary>
    public virtual void UpdateCountDown() { }
    public virtual void UpdateCountDown(int turns) { }
}

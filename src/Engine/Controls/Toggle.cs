namespace LanternTiles.Engine;

/// <summary>On or off. Whoever changes it, a click or the game, the handlers are told when the state changes.</summary>
public sealed class Toggle : Control, IClick
{
    private bool isOn;

    public bool IsOn
    {
        get => isOn;
        set
        {
            if (isOn == value || !value && Group?.Keeps(this) == true)
                return;
            isOn = value;
            Show();
            if (value)
                Group?.TurnOffOthers(this);
            Guard.Call(Changed, value, this);
        }
    }

    /// <summary>Who is told of the new state. Null clears the list.</summary>
    public Action<bool>? Changed { get; set; }

    /// <summary>Shown while it is on, and while it is off.</summary>
    public Node? OnMark { get; set; }
    public Node? OffMark { get; set; }

    /// <summary>At most one of a group is on.</summary>
    public ToggleGroup? Group
    {
        get;
        set
        {
            field?.Leave(this);
            field = value;
            field?.Join(this);
        }
    }

    public void Click(PointerEvent pointer)
    {
        if (pointer.Button == PointerButton.Left && Reacts)
            IsOn = !IsOn;
    }

    protected override void Created() => Show();
    protected override void Destroyed() => Group = null;

    private void Show()
    {
        if (OnMark.Exists())
            OnMark.IsActive = isOn;
        if (OffMark.Exists())
            OffMark.IsActive = !isOn;
    }
}

namespace LanternTiles.Engine;

/// <summary>Toggles of which at most one is on.</summary>
public sealed class ToggleGroup : Behaviour
{
    private readonly List<Toggle> toggles = [];

    /// <summary>The one that is on can be switched off, so that none is.</summary>
    public bool AllowsNone { get; set; }

    public Toggle? Current => toggles.Find(toggle => toggle.IsOn);

    internal void Join(Toggle toggle)
    {
        toggles.Add(toggle);
        if (toggle.IsOn)
            TurnOffOthers(toggle);
    }

    internal void Leave(Toggle toggle) => toggles.Remove(toggle);

    internal bool Keeps(Toggle toggle) => !AllowsNone && toggles.TrueForAll(other => other == toggle || !other.IsOn);

    internal void TurnOffOthers(Toggle toggle)
    {
        foreach (var other in toggles.ToArray())
        {
            if (other != toggle)
                other.IsOn = false;
        }
    }
}

namespace LanternTiles.Engine;

/// <summary>Toggles of which at most one is on.</summary>
public sealed class ToggleGroup : Behaviour
{
    private readonly List<Toggle> toggles = [];

    internal void Join(Toggle toggle)
    {
        toggles.Add(toggle);
        if (toggle.IsOn)
            TurnOffOthers(toggle);
    }

    internal void Leave(Toggle toggle) => toggles.Remove(toggle);

    internal bool Keeps(Toggle toggle) => toggles.TrueForAll(other => other == toggle || !other.IsOn);

    internal void TurnOffOthers(Toggle toggle)
    {
        foreach (var other in toggles.ToArray())
        {
            if (other != toggle)
                other.IsOn = false;
        }
    }
}

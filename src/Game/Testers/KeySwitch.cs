namespace LanternTiles;

/// <summary>Space and a key show and hide a tool of the testers.</summary>
public sealed class KeySwitch : Behaviour, IUpdate
{
    public Key key;
    private readonly Node target = null!;

    public void Update()
    {
        if (!Input.IsTyping && Input.IsHeld(Key.Space) && Input.WasPressed(key))
            target.IsActive = !target.IsActive;
    }
}

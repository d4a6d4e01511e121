namespace LanternTiles;

/// <summary>A pointer that shows in films of the screen. Space and C switch it.</summary>
public sealed class CursorManager : Behaviour, IUpdate
{
    private readonly Node spriteCursor = null!;

    public void Update()
    {
        if (Input.IsHeld(Key.Space) && Input.WasPressed(Key.C))
            SwitchCursor();
        if (spriteCursor.IsActive)
            spriteCursor.WorldPosition = Input.Pointer;
    }

    public void SwitchCursor() => spriteCursor.IsActive = !spriteCursor.IsActive;
}

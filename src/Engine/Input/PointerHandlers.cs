namespace LanternTiles.Engine;

// A behaviour implements what it wants to be told. Each event goes to the nearest node, from the one that is hit upwards,
// that has a running behaviour for it; all such behaviours of that node are told.

public interface IPress
{
    void Press(PointerEvent pointer);

    /// <summary>Follows each press, wherever the pointer is by then, or when a drag has taken the press over.</summary>
    void Release(PointerEvent pointer);
}

/// <summary>The button went down and up over the same handler.</summary>
public interface IClick
{
    void Click(PointerEvent pointer);
}

public interface IHover
{
    void Enter(PointerEvent pointer);
    void Exit(PointerEvent pointer);
}

public interface IMove
{
    void Move(PointerEvent pointer);
}

/// <summary>The pointer has moved further than <see cref="Input.DragDistance"/> with a button down.</summary>
public interface IDrag
{
    /// <summary>True takes the press over: what was pressed is released and gets no click.</summary>
    bool BeginDrag(PointerEvent pointer);
    void Drag(PointerEvent pointer);
    void EndDrag(PointerEvent pointer);
}

public interface IWheel
{
    void Wheel(PointerEvent pointer);
}

/// <summary>What is pressed last stays selected until a press elsewhere.</summary>
public interface ISelect
{
    void Select();
    void Deselect();
}

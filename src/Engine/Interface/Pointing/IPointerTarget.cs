using System.Numerics;

namespace Halyard.Engine.Interface;

/// <summary>A component that notices mouse or fingers on its rectangle and on everything below it.</summary>
public interface IPointerTarget
{
    PointerUse Uses { get; }

    void Pressed(Pointer pointer) { }

    /// <summary>Follows each press, wherever the pointer is by then.</summary>
    void Released(Pointer pointer) { }

    /// <summary>Pressed and released on the same thing, without a drag in between.</summary>
    void Clicked(Pointer pointer) { }

    void DragStarted(Pointer pointer) { }

    void Dragged(Pointer pointer) { }

    void DragEnded(Pointer pointer) { }

    /// <param name="notches">Of the wheel; up is positive.</param>
    void Scrolled(Vector2 notches) { }
}

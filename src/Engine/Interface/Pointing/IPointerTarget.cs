using System.Numerics;

namespace Halyard.Engine.Interface;

/// <summary>Receives mouse and touch events on its rectangle and on everything below it.</summary>
public interface IPointerTarget
{
    PointerUse Uses { get; }

    void Pressed(Pointer pointer) { }

    /// <summary>Called after each press, wherever the pointer is by then.</summary>
    void Released(Pointer pointer) { }

    /// <summary>Called for a press and release on the same object without a drag in between.</summary>
    void Clicked(Pointer pointer) { }

    void DragStarted(Pointer pointer) { }

    void Dragged(Pointer pointer) { }

    void DragEnded(Pointer pointer) { }

    /// <param name="notches">Of the wheel; up is positive.</param>
    void Scrolled(Vector2 notches) { }
}

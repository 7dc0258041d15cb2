using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Common.Input;

namespace Halyard.Game.Mission.Input.OnScreen;

/// <summary>An on-screen stick.</summary>
public class InputJoyStick : InputCaller, IPointerTarget
{
    /// <summary>Lies in the middle of this rectangle at rest.</summary>
    public required Rectangle Thumb { get; init; }

    public InputType Horizontal { get; init; } = InputType.HorizontalMove;
    public InputType Vertical { get; init; } = InputType.VerticalMove;
    public bool InvertX { get; init; }
    public bool InvertY { get; init; }

    /// <summary>Reference pixels.</summary>
    public float MovementRange { get; init; } = 100;

    public PointerUse Uses => PointerUse.Press | PointerUse.Drag;

    public void Pressed(Pointer pointer)
    {
        pointer.SkipsThreshold = true;
        Dragged(pointer);
    }

    public void Dragged(Pointer pointer)
    {
        var area = Object.Get<Rectangle>();
        Move(Limit(area.FromCanvas(pointer.Position) - area.Extent / 2));
    }

    public void Released(Pointer pointer) => ResetToDefaultState();

    public override void ResetToDefaultState() => Move(Vector2.Zero);

    protected virtual Vector2 Limit(Vector2 way) => way.Length() > MovementRange ? way * (MovementRange / way.Length()) : way;

    private void Move(Vector2 way)
    {
        Thumb.Shift = way;
        RaiseInput(Horizontal, way.X / MovementRange * (InvertX ? -1 : 1));
        if (Vertical != InputType.None) RaiseInput(Vertical, way.Y / MovementRange * (InvertY ? -1 : 1));
    }
}

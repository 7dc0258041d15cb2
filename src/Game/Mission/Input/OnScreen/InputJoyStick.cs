/*
 * Turns the place of a finger on a rectangle into two input channels. Press and drag both measure
 * the finger's way from the middle, pass it through Limit, which a subclass can narrow, and hand
 * it to Move, which shifts the knob and raises the channels. Release and reset send zero down the
 * same path, so knob and channels stay in step.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Common.Input;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Input.OnScreen;

/// <summary>An on-screen stick.</summary>
public class InputJoyStick : InputCaller, IPointerTarget
{
    /// <summary>The stick's knob, which lies in the middle of this rectangle at rest.</summary>
    public required Rectangle Thumb { get; init; }

    public InputType Horizontal { get; init; } = InputType.HorizontalMove;
    public InputType Vertical { get; init; } = InputType.VerticalMove;
    public bool InvertX { get; init; }
    public bool InvertY { get; init; }

    /// <summary>Greatest way of the knob in reference pixels.</summary>
    public float MovementRange { get; init; } = 100;

    public PointerUse Uses => PointerUse.Press | PointerUse.Drag;

    /// <summary>Adds one in the lower left corner, for the left thumb.</summary>
    public static void AddTo(SceneObject panel, float height = 260, InputType vertical = InputType.VerticalMove)
    {
        var stick = panel.AddArea("Stick").Place(Spot.LowerLeft, 330, 150, 260, height).Object;
        stick.Add(new TouchButtonLook());
        var thumb = stick.AddArea("Thumb").Place(Spot.Middle, 0, 0, 110, 110);
        thumb.Object.Add(new TouchButtonLook());
        stick.Add(new InputJoyStick { Thumb = thumb, Vertical = vertical });
    }

    public void Pressed(Pointer pointer)
    {
        pointer.SkipsThreshold = true;
        Dragged(pointer);
    }

    public void Dragged(Pointer pointer)
    {
        var area = Object.Get<Rectangle>();
        // Half the extent is taken off so that the middle counts as zero: in an area 260 wide, a
        // finger at 200 gives 200 - 130 = 70, which Move raises as 0.7 with the default range.
        Move(Limit(area.FromCanvas(pointer.Position) - area.Extent / 2));
    }

    public void Released(Pointer pointer) => ResetToDefaultState();

    public override void ResetToDefaultState() => Move(Vector2.Zero);

    /// <summary>
    /// Shortens a long way but keeps its direction: with a range of 100, (120, 160) is 200 long and
    /// becomes (60, 80).
    /// </summary>
    protected virtual Vector2 Limit(Vector2 way) => way.Length() > MovementRange ? way * (MovementRange / way.Length()) : way;

    private void Move(Vector2 way)
    {
        Thumb.Shift = way;
        RaiseInput(Horizontal, way.X / MovementRange * (InvertX ? -1 : 1));
        if (Vertical != InputType.None) RaiseInput(Vertical, way.Y / MovementRange * (InvertY ? -1 : 1));
    }
}

using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Time;
using Halyard.Game.Common.Input;
using Halyard.Game.Mission.Camera;

namespace Halyard.Game.Mission.Input.OnScreen;

/// <summary>The area in which a sliding finger turns the view, independently of the frame rate.</summary>
public sealed class InputTouchPad : InputCaller, IPointerTarget
{
    /// <summary>Duration in seconds for which the camera applies a look input, since it takes it for a speed.</summary>
    private const float ReferenceFrame = 1 / 60f;

    private Pointer? finger;
    private Vector2 lastPosition;

    public InputType HorizontalType { get; init; } = InputType.Horizontal;
    public InputType VerticalType { get; init; } = InputType.Vertical;

    /// <summary>Raised while a finger rests on the pad.</summary>
    public InputType DownAndUpInputType { get; init; } = InputType.None;

    public bool ActiveInStandalone { get; init; }

    /// <summary>Called with the position of a touch that did not slide, as fractions of the picture from its lower left corner.</summary>
    public Action<Vector2>? Tapped { get; init; }

    public PointerUse Uses => PointerUse.Press | PointerUse.Drag;

    public void Pressed(Pointer pointer)
    {
        pointer.SkipsThreshold = true;
        if (DownAndUpInputType != InputType.None) RaiseInput(DownAndUpInputType, 1f);
    }

    public void Released(Pointer pointer)
    {
        if (DownAndUpInputType != InputType.None) RaiseInput(DownAndUpInputType, 0f);
    }

    public void Clicked(Pointer pointer)
    {
        if (Vector2.Distance(pointer.Position, pointer.Start) > Pointer.Threshold) return;
        var share = pointer.Pixel / World.Interface.Pixels;
        Tapped?.Invoke(share with { Y = 1 - share.Y });
    }

    public void Dragged(Pointer pointer) => Follow(pointer);

    public void DragEnded(Pointer pointer) => Leave(pointer);

    /// <summary>Follows one finger at a time; the first position moves nothing.</summary>
    public void Follow(Pointer pointer)
    {
        if (finger != null) return;
        finger = pointer;
        lastPosition = pointer.Pixel;
    }

    public void Leave(Pointer pointer)
    {
        if (finger == pointer) ResetToDefaultState();
    }

    public override void ResetToDefaultState()
    {
        finger = null;
        RaiseInput(HorizontalType, 0f);
        RaiseInput(VerticalType, 0f);
    }

    protected override void OnFrame()
    {
        if (finger == null || Clock.UnscaledDelta == 0) return;
        var screen = World.Interface.Pixels;
        var way = (finger.Pixel - lastPosition) / Math.Max(screen.X, screen.Y) * (World.Input.LookScale * ReferenceFrame / CameraManager.StepOf(Clock));
        lastPosition = finger.Pixel;
        RaiseInput(HorizontalType, -way.X);
        RaiseInput(VerticalType, way.Y);
    }

    protected override bool DisableInStandaloneInputs() => !ActiveInStandalone;
}

/*
 * Measures in each frame how far two fingers have closed and raises that distance on one channel.
 * Press and release only tell whether the pad is touched; the positions come from the world's list
 * of touches.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Common.Input;

namespace Halyard.Game.Mission.Input.OnScreen;

/// <summary>Two fingers that close raise a positive command, such as the zoom of a map.</summary>
public sealed class PinchPad : InputCaller, IPointerTarget
{
    private bool isTouching;

    public required InputType InputType { get; init; }

    public PointerUse Uses => PointerUse.Press;

    public void Pressed(Pointer pointer) => isTouching = true;

    public void Released(Pointer pointer) => isTouching = false;

    public override void ResetToDefaultState()
    {
        isTouching = false;
        RaiseInput(InputType, 0f);
    }

    protected override void OnFrame()
    {
        var touches = World.Input.Touches;
        float closed = 0;
        if (isTouching && touches.Count == 2)
        {
            var (one, other) = (touches[0], touches[1]);
            // The distance before this frame's movement less the distance now: from 320 to 300
            // gives 20, and spreading fingers give a negative value.
            closed = Vector2.Distance(one.Position - one.Moved, other.Position - other.Moved) - Vector2.Distance(one.Position, other.Position);
        }
        // Raised with 0 as well, so the command ends when the fingers no longer number two.
        RaiseInput(InputType, closed);
    }
}

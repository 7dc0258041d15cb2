using Halyard.Engine.Interface;

namespace Halyard.Game.Mission.Input.OnScreen;

/// <summary>The on-screen fire button, which also turns the view when the finger slides.</summary>
public sealed class InputShootButton : InputButton
{
    public InputTouchPad? TouchPad { get; init; }

    public override void Pressed(Pointer pointer)
    {
        base.Pressed(pointer);
        TouchPad?.Follow(pointer);
    }

    public override void Released(Pointer pointer)
    {
        base.Released(pointer);
        TouchPad?.Leave(pointer);
    }
}

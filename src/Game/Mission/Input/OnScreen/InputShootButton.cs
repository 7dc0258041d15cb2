using Halyard.Engine.Interface;

namespace Halyard.Game.Mission.Input.OnScreen;

/// <summary>Whoever holds fire and slides the finger turns the view as well.</summary>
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

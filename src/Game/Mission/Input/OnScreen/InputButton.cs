using Halyard.Engine.Interface;
using Halyard.Game.Common.Input;

namespace Halyard.Game.Mission.Input.OnScreen;

/// <summary>An on-screen button, which raises a channel while a finger rests on it.</summary>
public class InputButton : InputCaller, IPointerTarget
{
    private Pointer? holder;

    public required InputType Type { get; init; }

    /// <summary>False leaves the command raised when the finger goes.</summary>
    public bool RaiseOnUp { get; init; } = true;

    public bool IsHeld => holder != null;

    public virtual PointerUse Uses => PointerUse.Press;

    public virtual void Pressed(Pointer pointer)
    {
        holder = pointer;
        Raise(true);
    }

    public virtual void Released(Pointer pointer)
    {
        if (RaiseOnUp) Raise(false);
        holder = null;
    }

    public override void ResetToDefaultState()
    {
        if (holder != null) Released(holder);
    }

    protected override bool DisableInStandaloneInputs() => false;

    /// <summary>Raises the command, which is on or off without a sensitivity.</summary>
    private void Raise(bool isPressed)
    {
        if (Sensitivity != 0) RaiseInput(Type, isPressed ? 1f : 0f);
        else RaiseInput(Type, isPressed);
    }
}

using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Common.Input;

/// <summary>A control on a touch screen. It raises commands and does not know who obeys them.</summary>
public abstract class InputCaller : Component, IBean
{
    [Inject] private IInputManager inputManager = null!;

    /// <summary>Multiplies what the control raises.</summary>
    public float Sensitivity { get; init; } = 1;

    /// <summary>Lets go of everything.</summary>
    public virtual void ResetToDefaultState() { }

    protected override void OnDisable() => ResetToDefaultState();

    protected void RaiseInput(InputType type, float value)
    {
        if (IsHeard) inputManager.RaiseInputEvent(type, Sensitivity * value);
    }

    protected void RaiseInput(InputType type, bool value)
    {
        if (IsHeard) inputManager.RaiseLogicalInputEvent(type, value);
    }

    /// <summary>Whether keys and gamepad take the control's place.</summary>
    protected virtual bool DisableInStandaloneInputs() => true;

    /// <summary>Before the scene is put together nobody listens.</summary>
    private bool IsHeard => inputManager != null && !(inputManager.GetStandaloneInputsStatus() && DisableInStandaloneInputs());
}

using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Common.Input;

/// <summary>A control on a touch screen, which raises input channels.</summary>
public abstract class InputCaller : Component, IBean
{
    [Inject] private IInputManager inputManager = null!;

    /// <summary>Factor on the values that the control raises.</summary>
    public float Sensitivity { get; init; } = 1;

    /// <summary>Releases everything.</summary>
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

    /// <summary>Whether keys and gamepad disable the control.</summary>
    protected virtual bool DisableInStandaloneInputs() => true;

    /// <summary>Whether the control may raise input. It may not before the scene is wired.</summary>
    private bool IsHeard => inputManager != null && !(inputManager.GetStandaloneInputsStatus() && DisableInStandaloneInputs());
}

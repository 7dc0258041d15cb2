using Halyard.Game.Bindora;

namespace Halyard.Game.Common.Input;

public interface IInputManager : IBean
{
    /// <summary>Whether keys, mouse or gamepad are in use, so that on-screen sticks are ignored.</summary>
    bool GetStandaloneInputsStatus();

    void SetStandaloneInputsStatus(bool status);

    /// <summary>Calls the handler whenever the value changes, and returns the handler.</summary>
    /// <param name="type">The command.</param>
    /// <param name="handler">Added to those that are there; twice if it is added twice.</param>
    /// <param name="callWithLastInput">Calls back at once with the present value, too.</param>
    Action<float> SubscribeToInputEvent(InputType type, Action<float> handler, bool callWithLastInput);

    void UnsubscribeFromInputEvent(InputType type, Action<float> handler);

    void RaiseInputEvent(InputType type, float value);

    void RaiseLogicalInputEvent(InputType type, bool value);
}

/*
 * Holds one Input per command, built in the constructor and indexed by the number of its
 * InputType. Raised values are clamped, then passed to that channel's handlers only if they differ
 * from its last value. Subscribing hands back the same delegate, which the caller keeps to
 * unsubscribe.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Common.Input;

/// <summary>
/// Distributes the input channels from keys, sticks and screen buttons to their subscribers. Raising an unchanged value costs nothing, so it may be
/// done in every frame.
/// </summary>
[Singleton]
public sealed class InputManager : Component, IInputManager
{
    /// <summary>
    /// The highest command is 62, so there are 63 slots; unused numbers such as 22 stay null.
    /// </summary>
    private readonly Input?[] inputs = new Input?[(int)Enum.GetValues<InputType>().Max() + 1];
    private bool useStandaloneInputs;

    public InputManager()
    {
        foreach (var type in Enum.GetValues<InputType>())
            if (type != InputType.None) inputs[(int)type] = new(type);
    }

    public bool GetStandaloneInputsStatus() => useStandaloneInputs;

    public void SetStandaloneInputsStatus(bool status) => useStandaloneInputs = status;

    public Action<float> SubscribeToInputEvent(InputType type, Action<float> handler, bool callWithLastInput)
    {
        Get(type).Subscribe(handler, callWithLastInput);
        return handler;
    }

    public void UnsubscribeFromInputEvent(InputType type, Action<float> handler) => Get(type).Unsubscribe(handler);

    public void RaiseInputEvent(InputType type, float value)
    {
        var input = Get(type);
        value = Math.Clamp(value, -1, 1);
        // Compares after clamping: 1.5 following 1 becomes 1 and is not raised.
        if (value != input.GetLastValue()) input.Raise(value);
    }

    public void RaiseLogicalInputEvent(InputType type, bool value) => RaiseInputEvent(type, value ? 1 : 0);

    private Input Get(InputType type)
    {
        int index = (int)type;
        // None (-1) fails the range check and 22 finds null, so both throw.
        return (index >= 0 && index < inputs.Length ? inputs[index] : null)
            ?? throw new ArgumentOutOfRangeException(nameof(type), type, "There is no such command.");
    }
}

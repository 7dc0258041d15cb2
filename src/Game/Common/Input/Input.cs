namespace Halyard.Game.Common.Input;

/// <summary>An input channel with its subscribers.</summary>
internal sealed class Input(InputType type)
{
    // Adding and removing makes a new list, so a running raise keeps to those who were there when it began.
    private Action<float>? actions;
    private float lastValue;

    public InputType Type { get; } = type;

    public float GetLastValue() => lastValue;

    public void Subscribe(Action<float> handler, bool callWithLastInput)
    {
        actions += handler;
        if (callWithLastInput) handler(lastValue);
    }

    public void Unsubscribe(Action<float> handler) => actions -= handler;

    public void Raise(float value)
    {
        lastValue = value;
        actions?.Invoke(value);
    }
}

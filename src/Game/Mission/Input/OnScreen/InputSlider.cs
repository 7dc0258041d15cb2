/*
 * Ties a slider to an input channel in both directions. PostResolved passes the slider's changes
 * to the channel and subscribes SetInput, which moves the slider when the channel is raised;
 * OnDestroy ends that subscription.
 */
using Halyard.Engine.Interface;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;

namespace Halyard.Game.Mission.Input.OnScreen;

/// <summary>An on-screen slider that keeps its value. It follows when somebody else raises the channel.</summary>
public sealed class InputSlider : InputCaller, IPostResolved
{
    private const float LeastChange = 0.01f;

    [Inject] private IInputManager inputs = null!;

    public required Slider Slider { get; init; }
    public required InputType InputType { get; init; }

    public void PostResolved()
    {
        Slider.Changed += value => RaiseInput(InputType, value);
        inputs.SubscribeToInputEvent(InputType, SetInput, false);
    }

    public override void ResetToDefaultState() => SetInput(0);

    protected override void OnDestroy() => inputs.UnsubscribeFromInputEvent(InputType, SetInput);

    private void SetInput(float value)
    {
        // A value within 0.01 of the slider's is dropped, which keeps slider and channel from
        // answering each other without end.
        if (MathF.Abs(Slider.Value - value) > LeastChange) Slider.Change(value);
    }
}

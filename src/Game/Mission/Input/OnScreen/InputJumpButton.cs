using Halyard.Engine.Interface;

namespace Halyard.Game.Mission.Input.OnScreen;

/// <summary>Shows how long it takes until the next jump.</summary>
public sealed class InputJumpButton : InputButton
{
    public required FilledVisual CooldownCircle { get; init; }

    public void SetFill(float value) => CooldownCircle.Filled = value;
}

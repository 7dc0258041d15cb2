using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Input.OnScreen;

/// <summary>An on-screen toggle that shows its state.</summary>
public sealed class InputSwitchButton : InputButton
{
    /// <summary>The picture of each state.</summary>
    public required SceneObject Enable { get; init; }

    public required SceneObject Disable { get; init; }

    public void SetEnable(bool isEnable) => (Enable.IsActive, Disable.IsActive) = (isEnable, !isEnable);
}

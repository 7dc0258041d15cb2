using Halyard.Engine.Input;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Input.OnScreen;

/// <summary>Shows an object only while a touch screen is used, or only while it is not.</summary>
public sealed class DeviceSwitch : Component
{
    public required SceneObject Thing { get; init; }

    public required bool IsForFingers { get; init; }

    protected override void OnFrame() => Thing.IsActive = IsForFingers == (World.Input.LastDevice == Device.Touch);
}

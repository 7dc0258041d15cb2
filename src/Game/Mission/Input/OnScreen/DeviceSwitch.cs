using Halyard.Engine.Input;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Input.OnScreen;

/// <summary>Shows something only while fingers play, or only while they don't.</summary>
public sealed class DeviceSwitch : Component
{
    public required SceneObject Thing { get; init; }

    public required bool IsForFingers { get; init; }

    protected override void OnFrame() => Thing.IsActive = IsForFingers == (World.Input.LastDevice == Device.Touch);
}

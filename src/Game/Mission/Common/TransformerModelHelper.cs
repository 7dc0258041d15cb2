using Halyard.Engine.Physics;

namespace Halyard.Game.Mission.Common;

/// <summary>The model of a transformation, whose collider is either the robot's or the vehicle's.</summary>
public sealed class TransformerModelHelper : ModelHelper
{
    public required Collider[] VehicleColliders { get; init; }
    public required Collider[] RobotColliders { get; init; }

    public void VehicleColliderOn() => SwitchColliders(isVehicle: true);

    public void RobotColliderOn() => SwitchColliders(isVehicle: false);

    private void SwitchColliders(bool isVehicle)
    {
        foreach (var collider in VehicleColliders) collider.IsEnabled = isVehicle;
        foreach (var collider in RobotColliders) collider.IsEnabled = !isVehicle;
    }
}

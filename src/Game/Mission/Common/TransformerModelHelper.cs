using Halyard.Engine.Physics;

namespace Halyard.Game.Mission.Common;

/// <summary>Knows a model on its way between robot and vehicle, which is solid as one of the two at a time.</summary>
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

using Halyard.Game.Mission.Vehicle;

namespace Halyard.Game.Mission.Boss;

/// <summary>The state of a robot as a car.</summary>
public sealed class TransformerVehicleStatus(TransformerInfo transformerInfo) : CarStatus
{
    public override bool IsRobot => true;
    public override float MaxHealth => transformerInfo.MaxHealth;
    public override bool PlayerCantUse => false;
}

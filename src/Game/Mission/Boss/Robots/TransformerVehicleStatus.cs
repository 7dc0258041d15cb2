using Halyard.Game.Mission.Vehicle;

namespace Halyard.Game.Mission.Boss;

/// <summary>A robot as a car. The hero may want to get in.</summary>
public sealed class TransformerVehicleStatus(TransformerInfo transformerInfo) : CarStatus
{
    public override bool IsRobot => true;
    public override float MaxHealth => transformerInfo.MaxHealth;
    public override bool PlayerCantUse => false;
}

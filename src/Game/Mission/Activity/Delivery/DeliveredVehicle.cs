using Halyard.City.Paths;
using Halyard.Game.Global.Effects.Kinds;
using Halyard.Game.Mission.Vehicle;

namespace Halyard.Game.Mission.Activity.Delivery;

/// <summary>A vehicle that the hero has ordered, from its drop until it is gone or replaced.</summary>
internal sealed class DeliveredVehicle(VehicleStatus status, RoadPoint? heldRoadPoint)
{
    public VehicleStatus Status => status;
    public int ID => status.VehicleID;

    /// <summary>The place that is kept free for it.</summary>
    public RoadPoint? HeldRoadPoint => heldRoadPoint;

    public SizedBoxEffectParameters Shield { get; } = new();

    /// <summary>The vehicle itself while it falls; else null.</summary>
    public VehicleContainer? Falling { get; set; }

    /// <summary>Crate that the vehicle comes in, until it has been put away.</summary>
    public VehicleDeliveryBox? BoxInstance { get; set; }

    public bool IsLanded => Falling == null;

    /// <summary>Whether the hero has driven it.</summary>
    public bool HaveBeenUsed { get; set; }
}

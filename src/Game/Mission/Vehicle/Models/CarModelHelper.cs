using Halyard.Engine.Objects;
using Halyard.Game.Mission.Vehicle.Driving;

namespace Halyard.Game.Mission.Vehicle.Models;

/// <summary>The parts of a model on wheels.</summary>
public class CarModelHelper : VehicleModelHelper
{
    public CarVehicleParent Vehicle => (CarVehicleParent)VehicleParent!;

    /// <summary>The body that makes the wheels of a two-wheeler solid while it lies, and no strut keeps them out of the ground.</summary>
    public SceneObject? FallenBody { get; init; }
}

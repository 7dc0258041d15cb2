using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Vehicle.Holders;

public interface IDestroyedVehiclesManager : IBean
{
    /// <summary>Blows up a vehicle that its holder has put away, and answers the root of its wreck.</summary>
    Transform DestroyVehicle(VehicleStatus status);
}

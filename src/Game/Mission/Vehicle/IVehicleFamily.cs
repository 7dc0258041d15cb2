using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Mission.Vehicle.Models;

namespace Halyard.Game.Mission.Vehicle;

/// <summary>
/// Creates the states, models and presenters of some kinds of vehicles. Each family is a bean; the <see cref="VehicleDepot"/> asks all.
/// </summary>
public interface IVehicleFamily : IBean
{
    /// <summary>The presenter of one that nobody drives.</summary>
    Template Parked { get; }

    Template Driven { get; }

    bool Serves(VehicleInfo info);

    VehicleStatus NewStatus(int id, VehicleInfo info);

    /// <summary>Adds picture, colliders and a <see cref="VehicleModelHelper"/> to a bare object.</summary>
    void BuildModel(SceneObject model, VehicleInfo info);
}

using System.Numerics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Activity.Streets;

/// <summary>The street scenes of the location, by their groups.</summary>
public interface IPseudoActivityManager : IBean
{
    /// <summary>Lets the set pieces of a group play.</summary>
    void AddActivateKey(PseudoActivityGroup group);

    void RemoveActivateKey(PseudoActivityGroup group);

    /// <summary>Where the first set piece of a group stands; zero without one.</summary>
    Vector3 GetGroupLocation(PseudoActivityGroup group);

    /// <summary>Despite its name: whether the first set piece of a group has played to its end.</summary>
    bool IsActivityActive(PseudoActivityGroup group);
}

using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Dialing;

namespace Halyard.Game.Mission.Activity.Streets;

/// <summary>The street scenes of the location, by their groups.</summary>
public interface IPseudoActivityManager : IBean, ICheckID
{
    /// <summary>Allows the street scenes of a group to play.</summary>
    void AddActivateKey(PseudoActivityGroup group);

    void RemoveActivateKey(PseudoActivityGroup group);

    /// <summary>Position of the first street scene of a group; zero without one.</summary>
    Vector3 GetGroupLocation(PseudoActivityGroup group);

    /// <summary>Despite its name: whether the first street scene of a group has played to its end.</summary>
    bool IsActivityActive(PseudoActivityGroup group);
}

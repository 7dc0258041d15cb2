using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Ability;

namespace Halyard.Game.Mission.Actor;

/// <summary>The control mode on foot, where all others start and end.</summary>
public interface IDefaultPlayerActor : IPlayerActor, IAvailableGoToPointActor, IAvailableToSlowMovementActor, IEnableToGetInVehicleActor,
    IAvailableToRopeShootActor, ISubBean
{
    /// <param name="interpolate">The camera glides to the body instead of jumping there.</param>
    void Play(bool interpolate);

    /// <summary>Starts after a transformation, with its velocity.</summary>
    void Play(Vector3 velocity);

    /// <summary>Whether he aims or strikes.</summary>
    bool IsAttacking { get; }

    bool IsJumping { get; }

    /// <summary>Whether he is on his feet and the player lets him stand, though a blow may push him.</summary>
    bool IsStanding { get; }

    /// <summary>Whether he ducks behind something low.</summary>
    bool IsDucking { get; }

    /// <summary>Whether something low hides him from his attackers as soon as he ducks.</summary>
    bool IsAtCover { get; }

    /// <summary>Whether one of his attackers sees him past that.</summary>
    bool IsExposed { get; }

    /// <summary>Time at which he last ducked; now, while he still does.</summary>
    double DuckedAt { get; }

    /// <summary>Whether something right before him hides his legs from a place, and perhaps more.</summary>
    bool IsBehindCover(Vector3 from);

    /// <summary>Id of the vehicle that the interact key takes him to, or -1.</summary>
    int VehicleAtHand { get; }

    /// <summary>Sends the hero to a vehicle to get in, as the interact key would.</summary>
    void GetIn(int vehicleId);

    /// <summary>Changes a robot's or monster's shape, as the interact key would, or tells why he can't.</summary>
    void ChangeShape();
}

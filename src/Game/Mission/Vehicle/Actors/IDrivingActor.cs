using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Mission.Actor;

namespace Halyard.Game.Mission.Vehicle.Actors;

/// <summary>A control mode for driving vehicles of some kinds.</summary>
public interface IDrivingActor : IPlayerActor
{
    bool CanDrive(VehicleStatus status);

    /// <summary>Whether water has stopped the engine, so that he can only get out.</summary>
    bool IsEngineDrowned { get; }

    /// <summary>Takes over a vehicle with its family's driven presenter. A hero who does not hang on it yet is put into its seat.</summary>
    /// <param name="vehicle">Has been given up by its last holder.</param>
    /// <param name="form">The robot whose shape it is; none for a vehicle that he only drives.</param>
    void Play(VehicleContainer vehicle, TransformerArchetypeInfo? form = null);

    /// <summary>The factor of what others suffer from him.</summary>
    float GetCollisionDamageModifier(DamageType damageType);
}

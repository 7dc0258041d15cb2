using System.Numerics;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Actor;

/// <summary>The vehicle that a robot has turned into.</summary>
public interface ITransformerVehicleActor : IPlayerActor, IForceChangeTransformerState
{
    void Play(ArchetypeInfo info, Vector3 velocity, Vector3 angularVelocity);

    float GetCollisionDamageModifier(DamageType damageType);
}

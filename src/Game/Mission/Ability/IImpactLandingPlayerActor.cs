using Halyard.Game.Content;
using Halyard.Game.Mission.Actor;

namespace Halyard.Game.Mission.Ability;

/// <summary>The control mode in which the hero dives and strikes the ground.</summary>
public interface IImpactLandingPlayerActor : IPlayerActor, IAvailableToDefaultActor
{
    /// <param name="actorAfterLanding">Takes over once he has risen.</param>
    void Play(IPlayerActor actorAfterLanding);

    /// <param name="hasDefaultType">For this landing and all that follow it; else for the next one only.</param>
    void SetExplosionType(ExplosionType type, bool hasDefaultType);
}

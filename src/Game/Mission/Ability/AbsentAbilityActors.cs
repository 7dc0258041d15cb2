using Halyard.Game.Mission.Actor;

namespace Halyard.Game.Mission.Ability;

public sealed class AbsentAbilityActors : AbsentActor, IRopeFlyActor, IWallClimbPlayerActor, IImpactLandingPlayerActor
{
    public void Play(bool isOnGround, bool isInWater) => Play();

    public void Play(WallClimbAbilityParameters parameters) => Play();
}

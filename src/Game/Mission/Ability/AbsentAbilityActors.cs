using Halyard.Game.Mission.Actor;

namespace Halyard.Game.Mission.Ability;

public sealed class AbsentAbilityActors : AbsentActor, IWallClimbPlayerActor, IImpactLandingPlayerActor
{
    public void Play(WallClimbAbilityParameters parameters) => Play();
}

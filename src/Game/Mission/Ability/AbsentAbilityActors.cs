/*
 * Implements IImpactLandingPlayerActor entirely through members inherited from AbsentActor, adding
 * none.
 */
using Halyard.Game.Mission.Actor;

namespace Halyard.Game.Mission.Ability;

public sealed class AbsentAbilityActors : AbsentActor, IImpactLandingPlayerActor;

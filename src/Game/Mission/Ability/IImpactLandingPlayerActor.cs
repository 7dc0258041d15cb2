using Halyard.Game.Mission.Actor;

namespace Halyard.Game.Mission.Ability;

/// <summary>The hero drops like a stone and strikes the ground.</summary>
public interface IImpactLandingPlayerActor : IPlayerActor;

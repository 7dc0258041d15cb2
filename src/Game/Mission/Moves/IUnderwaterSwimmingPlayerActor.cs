/*
 * Gives one control mode its own type, adding no members to IPlayerActor.
 */
using Halyard.Game.Mission.Actor;

namespace Halyard.Game.Mission.Moves;

public interface IUnderwaterSwimmingPlayerActor : IPlayerActor;

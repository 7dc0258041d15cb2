/*
 * Fills the interfaces of several moves with what AbsentActor provides, and reports no current
 * parachute.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Mission.Actor;

namespace Halyard.Game.Mission.Moves;

public sealed class AbsentMoves : AbsentActor, IFreeFallPlayerActor, IFlyPlayerActor, IParachutePlayerActor, ISkateboardPlayerActor,
    ISelfieStickPlayerActor
{
    public SceneObject? GetCurrentParachute() => null;
}

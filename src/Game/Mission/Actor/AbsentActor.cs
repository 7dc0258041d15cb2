using System.Numerics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Actor;

/// <summary>Base of the stand-ins for control modes that the game does not have yet. Nobody hands the hero over to one.</summary>
public abstract class AbsentActor : PlayerActor, IStandIn
{
    public static bool IsAbsent(IPlayerActor actor) => actor is AbsentActor;

    public sealed override void Play() => throw new NotSupportedException("The hero can't do this yet.");

    public sealed override bool TeleportPlayer(Vector3 pos, Quaternion rot, bool isForceTeleport) => false;
}

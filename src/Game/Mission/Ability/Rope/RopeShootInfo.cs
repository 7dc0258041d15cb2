using System.Numerics;
using Halyard.Game.Common.Ids;
using Halyard.Game.Mission.Dialing;

namespace Halyard.Game.Mission.Ability.Rope;

/// <summary>Why the rope finds no target.</summary>
public enum RopeRefusal { None, OutOfReach, TooClose, NoHold }

/// <summary>The target of a rope shot.</summary>
/// <param name="GotObject">Whether there is anything.</param>
/// <param name="TargetID">Its runtime id; -1 for what stands for good.</param>
/// <param name="RopeRayHitPosition">Where the rope ends.</param>
/// <param name="HitObjectVelocity">Throws it to the hero; zero for what stands for good.</param>
/// <param name="Landing">Where his feet come down, on a roof or ledge; none for a bare wall.</param>
/// <param name="Facing">The level way that a bare wall faces.</param>
/// <param name="Kind">Of what is pulled to the hero; none for what stands for good.</param>
/// <param name="Refusal">Why nothing holds there; none for a target.</param>
public readonly record struct RopeShootInfo(
    bool GotObject, int TargetID, Vector3 RopeRayHitPosition, Vector3 HitObjectVelocity = default, Vector3? Landing = null,
    Vector3 Facing = default, EntityType? Kind = null, RopeRefusal Refusal = RopeRefusal.None)
{
    public bool IsOwned => TargetID != RuntimeIDUtils.UndefinedID;
}

using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Common;

namespace Halyard.Game.Mission.NPC.Behaviour;

internal sealed class IsBlockedDecision : NPCDecision
{
    public enum BlockedType { BlockedAround = 0, BlockedFront = 1 }

    public BlockedType BlockCheck { get; init; }

    public override bool GetDecision(NPCBehaviourController runner)
        => BlockCheck == BlockedType.BlockedFront ? runner.Controller.IsBlockedInFront : runner.Controller.IsBlockedAround;
}

/// <summary>Whether he has arrived, or is near the point that a movement action has chosen.</summary>
internal sealed class PathReachedDecision : NPCDecision
{
    public float ReachThreshold { get; init; } = 5;

    public override bool GetDecision(NPCBehaviourController runner)
        => runner.Controller.EndOfPathReached() || (runner.CacheVector is { } point && Vector3.Distance(runner.Position, point) < ReachThreshold);
}

/// <summary>Whether no way leads to his goal, such as an enemy on a roof.</summary>
internal sealed class HasNoWayDecision : NPCDecision
{
    public override bool GetDecision(NPCBehaviourController runner) => runner.Controller.HasNoWay;
}

/// <summary>Whether his goal is nearer than this, horizontally.</summary>
internal sealed class RangeToMovePointDecision : NPCDecision
{
    public float MinDistance { get; init; }

    public override bool GetDecision(NPCBehaviourController runner)
        => runner.Controller.GetMovementPoint() is { } goal && (goal - runner.Position).Flat().Length() < MinDistance;
}

/// <summary>Whether his goal is free of obstacles at waist height.</summary>
internal sealed class IsTargetPointFreeDecision : NPCDecision
{
    private const float OverlapRepeatTime = 0.5f;

    public float CastRadius { get; init; } = 0.1f;

    public override bool GetDecision(NPCBehaviourController runner)
    {
        if (runner.Now < runner.TargetPointCheck.Until) return runner.TargetPointCheck.IsFree;
        bool isFree = runner.Controller.GetMovementPoint() is not { } goal
            || !runner.World.Physics.Touches(Probe.Sphere(goal + Vector3.UnitY, CastRadius), MissionLayers.Ground(runner.World.Layers));
        runner.TargetPointCheck = (isFree, runner.Now + OverlapRepeatTime);
        return isFree;
    }
}

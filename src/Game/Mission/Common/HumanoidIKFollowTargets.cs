using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Common;

/// <summary>IK targets of hands and feet for a seat or a jet pack. Missing ones stay as the clip has them.</summary>
public sealed record HumanoidIKFollowTargets
{
    public Transform? LeftHand { get; init; }
    public Transform? RightHand { get; init; }
    public Transform? LeftFoot { get; init; }
    public Transform? RightFoot { get; init; }

    /// <summary>Places toward which the joints bend.</summary>
    public Transform? LeftKnee { get; init; }

    public Transform? RightKnee { get; init; }
    public Transform? LeftElbow { get; init; }
    public Transform? RightElbow { get; init; }
}

/// <summary>Holds the IK targets of something that is worn and held on to.</summary>
public sealed class IKHolder : Component
{
    public required HumanoidIKFollowTargets FollowTargets { get; init; }
}

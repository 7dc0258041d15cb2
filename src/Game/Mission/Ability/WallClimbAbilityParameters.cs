using Halyard.Engine.Maths;

namespace Halyard.Game.Mission.Ability;

/// <summary>Settings of climbing, in metres, seconds and degrees.</summary>
public sealed class WallClimbAbilityParameters : BaseAbilityParameters
{
    /// <summary>Greatest distance to a wall that he can take hold of.</summary>
    public float StartClimbDistance { get; init; }

    /// <summary>Distance from his middle to the wall while he climbs.</summary>
    public float ClimbDistance { get; init; }

    public float ClimbDistanceForRunning { get; init; }

    public float HorizontalSpeed { get; init; }

    public float VerticalSpeed { get; init; }

    public float VerticalSprintSpeed { get; init; }

    /// <summary>A second, toward the wall.</summary>
    public float RotateSpeed { get; init; }

    /// <summary>Pause of the search for walls after he has come to an upper edge.</summary>
    public float BreakClimbOnJumpTime { get; init; }

    /// <summary>Share of the speed by the time for which he has been on his way.</summary>
    public Curve HorizontalSpeedCurve { get; init; } = Curve.Constant(1);

    public Curve VerticalSpeedCurve { get; init; } = Curve.Constant(1);
}

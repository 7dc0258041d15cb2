using System.Numerics;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Ability;

public sealed class DroneAbilityParameters : BaseAbilityParameters
{
    public Key<WeaponInfo> WeaponName { get; init; }

    /// <summary>Places beside the hero between which it changes: metres to the right, up and ahead, as the camera looks. It fires from the first.</summary>
    public Vector3[] FollowOffsets { get; init; } = [];

    /// <summary>Where it goes when it leaves, as the camera sees it.</summary>
    public Vector3 CameraOffset { get; init; } = new(2, 5, -4);

    /// <summary>Metres a second.</summary>
    public float MoveSpeed { get; init; } = 12;

    /// <summary>Share of the way to the view's direction in a second.</summary>
    public float RotateSpeed { get; init; } = 8;

    /// <summary>Seconds, more or less a fifth.</summary>
    public float ChangePositionPeriod { get; init; } = 7;

    /// <summary>Seconds, more or less a fifth.</summary>
    public float FlipPeriod { get; init; } = 18;

    /// <summary>Seconds until it comes.</summary>
    public float AppearanceDelay { get; init; } = 0.6f;

    /// <summary>Seconds in which it flies off.</summary>
    public float DisappearanceDelay { get; init; } = 1.2f;

    /// <summary>Seconds after its last shot in which it holds its place.</summary>
    public float ShootStateTime { get; init; } = 1.5f;
}

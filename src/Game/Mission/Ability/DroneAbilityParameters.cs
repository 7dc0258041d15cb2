using System.Numerics;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Ability;

public sealed class DroneAbilityParameters : BaseAbilityParameters
{
    public Key<WeaponInfo> WeaponName { get; init; }

    /// <summary>Offsets from the hero in camera space between which it changes: metres to the right, up and ahead. It fires from the first.</summary>
    public Vector3[] FollowOffsets { get; init; } = [];

    /// <summary>Offset in camera space to which it flies when it leaves.</summary>
    public Vector3 CameraOffset { get; init; } = new(2, 5, -4);

    /// <summary>Metres a second.</summary>
    public float MoveSpeed { get; init; } = 12;

    /// <summary>Fraction of the remaining rotation to the view's direction that it makes in a second.</summary>
    public float RotateSpeed { get; init; } = 8;

    /// <summary>Seconds between changes of its position, with a random variation of a fifth.</summary>
    public float ChangePositionPeriod { get; init; } = 7;

    /// <summary>Seconds between somersaults, with a random variation of a fifth.</summary>
    public float FlipPeriod { get; init; } = 18;

    /// <summary>Seconds until it comes.</summary>
    public float AppearanceDelay { get; init; } = 0.6f;

    /// <summary>Seconds in which it flies off.</summary>
    public float DisappearanceDelay { get; init; } = 1.2f;

    /// <summary>Seconds after its last shot in which it holds its place.</summary>
    public float ShootStateTime { get; init; } = 1.5f;
}

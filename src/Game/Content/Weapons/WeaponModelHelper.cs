using Halyard.Engine.Objects;

namespace Halyard.Game.Content;

/// <summary>The points of a weapon's model. It sits on the root of every weapon that can be held.</summary>
public sealed class WeaponModelHelper : Component
{
    /// <summary>Where shots leave; for a blade or a club, the point that strikes.</summary>
    public required Transform WeaponMuzzle { get; init; }

    public required WeaponHold Hold { get; init; }

    /// <summary>Where empty cases leave, facing the way they fly.</summary>
    public Transform? SleevesThrowPoint { get; init; }

    /// <summary>What spins about the line of the muzzle while the gun winds up.</summary>
    public Transform? Barrels { get; init; }

    /// <summary>Where the left hand holds on.</summary>
    public Transform? IKLeftHandTarget { get; init; }
}

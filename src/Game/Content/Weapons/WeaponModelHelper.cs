using Halyard.Engine.Objects;

namespace Halyard.Game.Content;

/// <summary>Attachment points of a weapon's model. It sits on the root of every weapon that can be held.</summary>
public sealed class WeaponModelHelper : Component
{
    /// <summary>Metres from the muzzle to where nobody sees the rocket.</summary>
    private const float Inside = 0.36f;

    /// <summary>The muzzle; for a blade or a club, the point that strikes.</summary>
    public required Transform WeaponMuzzle { get; init; }

    public required WeaponHold Hold { get; init; }

    /// <summary>The point where empty cases are ejected, facing the way they fly.</summary>
    public Transform? SleevesThrowPoint { get; init; }

    /// <summary>The barrels that spin about the line of the muzzle during the wind-up.</summary>
    public Transform? Barrels { get; init; }

    /// <summary>The rocket that looks out of the muzzle.</summary>
    public Transform? Round { get; init; }

    /// <summary>IK target of the left hand.</summary>
    public Transform? IKLeftHandTarget { get; init; }

    public void ShowRound(bool isLoaded) => Round?.LocalPosition = Round.LocalPosition with { Z = isLoaded ? 0 : -Inside };

    protected override void OnEnable() => ShowRound(true);
}

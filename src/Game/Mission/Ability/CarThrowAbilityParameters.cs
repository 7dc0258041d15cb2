namespace Halyard.Game.Mission.Ability;

/// <summary>Where he looks for a car: in a ball that is pushed ahead of him. Metres.</summary>
public sealed class CarThrowAbilityParameters : BaseAbilityParameters
{
    public float Radius { get; init; }

    public float Length { get; init; }
}

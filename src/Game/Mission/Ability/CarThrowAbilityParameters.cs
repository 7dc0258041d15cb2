namespace Halyard.Game.Mission.Ability;

/// <summary>The search volume for cars: a sphere that is swept ahead of him, in metres.</summary>
public sealed class CarThrowAbilityParameters : BaseAbilityParameters
{
    public float Radius { get; init; }

    public float Length { get; init; }
}

namespace Halyard.Game.Mission.Ability;

public sealed class KickAbilityParameters : BaseAbilityParameters
{
    /// <summary>Force and damage for each kind of target.</summary>
    public KickParameters[] KickParameters { get; init; } = [];

    /// <summary>Metres that the foot reaches.</summary>
    public float KickLength { get; init; } = 1.6f;

    public float KickCastRadius { get; init; } = 0.2f;
}

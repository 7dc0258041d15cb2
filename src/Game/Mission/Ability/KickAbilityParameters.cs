namespace Halyard.Game.Mission.Ability;

public sealed class KickAbilityParameters : BaseAbilityParameters
{
    /// <summary>Force and damage for each kind of target.</summary>
    public KickParameters[] KickParameters { get; init; } = [];

    /// <summary>Metres within which he steps up to something and kicks it.</summary>
    public float KickLength { get; init; } = 1.6f;

    /// <summary>Metres ahead of him at which his foot meets it.</summary>
    public float ContactDistance { get; init; } = 0.68f;

    /// <summary>The clip of a kick at somebody who lies; none for the usual one.</summary>
    public string? LowClip { get; init; }

    public float KickCastRadius { get; init; } = 0.2f;
}

using Halyard.Game.Content.Tables;
using Halyard.Game.Mission.Dialing;

namespace Halyard.Game.Mission.Ability;

/// <summary>Settings for pulling a kind of thing toward the hero with the rope.</summary>
/// <param name="RangeFactor">Metres that it falls short of him for each metre of rope, beside one metre.</param>
/// <param name="HeightOffsetFactor">How high it flies; multiplied by the logarithm of the rope's length.</param>
public readonly record struct RopeParameter(EntityType TargetType, float RangeFactor, float HeightOffsetFactor);

public sealed class RopeAbilityParameters : BaseAbilityParameters
{
    /// <summary>Metres.</summary>
    public float MaxRopeDistance { get; init; } = 400;

    /// <summary>Distance in metres to a wall at which the pull ends.</summary>
    public float DefaultStopDistance { get; init; } = 1;

    /// <summary>Distance in metres to something to stand on at which the pull ends.</summary>
    public float GroundStopDistance { get; init; } = 1.5f;

    /// <summary>Speed limit in metres a second when he lets go.</summary>
    public float MaxVelocityMagnitude { get; init; } = 20;

    /// <summary>Acceleration in metres a second squared.</summary>
    public float FlyAcceleration { get; init; } = 25;

    /// <summary>Square of the largest speed.</summary>
    public float MaxSpeed { get; init; } = 3000;

    /// <summary>Parameters for each kind of object that can be caught.</summary>
    public RopeParameter[] RopeParameters { get; init; } = [];

    [SelectiveString("SoundTypes")]
    public string RopeShootSound { get; init; } = "None";
}

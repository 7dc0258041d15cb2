using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>A form that changes into something else in play.</summary>
public abstract class ChangingArchetypeInfo : ArchetypeInfo
{
    /// <summary>The robot or monster that is put together during the change, out of content/models.</summary>
    public required string TransitionModel { get; init; }

    /// <summary>The state machine of that figure, out of content/animation.</summary>
    public required string TransitionAnimator { get; init; }

    public Key<SoundInfo> TransformationSound { get; init; }

    public override IEnumerable<string> GetModels() => [.. base.GetModels(), MenuModel, TransitionModel];
}

/// <summary>A robot that changes into a vehicle.</summary>
public sealed class TransformerArchetypeInfo : ChangingArchetypeInfo
{
    /// <summary>Weight of the inverse kinematics that aim his arms.</summary>
    [MinMaxRange(0, 1)]
    public float IkParameter { get; init; } = 1;

    public Key<VehicleInfo> VehicleName { get; init; }

    /// <summary>While he is a vehicle.</summary>
    public Key<PlayerDamageReduceConfig> TransformerVehicleReduceConfig { get; init; }

    /// <summary>What makes this vehicle faster, and takes harm from it.</summary>
    public required Key<StatTypeInfo> SpeedStat { get; init; }

    public required Key<StatTypeInfo> AccelerationStat { get; init; }

    public required Key<StatTypeInfo> ResistanceStat { get; init; }

    /// <summary>Multiplies what others suffer when he rams them; none leaves it as it is.</summary>
    public Key<StatTypeInfo> CollisionStat { get; init; }
}

/// <summary>A man who turns into a giant, or the giant who turns back.</summary>
public sealed class MutantArchetypeInfo : ChangingArchetypeInfo
{
    /// <summary>The form that he has afterwards.</summary>
    public Key<ArchetypeInfo> NextArchetypeName { get; init; }
}

using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>A form that transforms into something else in play.</summary>
public abstract class ChangingArchetypeInfo : ArchetypeInfo
{
    /// <summary>Model of the robot or monster that is put together during the transformation.</summary>
    public required string TransitionModel { get; init; }

    /// <summary>State machine of that figure.</summary>
    public required string TransitionAnimator { get; init; }

    public Key<SoundInfo> TransformationSound { get; init; }

    public override IEnumerable<string> GetModels() => [.. base.GetModels(), MenuModel, TransitionModel];
}

/// <summary>A robot that transforms into a vehicle.</summary>
public sealed class TransformerArchetypeInfo : ChangingArchetypeInfo
{
    /// <summary>IK weight of his aiming arms.</summary>
    [MinMaxRange(0, 1)]
    public float IkParameter { get; init; } = 1;

    public Key<VehicleInfo> VehicleName { get; init; }

    /// <summary>Damage reduction in his vehicle shape.</summary>
    public Key<PlayerDamageReduceConfig> TransformerVehicleReduceConfig { get; init; }

    /// <summary>The stat that raises the speed of his vehicle shape, and is reduced by damage.</summary>
    public required Key<StatTypeInfo> SpeedStat { get; init; }

    public required Key<StatTypeInfo> AccelerationStat { get; init; }

    public required Key<StatTypeInfo> ResistanceStat { get; init; }

    /// <summary>The stat that multiplies the damage of ramming; none leaves it as it is.</summary>
    public Key<StatTypeInfo> CollisionStat { get; init; }
}

/// <summary>A man who transforms into a giant, or the giant who changes back.</summary>
public sealed class MutantArchetypeInfo : ChangingArchetypeInfo
{
    /// <summary>The form after the transformation.</summary>
    public Key<ArchetypeInfo> NextArchetypeName { get; init; }
}

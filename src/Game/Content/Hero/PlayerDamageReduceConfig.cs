namespace Halyard.Game.Content;

/// <summary>How much of each kind of damage the hero does not feel: each form has a table for its feet, and robots one for their wheels.</summary>
[Database("damage-reducers", "DamageReducers")]
public sealed class PlayerDamageReduceConfig : ContentInfo
{
    /// <summary>Makes shots at the hero harder than the difficulty does.</summary>
    public float StatsMultiplier { get; init; }

    public DamageReducer[] DamageReducers { get; init; } = [];

    /// <summary>Clothes and skills count.</summary>
    public bool SumWithStats { get; init; } = true;
}

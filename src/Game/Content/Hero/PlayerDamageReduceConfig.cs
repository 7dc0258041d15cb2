namespace Halyard.Game.Content;

/// <summary>Damage reduction of the hero by damage type: each form has a table for its feet, and robots one for their wheels.</summary>
[Database("damage-reducers", "DamageReducers")]
public sealed class PlayerDamageReduceConfig : ContentInfo
{
    /// <summary>Factor on the damage of shots at the hero, besides the difficulty.</summary>
    public float StatsMultiplier { get; init; }

    public DamageReducer[] DamageReducers { get; init; } = [];

    /// <summary>Whether clothes and skills add to the reduction.</summary>
    public bool SumWithStats { get; init; } = true;
}

namespace Halyard.Game.Mission.Player;

/// <summary>How much of each kind of damage a form of the hero does not feel.</summary>
public sealed record PlayerDamageReduceConfig
{
    public float StatsMultiplier { get; init; }
    public DamageReducer[] DamageReducers { get; init; } = [];

    /// <summary>Stats add to what the form brings along.</summary>
    public bool SumWithStats { get; init; } = true;
}

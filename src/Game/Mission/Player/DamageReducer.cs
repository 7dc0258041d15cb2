using Halyard.Game.Common.Hits;

namespace Halyard.Game.Mission.Player;

public record struct DamageReducer
{
    /// <summary>Adds to the share, if any.</summary>
    public string Stat { get; init; }

    public DamageType[] DamageTypes { get; init; }

    /// <summary>Share of the damage, from 0 to 1.</summary>
    public float DefaultValue { get; init; }

    /// <summary>The share that counts now.</summary>
    public float StatValue { get; set; }
}

using System.Numerics;
using Halyard.Game.Common.Facts;
using Halyard.Game.Common.Hits;

namespace Halyard.Game.Content;

/// <summary>A person with full simulation was hit. The sender fills in the rest after it created the record.</summary>
public record struct HitNPCContainer(int OwnerID, int OtherID, float CurrentHP, float MaximumHP, FractionType Fraction, Vector3 Position,
    bool IsPlayerKill) : IFact
{
    public bool NPCWasDie { get; set; }
    public WeaponType WeaponType { get; set; }
    public bool PlayerVehicleKill { get; set; }
    public bool NPCisCop { get; set; }

    /// <summary>Key of the weapon's record.</summary>
    public string WeaponName { get; set; } = "";

    public DamageType DamageType { get; set; }
    public bool IsPlayerImpactLanding { get; set; }
}

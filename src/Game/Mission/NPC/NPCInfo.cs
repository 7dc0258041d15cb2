using Halyard.Game.Content;
using Halyard.Game.Content.Tables;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.NPC;

/// <summary>A kind of person or robot on foot.</summary>
[Database("people", "NPC")]
public sealed class NPCInfo : ContentInfo
{
    public float MaxHealth { get; init; }

    /// <summary>Balance; without any left he falls.</summary>
    public float MaxEquilibrium { get; init; }

    [MinMaxRange(0, 1)]
    public float EquilibriumResistance { get; init; }

    public float EquilibriumRegeneration { get; init; }
    public float MovementSpeed { get; init; } = 1;
    public FractionType Fraction { get; init; }
    public Key<NPCWeaponInfo>[] UsedWeapons { get; init; } = [];
    public string PreferedBehaviour { get; init; } = "";
    public Key<Resists> Resists { get; init; }
    public Key<LootInfo> LootInfo { get; init; }
    public string NpcPrototype { get; init; } = "";
    public bool IsTransformer { get; init; }
    public bool CanBeSpawnedAsPedestrian { get; init; }

    /// <summary>Whether shots make him flinch.</summary>
    public bool ActivateShootHitted { get; init; }

    /// <summary>Seconds until the body is gone.</summary>
    public float RagdollDisappearTime { get; init; }
}

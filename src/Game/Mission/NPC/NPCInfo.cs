using System.Numerics;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Content.Tables;
using Halyard.Game.Global.Map;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.NPC.Arms;
using Halyard.Game.Mission.NPC.Looks;
using Halyard.Game.Mission.Things;

namespace Halyard.Game.Mission.NPC;

/// <summary>Whether a kind of person walks or flies.</summary>
public enum NPCPrototype { Standard = 0, Fly = 10 }

/// <summary>A kind of person or robot on foot. people.csv has the stats, people-looks.csv body and voice.</summary>
[Database("people", "NPC")]
public sealed class NPCInfo : ContentInfo
{
    [MinMaxRange(1, 100_000)]
    public float MaxHealth { get; init; } = 100;

    /// <summary>Balance; without any left he falls.</summary>
    public float MaxEquilibrium { get; init; } = 100;

    [MinMaxRange(0, 1)]
    public float EquilibriumResistance { get; init; } = 0.1f;

    /// <summary>Share of his balance that comes back in a second.</summary>
    public float EquilibriumRegeneration { get; init; } = 0.15f;

    /// <summary>Speed factor of his movement; 1 is a run.</summary>
    public float MovementSpeed { get; init; } = 1;

    public FractionType Fraction { get; init; } = FractionType.Civilian;

    /// <summary>Weapons, of which he starts with the first in his hand.</summary>
    public Key<NPCWeaponInfo>[] UsedWeapons { get; init; } = [];

    public NPCBehaviourType PreferredBehaviour { get; init; }
    public MapIconType PreferredIconType { get; init; } = MapIconType.RedDot;
    public NPCPrototype NpcPrototype { get; init; }
    public Key<Resists> Resists { get; init; }
    public Key<LootInfo> LootInfo { get; init; }

    /// <summary>Whether he fights like a boss, whom nobody keeps on the ground.</summary>
    public bool IsBoss { get; init; }

    public bool IsTransformer { get; init; }
    public bool CanBeSpawnedAsPedestrian { get; init; } = true;

    /// <summary>Whether a shot that hits him keeps him from shooting for a while.</summary>
    public bool ActivateShootHitted { get; init; }

    /// <summary>How likely a flyer dodges when the hero fires.</summary>
    [MinMaxRange(0, 1)]
    public float StrafeChance { get; init; }

    /// <summary>Seconds until the body is gone; 0 for the usual time.</summary>
    public float RagdollDisappearTime { get; init; }

    /// <summary>Explosion that goes off where the body lay.</summary>
    public ExplosionType ExplodeRagdollAfterDeathType { get; init; } = ExplosionType.None;

    public bool KillNPCIfRagdolled { get; init; }

    /// <summary>The file of his body, unless his skin gives one. Robots have none yet.</summary>
    public string ModelTemplate { get; init; } = "";

    public Key<NPCSkinInfo> SkinType { get; init; }

    /// <summary>The animation machine that moves him while he thinks for himself.</summary>
    public string SmartOverrideAnimator { get; init; } = NPCModels.DefaultMachine;

    public NPCSpecialRagdoll[] SpecialRagdollsSet { get; init; } = [];
    public HittableType HittableType { get; init; }

    /// <summary>Offset of the point where others aim, from his feet.</summary>
    public Vector3 NPCShootOffset { get; init; } = new(0, 1.25f, 0);

    [SelectiveString("SoundTypes")]
    public string VocalizeHit { get; init; } = "None";

    [SelectiveString("SoundTypes")]
    public string VocalizeTaunt { get; init; } = "None";

    [SelectiveString("SoundTypes")]
    public string VocalizeDeath { get; init; } = "None";

    /// <summary>The voice in which he talks and cries, for kinds whose age one hears; otherwise his looks choose one.</summary>
    public string Voice { get; init; } = "";

    /// <summary>How he passes his time in the crowd.</summary>
    public Key<PedestrianAnimationSetInfo>[] AnimationSetIdList { get; init; } = [];

    /// <summary>The middle of the box in which he notices obstacles as one of the crowd.</summary>
    public Vector3 ForwardSensorOffset { get; init; } = new(0, 1, 0.5f);

    public Vector3 SensorHalfExtends { get; init; } = new(0.17f, 0.65f, 0.22f);

    public override IEnumerable<string> GetModels() => [ModelTemplate];

    /// <summary>Finds the special body for somebody killed by such damage; null where it simply falls.</summary>
    public NPCSpecialRagdoll? GetSpecialRagdoll(DamageType damageType)
    {
        foreach (var special in SpecialRagdollsSet)
            if (special.DamageType == damageType) return special;
        return null;
    }
}

/// <summary>A death that leaves no body, only an effect: ice breaks into shards.</summary>
public sealed record NPCSpecialRagdoll(DamageType DamageType, [SelectiveString("VisualEffect")] string VisualEffect);

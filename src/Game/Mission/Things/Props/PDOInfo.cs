using System.Numerics;
using Halyard.Engine.Physics;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Values;
using Halyard.Game.Content;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Mission.Things.Props;

/// <summary>An effect and a sound at a height above a prop's foot.</summary>
public readonly record struct PDOEffect([SelectiveString("VisualEffect")] string Effect, [SelectiveString("SoundTypes")] string Sound,
    float Height = 0);

/// <summary>A prop's effects for one type of damage.</summary>
public readonly record struct PDOHitEffect(DamageType DamageType, [SelectiveString("VisualEffect")] string HitEffect,
    [SelectiveString("SoundTypes")] string SoundEffect);

/// <summary>A kind of prop, or "pseudo-dynamic object": a thing of the street that is static until something knocks it loose.</summary>
[Database("props", "Prop")]
public class PDOInfo : ContentInfo
{
    /// <summary>Path of its model below content/models.</summary>
    public required string Model { get; init; }

    /// <summary>Width, height and depth of its collider, which stands on its origin.</summary>
    public required Vector3 Size { get; init; }

    /// <summary>Feet of its colliders, all of that size. What one may walk through has a post at each side.</summary>
    public Vector3[] Posts { get; init; } = [Vector3.Zero];

    /// <summary>Heights between which it is open, as between the table and the roof of a stall: one sees and shoots through there.</summary>
    public RangedFloat Window { get; init; }

    /// <summary>Whether it is made of rails or bars, between which one hits whoever stands behind it.</summary>
    public bool HasGaps { get; init; }

    public Substance Substance { get; init; }
    [MinMaxRange(1, 10_000)] public int BodyMass { get; init; } = 100;

    /// <summary>The least impulse of a contact that knocks it loose, in newton seconds.</summary>
    public float StayImpulse { get; init; } = 100;

    /// <summary>
    /// Of what is rooted in the ground: mass in kilograms from which on a body that runs into it knocks it loose. 0 for a loose thing.
    /// </summary>
    public float LeastMass { get; init; }

    /// <summary>Impulse with which also a lighter body fells what is rooted in the ground, in newton seconds; 0 if none does.</summary>
    public float FellingImpulse { get; init; }

    /// <summary>Whether any hit knocks it loose. Kicks, explosions and pulls always do.</summary>
    public bool DynamicOnHit { get; init; } = true;

    /// <summary>Upward acceleration of a loose thing without weight, in metres per second squared; 0 for one that falls.</summary>
    public float Lift { get; init; }

    /// <summary>Whether it goes some seconds after the hero last touched it.</summary>
    public bool DieTimer { get; init; }

    [SelectiveString("PDOName")] public string NameForAchievements { get; init; } = "";

    /// <summary>Models of which one replaces its own when it comes loose.</summary>
    public string[] BrokenMeshVariables { get; init; } = [];

    public PDOEffect[] OnTurnDynamicEffects { get; init; } = [];

    /// <summary>The effect that goes on where it stood for as long as it lies loose, like the water of a hydrant.</summary>
    public PDOEffect LeakEffect { get; init; } = new("None", "None");

    /// <summary>Whether a tank that drives into it leaves nothing of it but pieces.</summary>
    public bool Splinters { get; init; }

    /// <summary>The materials that it yields when it is taken apart; empty for none.</summary>
    public string CraftResourcesDropPreset { get; init; } = "";

    [SelectiveString("VisualEffect")] public string EndLootEffect { get; init; } = "Loot/EndLootObjectEffect";

    /// <summary>Whether its roots give way to a body of so many kilograms that strikes it with such an impulse.</summary>
    public bool YieldsTo(float mass, float impulse) => mass >= LeastMass || (FellingImpulse > 0 && impulse >= FellingImpulse);

    /// <param name="place">Position, rotation and scale in the world.</param>
    public virtual PseudoDynamicObject Create(Matrix4x4 place) => new(this, place);

    public override IEnumerable<string> GetModels() => [Model, .. BrokenMeshVariables];
}

/// <summary>A prop with hit points.</summary>
public class HittablePDOInfo : PDOInfo
{
    [MinMaxRange(1, 100_000)]
    public required float MaxHP { get; init; }
    public PDOHitEffect[] HitEffects { get; init; } = [];

    /// <summary>Whether the first hit destroys it, whatever its damage.</summary>
    public bool DestroyByImpact { get; init; }

    public PDOEffect DestroyEffect { get; init; } = new("None", "None");

    public override PseudoDynamicObject Create(Matrix4x4 place) => new HittablePseudoDynamicObject(this, place);
}

/// <summary>A prop that explodes when it is destroyed.</summary>
public sealed class ExplosivePDOInfo : HittablePDOInfo
{
    public required ExplosionType ExplosionType { get; init; }

    /// <summary>Seconds for which it warns before it explodes.</summary>
    public float ExplosionDelay { get; init; }

    [SelectiveString("VisualEffect")] public string OnDelayEffect { get; init; } = "None";
    [SelectiveString("SoundTypes")] public string OnDelaySound { get; init; } = "None";

    public override PseudoDynamicObject Create(Matrix4x4 place) => new ExplosivePseudoDynamicObject(this, place);
}

/// <summary>A chest, which opens and throws out loot when it is destroyed.</summary>
public sealed class LootablePDOInfo : HittablePDOInfo
{
    public required Key<LootInfo> LootInfo { get; init; }

    /// <summary>Seconds for which it stays empty.</summary>
    public float LootableCooldown { get; init; }

    /// <summary>Seconds in which the lid opens.</summary>
    public float OpenDelay { get; init; }

    /// <summary>Whether one that was knocked over rights itself while it opens.</summary>
    public bool ResetRotationOnOpen { get; init; }

    /// <summary>The box without its lid, and the lid, both where they are in the closed model.</summary>
    public required string OpenModel { get; init; }

    public required string LidModel { get; init; }
    public Vector3 LidHinge { get; init; }

    /// <summary>Speed at which the loot leaves, in metres a second.</summary>
    public RangedFloat PickupForceMultiplier { get; init; } = new(4, 5.5f);

    public bool FollowThePlayer { get; init; }
    public float FollowSpeed { get; init; } = 2;

    /// <summary>Makes the prop, with something in it.</summary>
    [SelectiveString("VisualEffect")] public string LootableEffect { get; init; } = "Other/LootableCrate";

    [SelectiveString("SoundTypes")] public string LootableSound { get; init; } = "Environment/ChestGleam";
    [SelectiveString("VisualEffect")] public string DropLootEffect { get; init; } = "Other/LootableDrop";
    [SelectiveString("SoundTypes")] public string DropLootSound { get; init; } = "Environment/LootableDrop";

    public override PseudoDynamicObject Create(Matrix4x4 place) => new LootablePseudoDynamicObject(this, place);

    public override IEnumerable<string> GetModels() => [.. base.GetModels(), OpenModel, LidModel];
}

/*
 * Turns a shot's description into a template whose root carries a body, a collider and one
 * projectile component. Get looks its arguments up in Known and calls Make when they are new; Make
 * wraps Build, which fills the root object that the template hands it. The shot gives the kind and
 * the speed, while looks and behaviour come from the matching row of Kinds. A mine has no row: it
 * branches off to BuildMine and shares with the others only the layer.
 */
using System.Collections.Concurrent;
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Common;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Weapon.Projectiles;

/// <summary>Builds templates of projectiles. The same arguments give the same template, and so the same pool.</summary>
public static class ProjectileTemplates
{
    /// <summary>Radius in metres. Every projectile is a ball to the physics.</summary>
    public const float Radius = 0.08f;

    /// <summary>
    /// Kept out of Kinds, so HasKind, Models and Build each name the mine themselves.
    /// </summary>
    private const string MineKind = "Mine", MineModel = "city/mine";
    /// <summary>
    /// Radius of the mine's trigger. Its centre lies Mine.Height above the ground, so at ground
    /// level it reaches about 0.67 m: the root of 0.7² - 0.2².
    /// </summary>
    private const float MineReach = 0.7f;

    /// <summary>
    /// When two threads miss the same key at once, Make may run twice, but GetOrAdd stores one
    /// result and hands that to both, so a key never has two templates in use.
    /// </summary>
    private static readonly ConcurrentDictionary<(ProjectileShot, ExplosionType, string, float), Template> Known = new();

    /// <summary>
    /// Must stay above Kinds. Static fields are initialised in textual order, and the rows copy
    /// these colours, some through Thrown; further down they would still be zero vectors when read.
    /// </summary>
    private static readonly Vector4 Smoke = new(0.85f, 0.85f, 0.85f, 0.55f), Faint = new(1, 1, 1, 0.3f), Soot = new(0.3f, 0.28f, 0.27f, 0.7f);

    /// <summary>
    /// Keys are compared exactly, including case. What a row leaves out falls back to the defaults
    /// of Kind: the balloon's trail is 0.05 wide and lasts 0.25 s.
    /// </summary>
    private static readonly Dictionary<string, Kind> Kinds = new()
    {
        ["Rocket"] = new("shot_rocket", IsRocket: true, Soot, TrailWidth: 0.6f, TrailSeconds: 1.8f, HasFlame: true),
        ["Shell"] = new("shot_shell", IsRocket: true, new(1, 0.7f, 0.3f, 0.9f), TrailWidth: 0.14f, Glow: 4),
        ["Torpedo"] = new("shot_torpedo", IsRocket: true, new(0.85f, 0.97f, 1, 0.7f), TrailWidth: 0.6f, TrailSeconds: 2.2f, Glow: 2,
            Seeks: true),
        ["Plasma"] = new("shot_plasma", IsRocket: true, new(0.25f, 0.7f, 1, 0.9f), TrailWidth: 0.24f, Glow: 5),
        ["Void"] = new("shot_void", IsRocket: true, new(0.55f, 0.2f, 1, 0.9f), TrailWidth: 0.24f, Glow: 3),
        ["Balloon"] = new("shot_balloon", IsRocket: true, Faint),
        ["Acid"] = new("shot_acid", IsRocket: false, new(0.5f, 0.9f, 0.15f, 0.7f), TrailWidth: 0.16f),
        ["Grenade"] = new("shot_grenade", IsRocket: false, Smoke, TrailWidth: 0.09f, TrailSeconds: 0.45f),
        ["ThrownGrenade"] = Thrown("throw_grenade"),
        ["ThrownMolotov"] = Thrown("throw_molotov") with { Trail = new(1, 0.5f, 0.12f, 0.9f), TrailWidth = 0.14f, Glow = 4 },
        ["ThrownFreeze"] = Thrown("throw_freeze_grenade"),
        ["ThrownSnowball"] = Thrown("throw_snowball"),
        ["ThrownElectric"] = Thrown("throw_electric_grenade") with { Trail = new(0.4f, 0.6f, 1, 0.8f), Glow = 4 },
        ["ThrownDance"] = Thrown("throw_dance_grenade"),
        ["ThrownPillarBox"] = Thrown("npc_mail_box") with { TrailWidth = 0.3f },
    };

    /// <summary>
    /// The rows hold bare names that PathOf turns into paths, whereas MineModel goes in as it
    /// stands.
    /// </summary>
    public static IEnumerable<string> Models => [MineModel, .. Kinds.Values.Select(kind => WeaponModels.PathOf(kind.Model))];

    /// <summary>
    /// Tells whether Build can handle the kind; for one that fails here, its lookup in Kinds
    /// throws. The null test comes first because ContainsKey throws on null.
    /// </summary>
    public static bool HasKind(string? kind) => kind != null && (kind == MineKind || Kinds.ContainsKey(kind));

    public static Template Get(ProjectileWeaponInfo weapon)
        => Get(weapon.Projectile, weapon.Explosion, weapon.VoidZoneType.ToString(), weapon.VoidZoneRadius);

    /// <summary>The template with a <see cref="Rocket"/>, a <see cref="Grenade"/> or a <see cref="Mine"/> on its root.</summary>
    public static Template Get(ProjectileShot shot, ExplosionType explosion, string voidZoneType = "", float voidZoneRadius = 0)
        => Known.GetOrAdd((shot, explosion, voidZoneType, voidZoneRadius), static key => Make(key.Item1, key.Item2, key.Item3, key.Item4));

    /// <summary>
    /// The tumble of 7 also makes Build add a blast ring. Rows that refine this using "with" keep
    /// what they don't name: the pillar box changes only the trail's width, and still tumbles and
    /// has its ring.
    /// </summary>
    private static Kind Thrown(string model) => new(model, IsRocket: false, Faint, Tumble: 7);

    /// <summary>Makes a template. Pools go by its name, so that says all that tells two apart.</summary>
    private static Template Make(ProjectileShot shot, ExplosionType explosion, string zone, float zoneRadius)
        => new($"{shot.Kind} {shot.Speed} {explosion} {zone} {zoneRadius}", root => Build(root, shot, explosion, zone, zoneRadius));

    private static void Build(SceneObject root, ProjectileShot shot, ExplosionType explosion, string zone, float zoneRadius)
    {
        // Set before the branch, so that mines get the layer as well.
        root.Layer = root.World.Layers[MissionLayers.Projectile];
        if (shot.Kind == MineKind)
        {
            BuildMine(root, explosion, zone, zoneRadius);
            return;
        }
        var kind = Kinds[shot.Kind];
        root.Add(new ModelRenderer { Model = root.World.Models.Get(WeaponModels.PathOf(kind.Model)) });
        root.Add(new TrailRenderer { Colour = kind.Trail, Width = kind.TrailWidth, Seconds = kind.TrailSeconds, Glow = kind.Glow });
        // A second, short trail on a child of its own: 0.15 s of flame at the head of the rocket's
        // 1.8 s of soot.
        if (kind.HasFlame) root.AddChild("Flame").Add(new TrailRenderer { Colour = new(1, 0.45f, 0.08f, 1), Width = 0.35f, Seconds = 0.15f, Glow = 2.5f });
        // At 30 m/s the ball covers its own diameter of 0.16 m in about 5 ms, so checks made only
        // once a step could skip a thin wall; hence continuous collision. Without drag a rocket
        // keeps the speed of its launch, on which Rocket.FindThreat relies when it divides
        // distance by Speed.
        var body = root.Add(new Body { Mass = 1, Drag = 0, CollisionMode = CollisionMode.Continuous });
        var collider = root.Add(new SphereCollider { Radius = Radius });
        // The type argument is needed, since the two branches have no common type to infer. Only a
        // rocket stores the shot's speed; a grenade gets its velocity at launch. A ring goes to
        // grenades that tumble, so "Grenade" and "Acid", whose tumble is 0, have none.
        root.Add<Projectile>(kind.IsRocket
            ? new Rocket
            {
                ControlledRigidbody = body, ColliderMain = collider, ExplosionType = explosion, VoidZoneType = zone, VoidZoneRadius = zoneRadius,
                Speed = shot.Speed, Seeks = kind.Seeks,
            }
            : new Grenade
            {
                ControlledRigidbody = body, ColliderMain = collider, ExplosionType = explosion, VoidZoneType = zone, VoidZoneRadius = zoneRadius,
                Tumble = kind.Tumble, Ring = kind.Tumble > 0 ? BlastRing.AddTo(root) : null,
            });
    }

    /// <summary>Builds a mine, which is kinematic, since it is laid where there may be no ground yet. Guards know where their mines are.</summary>
    private static void BuildMine(SceneObject root, ExplosionType explosion, string zone, float zoneRadius)
    {
        // The root floats at Mine.Height, where the blast starts, so the model hangs on a child
        // lowered by as much and rests on the ground.
        root.AddChild("Model").Add(new ModelRenderer { Model = root.World.Models.Get(MineModel) })
            .Transform.LocalPosition = -Vector3.UnitY * Mine.Height;
        // The initialiser adds body and trigger to the root before the mine itself.
        // NotExplodeIfCollide makes Touch ignore contacts, which leaves the mine's own trigger
        // handling to set it off.
        root.Add(new Mine
        {
            ControlledRigidbody = root.Add(new Body { IsKinematic = true }),
            ColliderMain = root.Add(new SphereCollider { Radius = MineReach, IsTrigger = true }),
            TriggerMask = root.World.Layers.Mask(MissionLayers.Player, MissionLayers.Vehicle, MissionLayers.Ragdoll),
            ExplosionType = explosion, VoidZoneType = zone, VoidZoneRadius = zoneRadius, NotExplodeIfCollide = true,
        });
    }

    private sealed record Kind(string Model, bool IsRocket, Vector4 Trail, float TrailWidth = 0.05f, float TrailSeconds = 0.25f, float Glow = 1,
        float Tumble = 0, bool HasFlame = false, bool Seeks = false);
}

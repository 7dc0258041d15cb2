/*
 * Defines a target figure as a template and keeps what has been done to it. The template adds the
 * body, hit zones and model helper while it constructs the Dummy, which needs all three. Whoever
 * owns the dummy adds to Hits and sets its state; health is derived from that list on each read.
 */
using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Common;
using Halyard.Game.Common.Hits;
using Halyard.Game.Global.Effects;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Scripting;
using Halyard.Game.Mission.Weapon.StatusEffects;

namespace Halyard.Game.Launch.Previews.ShootingRange;

/// <summary>A target figure that stands, takes all damage, and never dies or runs away.</summary>
public sealed class Dummy : Component, ISpawned
{
    public const float FullHealth = 10000;

    public static Template Template { get; } = new("Dummy", root =>
    {
        root.Layer = root.World.Layers[MissionLayers.People];
        root.Add(new ModelRenderer { Model = root.World.Models.Get("people/boxer1") });
        // The centre is at half the height, so the capsule's bottom lies at the figure's feet.
        root.Add(new CapsuleCollider { Centre = new(0, 0.92f, 0), Height = 1.84f, Radius = 0.3f });
        var animator = root.Add(new Animator { Machine = root.World.Animation.GetMachine("people/pedestrian") });
        root.Add(new Dummy
        {
            Body = root.Add(new Body { Mass = 75, Freeze = Freeze.Rotation }),
            Zones = root.Add(new HitZones { Animator = animator }),
            Model = root.Add(new ModelHelper()),
        });
    });

    public required Body Body { get; init; }
    public required HitZones Zones { get; init; }
    public required ModelHelper Model { get; init; }

    /// <summary>All hits that it has taken, the oldest first.</summary>
    public List<(double Time, float Damage, DamageType Type)> Hits { get; } = [];

    public float FreezeAmount { get; set; }

    /// <summary>The effect on it: flames or fumes.</summary>
    public ParentedVFXParameters Symptom { get; } = new();

    public bool IsGone => !IsAlive;
    /// <summary>
    /// Picks a random point of the body zone, so two reads can differ.
    /// </summary>
    public Vector3 Centre => Zones.GetBody().RandomHitPosition();
    /// <summary>
    /// Two hits of 30 leave 9940. Nothing stops it at zero, so it can become negative.
    /// </summary>
    public float Health => FullHealth - Hits.Sum(hit => hit.Damage);
    public string State { get; set; } = StatusEffectType.None;
}

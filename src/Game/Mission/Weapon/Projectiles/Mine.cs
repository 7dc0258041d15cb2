using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Physics;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;

namespace Halyard.Game.Mission.Weapon.Projectiles;

/// <summary>A projectile that lies still, arms itself, and explodes when something enters its trigger. It never times out.</summary>
public sealed class Mine : Projectile
{
    /// <summary>Height of its origin above the ground, in metres, from which the blast spreads.</summary>
    public const float Height = 0.2f;

    private readonly HashSet<Collider> objectsInTrigger = [];
    private double armedAt;
    private bool isActive;

    /// <summary>Seconds from its launch until it is armed.</summary>
    public float ActivationTimer { get; init; } = 2;

    /// <summary>Layers that set it off.</summary>
    public required LayerMask TriggerMask { get; init; }

    public override void Launch(IProjectileCollisionReceiver receiver, int ownerID, float impactDamage, DamageType damageType, Vector3 velocity,
        float autoDestroyTime)
    {
        base.Launch(receiver, ownerID, impactDamage, damageType, velocity, autoDestroyTime);
        (armedAt, isActive) = (Clock.Now + ActivationTimer, false);
        objectsInTrigger.Clear();
    }

    public override void ProceedOnFixedUpdate()
    {
        if (isActive || Clock.Now <= armedAt) return;
        isActive = true;
        if (objectsInTrigger.Count > 0) Explode();
    }

    protected override void OnTriggerEnter(Collider own, Collider other)
    {
        if (other.IsTrigger || !TriggerMask.Has(other.Object.Layer)) return;
        if (isActive) Explode();
        else objectsInTrigger.Add(other);
    }

    protected override void OnTriggerExit(Collider own, Collider other) => objectsInTrigger.Remove(other);

    private void Explode()
    {
        objectsInTrigger.Clear();
        ForceOnCollisionEnter(RuntimeIDUtils.UndefinedID, Transform.Position, Transform.Forward);
    }
}

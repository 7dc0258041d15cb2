using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Weapon.Projectiles;

/// <summary>
/// A pooled projectile. It deals no damage itself: it reports each contact, or its timeout, to its launcher, who acts on the first. The launcher
/// takes it out of its prototype pool, launches it, updates it and returns it. One that endangers the hero is marked, so that he can run.
/// </summary>
public class Projectile : Component, IPreReturned
{
    /// <summary>Distances before a struck surface, and below it, in which the ground for a hazard zone is looked for, in metres.</summary>
    private const float SurfaceGap = 0.1f, CheckDistance = 5;

    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private ITargetMarkManager targetMarkManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IRuntimeGeneratorID runtimeGeneratorID = null!;
    private int mark;
    private double startTime;
    private float customAutoDestroyDelay = -1;

    public required Body ControlledRigidbody { get; init; }
    public required Collider ColliderMain { get; init; }

    /// <summary>Seconds of flight after which it reports a timeout.</summary>
    public float AutoDestroyDelay { get; init; } = 15;

    /// <summary>Distance from the player, over the ground, beyond which the launcher drops it, in metres.</summary>
    public float AutoDestroyDistance { get; init; } = 200;

    public ExplosionType ExplosionType { get; init; }

    /// <summary>The hazard zone that it leaves; empty for none.</summary>
    public string VoidZoneType { get; init; } = "";

    public float VoidZoneRadius { get; init; }
    public bool NotExplodeIfCollide { get; init; }
    public bool NotExplodeIfCollideProjectile { get; init; }

    public int OwnerID { get; private set; } = RuntimeIDUtils.UndefinedID;
    public float ImpactDamage { get; private set; }
    public DamageType DamageType { get; private set; }
    protected IProjectileCollisionReceiver? Receiver { get; private set; }

    protected ITargetMarkManager Marks => targetMarkManager;

    protected bool IsPlayers => OwnerID == playerManager.GetPlayerID();

    public virtual void PreReturned()
    {
        targetMarkManager.RemoveTarget(TargetMarkType.Rocket, mark);
        SetOwnerIgnore(false);
        Receiver = null;
    }

    public void SetPosition(Vector3 position) => Transform.Position = position;

    public void SetRotation(Quaternion rotation) => Transform.Rotation = rotation;

    /// <param name="receiver">Gets the reports.</param>
    /// <param name="ownerID">The shooter, whom it passes through.</param>
    /// <param name="impactDamage">Dealt to what it hits, beside the explosion.</param>
    /// <param name="damageType">Of the impact.</param>
    /// <param name="velocity">A grenade's own; for a rocket that of its launcher.</param>
    /// <param name="autoDestroyTime">Seconds to the timeout of this flight; -1 for <see cref="AutoDestroyDelay"/>.</param>
    public virtual void Launch(IProjectileCollisionReceiver receiver, int ownerID, float impactDamage, DamageType damageType, Vector3 velocity,
        float autoDestroyTime)
    {
        (ControlledRigidbody.Velocity, ControlledRigidbody.AngularVelocity) = (Vector3.Zero, Vector3.Zero);
        (Receiver, OwnerID, ImpactDamage, DamageType) = (receiver, ownerID, impactDamage, damageType);
        (startTime, customAutoDestroyDelay) = (Clock.Now, autoDestroyTime);
        mark = runtimeGeneratorID.GetUniqueID();
        SetOwnerIgnore(true);
    }

    /// <summary>Advances by one physics step, as the launcher says.</summary>
    public virtual void ProceedOnFixedUpdate()
    {
        if (!IsPlayers) ShowThreat();
        if (Clock.Now - startTime < (customAutoDestroyDelay > 0 ? customAutoDestroyDelay : AutoDestroyDelay)) return;
        customAutoDestroyDelay = -1;
        ForceOnCollisionEnter(RuntimeIDUtils.UndefinedID, Transform.Position, Transform.Forward);
    }

    /// <summary>Reports a contact now, for launchers that detect hits themselves.</summary>
    public void ForceOnCollisionEnter(int id, Vector3 hitPosition, Vector3 hitDirection)
        => Receiver?.OnProjectileCollisionEnter(new(this, id, hitPosition, hitDirection));

    /// <summary>
    /// Finds where its hazard zone lies after an impact: on the ground, also below somebody's chest, a car's roof or a spot on a wall.
    /// </summary>
    public Vector3 FindZonePlace(Vector3 hitPosition, Vector3 hitDirection)
    {
        var ground = World.Physics.Ray(hitPosition - hitDirection.Unit() * SurfaceGap, -Vector3.UnitY, CheckDistance,
            MissionLayers.FixedGround(World.Layers));
        return ground.Found ? ground.Point : hitPosition;
    }

    public void SetOwnerIgnore(bool ignore)
        => universalDialer.Dial<IIgnoreCollisionManager>(OwnerID).SetIgnoreCollider(OwnerID, ColliderMain, ignore);

    /// <summary>Finds where its sign stands, and the seconds until it strikes there; null while its blast can't reach the hero.</summary>
    /// <param name="hero">Where he stands.</param>
    /// <param name="velocity">How he moves.</param>
    protected virtual (Vector3 Place, float Seconds)? FindThreat(Vector3 hero, Vector3 velocity) => null;

    /// <summary>Finds whom it harms where it strikes something; -1 for nobody.</summary>
    protected virtual int FindStruck(Collider other) => RuntimeIDUtils.OwnerOf(other);

    protected override void OnContact(in Contact contact) => Touch(contact.Other, contact.Point, -contact.Normal);

    protected override void OnTriggerEnter(Collider own, Collider other)
    {
        // A zone that belongs to nobody is thin air. Sensors never get here: their layers do not meet projectiles.
        if (RuntimeIDUtils.OwnerOf(other) != RuntimeIDUtils.UndefinedID) Touch(other, Transform.Position, Transform.Forward);
    }

    private void ShowThreat()
    {
        if (FindThreat(playerManager.GetPlayerPosition(), playerManager.GetPlayerVelocity()) is not { } threat)
        {
            targetMarkManager.RemoveTarget(TargetMarkType.Rocket, mark);
            return;
        }
        targetMarkManager.SetTarget(TargetMarkType.Rocket, mark, threat.Place);
        targetMarkManager.SetAlarm(mark, Dye.Red, threat.Seconds);
    }

    private void Touch(Collider other, Vector3 point, Vector3 direction)
    {
        if (NotExplodeIfCollide || (NotExplodeIfCollideProjectile && other.Object.FindUpwards<Projectile>() != null)) return;
        int id = FindStruck(other);
        if (id == RuntimeIDUtils.UndefinedID || id != OwnerID) ForceOnCollisionEnter(id, point, direction);
    }
}

/*
 * Fires the weapons of everybody but the hero and carries their hits to whoever is struck. A
 * caller first asks IsAvailableToShoot, which also runs the reload, and then fires with NPCShoot,
 * ShootProjectile or ThrowGrenade; these don't check readiness themselves. Bullets are traced at
 * once, but their hits wait in a queue until OnStep. Projectiles stay in a table with their
 * weapon, are moved by OnStep and leave it through OnProjectileCollisionEnter. Both kinds of
 * direct hit end in Deliver, and all ways of firing end in Spend.
 */
using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Effects.Kinds;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Things;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.Weapon.Projectiles;
using Halyard.Game.Mission.Weapon.Shots;
using Halyard.Game.Mission.Weapon.StatusEffects;

namespace Halyard.Game.Mission.NPC.Arms;

[Singleton]
public sealed class NPCShootManager : Component, INPCShootManager, IProjectileCollisionReceiver
{
    /// <summary>
    /// Metres. The ray of the vision check goes past the aimed point, so that it still meets a
    /// target whose collider begins a little behind that point.
    /// </summary>
    private const float MaxRayLength = 100, InVisionCheckAdditionalRayLength = 5;
    /// <summary>
    /// Seconds. In spite of its name the second is no lower limit: it is added to a rocket's flight
    /// time.
    /// </summary>
    private const float ChangeWeaponTime = 1, MinAutoDestroyTime = 5;

    /// <summary>Width of a sight's beam as a fraction of a shot's.</summary>
    private const float SightWidth = 0.4f;

    /// <summary>Volume of others' shots as a share, so that the hero hears his own gun over a crowd of them.</summary>
    private const float ShotVolume = 0.9f;

    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IBattlefieldManager battlefieldManager = null!;
    [Inject] private IExplosionManager explosionManager = null!;
    [Inject] private IVoidZoneManager voidZoneManager = null!;
    [Inject] private IStatusEffectManager statusEffectManager = null!;
    [Inject] private SurfaceHits surfaceHits = null!;
    [Inject] private FightTurns fightTurns = null!;
    [Inject] private BindoraContext context = null!;

    private readonly ShotTracerVFXParameters tracer = new(), sight = new();
    private readonly ParentedVFXParameters muzzleFire = new();
    /// <summary>
    /// The weapon travels with the hit because Deliver needs its status effect later.
    /// </summary>
    private readonly Queue<(HitParams Hit, INPCRangeWeapon Weapon)> hits = new();
    /// <summary>
    /// Projectiles in flight, each with the weapon that launched it. A projectile missing here is
    /// ignored when it reports a collision.
    /// </summary>
    private readonly Dictionary<Projectile, INPCRangeWeapon> projectiles = [];
    private readonly List<Projectile> stepped = [];

    private LayerMask ShootLayerMask => MissionLayers.EnemyShootable(World.Layers);

    /// <summary>
    /// Checks the weapon change, then the magazine, then the rate of fire. A reload advances only
    /// through these calls: one starts it, and the first one after its time has passed fills the
    /// magazine.
    /// </summary>
    public bool IsAvailableToShoot(NPCWeaponConfig config)
    {
        if (config.Weapon is not INPCRangeWeapon weapon) return false;
        if (config.ChangeWeaponInProgress && Clock.Now - config.ChangeWeaponStartTime < ChangeWeaponTime) return false;
        (config.ChangeWeaponInProgress, config.ChangeWeaponStartTime) = (false, -1);
        if (config.CartridgeAmmo < 1)
        {
            // A negative start time means that no reload runs. With no ammunition in reserve none
            // is started, so the answer stays false until some is added.
            if (config.RechargeStartTime < 0 && config.ExistingAmmo > 0) config.RechargeStartTime = Clock.Now;
            if (config.RechargeStartTime < 0 || Clock.Now - config.RechargeStartTime <= ShotUtils.GetRechargeTime(weapon)) return false;
            RechargeWeapon(config, weapon);
        }

        return Clock.Now - config.LastShootTime > ShotUtils.GetAttackDelay(weapon);
    }

    /// <summary>
    /// The first thing that the ray meets decides. Any part of the target's hierarchy counts as the
    /// target, since the roots are compared.
    /// </summary>
    public VisionResult TargetInVision(Vector3 shootPosition, Transform target, Vector3 targetOffset, Transform shooterTransform)
    {
        var way = target.Position + targetOffset - shootPosition;
        if (BulletWay.Ray(World.Physics, shootPosition, way, way.Length() + InVisionCheckAdditionalRayLength, ShootLayerMask).Collider is not { } met)
            return VisionResult.NotInVision;
        // This has to come before the comparison of roots: a shooter who shares a root with his
        // target would otherwise take himself for it.
        if (met.Object == shooterTransform.Object || met.Object.IsBelow(shooterTransform.Object)) return VisionResult.SeeYourself;
        return met.Object.Root == target.Object.Root ? VisionResult.InVision : VisionResult.NotInVision;
    }

    public void NPCShoot(int id, NPCWeaponConfig config, Transform muzzle, Vector3 shootPosition, Vector3 shootDirection)
    {
        if (config.Weapon is not INPCRangeWeapon weapon) throw new InvalidOperationException("NPC try shoot without range weapon");
        // Has to be read before Spend overwrites LastShootTime, as the scatter depends on the time
        // since the last shot.
        float scatter = ShotUtils.GetScatterValue(weapon, (float)(Clock.Now - config.LastShootTime));
        // Leaves out everything under the muzzle's root, so that a shot passes through the
        // shooter's own hierarchy.
        var filter = new QueryFilter(ShootLayerMask, Except: muzzle.Object.Root);
        for (int bullet = 0; bullet < weapon.Shot.BulletsCount; bullet++)
        {
            // Each pellet strays from the one before it.
            shootDirection += ShotUtils.GetScatterVector(World.Random, scatter, shootDirection);
            // Scatter changes the length of the direction, so it is brought back to one before it
            // is stretched to the full range.
            var shot = ShotUtils.MakePreshot(World.Physics, null, shootPosition, shootDirection.Unit() * MaxRayLength, filter,
                useRaycastOffset: false);
            // Something with a valid ID gets a queued hit, anything else that was met shows a
            // mark, and a miss leaves only the tracer.
            if (shot.ShotHittable != null && shot.ShotHittableID != RuntimeIDUtils.UndefinedID) Queue(id, weapon, shot, shootDirection);
            else if (!shot.Missed) surfaceHits.Show(shot, weapon.DmgType);
            // The bullet was traced from shootPosition, but the tracer is drawn from the muzzle to
            // the same end point.
            var way = shot.HitPosition - muzzle.Position;
            tracer.Set(weapon.Shot.TracerType);
            tracer.Set(muzzle.Position, way.Unit(), way.Length(), muzzle: null, widthMultiplier: -1);
            vfxManager.EmitEffect(tracer);
        }

        // From here on things happen once a call, not once a pellet: with a BulletsCount of 8
        // there are up to 8 hits, but one sound and one cartridge spent.
        soundManager.Soften(soundManager.Play(weapon.Shot.ShootSound, shootPosition, 0), ShotVolume);
        Announce(id, weapon, muzzle, shootPosition);
        Spend(config, weapon);
    }

    public void ShowSight(NPCWeaponConfig config, Transform muzzle, Vector3 target)
    {
        if (config.Weapon is not INPCRangeWeapon { SightType: not VisualEffectType.None } weapon) return;
        var way = target - muzzle.Position;
        sight.Set(weapon.SightType, muzzle.Object.Id);
        sight.Set(muzzle.Position, way.Unit(), way.Length(), muzzle, SightWidth);
        vfxManager.EmitEffect(sight);
    }

    public Projectile? ShootProjectile(int id, NPCWeaponConfig config, Transform muzzle, Vector3 shootPosition, Vector3 targetPosition,
        Vector3 targetDeltaPosition)
    {
        // Take stands last, so that no projectile is created for a weapon of the wrong type. Where
        // it gives none, no ammunition is spent.
        if (config.Weapon is not INPCRangeWeapon { WeaponType: WeaponType.Projectile } weapon || Take(weapon) is not { } projectile) return null;
        var start = Start(muzzle, shootPosition);
        if (projectile is Rocket rocket)
        {
            // Dividing by the step turns the movement into a velocity: 0.1 m in a step of 0.02 s
            // is 5 m/s.
            var lead = Ballistics.GetShootPredictedOffset(start, targetPosition, targetDeltaPosition / Clock.Step, rocket.Speed);
            // Time to the target's present place and 5 s more, so that a rocket which misses comes
            // to an end: 60 m at 30 m/s gives 2 + 5 = 7 s.
            float lifetime = Vector3.Distance(start, targetPosition) / rocket.Speed + MinAutoDestroyTime;
            Launch(id, weapon, projectile, start, targetPosition + lead - start, Vector3.Zero, lifetime);
        }
        else if (projectile is Mine) Launch(id, weapon, projectile, start, muzzle.Forward, Vector3.Zero, lifetime: -1);
        else Lob(id, weapon, projectile, start, Ballistics.Lob(start, targetPosition, weapon.Projectile.Speed, -World.Physics.Gravity.Y));

        soundManager.Play(weapon.Shot.ShootSound, muzzle, 0);
        Announce(id, weapon, muzzle, shootPosition);
        Spend(config, weapon);
        return projectile;
    }

    /// <summary>
    /// Unlike the other ways of firing it plays no sound, shows no muzzle fire and registers no
    /// source on the battlefield. The weapon's projectile speed isn't passed on either.
    /// </summary>
    public void ThrowGrenade(int id, NPCWeaponConfig config, Transform muzzle, Vector3 shootPosition, Vector3 targetPosition)
    {
        if (config.Weapon is not INPCRangeWeapon { WeaponType: WeaponType.Grenade or WeaponType.Thrower } weapon || Take(weapon) is not { } grenade)
            return;
        var start = Start(muzzle, shootPosition);
        Lob(id, weapon, grenade, start, Ballistics.Throw(start, targetPosition, -World.Physics.Gravity.Y));
        Spend(config, weapon);
    }

    public void OnProjectileCollisionEnter(ProjectileCollisionEnterResult result)
    {
        var (projectile, target, place, direction) = result;
        // Removing it first makes a projectile count once: a second report finds no entry and ends
        // here.
        if (!projectiles.Remove(projectile, out var weapon)) return;
        int owner = projectile.OwnerID;
        // Without somebody struck there is no direct hit, but the explosion below still follows. A
        // direct hit is delivered at once instead of being queued.
        if (target != RuntimeIDUtils.UndefinedID && owner != RuntimeIDUtils.UndefinedID)
        {
            Deliver(weapon, new()
            {
                OwnerId = target, OtherId = owner, Damage = projectile.ImpactDamage, DamageType = projectile.DamageType, HitPos = place,
                HitDir = direction,
            });
        }

        context.ReturnBean(projectile);
        explosionManager.InitExplosion(owner, projectile.ExplosionType, place);
        if (projectile.VoidZoneType == "") return;
        voidZoneManager.CreateRoundVoidZone(owner, projectile.VoidZoneType, projectile.FindZonePlace(place, direction), projectile.VoidZoneRadius);
    }

    protected override void OnStep()
    {
        while (hits.TryDequeue(out var queued)) Deliver(queued.Weapon, queued.Hit);
        // A projectile whose time is up removes itself from the table during its step.
        stepped.Clear();
        // Walks over a copy, since collisions change the table meanwhile. A projectile launched
        // during the loop is first moved in the next step.
        foreach (var projectile in projectiles.Keys) stepped.Add(projectile);
        foreach (var projectile in stepped) projectile.ProceedOnFixedUpdate();
    }

    /// <summary>
    /// Keeps the total the same: a magazine of 30 with 100 in reserve becomes 30 and 70, with 12 in
    /// reserve 12 and 0.
    /// </summary>
    private static void RechargeWeapon(NPCWeaponConfig config, INPCRangeWeapon weapon)
    {
        int stock = config.ExistingAmmo + config.CartridgeAmmo;
        config.CartridgeAmmo = Math.Min(weapon.CartridgeClipSize, stock);
        (config.ExistingAmmo, config.RechargeStartTime, config.RechargeInProgress) = (stock - config.CartridgeAmmo, -1, false);
    }

    private void Spend(NPCWeaponConfig config, INPCRangeWeapon weapon)
    {
        // In steady fire a shot counts from when it was due, or every rate would be rounded down to whole physics steps.
        double due = config.LastShootTime + ShotUtils.GetAttackDelay(weapon);
        // With steps of 0.02 s and a delay of 0.05 s, a shot after one at 1.00 is due at 1.05 and
        // comes at 1.06, but is noted as 1.05. The next then comes at 1.12 and is noted as 1.10,
        // so the average stays 0.05. After a longer pause the present time counts, so that missed
        // shots aren't made up for.
        config.LastShootTime = Clock.Now > due && Clock.Now - due < 1.5 * Clock.Step ? due : Clock.Now;
        config.CartridgeAmmo--;
    }

    /// <summary>
    /// Damage is worked out now, from the distance at the time of the shot. In HitParams the owner
    /// is the one who is hit, and the other is the shooter.
    /// </summary>
    private void Queue(int id, INPCRangeWeapon weapon, in ShotResult shot, Vector3 direction) => hits.Enqueue((new()
    {
        OwnerId = shot.ShotHittableID,
        OtherId = id,
        Damage = ShotUtils.CalculateDamage(weapon, shot.ShotHittable, shot.RayLength, heat: 0),
        DamageType = weapon.DmgType,
        HitPos = shot.HitPosition,
        HitDir = direction,
    }, weapon));

    /// <summary>
    /// Calls the receiver of the one who is hit, then tells fightTurns, with the shooter first. A
    /// status effect follows only where the hit carries damage.
    /// </summary>
    private void Deliver(INPCRangeWeapon weapon, in HitParams hit)
    {
        universalDialer.Dial<IHitReceiverManager>(hit.OwnerId).Hit(hit);
        fightTurns.NoteHit(hit.OtherId, hit.OwnerId);
        if (weapon.StatusEffectType != StatusEffectType.None && hit.Damage > 0)
            statusEffectManager.AddStatus(weapon.StatusEffectType, hit.OwnerId, hit.OtherId, hit.HitPos, null);
    }

    private void Announce(int id, INPCRangeWeapon weapon, Transform muzzle, Vector3 shootPosition)
    {
        muzzleFire.Set(weapon.Shot.MuzzleFireType, muzzle);
        vfxManager.EmitEffect(muzzleFire);
        // A weapon with an alarm range of about zero registers no source, and so is silent to the
        // battlefield manager.
        if (!Numbers.Approximately(weapon.AlarmRange, 0))
            battlefieldManager.RegisterSource(id, BfSourceType.NPCShoot, shootPosition, weapon.AlarmRange);
    }

    /// <summary>The muzzle, unless it pokes through a wall.</summary>
    private Vector3 Start(Transform muzzle, Vector3 shootPosition)
        => World.Physics.IsBlocked(shootPosition, muzzle.Position, new(MissionLayers.Cover(World.Layers), Except: muzzle.Object.Root))
            ? shootPosition : muzzle.Position;

    /// <summary>
    /// Whoever takes a projectile has to launch it, since only those in the table are given back to
    /// the context.
    /// </summary>
    private Projectile? Take(INPCRangeWeapon weapon)
        => weapon.ProjectilePrefab is { } template ? context.CreatePrototypeFromPrefab<Projectile>(template) : null;

    private void Lob(int id, INPCRangeWeapon weapon, Projectile projectile, Vector3 start, Vector3 velocity)
        => Launch(id, weapon, projectile, start, velocity, velocity, lifetime: -1);

    /// <summary>
    /// Heading only turns the projectile, and velocity is handed on to it. Rockets and mines
    /// therefore get a heading with zero velocity, while for a lob both are the same vector.
    /// </summary>
    private void Launch(int id, INPCRangeWeapon weapon, Projectile projectile, Vector3 start, Vector3 heading, Vector3 velocity, float lifetime)
    {
        projectile.Transform.Place(start, Rotations.Look(heading));
        projectile.Launch(this, id, weapon.Damage, weapon.DmgType, velocity, lifetime);
        projectiles.Add(projectile, weapon);
    }
}

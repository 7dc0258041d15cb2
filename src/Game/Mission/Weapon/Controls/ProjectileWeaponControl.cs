/*
 * Keeps the projectiles that the hero has in flight, from launch until they hit something or get
 * too far away. Attack aims each muzzle by a ray, launches a projectile toward the point found and
 * adds it to the shared list. FixedUpdateProcess then moves the listed ones, and
 * OnProjectileCollisionEnter turns a contact into damage, a blast and a zone. Both end a flight
 * through Drop, which takes the projectile off the list and returns it to the pool.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Things;
using Halyard.Game.Mission.Weapon.Projectiles;
using Halyard.Game.Mission.Weapon.Shots;

namespace Halyard.Game.Mission.Weapon.Controls;

/// <summary>Launches a pooled projectile from each muzzle, and converts its impact to a hit, an explosion and a hazard zone.</summary>
internal class ProjectileWeaponControl : RangeWeaponTypeControl, IProjectileCollisionReceiver
{
    /// <summary>Speed of its projectiles, in metres a second. A rocket adds its own to it.</summary>
    private const float ProjectileSpeed = 27;

    private readonly List<Projectile> projectiles = [];

    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IVoidZoneManager voidZoneManager = null!;
    [Inject] private IDangerAreaManager dangerAreaManager = null!;

    /// <summary>
    /// Looked up at first use and then kept, so a later change of Definition would not change it.
    /// </summary>
    private Template ProjectilePrefab => field ??= ProjectileTemplates.Get((ProjectileWeaponInfo)Definition);

    public override WeaponType GetWeaponType() => WeaponType.Projectile;

    public override bool IsHaveActivity() => projectiles.Count > 0;

    public override void UpdateProcess()
    {
        base.UpdateProcess();
        // Only the round shown on the model depends on this. FixedUpdateProcess has no such check,
        // so projectiles already in flight are still moved.
        if (!IsActive) return;
        foreach (var muzzle in Muzzles) muzzle.Object.FindUpwards<WeaponModelHelper>()?.ShowRound(GetAmmo().GetLoadedAmmo() > 0);
    }

    public override void FixedUpdateProcess()
    {
        base.FixedUpdateProcess();
        // Runs backwards because Drop removes the current entry, which would make a forward loop
        // skip the next one.
        for (int i = projectiles.Count - 1; i >= 0; i--)
        {
            var projectile = projectiles[i];
            // Measured over the ground from where the player is now, not from the launch point, so
            // height does not count.
            float distance = (projectile.Transform.Position - playerManager.GetPlayerPosition()).Flat().Length();
            if (distance > projectile.AutoDestroyDistance) Drop(projectile);
            else projectile.ProceedOnFixedUpdate();
        }
    }

    public void OnProjectileCollisionEnter(ProjectileCollisionEnterResult result)
    {
        var (projectile, target, point, direction) = result;
        int owner = projectile.OwnerID;
        dangerAreaManager.SetPlayerActivityPoint(point);
        // A contact with the shooter leaves the projectile flying. Drop answers false for one that
        // is already off the list, so a second contact cannot set off a second explosion.
        if (target == owner || !Drop(projectile)) return;
        // Scenery has no owner to take damage, but the explosion and the zone still follow.
        if (target != RuntimeIDUtils.UndefinedID) Strike(result);
        explosionManager.InitExplosion(owner, projectile.ExplosionType, point - direction * SurfaceGap);
        var (zone, radius) = (projectile.VoidZoneType, projectile.VoidZoneRadius);
        if (zone == VoidZoneType.Fire) voidZoneManager.CreateMultiEffectVoidZone(owner, zone, point - direction * SurfaceGap, radius);
        else if (zone != "") voidZoneManager.CreateRoundVoidZone(owner, zone, projectile.FindZonePlace(point, direction), radius);
    }

    protected override void Attack()
    {
        // Marks where this volley begins in the list. With 3 already in flight and two muzzles,
        // the second projectile ignores only index 3, its twin, and can still collide with the
        // older ones.
        int first = projectiles.Count;
        foreach (var muzzle in Muzzles)
        {
            var start = MuzzlePreShot(muzzle);
            // The spread goes into the aimed point, so flat and lobbed shots share it. Rested
            // stands in for the time since the last shot, so the rate of fire does not matter
            // here.
            var aimedAt = Cast(start, Scatter(GetShotDirection(muzzle), ShotUtils.Rested, ShotUtils.MaxRayLength), false).HitPosition;
            // Without a projectile this muzzle stays silent and dark, while the others still fire.
            if (Context.CreatePrototypeFromPrefab<Projectile>(ProjectilePrefab, position: start, rotation: Rotations.Look(aimedAt - start)) is not { } projectile)
                continue;
            projectile.Launch(this, playerManager.GetPlayerID(), Weapon.Damage, Weapon.DmgType, GetLaunchVelocity(GetWay(projectile, start, aimedAt)), -1);
            for (int i = first; i < projectiles.Count; i++) World.Physics.Ignore(projectile.ColliderMain, projectiles[i].ColliderMain);
            projectiles.Add(projectile);
            soundManager.Play(Definition.Shot.ShootSound, muzzle, 0);
            ShowOn(muzzle, Definition.Shot.MuzzleFireType);
            EndAttack(aimedAt);
        }
        gameStatisticsManager.SendSimpleEvent(GameStatisticsType.ShootProjectile, 1);
    }

    /// <summary>Finds the launch point before a shot.</summary>
    protected virtual Vector3 MuzzlePreShot(Transform muzzle) => FindShotStart(muzzle);

    /// <summary>
    /// Only the direction counts, not its length. GetWay solves a grenade's arc for
    /// ProjectileSpeed, so an override that changes the speed would make a grenade miss the aimed
    /// point.
    /// </summary>
    protected virtual Vector3 GetLaunchVelocity(Vector3 direction) => direction.Unit() * ProjectileSpeed;

    /// <summary>What falls on its way is shot in an arc, so that it comes down where the crosshair points.</summary>
    private Vector3 GetWay(Projectile projectile, Vector3 start, Vector3 aimedAt)
        => projectile is Grenade ? Ballistics.Lob(start, aimedAt, ProjectileSpeed, -World.Physics.Gravity.Y) : aimedAt - start;

    private void Strike(in ProjectileCollisionEnterResult result)
    {
        var (projectile, target, point, direction) = result;
        // This kind attaches an aerostat instead of dealing impact damage, and gives no hit mark.
        if (projectile.ExplosionType == ExplosionType.Aerostat)
        {
            universalDialer.Dial<IAerostatAttacherManager>(target).AttachAerostat(target, point);
            return;
        }
        universalDialer.Dial<IHitReceiverManager>(target).Hit(new()
        {
            OwnerId = target,
            OtherId = projectile.OwnerID,
            Damage = projectile.ImpactDamage,
            DamageType = projectile.DamageType,
            HitPos = point,
            HitDir = direction,
        });
        // Asked after the hit, so a deadly one gives no mark. The manager is dialled anew because
        // the target may have changed owner through the hit.
        if (universalDialer.Dial<IHitReceiverManager>(target).IsHitTargetLivelyAndNotDead(target, point, direction)) MarkHit();
    }

    /// <summary>
    /// The list is checked first, so a projectile that has already left it is not returned to the
    /// pool twice.
    /// </summary>
    private bool Drop(Projectile projectile) => projectiles.Remove(projectile) && Context.ReturnBean(projectile);
}

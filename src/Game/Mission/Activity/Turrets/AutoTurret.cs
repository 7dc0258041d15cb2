/*
 * Runs a gun that seeks the nearest enemy, rises, aims and fires, all driven by UpdateProcess. The
 * template builds its parts, and Arm must come before the updates, because it supplies the weapon
 * and, through Restart, the health without which the turret does not work. The search sets a
 * target id that aiming, shooting and the sign then read; an undefined id means no target. Hit
 * lowers the health, and at zero or below the wreck replaces the body until Restart.
 */
using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Arms;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Vehicle.Turrets;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.Activity.Turrets;

/// <summary>
/// An automatic turret that comes out of its housing when an enemy is near, and fires at him while he is in its area. The hero sees an
/// enemy's sign over it. Its manager updates it, and repairs it while it is out of sight.
/// </summary>
public sealed class AutoTurret : Component, IWithID, IPreReturned
{
    public const string Model = "vehicles/gun_turret", Wreck = "vehicles/gun_turret_wreck";

    private const string MoveSound = "Car/TankBrake";

    /// <summary>Metres from where a target stands to where it is aimed at.</summary>
    private const float AimHeight = 1;

    /// <summary>Metres from its foot to the sign over it, and seconds for which that stays after a hit of the hero's.</summary>
    private const float SignHeight = 2.5f, SecondsAfterHit = 4;

    /// <summary>Seconds for which it holds its fire when the hero can act again.</summary>
    private const float Respite = 3;

    private readonly List<int> idsInRange = new(20);
    private readonly SimpleDirectedVFXParameters hitVFXParams = new("Hit/Sparks");
    private readonly ParentedVFXParameters deadVFXParameters = new();
    /// <summary>
    /// Both are advanced by hand from the update, so the time between shots does not run on while
    /// the turret may not fire.
    /// </summary>
    private readonly SlowUpdateProc searchTargetProcess, shootProcess;

    [Inject] private IDialableManager[] managers = [];
    [Inject] private IFractionEntityContainer[] fractionEntityContainers = [];
    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private INPCShootManager npcShootManager = null!;
    [Inject] private IExplosionManager explosionManager = null!;
    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private ITargetMarkManager targetMarkManager = null!;
    [Inject] private IPlayerManager playerManager = null!;

    private NPCWeaponConfig weapon = null!;
    private int targetId = RuntimeIDUtils.UndefinedID;
    private int currentMuzzleIndex;

    /// <summary>Until when it holds its fire, and when the hero last hit it.</summary>
    private double firesFrom, hitAt;

    public AutoTurret(TurretInfo info)
    {
        Info = info;
        searchTargetProcess = new(UpdateTarget, info.SearchTargetInterval);
        shootProcess = new(Shoot, info.ShootDelay);
    }

    public TurretInfo Info { get; }
    public int ID { get; private set; } = RuntimeIDUtils.UndefinedID;
    public float Health { get; private set; }
    public bool IsWorking => Health > 0;
    public bool HasTarget => targetId != RuntimeIDUtils.UndefinedID;
    public required TransformMover Mover { get; init; }
    public required Turret VisualPresenter { get; init; }
    public required Transform Barrel { get; init; }
    /// <summary>
    /// This and the wreck are switched together, so that just one of them is active: the whole body
    /// after building and after a restart, the wreck after death.
    /// </summary>
    public required SceneObject Whole { get; init; }
    public required SceneObject Burnt { get; init; }

    public static Template TemplateOf(TurretInfo info) => new(info.GetName(), root => Build(root, info));

    /// <summary>Activates it under an id. Its fields must have been filled.</summary>
    public void Arm(int id)
    {
        (ID, weapon) = (id, new(databaseManager.GetInfo(Info.GunWeaponName)));
        Restart();
    }

    /// <summary>Repairs it, lowers it and clears its target.</summary>
    public void Restart()
    {
        (targetId, currentMuzzleIndex, Health, hitAt) = (RuntimeIDUtils.UndefinedID, 0, Info.DefaultHealth, double.NegativeInfinity);
        (Whole.IsActive, Burnt.IsActive) = (true, false);
        Mover.Reset();
        StopDeadEffect();
    }

    public void UpdateProcess()
    {
        // Comes before the check for health, so that the lowering begun by Die goes on in a wreck.
        Mover.UpdateProcess(Clock.Delta);
        if (!IsWorking) return;
        searchTargetProcess.ProceedOnFixedUpdate();
        if (HasTarget) TryShoot();
        // The barrels clear the rim only while they are level.
        else VisualPresenter.AimProcess(Barrel.Position + Barrel.Forward.Flat().Unit(), Clock.Delta);
        // Comes after aiming, which may have dropped the target, so that the sign does not show an
        // aim already given up.
        ShowSign();
    }

    /// <summary>Lets it only aim for a moment, unless the hero attacks it.</summary>
    public void HoldFire() => firesFrom = Clock.Now + Respite;

    /// <summary>
    /// Sparks fly even from a wreck, but damage counts only while the turret works. With 10 health
    /// left, a hit of 15 leaves -5 and calls Die; the next hit returns before the damage, so Die
    /// does not run twice.
    /// </summary>
    public void Hit(HitParams hitParams)
    {
        if (hitParams.OtherId == ID) return;
        hitVFXParams.Set(hitParams.HitPos, -hitParams.HitDir);
        vfxManager.PlayEffect(hitVFXParams);
        if (!IsWorking) return;
        // Setting the time to now cuts short any respite, so attacking the turret makes it free to
        // fire at once.
        if (hitParams.OtherId == playerManager.GetPlayerID()) hitAt = firesFrom = Clock.Now;
        Health -= hitParams.Damage;
        if (!IsWorking) Die();
    }

    /// <summary>
    /// Stops the wreck's effect and gives up the id, so that a turret waiting for reuse keeps
    /// neither; Arm has to give it a new one.
    /// </summary>
    public void PreReturned()
    {
        StopDeadEffect();
        ID = RuntimeIDUtils.UndefinedID;
    }

    private static void Build(SceneObject root, TurretInfo info)
    {
        root.Layer = root.World.Layers[MissionLayers.Default];
        root.Add(new Hittable());
        root.Add(new BoxCollider { Centre = new(0, 0.45f, 0), Size = new(2.4f, 0.9f, 2.4f), Substance = Substance.Metal });

        var whole = root.AddChild("Whole");
        whole.Add(new ModelRenderer { Model = root.World.Models.Get(Model) });
        var parts = whole.Add(new ModelParts());
        var (lift, barrel) = (parts.Get("Lift"), parts.Get("Barrel").Transform);
        lift.Add(new BoxCollider { Centre = new(0, 1.4f, 0), Size = new(1.1f, 0.9f, 1.1f), Substance = Substance.Metal });
        // The raised place is where the model itself has the lift, so it must be read before the
        // next line lowers the lift.
        var (up, down) = (lift.Transform.LocalPosition, parts.Get("Lowered").Transform.LocalPosition);
        lift.Transform.LocalPosition = down;

        var burnt = root.AddChild("Burnt");
        burnt.IsActive = false;
        burnt.Add(new ModelRenderer { Model = root.World.Models.Get(Wreck) });

        root.Add(new AutoTurret(info)
        {
            Whole = whole, Burnt = burnt, Barrel = barrel, Mover = new(lift.Transform, down, up),
            VisualPresenter = new NonPhysicsTurret(TurretSlot.MainGun, parts.Get("Turret").Transform, barrel,
                [parts.Get("MuzzleL").Transform, parts.Get("MuzzleR").Transform]) { TurnTowerRate = 90, TurnRate = 60 },
        });
    }

    /// <summary>
    /// Forgets the old target and chooses afresh among the enemies of all managers, so a nearer one
    /// takes over at the next search. The sound depends on having a target before and after, so a
    /// change from one target to another is silent.
    /// </summary>
    private void UpdateTarget()
    {
        bool wasOut = HasTarget;
        targetId = RuntimeIDUtils.UndefinedID;
        float best = float.MaxValue;
        foreach (var manager in managers) FindEnemyTargetByDistance(manager, ref best);
        if (HasTarget) Mover.MoveUp();
        else Mover.MoveDown();
        if (HasTarget != wasOut) soundManager.Play(MoveSound, Transform, 0);
    }

    /// <summary>Shows the hero that it aims at him, and how long it still holds its fire, or what his shots have done to it.</summary>
    private void ShowSign()
    {
        bool isAfterHero = targetId == playerManager.GetPlayerID();
        // After a restart the last hit lies infinitely far back, so a turret that is not after the
        // hero shows no sign until he hits it.
        if (!isAfterHero && Clock.Now - hitAt > SecondsAfterHit) return;
        targetMarkManager.SetTarget(TargetMarkType.HealthBarMark, ID, Transform.Position + Vector3.UnitY * SignHeight);
        targetMarkManager.UpdateHealthBar(ID, Health / Info.DefaultHealth);
        // If fire is held until 103 and it is now 101.5, the sign counts 1.5 seconds; once the
        // time has passed the wait is negative and no countdown is given.
        float wait = (float)(firesFrom - Clock.Now);
        targetMarkManager.SetAlarm(ID, isAfterHero ? Dye.Amber : null, wait > 0 ? wait : null);
    }

    /// <summary>
    /// Carries the shortest distance from one manager to the next through best. If best is 12, an
    /// enemy at 9 becomes the target, and a second one at 9 does not, because only a strictly
    /// shorter distance wins.
    /// </summary>
    private void FindEnemyTargetByDistance(IDialableManager manager, ref float best)
    {
        manager.GetIDsInSphereNonAlloc(Transform.Position, Info.TargetRadius, idsInRange);
        foreach (int id in idsInRange)
            foreach (var container in fractionEntityContainers)
            {
                if (!container.TryGetEntityFraction(id, out var fraction) || fraction != Info.Enemy
                    || !universalDialer.Dial<ICheckDistance>(id).GetDistance(id, Transform.Position, out float distance) || distance >= best) continue;
                (best, targetId) = (distance, id);
            }
    }

    private void TryShoot()
    {
        var holder = universalDialer.Dial<IHitReceiverManager>(targetId);
        var target = holder.GetInstancePosition(targetId) + Vector3.UnitY * AimHeight;
        var way = target - Transform.Position;
        // Written as a negation so that a distance that is not a number also drops the target. The
        // target may have moved or died since the last search, so this is checked at each update;
        // a dropped one leaves the turret idle until the next search.
        if (!(way.Length() <= Info.TargetRadius) || !holder.IsHitTargetLivelyAndNotDead(targetId, Vector3.Zero, Vector3.UnitZ))
        {
            targetId = RuntimeIDUtils.UndefinedID;
            return;
        }
        VisualPresenter.AimProcess(target, Clock.Delta);
        // The area is a box round the turret's foot along the world's axes, which does not turn
        // with the turret. An area of 20 by 6 by 20 gives a reach of 10, 3 and 10, so a target at
        // 8, 1, -9 is fired at, while one at 11, 1, 0 is only aimed at.
        var reach = Info.ShootArea / 2;
        if (Mover.IsUp && Clock.Now >= firesFrom && new Box(-reach, reach).Contains(way)) shootProcess.ProceedOnFixedUpdate();
    }

    /// <summary>
    /// Runs only through TryShoot, which has just made sure of the target. Grenades and projectiles
    /// are sent to the target's position, whereas other range weapons fire along the muzzle, so
    /// their accuracy depends on how far the barrel has turned.
    /// </summary>
    private void Shoot()
    {
        var muzzle = VisualPresenter.FireTransforms[currentMuzzleIndex];
        var target = universalDialer.Dial<IHitReceiverManager>(targetId).GetInstancePosition(targetId);
        switch (weapon.Weapon)
        {
            case IRangeWeapon { WeaponType: WeaponType.Thrower }: npcShootManager.ThrowGrenade(ID, weapon, muzzle, muzzle.Position, target); break;
            case IRangeWeapon { WeaponType: WeaponType.Projectile }:
                npcShootManager.ShootProjectile(ID, weapon, muzzle, muzzle.Position, target, Vector3.Zero);
                break;
            case IRangeWeapon: npcShootManager.NPCShoot(ID, weapon, muzzle, muzzle.Position, muzzle.Forward); break;
        }
        // Moves on to the next muzzle and wraps round: with two muzzles the index goes 0, 1, 0.
        currentMuzzleIndex = (currentMuzzleIndex + 1) % VisualPresenter.FireTransforms.Length;
    }

    private void Die()
    {
        Mover.MoveDown();
        // Updates of a wreck return before the sign is handled, so it has to be taken away here.
        targetMarkManager.RemoveTarget(TargetMarkType.HealthBarMark, ID);
        (Whole.IsActive, Burnt.IsActive) = (false, true);
        deadVFXParameters.Set(Info.DeadEffect, Transform, Vector3.UnitY);
        vfxManager.PlayEffect(deadVFXParameters);
        explosionManager.InitExplosion(ID, ExplosionType.Car, Transform.Position + Vector3.UnitY);
    }

    /// <summary>
    /// Can be called repeatedly, since the type None marks that nothing is left to stop. Restart
    /// and PreReturned both rely on this, whether or not the turret had died.
    /// </summary>
    private void StopDeadEffect()
    {
        if (deadVFXParameters.Type == VisualEffectType.None) return;
        vfxManager.StopEffect(deadVFXParameters);
        deadVFXParameters.Set(VisualEffectType.None);
    }
}

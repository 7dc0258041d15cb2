using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Time;
using Halyard.Game.Common;
using Halyard.Game.Common.Values;
using Halyard.Game.Mission.NPC.Arms;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Vehicle.Seats;
using Halyard.Game.Mission.Vehicle.Turrets;

namespace Halyard.Game.Mission.Smart;

/// <summary>The main guns of a car that somebody else drives. They track the hero, and fire when the driver's behaviour graph says so.</summary>
public sealed class VehicleWeaponController(VehicleContainer vehicle, VehicleDepot depot, NPCWeaponConfig config, IPlayerManager playerManager,
    INPCShootManager npcShootManager, Marksmanship marksmanship)
{
    /// <summary>Angle between barrel and target at which a gunner lets fly, in degrees; each shot has its own.</summary>
    private static readonly RangedFloat TargetAngle = new(5, 25);

    /// <summary>Metres beside the hero at which a shell bursts on the ground: a direct hit would be the end of him at once.</summary>
    private const float Beside = 4;

    /// <summary>Health from which on a vehicle of his takes direct hits: nobody fears shells that always miss.</summary>
    private const float Armoured = 1000;

    /// <summary>Seconds for which its beam lies on the hero before a shot: time enough to leave its line.</summary>
    private const double AimSeconds = 1.1;

    private readonly Turret[] mainGuns = [.. vehicle.Model.Turrets.AllTurrets.Where(turret => turret.Slot == TurretSlot.MainGun)];
    private double lastShot = vehicle.Body.Clock.Now;
    private double? aimsSince;

    /// <summary>Whether nothing that stands for good is between a gun and the hero.</summary>
    public bool HasLineOfFire
    {
        get
        {
            var (world, target) = (vehicle.Presenter.World, Target);
            foreach (var gun in mainGuns)
                if (!world.Physics.IsBlocked(gun.FireTransforms[0].Position, target, MissionLayers.FixedGround(world.Layers))) return true;
            return false;
        }
    }

    private Vector3 Target => playerManager.GetPlayerPosition() + Vector3.UnitY;

    private bool IsManned => vehicle.Status.IsAlive && vehicle.Status.NPCs[SitPosition.Driver] is not { IsDead: true };

    private bool IsHeroArmoured
    {
        get
        {
            foreach (var other in depot.Shown)
                if (other.Status.MaxHealth >= Armoured && playerManager.IsCarIDPlayer(other.ID)) return true;
            return false;
        }
    }

    private bool IsFree => IsManned && vehicle.Status.FreezeAmount <= 0;

    /// <summary>Aims and fires through one physics step.</summary>
    public void FixedUpdateProcess()
    {
        if (!IsFree) return;
        foreach (var gun in mainGuns) gun.AimProcess(playerManager.GetPlayerPosition(), Clock.Step);
    }

    /// <summary>Aims when it is its turn to, and then fires. It is called in every step.</summary>
    public void Fire()
    {
        double now = vehicle.Body.Clock.Now, loadedAt = lastShot + 1 / config.ShootSpeed;
        // It leaves its turn to others until it is nearly loaded.
        if (!IsFree || now <= loadedAt - AimSeconds || !HasLineOfFire || !marksmanship.MayFire(vehicle.ID, vehicle.Transform.Position))
        {
            aimsSince = null;
            return;
        }

        aimsSince ??= now;
        if (now <= loadedAt || now < aimsSince + AimSeconds)
        {
            ShowSights();
            return;
        }

        (lastShot, aimsSince) = (now, null);
        var (random, target, from, feet) = (vehicle.Presenter.World.Random, Target, vehicle.Transform.Position, playerManager.GetPlayerPosition());
        var goal = marksmanship.Aim(vehicle.ID, from, feet, isRocket: true);
        if (goal == feet && IsHeroArmoured) goal = target;
        else if (goal == feet) goal += Vector3.Cross(Vector3.UnitY, target - from).Unit() * (random.Chance(0.5f) ? Beside : -Beside);
        foreach (var gun in mainGuns)
            foreach (var muzzle in gun.FireTransforms)
                if (Vectors.Angle(muzzle.Forward, target - muzzle.Position) < TargetAngle.Random(random))
                    npcShootManager.ShootProjectile(vehicle.ID, config, muzzle, muzzle.Position, goal, Vector3.Zero);
    }

    private void ShowSights()
    {
        foreach (var gun in mainGuns)
            foreach (var muzzle in gun.FireTransforms)
                npcShootManager.ShowSight(config, muzzle, muzzle.Position + muzzle.Forward * Vector3.Distance(muzzle.Position, Target));
    }
}

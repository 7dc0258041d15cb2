using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Content;
using Halyard.Game.Mission.NPC.Arms;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Turrets;

namespace Halyard.Game.Mission.Smart.Hovering;

/// <summary>The base of autopilots for hovering vehicles, which attack the hero with their main guns.</summary>
public abstract class HoverAutopilotController
{
    /// <summary>Distance to the hero at which it stops, in metres.</summary>
    protected const float DistanceToStop = 60, DistanceToShoot = 70;

    /// <summary>Greatest angle between a barrel and the hero, in degrees. One that is turned further away keeps them all silent.</summary>
    private const float FireViewAngle = 90;

    /// <summary>Seconds by which its gunner follows a moving hero too late.</summary>
    private const float Late = 0.2f;

    private readonly INPCShootManager npcShootManager;
    private readonly Marksmanship marksmanship;
    private readonly NPCWeaponConfig? config;
    private readonly Transform[] gunsMuzzles;
    private int nextTube;

    protected HoverAutopilotController(VehicleContainer vehicle, NPCWeaponConfig? config, IPlayerManager playerManager,
        INPCShootManager npcShootManager, Marksmanship marksmanship)
    {
        (Vehicle, this.config, PlayerManager) = (vehicle, config, playerManager);
        (this.npcShootManager, this.marksmanship) = (npcShootManager, marksmanship);
        gunsMuzzles = vehicle.Model.Turrets.GetFireTransforms(TurretSlot.MainGun);
        Engine = (HelicopterVehicleParent)vehicle.Model.VehicleParent!;
        Engine.StartAtOnce();
    }

    protected VehicleContainer Vehicle { get; }

    protected HelicopterVehicleParent Engine { get; }

    protected IPlayerManager PlayerManager { get; }

    protected Vector3 Here => Vehicle.Transform.Position;

    /// <summary>The place that everybody aims at.</summary>
    protected Vector3 Aim => PlayerManager.GetPlayerTransform().Position + PlayerManager.GetNPCTargetOffset();

    /// <summary>Flies through one physics step. Frost leaves it hanging where it is.</summary>
    public void FixedUpdateProcess(bool useLowQualityUpdate)
    {
        Engine.InputForMove = Vehicle.Status.FreezeAmount > 0 ? Heading(Here + Vehicle.Transform.Forward) : Steer();
        Engine.FixedUpdateProcess(useLowQualityUpdate);
    }

    /// <summary>Ends its flight, once, before its vehicle leaves the scene.</summary>
    public virtual void Stop() { }

    protected abstract HelicopterVehicleParent.Inputs Steer();

    /// <param name="skill">The pilot's, from 0 to 1: it makes the vehicle up to twice as fast.</param>
    protected void FlyWith(float skill) => Engine.UpdateMoveParameters(skill);

    /// <summary>Turns the nose to a point, which the physics do by the tail.</summary>
    protected HelicopterVehicleParent.Inputs Heading(Vector3 point, float aside = 0, float up = 0, float ahead = 0)
        => new(aside, up, ahead, Here * 2 - point);

    /// <summary>Fires when it is time to. It may be called in every step.</summary>
    /// <returns>Whether it has fired.</returns>
    protected bool FireRateControl()
    {
        if (config == null || gunsMuzzles.Length == 0 || !marksmanship.MayFire(Vehicle.ID, Here)) return false;
        if (!npcShootManager.IsAvailableToShoot(config)) return false;
        var aim = Aim;
        foreach (var muzzle in gunsMuzzles)
            if (Vectors.Angle(muzzle.Forward, aim - muzzle.Position) > FireViewAngle) return false;
        if (config.Weapon.WeaponType == WeaponType.Projectile)
        {
            // One tube after the other.
            var muzzle = gunsMuzzles[nextTube++ % gunsMuzzles.Length];
            npcShootManager.ShootProjectile(Vehicle.ID, config, muzzle, muzzle.Position, marksmanship.Aim(Vehicle.ID, Here, aim, isRocket: true), Vector3.Zero);
            return true;
        }
        // The shots strike behind somebody who runs.
        aim = marksmanship.Aim(Vehicle.ID, Here, aim) - PlayerManager.GetPlayerVelocity() * Late;
        foreach (var muzzle in gunsMuzzles) npcShootManager.NPCShoot(Vehicle.ID, config, muzzle, muzzle.Position, (aim - muzzle.Position).Unit());
        return true;
    }
}

using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Vehicle.Turrets;

/// <summary>The trigger that fires a gun.</summary>
public enum TurretSlot { NoneGun = 0, MainGun = 1, SecondGun = 2 }

/// <summary>The orientation of a turret, which is kept when its vehicle changes its holder.</summary>
public readonly record struct TurretPosition(Quaternion Tower, Quaternion Barrel);

/// <summary>A gun on a vehicle.</summary>
/// <param name="fireTransforms">Where its shots leave.</param>
public abstract class Turret(TurretSlot slot, Transform[] fireTransforms)
{
    public TurretSlot Slot => slot;
    public Transform[] FireTransforms => fireTransforms;
    public virtual TurretPosition CurrentPosition { get; set; } = new(Quaternion.Identity, Quaternion.Identity);

    /// <summary>About how long it still turns until it points at its aim, in seconds.</summary>
    public virtual float SecondsToAim => 0;

    /// <summary>Turns toward a point of the world for so many seconds.</summary>
    public abstract void AimProcess(Vector3 aimPosition, float delta);

    /// <summary>Drives the barrel back, if it has one, from where it runs out again.</summary>
    public virtual void RunBack(float metres) { }
}

/// <summary>A gun that is fixed to its vehicle.</summary>
public sealed class SimpleTurret(TurretSlot slot, Transform[] fireTransforms) : Turret(slot, fireTransforms)
{
    public override void AimProcess(Vector3 aimPosition, float delta) { }
}

/// <summary>The base of guns whose barrel goes up and down, on a rotating turret. A vehicle may lack the turret.</summary>
public abstract class TowerTurret(TurretSlot slot, Transform? turretTower, Transform turretBarrel, Transform[] fireTransforms)
    : Turret(slot, fireTransforms)
{
    /// <summary>Speed at which the barrel runs out again after a shot, in metres a second.</summary>
    private const float RunOutSpeed = 0.9f;

    /// <summary>Degrees beside its aim at which the tower points at it well enough to fire.</summary>
    private const float NearEnough = 6;

    private readonly Vector3 barrelPlace = turretBarrel.LocalPosition;
    private float runBack, missing;

    /// <summary>Rate at which it turns, in degrees a second.</summary>
    public float TurnRate { get; init; } = 30;

    /// <summary>Angles by which the barrel goes up and down, in degrees.</summary>
    public float Elevation { get; init; } = 60;

    public float Depression { get; init; } = 5;

    public override TurretPosition CurrentPosition
    {
        get => new(turretTower?.LocalRotation ?? Quaternion.Identity, turretBarrel.LocalRotation);
        set
        {
            turretTower?.LocalRotation = value.Tower;
            (turretBarrel.LocalRotation, turretBarrel.LocalPosition, runBack) = (value.Barrel, barrelPlace, 0);
        }
    }

    public sealed override float SecondsToAim => missing > NearEnough ? missing / TowerSpeed : 0;

    /// <summary>Degrees a second that the tower makes on a long way.</summary>
    protected abstract float TowerSpeed { get; }

    public sealed override void AimProcess(Vector3 aimPosition, float delta)
    {
        if (turretTower is { } tower)
        {
            var aim = tower.Object.Parent!.Transform.ToLocal(aimPosition) - tower.LocalPosition;
            float wantedYaw = Reach(aim.Yaw()), yaw = TurnTower(Vector3.Transform(Vector3.UnitZ, tower.LocalRotation).Yaw(), wantedYaw, delta);
            tower.LocalRotation = Rotations.Yaw(yaw);
            missing = MathF.Abs(Numbers.TurnBetween(yaw, wantedYaw));
        }

        // Its own height counts, or a near target is missed; the way there is as long while the tower still turns.
        var way = turretBarrel.Object.Parent!.Transform.ToLocal(aimPosition) - barrelPlace;
        var wanted = Rotations.Euler(-Math.Clamp(way.Pitch(), -Depression, Elevation), 0, 0);
        turretBarrel.LocalRotation = Rotations.Toward(turretBarrel.LocalRotation, wanted, TurnRate * delta);
        if (runBack <= 0) return;
        runBack = MathF.Max(0, runBack - RunOutSpeed * delta);
        turretBarrel.LocalPosition = barrelPlace - Vector3.Transform(Vector3.UnitZ, turretBarrel.LocalRotation) * runBack;
    }

    public sealed override void RunBack(float metres) => runBack = metres;

    /// <summary>The nearest angle to which the tower can turn, in degrees to the right of the vehicle's nose.</summary>
    protected virtual float Reach(float to) => to;

    /// <summary>Where the tower points after so many seconds, in degrees to the right of the vehicle's nose.</summary>
    protected abstract float TurnTower(float from, float to, float delta);
}

/// <summary>A turret that turns at a constant rate.</summary>
public sealed class NonPhysicsTurret(TurretSlot slot, Transform? turretTower, Transform turretBarrel, Transform[] fireTransforms)
    : TowerTurret(slot, turretTower, turretBarrel, fireTransforms)
{
    /// <summary>Rate at which the tower turns, in degrees a second.</summary>
    public float TurnTowerRate { get; init; } = 30;

    /// <summary>Angles by which the tower turns to the left and to the right, in degrees; 180 is all the way round.</summary>
    public float LeftTraverse { get; init; } = 180;

    public float RightTraverse { get; init; } = 180;

    protected override float TowerSpeed => TurnTowerRate;

    protected override float Reach(float to) => Math.Clamp(to, -LeftTraverse, RightTraverse);

    /// <summary>Turns the tower. One that can't go all the way round goes back through the front, never across the gap.</summary>
    protected override float TurnTower(float from, float to, float delta)
    {
        float most = TurnTowerRate * delta;
        bool isFree = LeftTraverse + RightTraverse >= 360;
        return isFree ? from + Math.Clamp(Numbers.TurnBetween(from, to), -most, most) : Numbers.Toward(from, to, most);
    }
}

/// <summary>
/// A turret with inertia. A motor twists it toward the aim, it overshoots a little, and it lags behind when the vehicle turns below it.
/// </summary>
public sealed class PhysicsTurret(TurretSlot slot, Transform turretTower, Transform turretBarrel, Transform[] fireTransforms)
    : TowerTurret(slot, turretTower, turretBarrel, fireTransforms)
{
    /// <summary>Share of the vehicle's own turn that its bearing does not pass on at once.</summary>
    private const float Slip = 0.5f;

    private readonly Transform turretBase = turretTower.Object.Parent!.Transform;
    private float spin;
    private float? baseHeading;

    /// <summary>Acceleration of the tower where the aim is abreast or behind, in radians a second squared.</summary>
    public float RotationTorque { get; init; } = 16.8f;

    /// <summary>Share of its speed that the bearing takes from it in a second.</summary>
    public float Friction { get; init; } = 6.5f;

    public override TurretPosition CurrentPosition
    {
        get => base.CurrentPosition;
        set => (base.CurrentPosition, spin, baseHeading) = (value, 0, null);
    }

    protected override float TowerSpeed => 110;

    protected override float TurnTower(float from, float to, float delta)
    {
        float missing = float.DegreesToRadians(Numbers.TurnBetween(from, to));
        float twist = MathF.Abs(missing) > MathF.PI / 2 ? MathF.Sign(missing) : MathF.Sin(missing);
        spin += (twist * RotationTorque - spin * Friction) * delta;
        float heading = turretBase.Euler.Y, turned = Numbers.TurnBetween(baseHeading ?? heading, heading);
        baseHeading = heading;
        return from + float.RadiansToDegrees(spin) * delta - turned * Slip;
    }
}

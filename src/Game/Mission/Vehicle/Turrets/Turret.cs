using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Vehicle.Turrets;

/// <summary>Which of a vehicle's triggers fires a gun.</summary>
public enum TurretSlot { NoneGun = 0, MainGun = 1, SecondGun = 2 }

/// <summary>How a turret stands, as its vehicle keeps it from one holder to the next.</summary>
public readonly record struct TurretPosition(Quaternion Tower, Quaternion Barrel);

/// <summary>A gun on a vehicle.</summary>
/// <param name="fireTransforms">Where its shots leave.</param>
public abstract class Turret(TurretSlot slot, Transform[] fireTransforms)
{
    public TurretSlot Slot => slot;
    public Transform[] FireTransforms => fireTransforms;
    public virtual TurretPosition CurrentPosition { get; set; } = new(Quaternion.Identity, Quaternion.Identity);

    /// <summary>Turns toward a point of the world for so many seconds.</summary>
    public abstract void AimProcess(Vector3 aimPosition, float delta);
}

/// <summary>A gun that is fixed to its vehicle.</summary>
public sealed class SimpleTurret(TurretSlot slot, Transform[] fireTransforms) : Turret(slot, fireTransforms)
{
    public override void AimProcess(Vector3 aimPosition, float delta) { }
}

/// <summary>A tower that turns on its vehicle, with a barrel that goes up and down in it. A vehicle may do without the tower.</summary>
public sealed class NonPhysicsTurret(TurretSlot slot, Transform? turretTower, Transform turretBarrel, Transform[] fireTransforms)
    : Turret(slot, fireTransforms)
{
    /// <summary>Degrees a second.</summary>
    public float TurnTowerRate { get; init; } = 30;

    public float TurnRate { get; init; } = 30;

    /// <summary>Degrees by which the barrel goes up and down.</summary>
    public float Elevation { get; init; } = 60;

    public float Depression { get; init; } = 5;

    /// <summary>Degrees by which the tower turns to the left and to the right; 180 is all the way round.</summary>
    public float LeftTraverse { get; init; } = 180;

    public float RightTraverse { get; init; } = 180;

    public override TurretPosition CurrentPosition
    {
        get => new(turretTower?.LocalRotation ?? Quaternion.Identity, turretBarrel.LocalRotation);
        set
        {
            turretTower?.LocalRotation = value.Tower;
            turretBarrel.LocalRotation = value.Barrel;
        }
    }

    public override void AimProcess(Vector3 aimPosition, float delta)
    {
        if (turretTower != null) TurnTower(turretTower, aimPosition, TurnTowerRate * delta);

        // Its own height counts, or a near target is missed; the way there is as long while the tower still turns.
        var way = turretBarrel.Object.Parent!.Transform.ToLocal(aimPosition) - turretBarrel.LocalPosition;
        float up = float.RadiansToDegrees(MathF.Atan2(way.Y, way.Flat().Length()));
        var wanted = Rotations.Euler(-Math.Clamp(up, -Depression, Elevation), 0, 0);
        turretBarrel.LocalRotation = Rotations.Toward(turretBarrel.LocalRotation, wanted, TurnRate * delta);
    }

    /// <summary>A tower that can't go all the way round goes back through the front, never across the gap.</summary>
    private void TurnTower(Transform tower, Vector3 aimPosition, float most)
    {
        var way = tower.Object.Parent!.Transform.ToLocal(aimPosition) - tower.LocalPosition;
        float from = Heading(Vector3.Transform(Vector3.UnitZ, tower.LocalRotation)), to = Math.Clamp(Heading(way), -LeftTraverse, RightTraverse);
        bool isFree = LeftTraverse + RightTraverse >= 360;
        tower.LocalRotation = Rotations.Yaw(isFree ? from + Math.Clamp(Numbers.TurnBetween(from, to), -most, most) : Numbers.Toward(from, to, most));
    }

    private static float Heading(Vector3 way) => float.RadiansToDegrees(MathF.Atan2(way.X, way.Z));
}

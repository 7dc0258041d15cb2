using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Vehicle.Presenters;

/// <summary>A box before or beside a vehicle in which a driver looks for obstacles. It costs nothing until it is queried.</summary>
public sealed class VehicleSensor(Transform vehicle, SensorBox box, LayerMask obstacles)
{
    /// <summary>Distance by which it reaches farther ahead, in metres.</summary>
    public float ZExpand { get; set; }

    public Vector3 Centre => vehicle.ToWorld(box.Offset + Vector3.UnitZ * (ZExpand / 2));
    public Vector3 Size => box.HalfExtends * 2 + Vector3.UnitZ * ZExpand;

    public bool IsBlocked
        => vehicle.Object.World.Physics.Touches(Probe.Box(Centre, Size, vehicle.Rotation), new(obstacles, Except: vehicle.Object));
}

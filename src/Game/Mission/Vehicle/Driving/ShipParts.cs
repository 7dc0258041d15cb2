using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Mission.Vehicle.Models;

namespace Halyard.Game.Mission.Vehicle.Driving;

/// <summary>The buoyancy points of a boat, and the moving parts of its model.</summary>
public sealed class ShipParts
{
    private const float RudderAngle = 30, WheelLock = 120, ScrewRate = 1400;

    private readonly Transform? rudder;
    private readonly RotationPart? wheel;
    private float screwTurn;

    public ShipParts(ModelKit kit, Vector3 size)
    {
        (HalfSize, Draught) = (new(size.X * 0.42f, size.Z * 0.42f), kit.Parts.Get("Waterline").Transform.LocalPosition.Y);
        (Screw, rudder) = (kit.Parts.Get("Propeller").Transform, kit.Find("Rudder"));
        wheel = kit.Find("Steering") is { } steering ? new(steering, CarModels.ColumnAxis, WheelLock) : null;
    }

    /// <summary>Distances from the middle to the corners that float, aside and ahead, in metres.</summary>
    public Vector2 HalfSize { get; }

    /// <summary>Height of the hull that lies below calm water, in metres.</summary>
    public float Draught { get; }

    public Transform Screw { get; }

    public void Show(float helm, float engine, float delta)
    {
        rudder?.LocalRotation = Rotations.Yaw(helm * -RudderAngle);
        wheel?.Rotate(helm);
        screwTurn = (screwTurn + engine * ScrewRate * delta) % 360;
        Screw.LocalRotation = Rotations.About(Vector3.UnitZ, screwTurn);
    }
}

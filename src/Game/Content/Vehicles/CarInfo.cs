using System.Numerics;
using Halyard.Game.Common.Values;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>A vehicle with wheels, legs or tracks, or one that swims as a form of the hero.</summary>
public class CarInfo : VehicleInfo
{
    public override string HandlingFile => VehicleKind.Wheels;

    [SelectiveString("SoundTypes")]
    public string BrakeSound { get; init; } = "None";

    [SelectiveString("SoundTypes")]
    public string KlaxonSound { get; init; } = "None";

    // In traffic; metres and seconds.

    public RangedFloat AfterBumpWaitingTime { get; init; } = new(2, 5);
    public RangedFloat AfterStopWaitingTime { get; init; } = new(0.3f, 0.9f);

    public float RotationSpeed { get; init; } = 8;
    public float VelocityTrafficMin { get; init; } = 2.5f;
    public float VelocityTrafficMax { get; init; } = 11;
    public float AccelerationRate { get; init; } = 3;
    public float DecelerationRate { get; init; } = 9;

    /// <summary>Distance in metres from its centre back to the axle about which it steers.</summary>
    public float RearOffset { get; init; } = 1.35f;

    public float CheckPointDetectionRadius { get; init; } = 2;

    public SensorBox FullStopForwardSensor => Ahead(0, 1.25f, HalfLane, 1.1f);
    public SensorBox FullStopLeftSensor => Ahead(-HalfLane, 0.65f, 0.3f, 0.5f);
    public SensorBox FullStopRightSensor => Ahead(HalfLane, 0.65f, 0.3f, 0.5f);
    public SensorBox DecelerationForwardSensor => Ahead(0, 4.65f, HalfLane, 4.5f);

    /// <summary>
    /// Half the width of the lane that it watches: a little less than half its own, or it would stop for all that stands beside the road.
    /// </summary>
    private float HalfLane => VehicleDimensions.X * 0.44f;

    private SensorBox Ahead(float aside, float ofNose, float halfWidth, float halfLength)
        => new(new(aside, 0.9f, VehicleDimensions.Z / 2 + ofNose), new(halfWidth, 0.5f, halfLength));
}

/// <summary>A box in which a driver looks for obstacles, in the vehicle's local space.</summary>
public readonly record struct SensorBox(Vector3 Offset, Vector3 HalfExtends);

using Halyard.Engine.Maths;

namespace Halyard.Game.Mission.Vehicle.Driving.Presets;

/// <summary>Handling of a boat, in metres, seconds and degrees. Its draught comes from its model.</summary>
public sealed record ShipPreset : VehiclePreset
{
    /// <summary>Push of the screw ahead, in metres a second squared, and its share astern.</summary>
    public float Thrust { get; init; } = 6;

    public float BackwardMultiplier { get; init; } = 0.2f;

    /// <summary>Share of that push with which it brakes.</summary>
    public float BrakingMultiplier { get; init; } = 0.75f;

    /// <summary>Drag of the water by forward speed in metres a second.</summary>
    public Curve WaterResistanceToVelocityCurve { get; init; } = Curve.Lines((0, 0), (30, 6));

    /// <summary>Share of its sideways speed that the keel takes in a second. The less, the more it drifts in bends.</summary>
    public float KeelGrip { get; init; } = 2;

    /// <summary>Degrees a second at full helm, by metres a second.</summary>
    public Curve TurnCurve { get; init; } = Curve.Lines((0, 0), (4, 60), (25, 40));

    /// <summary>Degrees by which it heels into a bend, and by which the bow rises, by metres a second.</summary>
    public Curve HeelCurve { get; init; } = Curve.Lines((0, 0), (15, 14));

    public Curve SpeedLiftCurve { get; init; } = Curve.Lines((0, 0), (7, 7), (18, 3));

    /// <summary>How hard the water pushes back what goes up and down in it: share of the speed in a second.</summary>
    public float Damping { get; init; } = 3;
}

using Halyard.Engine.Maths;

namespace Halyard.Game.Mission.Vehicle.Driving.Presets;

/// <summary>Handling of a wheeled vehicle, in metres, seconds and degrees. The positions and sizes of its wheels come from its model.</summary>
public sealed record CarPreset : VehiclePreset
{
    /// <summary>Response of throttle and steering to stick or key. It must be odd, or the vehicle drives off by itself.</summary>
    public Curve ControlCurve { get; init; } = Curve.Lines((-1, -1), (1, 1));

    /// <summary>Greatest speed in reverse, in kilometres an hour.</summary>
    public float ReverseSpeedLimit { get; init; } = 45;

    /// <summary>Factor of its tyres' grip on grass, sand and soil, and the share of its speed that such ground takes in a second.</summary>
    public float SoftGroundGrip { get; init; } = 1;

    public float SoftGroundDrag { get; init; }

    /// <summary>Share of its speed that tyres take in a second while they slide sideways.</summary>
    public float SlideDrag { get; init; }

    public AxlePreset Front { get; init; } = new();

    public AxlePreset Rear { get; init; } = new();

    public GasMotorPreset Motor { get; init; } = new();

    public GearboxTransmissionPreset Gearbox { get; init; } = new();

    public SteeringControlPreset Steering { get; init; } = new();

    public VehicleAssistPreset Assist { get; init; } = new();

    public VehicleBalancePreset Balance { get; init; } = new();

    /// <summary>How it flies, which only planes read.</summary>
    public AircraftPreset Flight { get; init; } = new();
}

public sealed record GasMotorPreset
{
    public float Power { get; init; } = 1;

    /// <summary>Share of its old speed and torque that the motor keeps in a step.</summary>
    public float Inertia { get; init; }

    public bool CanReverse { get; init; }

    /// <summary>Share of the highest speed that is wanted, by throttle.</summary>
    public Curve InputCurve { get; init; } = Curve.Lines((0, 0), (1, 1));

    /// <summary>Torque, by wheel speed times gear ratio, in thousands. It must not begin at 0, or the vehicle never pulls away.</summary>
    public Curve TorqueCurve { get; init; } = Curve.Lines((0, 1), (8, 0.4f));

    public float MaxRPM => TorqueCurve.EndTime * 1000;
}

public sealed record GearboxTransmissionPreset
{
    /// <summary>Ratios of the gears: reverse, neutral (0), then the forward ones.</summary>
    public float[] Ratios { get; init; } = [-2, 0, 4, 2, 1];

    public int StartGear { get; init; } = 2;

    /// <summary>Steps without drive at each shift.</summary>
    public int ShiftDelay { get; init; } = 3;

    public float ShiftThreshold { get; init; } = 0.8f;

    /// <summary>Power of (1 / n) that gives each of n driven wheels its share of the torque.</summary>
    public float DriveDividePower { get; init; }

    /// <summary>Whether it has the <see cref="BicycleTransmission"/>.</summary>
    public bool IsPedalled { get; init; }

    /// <summary>Whether it drives tracks.</summary>
    public bool SkidSteerDrive { get; init; }
}

public sealed record SteeringControlPreset
{
    /// <summary>Shares of the rest of the way that the wheels turn in a step: while steered, and when let go.</summary>
    public float SteerRate { get; init; } = 0.05f;

    public float AlignRate { get; init; } = 0.1f;

    /// <summary>Share of the full lock, by metres a second.</summary>
    public Curve SteerCurve { get; init; } = Curve.Lines((0, 1), (30, 0.1f));

    /// <summary>Factor of the rate, by the seconds for which the input has been held.</summary>
    public Curve SteerPerTimeCurve { get; init; } = Curve.Lines((0, 0.1f), (1, 1));

    public float BlindArea { get; init; } = 0.01f;
}

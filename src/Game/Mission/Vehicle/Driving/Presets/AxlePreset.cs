using Halyard.Engine.Maths;

namespace Halyard.Game.Mission.Vehicle.Driving.Presets;

/// <summary>How the longitudinal and lateral slip of a tyre are combined before its friction curves are read.</summary>
public enum SlipDependenceMode { Dependent = 0, Forward = 1, Sideways = 2, Independent = 3 }

/// <summary>Struts and wheels of one axle. Forces are accelerations in metres a second squared for each wheel, whatever the vehicle weighs.</summary>
public sealed record AxlePreset
{
    /// <summary>Travel of the wheel from stop to stop.</summary>
    public float SuspensionDistance { get; init; }

    /// <summary>Push of a fully compressed strut; all together carry 9.81 at rest.</summary>
    public float SpringForce { get; init; } = 1;

    public Curve SpringForceCurve { get; init; } = Curve.Lines((0, 0), (1, 1));

    public float SpringExponent { get; init; } = 1;

    public float SpringDampening { get; init; }

    /// <summary>Push of a strut at its stop. Above 1 / (0.02 × wheels) a hard landing throws the vehicle back up.</summary>
    public float HardContactForce { get; init; } = 8;

    public float HardContactSensitivity { get; init; } = 2;

    public bool LeaningForce { get; init; }

    public float ExtendSpeed { get; init; } = 20;

    public Curve CamberCurve { get; init; } = Curve.Constant(0);

    public float CamberOffset { get; init; }

    public bool SolidAxleCamber { get; init; }

    public float SideAngle { get; init; }

    public float CasterAngle { get; init; }

    public float ToeAngle { get; init; }

    /// <summary>Limit of the lock to the left, which is negative.</summary>
    public float SteerRangeMin { get; init; }

    public float SteerRangeMax { get; init; }

    /// <summary>Factor of the lock, negative for an axle that steers the other way.</summary>
    public float SteerFactor { get; init; } = 1;

    public float AckermannFactor { get; init; }

    public bool DriveEnabled { get; init; } = true;

    public bool DriveInverted { get; init; }

    /// <summary>Shares of the wheel's speed that the brake takes in a step.</summary>
    public float BrakeForce { get; init; }

    public float EbrakeForce { get; init; }

    public float HandBrakeForce { get; init; }

    public bool SkidSteerBrake { get; init; }

    public float AxleFriction { get; init; }

    public float FeedbackRpmBias { get; init; }

    public Curve RpmBiasCurve { get; init; } = Curve.Lines((0, 0), (1, 1));

    public float TireWidth { get; init; } = 0.22f;

    /// <summary>Height above the ground at which the tyre's grip pulls: lower means more roll and dive.</summary>
    public float GripHeight { get; init; }

    public float ForwardFriction { get; init; } = 1;

    /// <summary>
    /// Sideways grip. Times the axle's distance from the centre of mass, the rear needs a sixth more than the front, or the car spins.
    /// </summary>
    public float SidewaysFriction { get; init; } = 1;

    public float ForwardCurveStretch { get; init; } = 1;

    public float SidewaysCurveStretch { get; init; } = 1;

    public Curve ForwardFrictionCurve { get; init; } = Curve.Lines((0, 0), (1, 1));

    public Curve SidewaysFrictionCurve { get; init; } = Curve.Lines((0, 0), (1, 1));

    /// <summary>Factor of the sideways grip, by how far the ground's normal points up.</summary>
    public Curve NormalFrictionCurve { get; init; } = Curve.Constant(1);

    public SlipDependenceMode SlipDependence { get; init; } = SlipDependenceMode.Independent;

    public float ForwardSlipDependence { get; init; } = 2;

    /// <summary>How a locked wheel grips sideways. At 2 it does as before; at 1.4 it keeps 0.4 of that.</summary>
    public float SidewaysSlipDependence { get; init; } = 2;

    /// <summary>Sideways slip that a tyre needs to corner at all; only more than that screeches and smokes.</summary>
    public float SilentSidewaysSlip { get; init; } = 0.6f;

    public float CompressionFrictionFactor { get; init; }

    public float FrictionSmoothness { get; init; } = 0.5f;
}

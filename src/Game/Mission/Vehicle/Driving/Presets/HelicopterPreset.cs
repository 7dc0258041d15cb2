using Halyard.Engine.Maths;

namespace Halyard.Game.Mission.Vehicle.Driving.Presets;

/// <summary>Handling of a helicopter or a submarine, in metres, seconds and degrees.</summary>
public sealed record HelicopterPreset : VehiclePreset
{
    /// <summary>How far it leans ahead and to the side at a full stick.</summary>
    public float ForwardTiltConst { get; init; } = 20;

    public float TurnTiltConst { get; init; } = 30;

    /// <summary>Lift that the engine gains in a second while it starts.</summary>
    public float StartEngineSpeed { get; init; } = 3;

    /// <summary>Lift of the running engine, which carries the vehicle.</summary>
    public float StandardEngineForce { get; init; } = 10;

    /// <summary>Lift gained or lost at a full climb or descent.</summary>
    public float FloatingForce { get; init; } = 5;

    /// <summary>Push of a full stick. Divided by the drag it is the highest speed.</summary>
    public float ForwardMoveCoef { get; init; } = 15;

    public float MaxLiftForce { get; init; } = 20;

    public float LiftForceChangeSpeed { get; init; } = 20;

    /// <summary>Height above the sea that it can reach.</summary>
    public float MaxHeightOfFly { get; init; } = 300;

    /// <summary>Torque with which it turns toward the view, in newton metres for each kilogram.</summary>
    public float TurnCoef { get; init; } = 300;

    /// <summary>How far beside its tail the camera may be, and from where on the turn softens.</summary>
    public float Delta { get; init; } = 0.1f;

    public float DeltaForStartSmooth { get; init; } = 1;

    public float Drag { get; init; } = 0.55f;

    public float AngularDrag { get; init; } = 5;

    /// <summary>Further drag along the ground once the stick is let go, and upwards once climb and descent are.</summary>
    public float BrakeDrag { get; init; }

    public float HoverDrag { get; init; }

    /// <summary>Most speed along the ground that it loses in a second, however its pilot pulls: so much weight does not stand at once.</summary>
    public float MaxBraking { get; init; } = float.PositiveInfinity;

    /// <summary>Length of a blade and height of the rotor above the skids; 0 without one.</summary>
    public float RotorReach { get; init; }

    public float RotorHeight { get; init; }

    /// <summary>Degrees that the rotor turns in a second for each unit of the engine's force.</summary>
    public float BladeRotationSpeed { get; init; } = 120;

    /// <summary>How far the blades blur into a disc, by their degrees a second.</summary>
    public Curve BlurByRotationSpeed { get; init; } = Curve.Lines((0, 0), (900, 1));
}

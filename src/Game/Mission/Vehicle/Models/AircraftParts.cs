/*
 * Poses the moving parts of a plane from its input, attitude and gear, once per call of Show.
 * Parts are looked up by name when the object is made, and those that a model lacks are skipped.
 * Only the propeller and the smoothed input carry over from one call to the next.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Driving.Presets;

namespace Halyard.Game.Mission.Vehicle.Models;

/// <summary>The moving parts of a plane's model: propeller, gear and control surfaces.</summary>
public sealed class AircraftParts(ModelKit kit, AircraftPreset flight)
{
    /// <summary>Angle of flaps and stick at a full input, in degrees.</summary>
    private const float FlapAngle = 15, StickAngle = 12;

    private readonly Rotors propeller = new(kit, ("Propeller", Vector3.UnitZ, 1));
    private readonly Transform? flapL = kit.Find("FlapL"), flapR = kit.Find("FlapR"), elevator = kit.Find("Elevator"), rudder = kit.Find("Rudder"),
        stick = kit.Find("Stick"), gearL = kit.Find("GearL"), gearR = kit.Find("GearR"), gearF = kit.Find("GearF");

    /// <summary>
    /// The input as the surfaces show it, X from XInput and Y from ZInput; it trails the real one
    /// so that they do not jump.
    /// </summary>
    private Vector2 shown;

    /// <param name="plane">What it does.</param>
    /// <param name="attitude">Its pitch, heading and roll.</param>
    /// <param name="gear">From 0, which is in, to 1.</param>
    /// <param name="delta">Seconds.</param>
    public void Show(AircraftVehicleParent plane, Vector3 attitude, float gear, float delta)
    {
        bool isRunning = plane.InputForMove != default || plane.IsFlying || plane.EngineForce > 1;
        // While running, the blades never turn slower than LeastBladeSpeed, so the share below is
        // 0 only at rest.
        float rate = isRunning ? MathF.Max(flight.LeastBladeSpeed, plane.EngineForce * flight.BladeRotationSpeed) : 0;
        propeller.Show(rate, Numbers.InverseLerp(0, flight.LeastBladeSpeed, rate), delta);

        shown = Vector2.Lerp(shown, new(plane.InputForMove.XInput, plane.InputForMove.ZInput), Numbers.Approach(0.1f, delta));
        flapL?.LocalRotation = Rotations.Euler(shown.X * FlapAngle, 0, 0);
        // Opposite to the left flap: at a shown X of 1 they stand at 15 and -15 degrees.
        flapR?.LocalRotation = Rotations.Euler(-shown.X * FlapAngle, 0, 0);
        elevator?.LocalRotation = Rotations.Euler(shown.Y * FlapAngle, 0, 0);
        rudder?.LocalRotation = Rotations.Yaw(attitude.Z / 2);
        stick?.LocalRotation = Rotations.Euler(shown.Y * StickAngle, 0, -shown.X * StickAngle);

        // Runs against gear: 0 gives a fold of 1 and the full GearFold angles, 1 gives 0 and
        // leaves the legs unrotated.
        float fold = Numbers.SmoothStep(1, 0, gear);
        gearF?.LocalRotation = Rotations.Euler(fold * flight.GearFold.X, 0, 0);
        gearL?.LocalRotation = Rotations.Euler(0, 0, fold * flight.GearFold.Y);
        gearR?.LocalRotation = Rotations.Euler(0, 0, -fold * flight.GearFold.Y);
    }
}

using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Moves.Falling;

/// <summary>
/// Moves the hero under a canopy or wing, once a physics step. The body swings below it like a pendulum, the faster the faster it sinks.
/// </summary>
internal sealed class ParachuteMovementController(Body body, ParachuteSupportInfo parachute, QueryFilter ground)
{
    /// <summary>Half the sink rate of a full dive, in metres a second.</summary>
    private const float MaxVerticalVelocity = 3;

    /// <summary>Bank and pitch in degrees at full deflection.</summary>
    private const float RotationLimitAngleZ = 20, RotationLimitAngleX = 15;

    /// <summary>Share of the sink at which his feet may swing.</summary>
    private const float TailorCoef = 0.5f;

    private const float FlyRange = 1.5f, RayLift = 0.1f, RayLength = 0.5f;

    /// <summary>Time constants in seconds: the canopy opens, and the brake of aiming takes effect.</summary>
    private const float OpeningTime = 0.6f, SlowDownTime = 0.16f;

    /// <summary>Fraction of the sink rate that a flare saves.</summary>
    private const float Flare = 0.35f;

    private readonly Vector3 entryVelocity = body.Velocity;
    private float age;
    private float sink = parachute.SinkSpeed;
    private float pitch, roll;
    private float shootVelocityMultiplier = 1;

    public bool IsOnGround { get; private set; }

    /// <summary>Called once a physics step.</summary>
    public void SlowDownParachute(float mult)
        => shootVelocityMultiplier = Numbers.Lerp(shootVelocityMultiplier, Math.Clamp(mult, 0, 1), Numbers.Approach(SlowDownTime, body.Clock.Delta));

    /// <param name="input">To the right; and ahead, which is a dive.</param>
    public void MoveProcess(Vector2 input, Vector3 lookDirection)
    {
        float delta = body.Clock.Delta;
        var place = body.Transform;
        var wish = Steering.RightOf(lookDirection) * input.X - Vector3.UnitY * (parachute.PitchCoefficient * input.Y);
        var heading = Steering.Drift(place.Forward, wish.Flat(), delta);

        float steepness = wish.Unit().Y;
        float dive = (1 - steepness) * MaxVerticalVelocity * MathF.Abs(steepness);
        sink = Numbers.Lerp(sink, MathF.Max(dive, parachute.SinkSpeed * (1 + Flare * MathF.Min(input.Y, 0))), delta);
        float fastest = parachute.GlideSpeed * shootVelocityMultiplier;
        var glide = (heading * (fastest * (wish.Y + FlyRange) / 2)).WithY(-sink).ClampLength(fastest);
        age += delta;
        body.Velocity = Vector3.Lerp(entryVelocity, glide, Numbers.SmoothStep(0, 1, age / OpeningTime));

        var hangingPoint = place.Position + place.Up * parachute.RotationOffset;
        float limit = float.RadiansToDegrees(sink * TailorCoef * delta / parachute.RotationOffset);
        roll += Math.Clamp((-input.X * RotationLimitAngleZ - roll) * 2 * delta, -limit, limit);
        pitch += Math.Clamp((input.Y * RotationLimitAngleX - pitch) * 2 * delta, -limit, limit);
        place.Rotation = Rotations.Look(heading) * Rotations.Euler(pitch, 0, roll);
        place.Position = hangingPoint - place.Up * parachute.RotationOffset;

        IsOnGround = body.World.Physics.Ray(place.Position + Vector3.UnitY * RayLift, -Vector3.UnitY, RayLength, ground).Found;
    }
}

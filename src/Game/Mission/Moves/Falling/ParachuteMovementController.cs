using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Moves.Falling;

/// <summary>
/// Moves the hero under a canopy or wing, once a physics step. The body swings below it like a pendulum, the faster the faster it sinks.
/// </summary>
internal sealed class ParachuteMovementController(Body body, ParachuteSupportInfo parachute, QueryFilter ground, QueryFilter walls)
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

    /// <summary>
    /// A flare lives on the speed that he has: each metre a second of his sink rate before it holds him up by so many, and is spent in so many seconds. What is
    /// left then is a stall, in which he sinks so many times as fast as without it.
    /// </summary>
    private const float FlareLift = 1.5f, FlareTime = 2, Stall = 1.5f;

    /// <summary>
    /// Greatest speed in metres a second with which a flare out of a dive carries him up again, and the share of the way there that he makes in a second.
    /// </summary>
    private const float MostRise = 7, FlareRate = 2.5f;

    /// <summary>
    /// Metres ahead in which he sees a wall, the seconds in which he answers it, the speed into it that he keeps for each metre left, and the least, which is a
    /// bump; and how hard he turns away from it meanwhile.
    /// </summary>
    private const float WallSight = 30, ReactionTime = 0.25f, SpeedByRoom = 1.2f, BumpSpeed = 3, Swerve = 2;

    /// <summary>Half his width, and the heights between which he, the wing aside, may meet a wall.</summary>
    private const float BodyRadius = 0.5f, Lowest = 0.3f, Highest = 2;

    /// <summary>
    /// Metres round him within which a wall makes him careful, his speed then in metres a second, and the seconds in which he slows down to it: what he grazes
    /// at that speed does not throw him off.
    /// </summary>
    private const float Elbowroom = 2.4f, CarefulSpeed = 14, CarefulTime = 0.12f;

    private readonly Vector3 entryVelocity = body.Velocity;
    private float age;
    private float sink = parachute.SinkSpeed, momentum = parachute.SinkSpeed;
    private float pitch, roll;
    private float shootVelocityMultiplier = 1;
    private float wallTime, care;

    /// <summary>The way along a wall before which he brakes.</summary>
    private Vector3 alongWall;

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
        var heading = Steering.Drift(place.Forward, wish.Flat() + alongWall * Swerve, delta);

        float steepness = wish.Unit().Y;
        float dive = (1 - steepness) * MaxVerticalVelocity * MathF.Abs(steepness);
        momentum = Numbers.Lerp(momentum, input.Y < 0 ? 0 : sink, delta / FlareTime);
        float rest = parachute.SinkSpeed, ownSink = input.Y < 0 ? Numbers.Lerp(rest, rest * Stall - momentum * FlareLift, -input.Y)
            : Numbers.Lerp(rest, parachute.DiveSpeed, input.Y);
        sink = Numbers.Lerp(sink, MathF.Max(input.Y < 0 ? -MostRise : dive, ownSink), delta * (ownSink < 0 ? FlareRate : 1));
        bool isClose = body.World.Physics.Touches(Probe.Sphere(place.Position + Vector3.UnitY, Elbowroom), walls);
        care = Numbers.Lerp(care, isClose ? 1 : 0, Numbers.Approach(CarefulTime, delta));
        float fastest = Numbers.Lerp(parachute.GlideSpeed, MathF.Min(parachute.GlideSpeed, CarefulSpeed), care) * shootVelocityMultiplier;
        var glide = (heading * (fastest * (wish.Y + FlyRange) / 2)).WithY(-sink).ClampLength(fastest);
        age += delta;
        body.Velocity = BrakeBeforeWall(Vector3.Lerp(entryVelocity, glide, Numbers.SmoothStep(0, 1, age / OpeningTime)), delta);

        var hangingPoint = place.Position + place.Up * parachute.RotationOffset;
        float limit = float.RadiansToDegrees(MathF.Abs(sink) * TailorCoef * delta / parachute.RotationOffset);
        roll += Math.Clamp((-input.X * RotationLimitAngleZ - roll) * 2 * delta, -limit, limit);
        pitch += Math.Clamp((input.Y * RotationLimitAngleX - pitch) * 2 * delta, -limit, limit);
        place.Rotation = Rotations.Look(heading) * Rotations.Euler(pitch, 0, roll);
        place.Position = hangingPoint - place.Up * parachute.RotationOffset;

        IsOnGround = body.World.Physics.Ray(place.Position + Vector3.UnitY * RayLift, -Vector3.UnitY, RayLength, ground).Found;
    }

    /// <summary>Takes out of his speed what would throw him against a wall, and turns him along it.</summary>
    private Vector3 BrakeBeforeWall(Vector3 velocity, float delta)
    {
        var way = velocity.Flat();
        var him = Probe.Box(body.Transform.Position + Vector3.UnitY * ((Lowest + Highest) / 2), new(2 * BodyRadius, Highest - Lowest, 2 * BodyRadius),
            Quaternion.Identity);
        // In a dive he looks where he comes down: a car stands below every wall ahead.
        var wall = body.World.Physics.Sweep(him, velocity.Unit(), WallSight, walls);
        // Ground that only slopes is none.
        wallTime = wall.Found && wall.Normal.Y < 0.5f ? wallTime + delta : 0;
        alongWall = Vector3.Zero;
        var normal = wall.Normal.Flat().Unit();
        float into = -Vector3.Dot(way, normal);
        if (wallTime < ReactionTime || into <= 0) return velocity;
        float excess = into - MathF.Max(BumpSpeed, wall.Distance * into / velocity.Length() * SpeedByRoom);
        if (excess <= 0) return velocity;
        var right = Vector3.Cross(normal, Vector3.UnitY);
        alongWall = Vector3.Dot(way, right) < 0 ? -right : right;
        return velocity + normal * excess;
    }
}

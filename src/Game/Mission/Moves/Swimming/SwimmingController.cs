using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Moves.Swimming;

/// <summary>Moves a swimmer at the surface, once a physics step: he floats, ducks under, and climbs onto ledges and up ladders.</summary>
internal sealed class SwimmingController(Body body, Animator animator, QueryFilter ground, float height)
{
    /// <summary>Fraction of his height at which the clips have the surface: at the neck.</summary>
    private const float Draught = 1.45f / Person.Height;

    /// <summary>Rates for taking up a course, for buoyancy, and for the deceleration of a plunge.</summary>
    private const float Acceleration = 5, Buoyancy = 4, Braking = 9;

    /// <summary>Speed in metres a second at which he ducks under, and the largest additional depth in metres after a plunge.</summary>
    private const float DiveSpeed = 2, DeepestPlunge = 0.4f;

    /// <summary>Durations in seconds of ducking under with one tap, and of reaching a ledge.</summary>
    private const float DuckTime = 0.7f, ReachTime = 0.3f;

    /// <summary>Depth of the soles as on foot, so that he does not begin to swim again where he has just stood up.</summary>
    private const float SoleGap = 0.03f;

    /// <summary>Distance in metres from the swimmer to the hands of the climbing clip, on the ledge.</summary>
    private const float Grip = 0.3f;

    /// <summary>Height in metres above his reach from which on he needs a ladder, and his speed on it in metres a second.</summary>
    private const float LeastLadder = 0.6f, LadderSpeed = 2.1f;

    private static readonly int DiveHash = AnimationName.Hash("Dive");

    /// <summary>Root motion of the climbing clip by its seconds: metres below the ledge, and progress onto it.</summary>
    private static readonly Curve Below = Curve.Lines((0.16f, 2.02f), (0.46f, 1.28f), (0.74f, 0.66f), (0.98f, 0.16f), (1.14f, 0.04f), (1.35f, 0)),
        Onto = Curve.Lines((0.16f, 0), (0.46f, 0.07f), (0.74f, 0.47f), (0.98f, 0.87f), (1.35f, 1));

    private float duckTime;
    private float climbStart, climbTime = float.PositiveInfinity;
    private Vector3 climbOffset;
    private WaterExit exit;
    private bool isOnLadder;

    public bool IsJumping => climbTime < Below.EndTime;

    public void Duck()
    {
        if (duckTime > 0 || IsJumping) return;
        duckTime = DuckTime;
        animator.Pull(DiveHash);
    }

    public void MoveProcess(in SwimMovementInput input, float waterHeight)
    {
        float delta = body.Clock.Delta;
        var wish = Steering.LevelWish(input.LookDirection, input.ForwardInput, input.SideInput).ClampLength(1);
        input.Show(body, animator, wish, isDeep: false);

        var feet = body.Transform.Position;
        duckTime -= delta;
        var bed = body.World.Physics.Ray(feet + Vector3.UnitY * (height / 2), -Vector3.UnitY, height, ground);
        float level = duckTime > 0 || input.UpInput < 0 ? float.NegativeInfinity : waterHeight - Draught * height;
        // In the shallows his feet follow the bed, until he stands.
        if (bed.Found) level = MathF.Max(level, bed.Point.Y + SoleGap);
        float rise = Math.Clamp((level - feet.Y) * Buoyancy, -DiveSpeed, DiveSpeed);
        body.Velocity = Numbers.Lerp(body.Velocity.Flat(), wish * input.Speed, Acceleration * delta)
            .WithY(Numbers.Lerp(MathF.Max(body.Velocity.Y, MathF.Min(0, level - DeepestPlunge - feet.Y) * Braking), rise, Braking * delta));
    }

    public void Jump(in WaterExit to)
    {
        exit = to;
        // At a low ledge he is half way up already.
        climbStart = Below.StartTime;
        while (climbStart < Below.EndTime / 2 && PlaceAt(climbStart).Y < body.Transform.Position.Y) climbStart += Clock.Step;
        body.Velocity = Vector3.Zero;
        body.IsKinematic = true;
        climbTime = climbStart;
        isOnLadder = PlaceAt(climbStart).Y - body.Transform.Position.Y > LeastLadder;
        if (isOnLadder) animator.Play("Ladder", over: ReachTime);
        else GoOver();
    }

    /// <summary>Called once a physics step while <see cref="IsJumping"/>.</summary>
    public void Climb()
    {
        float delta = body.Clock.Delta;
        body.MoveRotation(Numbers.Slerp(body.Transform.Rotation, Rotations.Look(exit.Inward), delta * 3 / ReachTime));
        if (isOnLadder)
        {
            Vector3 place = body.Transform.Position, below = PlaceAt(climbStart);
            body.MovePosition(Vector3.Lerp(place, below, MathF.Min(1, delta * 3 / ReachTime)).WithY(MathF.Min(below.Y, place.Y + LadderSpeed * delta)));
            isOnLadder = place.Y < below.Y;
            if (!isOnLadder) GoOver();
            return;
        }
        climbTime += delta;
        body.MovePosition(PlaceAt(climbTime) + climbOffset * Numbers.SmoothStep(1, 0, (climbTime - climbStart) / ReachTime));
    }

    /// <summary>Begins to climb over the edge, from wherever he is.</summary>
    private void GoOver()
    {
        climbOffset = body.Transform.Position - PlaceAt(climbStart);
        animator.Play("Jump", over: ReachTime, progress: climbStart / Below.EndTime);
    }

    private Vector3 PlaceAt(float time)
        => Vector3.Lerp(exit.Edge - exit.Inward * Grip, exit.Point, Onto[time]).WithY(exit.Point.Y + SoleGap - Below[time] * height / Person.Height);
}

using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;

namespace Halyard.Engine.Animation;

/// <summary>IK state of one foot of a <see cref="FootPlacement"/>: the ground below it, and where it is planted.</summary>
internal sealed class FootHold(bool isLeft)
{
    private const float Reach = 0.45f, SteepestNormal = 0.6f, AnkleTime = 0.05f, ReleaseTime = 0.06f, LiftTime = 0.02f;

    /// <summary>How far a foot may lag behind its clip while walking and while standing about, in metres.</summary>
    private const float MostDrag = 0.30f, MostDragAtRest = 0.12f;

    /// <summary>The same in a lunge, in which the body glides faster than the feet can step: beyond it a foot skids along instead of pulling the legs apart.</summary>
    private const float LongestLunge = 0.5f;

    private const float StepSeconds = 0.24f, QuickStepSeconds = 0.14f, StepLift = 0.07f, LowBall = 0.06f, LowestBall = 0.015f;

    private readonly int side = isLeft ? 0 : 1;
    private SkeletonPlan? plan;
    private int upper, lower, foot, toes;
    private Vector3 ankle;
    private Vector3 target;
    private Vector3 normal = Vector3.UnitY;
    private Vector3 held;
    private Vector3 drag;
    private Vector3 stepFrom;
    private Vector3 lastBall;
    private Vector2 groundPlace = new(float.NaN);
    private float groundHeight;
    private Vector3 groundNormal = Vector3.UnitY;
    private Vector3 groundVelocity;
    private float groundAge;
    private float ground;
    private float rise;
    private float bodyHeight;
    private float ballHeight;
    private float ballSpeed;
    private float lift;
    private float restless;
    private float stepping = 1;
    private bool isHeld;
    private bool letsGo;

    public Vector3 Ball { get; private set; }

    public void Reset()
    {
        drag = default;
        normal = Vector3.UnitY;
        groundPlace = new(float.NaN);
        (lift, restless, stepping, rise, ground) = (0, 0, 1, 0, float.NaN);
        (isHeld, letsGo) = (false, false);
    }

    public bool Find(Skeleton skeleton)
    {
        if (plan != skeleton.Plan)
        {
            plan = skeleton.Plan;
            upper = skeleton.Find(HumanBone.LeftUpperLeg + side);
            lower = skeleton.Find(HumanBone.LeftLowerLeg + side);
            foot = skeleton.Find(HumanBone.LeftFoot + side);
            toes = skeleton.Find(HumanBone.LeftToes + side);
        }
        return upper >= 0 && lower >= 0 && foot >= 0 && toes >= 0;
    }

    public void Read(Skeleton skeleton, in ShownBody body, float bodyRise)
    {
        // The clips' feet belong to the ground, not to the smoothly rising body.
        var down = new Vector3(0, -bodyRise, 0);
        ballHeight = skeleton.Places[toes].Y - bodyRise;
        ankle = body.ToWorld(skeleton.Places[foot] + down);
        Ball = body.ToWorld(skeleton.Places[toes] + down);
    }

    public void FindGround(PhysicsSpace physics, QueryFilter filter, float bodyHeight, bool isDown, float delta)
    {
        this.bodyHeight = bodyHeight;
        float height = bodyHeight;
        var found = Vector3.UnitY;
        if (isDown)
        {
            Probe(physics, filter, delta);
            if (!float.IsNaN(groundHeight)) (height, found) = (groundHeight, groundNormal);
        }
        float share = Numbers.Approach(AnkleTime, delta);
        if (float.IsNaN(ground) || !isDown) ground = height;
        else ground += (height - ground) * share;
        normal = Vector3.Lerp(normal, found, share).Unit();
        rise = ground - bodyHeight;
        // A body that leans takes its legs along, and would push one foot into the ground.
        if (isDown) rise += MathF.Max(0, LowestBall - ballHeight);
        // The ground was found below the ball, but the foot turns onto it about the ankle.
        float slope = Vector3.Dot((Ball - ankle).Flat(), normal) / MathF.Max(normal.Y, SteepestNormal);
        target = ankle + new Vector3(0, rise + slope, 0);
    }

    /// <summary>
    /// Keeps a planted foot in place while the body moves on. Where the leg would have to stretch too far the foot is released or, where the clips
    /// keep both feet down, takes a small step to where it belongs: so turning on the spot gets its footwork.
    /// </summary>
    public void Hold(FootHold other, bool stands, in FootStride stride)
    {
        float delta = stride.Delta;
        stands &= CanStand(stride);
        held += groundVelocity * delta;
        if (stepping < 1)
        {
            stepping = MathF.Min(1, stepping + delta / (stride.IsQuick ? QuickStepSeconds : StepSeconds));
            drag = stepFrom * (1 - Numbers.SmoothStep(0, 1, (stepping - 0.1f) / 0.8f));
            // Straight up and straight down again: a foot that leaves the ground gently is dragged along by a body that still glides.
            lift = StepLift * MathF.Sqrt(MathF.Max(0, MathF.Sin(MathF.PI * stepping)));
            held = Ball + drag;
        }
        else if (stands && !letsGo)
        {
            if (!isHeld) held = Ball + drag;
            drag = (held - Ball).Flat();
            if (stride.Shuffles && drag.Length() > LongestLunge) held = Ball + (drag = drag.ClampLength(LongestLunge));
            lift *= 1 - Numbers.Approach(ReleaseTime, delta);
            float stretch = drag.Length();
            bool isUneasy = stretch > MostDragAtRest || stretch > 0.04f && restless > 0.5f;
            if (stride.Shuffles && other.stepping >= 1 && isUneasy) (stepping, stepFrom) = (0, drag);
            else if (!stride.Shuffles && stretch > MostDrag) letsGo = true;
            restless = stride.Shuffles ? restless + delta : 0;
        }
        else
        {
            // A foot that moves over the ground, or has to catch up, is lifted, not dragged.
            drag *= 1 - Numbers.Approach(ReleaseTime, delta);
            float wanted = MathF.Max(drag.Length() * 0.5f, ballHeight < LowBall ? MathF.Min(ballSpeed * 0.08f, 0.03f) : 0);
            lift += (MathF.Min(wanted, StepLift) - lift) * Numbers.Approach(LiftTime, delta);
            if (!stands || drag.Length() < 0.02f) letsGo = false;
        }
        isHeld = stands && !letsGo;
        var shift = drag + new Vector3(0, lift, 0);
        target += shift;
        Ball += shift + new Vector3(0, rise, 0);
    }

    /// <summary>How far the hip must come down, as a negative number, for the stretched leg to reach its target.</summary>
    public float Shortage(Skeleton skeleton, in ShownBody body)
    {
        var hip = skeleton.Places[upper];
        var gap = body.ToModel(target) - hip;
        float length = 0.995f * (Vector3.Distance(hip, skeleton.Places[lower]) + Vector3.Distance(skeleton.Places[lower], skeleton.Places[foot]));
        return MathF.Min(0, gap.Y + MathF.Sqrt(MathF.Max(0, length * length - gap.Flat().LengthSquared())));
    }

    public void Bend(Skeleton skeleton, in ShownBody body)
    {
        var sole = skeleton.Turns[foot];
        LimbSolver.Bend(skeleton, upper, lower, foot, body.ToModel(target), Vector3.UnitZ);
        if (normal.Y < 0.9999f) skeleton.SetTurn(foot, Rotations.Between(Vector3.UnitY, body.DirectionToModel(normal)) * sole);
    }

    /// <summary>
    /// Whether the foot may be planted: it is low and nearly at rest over the ground, or was planted before. A foot is never caught in its swing.
    /// </summary>
    private bool CanStand(in FootStride stride)
    {
        ballSpeed = (Ball - lastBall).Flat().Length() / stride.Delta;
        lastBall = Ball;
        return isHeld || ballHeight < LowBall && (ballSpeed < 1.2f || stride.Shuffles);
    }

    private void Probe(PhysicsSpace physics, QueryFilter filter, float delta)
    {
        // The ground below a resting foot seldom changes.
        var place = new Vector2(Ball.X, Ball.Z);
        groundAge += delta;
        if (groundAge < 0.2f && Vector2.DistanceSquared(place, groundPlace) < 1e-4f) return;
        groundAge = 0;
        groundPlace = place;
        var hit = physics.Ray(Ball.WithY(bodyHeight + Reach), -Vector3.UnitY, 2 * Reach, filter);
        (groundHeight, groundNormal) = hit.Found ? (hit.Point.Y, hit.Normal) : (float.NaN, Vector3.UnitY);
        groundVelocity = hit.Body?.VelocityAt(hit.Point) ?? default;
    }
}

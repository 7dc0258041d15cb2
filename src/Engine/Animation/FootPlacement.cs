using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;

namespace Halyard.Engine.Animation;

/// <summary>
/// Foot IK (inverse kinematics) on the shown pose of somebody on foot: feet stay planted, follow slopes and steps, knees give way on landing, and the
/// body leans into turns and accelerations. Below a low ceiling it ducks.
/// </summary>
public sealed class FootPlacement(LayerMask ground)
{
    private const float HeightTime = 0.07f, HipTime = 0.09f, DipTime = 0.14f, LeanTime = 0.07f, Gravity = 9.81f;

    /// <summary>Distance within one frame, in metres, above which a movement counts as a teleport.</summary>
    private const float LongestStride = 2;

    /// <summary>The most that the hips are lowered for a foot on a lower step, in metres.</summary>
    private const float DeepestHips = 0.45f;

    /// <summary>Seconds that ducking takes, the knees' share of it, the deepest squat as a share of the hips' height, and the deepest bow in degrees.</summary>
    private const float StoopTime = 0.16f, KneesShare = 0.55f, DeepestSquat = 0.3f, DeepestBow = 55;

    private readonly FootHold left = new(isLeft: true);
    private readonly FootHold right = new(isLeft: false);
    private Vector2 lean;
    private Vector2 lastSpeed;
    private Vector3 lastAhead;
    private long lastFrame = -1;
    private Vector3 lastPlace;
    private float height;
    private float heightRate;
    private float lastGround;
    private float fallSpeed;
    private float hipDrop;
    private float dip;
    private float dipRate;
    private bool wasDown;
    private float stoop;
    private float stoopRate;

    /// <summary>Height in metres by which the body ducks. Knees and back share it, and the head goes on looking ahead.</summary>
    public float Stoop { get; set; }

    /// <summary>Vertical offset of the shown body from its true position: kerbs and stairs lift it in jerks, the picture rises smoothly.</summary>
    public float Rise { get; private set; }

    /// <summary>World positions of the balls of the feet.</summary>
    public Vector3 LeftBall => left.Ball;

    public Vector3 RightBall => right.Ball;

    internal void Apply(Animator animator, float delta)
    {
        var skeleton = animator.Skeleton!;
        int hips = skeleton.Find(HumanBone.Hips);
        if (hips < 0 || !left.Find(skeleton) || !right.Find(skeleton) || delta <= 0) return;
        var body = new ShownBody(animator.Renderer!.Transform);
        bool isDown = animator.MovesBody;
        // Somebody who was away, or was put somewhere else, has no steps to go on from.
        long frame = animator.World.Clock.Frame;
        if (frame != lastFrame + 1 || Vector3.DistanceSquared(body.Place, lastPlace) > LongestStride * LongestStride) Place(body, animator.Speed);
        (lastFrame, lastPlace) = (frame, body.Place);
        FollowHeight(body.Place.Y, isDown, delta);

        var speed = animator.Speed;
        Lean(skeleton, hips, speed, body, delta);
        var lift = new Vector3(0, Rise / body.Size, 0);
        skeleton.SetPlace(hips, skeleton.Places[hips] + lift);
        left.Read(skeleton, body, lift.Y);
        right.Read(skeleton, body, lift.Y);

        // Moves that keep both feet down leave the footwork to us: small steps, quicker while the body still glides.
        bool leftStands = isDown && animator.Stands(isLeft: true), rightStands = isDown && animator.Stands(isLeft: false);
        var stride = new FootStride(leftStands && rightStands, speed.Length() > 1, delta);
        var filter = new QueryFilter(ground, Except: animator.Object.Root);
        left.FindGround(animator.World.Physics, filter, body.Place.Y, isDown, delta);
        right.FindGround(animator.World.Physics, filter, body.Place.Y, isDown, delta);
        left.Hold(right, leftStands, stride);
        right.Hold(left, rightStands, stride);

        // The hips come down just as far as a standing leg needs to reach its ground.
        float need = MathF.Min(leftStands ? left.Shortage(skeleton, body) : 0, rightStands ? right.Shortage(skeleton, body) : 0);
        hipDrop += (MathF.Max(need, -DeepestHips) - hipDrop) * Numbers.Approach(HipTime, delta);
        dip = Numbers.SmoothDamp(dip, 0, ref dipRate, DipTime, delta);
        stoop = Numbers.SmoothDamp(stoop, Stoop, ref stoopRate, StoopTime, delta);
        float squat = MathF.Min(stoop / body.Size * KneesShare, skeleton.Places[hips].Y * DeepestSquat);
        skeleton.SetPlace(hips, skeleton.Places[hips] + new Vector3(0, hipDrop - squat + (isDown ? dip : 0), 0));
        if (stoop > 0.001f) Bow(skeleton, stoop / body.Size - squat);
        left.Bend(skeleton, body);
        right.Bend(skeleton, body);
    }

    /// <summary>Leans the back forward until the neck is lower by a height.</summary>
    private static void Bow(Skeleton skeleton, float height)
    {
        int spine = skeleton.Find(HumanBone.Spine), head = skeleton.Find(HumanBone.Head);
        if (spine < 0 || head < 0) return;
        float length = MathF.Max(skeleton.Places[head].Y - skeleton.Places[spine].Y, 0.01f);
        float angle = MathF.Min(float.RadiansToDegrees(MathF.Acos(Math.Clamp(1 - height / length, 0, 1))), DeepestBow);
        var (lean, ahead) = (Rotations.About(Vector3.UnitX, angle), skeleton.Turns[head]);
        skeleton.SetTurn(spine, lean * skeleton.Turns[spine]);
        skeleton.SetTurn(head, Quaternion.Slerp(skeleton.Turns[head], ahead, 0.85f));
    }

    private void Place(in ShownBody body, Vector2 speed)
    {
        left.Reset();
        right.Reset();
        (hipDrop, dip, dipRate, heightRate) = (0, 0, 0, 0);
        (stoop, stoopRate) = (Stoop, 0);
        lean = default;
        lastSpeed = speed;
        height = lastGround = body.Place.Y;
        lastAhead = body.Ahead;
    }

    private void FollowHeight(float ground, bool isDown, float delta)
    {
        if (!isDown) fallSpeed = (lastGround - ground) / delta;
        else if (!wasDown && fallSpeed > 0)
        {
            // A landing pushes the hips down; they come back like on springs.
            dipRate -= MathF.Min(fallSpeed, 12) * 0.25f;
        }
        wasDown = isDown;
        lastGround = ground;
        height = Numbers.SmoothDamp(height, ground, ref heightRate, isDown ? HeightTime : 0.01f, delta);
        Rise = height - ground;
    }

    /// <summary>Leans the body along the sum of gravity and acceleration, at about a third of the true angle, as runners do.</summary>
    private void Lean(Skeleton skeleton, int hips, Vector2 speed, in ShownBody body, float delta)
    {
        float turn = Vectors.SignedAngle(lastAhead, body.Ahead, Vector3.UnitY) * (MathF.PI / 180) / delta;
        float gain = (speed.Y - lastSpeed.Y) / delta;
        lastAhead = body.Ahead;
        lastSpeed = speed;
        var wanted = new Vector2(Math.Clamp(speed.Y * turn / Gravity, -0.55f, 0.55f), Math.Clamp(gain / Gravity, -0.9f, 0.9f)) * 0.35f;
        lean += (wanted - lean) * Numbers.Approach(LeanTime, delta);
        if (lean.LengthSquared() < 1e-6f) return;
        var tilt = Quaternion.CreateFromYawPitchRoll(0, lean.Y, -lean.X);
        skeleton.SetPlace(hips, Vector3.Transform(skeleton.Places[hips], tilt));
        skeleton.SetTurn(hips, tilt * skeleton.Turns[hips]);
    }
}

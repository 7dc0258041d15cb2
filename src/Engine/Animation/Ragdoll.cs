using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;

namespace Halyard.Engine.Animation;

/// <summary>
/// A ragdoll that a body can fall into and get up from. It sits above the object that shows the model, because that object follows the lying body.
/// Its eleven rigid bodies are created at the first fall. While the body is limp, its clips stand still.
/// </summary>
public sealed class Ragdoll : Component
{
    /// <summary>Seconds for which the lying pose is held when getting up begins, and then blended into the clips.</summary>
    private const float HoldSeconds = 0.1f, BlendSeconds = 0.5f;

    private const float GroundReach = 5;

    /// <summary>Metres a second at which a limb moves at most against the hips as the body goes limp: more than that is a jump between two clips.</summary>
    private const float FastestSwing = 8;

    /// <summary>Bones without a rigid body, which relax into their rest pose while somebody lies.</summary>
    private static readonly HumanBone[] Relaxing =
    [
        HumanBone.Chest, HumanBone.Head, HumanBone.LeftShoulder, HumanBone.RightShoulder, HumanBone.LeftFoot, HumanBone.RightFoot,
    ];

    private readonly Body[] bodies = new Body[RagdollPart.All.Length];

    /// <summary>Rotation of each part's bone relative to the part.</summary>
    private readonly Quaternion[] boneTurns = new Quaternion[RagdollPart.All.Length];

    private Animator? animator;
    private SceneObject? parts;
    private SkeletonPlan? plan;
    private Quaternion[] lyingTurns = [];
    private Vector3 lyingHips;
    private Vector3 lyingWay;
    private float sinceRise = float.PositiveInfinity;

    /// <summary>Layers that the body can lie and stand on.</summary>
    public LayerMask Ground { get; set; } = LayerMask.Everything;

    public bool IsLimp { get; private set; }

    /// <summary>Whether the lying pose is still being blended out.</summary>
    public bool IsRising => sinceRise < HoldSeconds + BlendSeconds;

    /// <summary>The rigid bodies. Empty before the first fall.</summary>
    public ReadOnlySpan<Body> Bodies => parts == null ? [] : bodies;

    /// <summary>The middle of trunk and thighs, in world space.</summary>
    public Vector3 Place => (GetBody(HumanBone.Hips).Transform.Position + GetBody(HumanBone.Chest).Transform.Position
        + GetBody(HumanBone.LeftUpperLeg).Transform.Position + GetBody(HumanBone.RightUpperLeg).Transform.Position) / 4;

    /// <summary>Whether the body lies face down or on its side.</summary>
    public bool LiesOnChest => Vector3.Transform(Vector3.UnitZ, BoneTurn(0)).Y <= 0;

    /// <summary>The rigid body that a bone belongs to: a hand to its forearm, the neck to the chest.</summary>
    public Body GetBody(HumanBone bone)
    {
        if (parts == null || plan == null) throw new InvalidOperationException($"{this} has no bodies before its first fall.");
        for (int node = plan.Human[(int)bone]; node >= 0; node = plan.Parents[node])
            for (int i = 0; i < bodies.Length; i++)
                if (plan.Human[(int)RagdollPart.All[i].Bone] == node) return bodies[i];
        return bodies[0];
    }

    /// <summary>Goes limp in the present pose; the limbs keep the velocities that the clips gave them.</summary>
    /// <param name="velocity">Speed of the whole body.</param>
    /// <param name="instead">Another body with the same bones, whose place and pose this one takes.</param>
    public void Fall(Vector3 velocity, Animator? instead = null)
    {
        if (IsLimp || animator is not { } own || !own.FindMotion(out var before, out var now, out float delta)) return;
        var skeleton = own.Skeleton!;
        var figure = own.Renderer!.Transform;
        if (instead != null)
        {
            if (!instead.FindMotion(out before, out now, out delta) || instead.Skeleton!.Plan.Rig != skeleton.Plan.Rig)
                throw new ArgumentException($"{instead} has other bones than {this}.", nameof(instead));
            Transform.Place(instead.Renderer!.Transform.Position, instead.Renderer.Transform.Rotation);
        }
        if (figure.Object == Object) throw new InvalidOperationException($"{this} must sit above the object that shows the model.");
        if (plan != skeleton.Plan) Build(skeleton.Plan);

        // Whoever is still getting up falls as he is seen, not as his clips have him.
        bool isRising = IsRising && instead == null;
        skeleton.Take(before);
        if (isRising) Blend(skeleton, 0);
        Span<Vector3> places = stackalloc Vector3[bodies.Length];
        for (int i = 0; i < places.Length; i++) places[i] = skeleton.Places[skeleton.Find(RagdollPart.All[i].Bone)];
        skeleton.Take(now);
        if (isRising) Blend(skeleton, 0);
        parts!.IsActive = true;
        // That of the hips. They move as the body does, and where one clip takes over from another they may jump.
        Vector3 shift = default;
        for (int i = 0; i < bodies.Length; i++)
        {
            int node = skeleton.Find(RagdollPart.All[i].Bone);
            bodies[i].Transform.Place(figure.ToWorld(skeleton.Places[node]), figure.Rotation * skeleton.Turns[node] * Quaternion.Conjugate(boneTurns[i]));
            if (i == 0) shift = skeleton.Places[node] - places[0];
            var swing = delta > 0 ? (skeleton.Places[node] - places[i] - shift) / delta : default;
            bodies[i].Velocity = velocity + figure.DirectionToWorld(swing.ClampLength(FastestSwing));
            bodies[i].AngularVelocity = default;
        }
        // Blasts throw him after this frame's poses were found, and a new figure has none yet.
        skeleton.WriteTo(own.Renderer.Pose);
        IsLimp = true;
        sinceRise = float.PositiveInfinity;
    }

    /// <summary>
    /// Returns the body to its clips: the object moves to the ground below the hips, and the lying pose is blended out. Start the state that stands
    /// up, from the chest or the back, in the same step.
    /// </summary>
    public void Rise()
    {
        if (!IsLimp) return;
        var skeleton = animator!.Skeleton!;
        var figure = animator.Renderer!.Transform;
        Pose(skeleton);
        lyingHips = figure.ToWorld(skeleton.Places[skeleton.Find(HumanBone.Hips)]);
        lyingWay = figure.DirectionToWorld(LengthOf(skeleton)).Flat();
        if (lyingTurns.Length != skeleton.Count) lyingTurns = new Quaternion[skeleton.Count];
        for (int i = 0; i < lyingTurns.Length; i++) lyingTurns[i] = figure.Rotation * skeleton.Turns[i];

        IsLimp = false;
        sinceRise = 0;
        parts!.IsActive = false;
        var hit = World.Physics.Ray(lyingHips + Vector3.UnitY, -Vector3.UnitY, GroundReach, new(Ground, Except: Object));
        Transform.Place(hit.Found ? hit.Point : lyingHips, Rotations.Look(lyingWay));
        figure.Reset();
    }

    protected override void OnCreate()
    {
        animator = Object.FindBelow<Animator>(withInactive: true) ?? throw new InvalidOperationException($"{this} has no animator at or below it.");
        animator.Ragdoll = this;
    }

    protected override void OnDisable()
    {
        sinceRise = float.PositiveInfinity;
        if (!IsLimp) return;
        IsLimp = false;
        parts!.IsActive = false;
        animator!.Renderer!.Transform.Reset();
    }

    /// <summary>Copies the interpolated transforms of the rigid bodies to the skeleton.</summary>
    internal void Pose(Skeleton skeleton)
    {
        var figure = animator!.Renderer!.Transform;
        figure.Position = bodies[0].Transform.Position;
        var back = Quaternion.Conjugate(figure.Rotation);
        int hips = skeleton.Find(HumanBone.Hips);
        skeleton.SetPlace(hips, figure.ToLocal(bodies[0].Transform.ShownPosition));
        foreach (var bone in Relaxing)
        {
            int node = skeleton.Find(bone);
            if (node >= 0) skeleton.SetLocalTurn(node, Quaternion.Slerp(skeleton.LocalTurns[node], skeleton.Plan.Model.Nodes[node].Rotation, 0.15f));
        }
        for (int i = 0; i < bodies.Length; i++) skeleton.SetTurn(skeleton.Find(RagdollPart.All[i].Bone), back * BoneTurn(i));
    }

    /// <summary>Blends the lying pose into that of the clips while the body gets up.</summary>
    internal void Blend(Skeleton skeleton, float delta)
    {
        if (!IsRising) return;
        var figure = animator!.Renderer!.Transform;
        if (sinceRise < HoldSeconds)
        {
            // The clip may begin with the head anywhere, so the body turns until both lie the same way.
            float turn = Vectors.SignedAngle(figure.DirectionToWorld(LengthOf(skeleton)).Flat(), lyingWay, Vector3.UnitY);
            Transform.Rotation = Rotations.Yaw(turn) * Transform.Rotation;
        }
        float weight = 1 - Numbers.SmoothStep(0, 1, (sinceRise - HoldSeconds) / BlendSeconds);
        sinceRise += delta;
        int hips = skeleton.Find(HumanBone.Hips);
        var back = Quaternion.Conjugate(figure.Rotation);
        skeleton.SetPlace(hips, Vector3.Lerp(skeleton.Places[hips], figure.ToLocal(lyingHips), weight));
        for (int i = hips; i < skeleton.Plan.Ends[hips]; i++) skeleton.SetTurn(i, Quaternion.Slerp(skeleton.Turns[i], back * lyingTurns[i], weight));
    }

    /// <summary>Height from the feet to the head in model space.</summary>
    private static Vector3 LengthOf(Skeleton skeleton)
    {
        var feet = (skeleton.Places[skeleton.Find(HumanBone.LeftFoot)] + skeleton.Places[skeleton.Find(HumanBone.RightFoot)]) / 2;
        return skeleton.Places[skeleton.Find(HumanBone.Head)] - feet;
    }

    private Quaternion BoneTurn(int part)
    {
        var transform = bodies[part].Transform;
        var turn = transform.Carrier is { IsMoving: true } ? Quaternion.CreateFromRotationMatrix(transform.ShownMatrix) : transform.Rotation;
        return turn * boneTurns[part];
    }

    private void Build(SkeletonPlan newPlan)
    {
        plan = newPlan;
        parts?.Destroy();
        parts = Object.AddChild("Limbs");
        RagdollBuilder.Build(new(newPlan), parts, bodies, boneTurns);
    }
}

using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.NPC.Melee;

namespace Halyard.Game.Mission.NPC.Presenters;

/// <summary>
/// The presenter of a ragdoll: of a person who lies, flies through the air or hangs on a balloon. It stays where he fell; his limbs move by
/// themselves.
/// </summary>
public sealed class RagdollNPCPresenter : NPCPresenter, IRagdoll
{
    /// <summary>Height in metres of the hips over the lowest limb from which on somebody does not lie, but kneels.</summary>
    private const float Kneeling = 0.12f;

    /// <summary>Metres a second below which a body rests, and at which it is pushed over then; seconds between two pushes, and how many it gets at most.</summary>
    private const float Resting = 0.3f, Push = 8;
    private const double PushInterval = 0.3;
    private const int MostPushes = 6;

    /// <summary>Metres that the upper body of somebody who falls keeps from a railing, and metres a second at which it is pushed back there.</summary>
    private const float RailRoom = 0.15f, HoldBack = 1;

    /// <summary>Velocities that the limbs get back after a hit stop; empty without one.</summary>
    private readonly List<Vector3> heldVelocities = [];

    private double heldUntil, pushesAt;
    private int pushes;

    public static Template Template { get; } = new(nameof(RagdollNPCPresenter), root
        => root.Add(new RagdollNPCPresenter { Source = BaseSource.AddTo<NPCSource>(root, Vector3.Zero, new(0.8f)) }));

    /// <summary>The limbs, hips first; none while he gets up.</summary>
    public ReadOnlySpan<Body> Bodies => GetRagdoll().IsLimp ? GetRagdoll().Bodies : [];

    public float Mass
    {
        get
        {
            float sum = 0;
            foreach (var limb in Bodies) sum += limb.Mass;
            return sum;
        }
    }

    /// <summary>Height of the middle of the lowest limb.</summary>
    private float Lowest
    {
        get
        {
            float lowest = float.PositiveInfinity;
            foreach (var limb in Bodies) lowest = MathF.Min(lowest, limb.WorldCentreOfMass.Y);
            return lowest;
        }
    }

    public Ragdoll GetRagdoll() => ModelHelperInstance.Ragdoll;

    public override void Setup(BindoraContext context, SceneObject model, NPCStatus status, bool hideHat = false)
    {
        base.Setup(context, model, status, hideHat);
        GetMainCollider().IsEnabled = false;
        GetAnimator().Timing = AnimatorTiming.Steps;
        var hips = GetAnimator().GetBone(HumanBone.Hips);
        Source!.Object.SetParent(hips, keepWorldPose: false);
        Source.Transform.Reset();
        Source.SetTransform(hips.Transform);
    }

    /// <summary>Starts the ragdoll in his present pose, and resets his animator, so that he gets up with empty hands.</summary>
    public void Fall(Vector3 velocity)
    {
        GetRagdoll().Fall(velocity);
        ModelHelperInstance.AddLimbs(this);
        GetAnimator().Restart();
        (pushesAt, pushes) = (Clock.Now + PushInterval, 0);
    }

    /// <summary>
    /// Applies an impulse to the body. The limbs share it by their mass, and those near the point get more, so that he topples: on one limb alone it
    /// would tear the joints apart.
    /// </summary>
    public void Shove(Vector3 impulse, Vector3 point)
    {
        LetGo();
        float weighed = 0;
        foreach (var limb in Bodies) weighed += limb.Mass * Nearness(limb);
        foreach (var limb in Bodies) limb.Velocity += impulse * (Nearness(limb) / weighed);

        float Nearness(Body limb) => 1 / (0.5f + Vector3.Distance(limb.WorldCentreOfMass, point));
    }

    /// <summary>Lets the knees of somebody give way who has just stood.</summary>
    /// <param name="speed">Metres a second at which they go forward, and his hips down.</param>
    /// <param name="bows">Whether head and trunk go down over them.</param>
    public void Buckle(float speed, bool bows)
    {
        if (Bodies is not [var hips, ..]) return;
        var front = hips.Transform.Forward.Flat().Unit() * speed;
        hips.Velocity -= Vector3.UnitY * speed;
        foreach (var bone in (ReadOnlySpan<HumanBone>)[HumanBone.LeftUpperLeg, HumanBone.RightUpperLeg, HumanBone.LeftLowerLeg, HumanBone.RightLowerLeg])
            GetRagdoll().GetBody(bone).Velocity += front;
        if (!bows) return;
        foreach (var bone in (ReadOnlySpan<HumanBone>)[HumanBone.Spine, HumanBone.Neck])
            GetRagdoll().GetBody(bone).Velocity += front - Vector3.UnitY * speed;
    }

    /// <summary>Turns the body about its upright axis.</summary>
    /// <param name="speed">Radians a second, to the right as seen from above.</param>
    public void Spin(float speed)
    {
        if (Bodies is not [var hips, ..]) return;
        var (axis, middle) = (Vector3.UnitY * speed, hips.WorldCentreOfMass);
        foreach (var limb in Bodies)
        {
            limb.Velocity += Vector3.Cross(axis, limb.WorldCentreOfMass - middle);
            limb.AngularVelocity += axis;
        }
    }

    /// <summary>Lets the body topple: the higher a limb is, the faster it goes.</summary>
    /// <param name="speed">Metres a second for each of height.</param>
    public void Tilt(Vector3 speed)
    {
        float lowest = Lowest;
        foreach (var limb in Bodies) limb.Velocity += speed * (limb.WorldCentreOfMass.Y - lowest);
    }

    /// <summary>Holds the body in the air for a moment, so that one sees the blow land; then it flies on as before.</summary>
    public void HitStop(float seconds)
    {
        LetGo();
        foreach (var limb in Bodies) heldVelocities.Add(limb.Velocity);
        heldUntil = Clock.Now + seconds;
    }

    /// <summary>Momentum of the whole body, in newton seconds.</summary>
    public Vector3 GetMomentum()
    {
        var sum = Vector3.Zero;
        foreach (var limb in Bodies) sum += (limb.Velocity + limb.ComingVelocityChange) * limb.Mass;
        return sum;
    }

    protected override void OnStep()
    {
        if (heldVelocities.Count == 0)
        {
            StayBeforeRailing();
            Topple();
        }
        else if (Clock.Now >= heldUntil) LetGo();
        else
            foreach (var limb in Bodies) (limb.Velocity, limb.AngularVelocity) = (Vector3.Zero, Vector3.Zero);
    }

    protected override void OnBeforeDeInit()
    {
        heldVelocities.Clear();
        GetAnimator().Timing = AnimatorTiming.ByBody;
        Source!.Object.SetParent(Object, keepWorldPose: false);
    }

    /// <summary>
    /// Keeps the upper body of somebody who falls on that side of a railing on which his hips are: it would bend over the edge, and he would hang there.
    /// </summary>
    private void StayBeforeRailing()
    {
        if (Bodies is not [var hips, ..] || hips.IsAsleep || hips.WorldCentreOfMass.Y - Lowest < 2 * Kneeling) return;
        var from = hips.WorldCentreOfMass - Vector3.UnitY * Kneeling;
        // Trunk, head and arms come after the hips, and the legs last.
        foreach (var part in Bodies[1..7])
        {
            var way = (part.WorldCentreOfMass - from).Flat();
            var railing = World.Physics.Ray(from, way, way.Length() + RailRoom, new(MissionLayers.Fixed(World.Layers), WithBodies: false));
            if (railing.Found) part.Velocity += railing.Normal * MathF.Max(0, HoldBack - Vector3.Dot(part.Velocity, railing.Normal));
        }
    }

    /// <summary>Pushes a body over that has come to rest on its hands and knees.</summary>
    private void Topple()
    {
        if (pushes == MostPushes || Clock.Now < pushesAt || Bodies is not [var hips, ..]) return;
        pushesAt = Clock.Now + PushInterval;
        float lowest = Lowest;
        if ((hips.WorldCentreOfMass.Y - lowest < Kneeling && Bodies[1].WorldCentreOfMass.Y - lowest < 2 * Kneeling) || hips.Velocity.Length() > Resting) return;
        pushes++;
        Tilt(hips.Transform.Right.Flat().Unit() * Push);
    }

    private void LetGo()
    {
        for (int i = 0; i < Math.Min(heldVelocities.Count, Bodies.Length); i++) Bodies[i].Velocity = heldVelocities[i];
        heldVelocities.Clear();
    }
}

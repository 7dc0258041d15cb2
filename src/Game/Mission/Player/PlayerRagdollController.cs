using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Common;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Common;

namespace Halyard.Game.Mission.Player;

/// <summary>The hero's ragdoll: the camera follows his hips, water and air slow him, and his control mode decides whether he may get up.</summary>
public sealed class PlayerRagdollController : BaseRagdollController
{
    private const float WaterResistanceCoeff = 0.3f, WaterVelocityThreshold = 20;

    /// <summary>
    /// Share of its speed that a slower body loses to water in each step, which leaves it sinking at a walking pace, and that share of its way along for a body
    /// that plunges in faster than so many metres a second: it shoots some metres through the water, but no deeper.
    /// </summary>
    private const float SlowWaterResistanceCoeff = 0.16f, PlungeResistanceCoeff = 0.05f, PlungeSpeed = 5;

    private const float AirResistanceCoeff = 0.01f, AirVelocityThreshold = 70;

    /// <summary>Seconds by which the camera lags behind, so that it does not share every bump.</summary>
    private const float CameraLag = 0.1f;

    /// <summary>Metres that it may be behind at most: whoever flies toward it would leave the picture.</summary>
    private const float CameraLeash = 0.4f;

    /// <summary>Speed in metres a second at which he slides out from below a vehicle.</summary>
    private const float SlideSpeed = 3;

    /// <summary>Metres by which he moves aside to get up.</summary>
    private const float StepAside = 1;

    private const float LyingHipsHeight = 0.2f, LimbThickness = 0.15f;

    private readonly IRagdollPlayerActor ragdollPlayerActor;
    private readonly Transform cameraTarget;
    private readonly Transform hips;
    private Vector3 cameraTargetVelocity;

    public PlayerRagdollController(IRagdollPlayerActor actor, RagdollPlayerPresenter presenter, LayerMask groundedLayerMask)
        : base(presenter, presenter.GetAnimator(), groundedLayerMask)
    {
        ragdollPlayerActor = actor;
        hips = presenter.GetBoneTransform(HumanBone.Hips);
        cameraTarget = presenter.GetCameraTarget();
        cameraTarget.Place(GetHipsRigidbody().Transform.Position, presenter.Transform.Rotation);
    }

    public Body GetHipsRigidbody() => Ragdoll.GetBody(HumanBone.Hips);

    public ReadOnlySpan<Body> Rigidbodies => Ragdoll.Bodies;

    /// <summary>The limp part, because the bone only follows it at the end of the frame; while he gets up, the bone.</summary>
    public Transform GetHipsTransform() => GetStandUpState() ? hips : GetHipsRigidbody().Transform;

    public Vector3 GetVelocity() => GetStandUpState() ? Vector3.Zero : GetHipsRigidbody().Velocity;

    /// <summary>Called once a frame, after the body has the pose in which it will be drawn.</summary>
    public void ProcessLateUpdate()
    {
        float delta = Ragdoll.Clock.Delta;
        var calm = Numbers.SmoothDamp(cameraTarget.Position, hips.ShownPosition, ref cameraTargetVelocity, CameraLag, delta);
        cameraTarget.Position = hips.ShownPosition + (calm - hips.ShownPosition).ClampLength(CameraLeash);
    }

    /// <summary>Moves the whole ragdoll horizontally, but never into a wall: behind that of a house there is no way out.</summary>
    public void AddMove(Vector3 way)
    {
        way = way.Flat();
        foreach (var body in Ragdoll.Bodies)
            if (Ragdoll.World.Physics.Ray(body.WorldCentreOfMass, way, LimbThickness, Others).Found) return;
        foreach (var body in Ragdoll.Bodies) body.Transform.Position += way;
    }

    /// <summary>Slides him out from below a vehicle on his side of it, so that he comes to rest beside it.</summary>
    public void SlideFromBelowVehicles()
    {
        if (FindAbove().Collider is not { } above || above.Object.Layer != Ragdoll.World.Layers[MissionLayers.Vehicle]) return;
        var aside = above.Transform.Right.Flat().Unit();
        if (Vector3.Dot(GetHipsRigidbody().Transform.Position - above.Bounds.Centre, aside) < 0) aside = -aside;
        float missing = SlideSpeed - Vector3.Dot(GetHipsRigidbody().Velocity, aside);
        if (missing <= 0) return;
        foreach (var body in Ragdoll.Bodies) body.Velocity += aside * missing;
    }

    /// <summary>Gets up a step aside of what juts out above him, such as a window sill. Whoever can do so is not stuck.</summary>
    public bool TryRiseBeside(float height) => TryWorkFree(height, StepAside);

    /// <summary>Moves him to the nearest position with enough room. There he gets up, or falls to the ground.</summary>
    public bool TryWorkFree(float height, float within = StandingRoom.MostMetres)
    {
        var place = GetHipsRigidbody().Transform.Position;
        if (!new StandingRoom(Ragdoll.World.Physics, Others, height).TryFind(place, out var feet, out bool isOnGround, within)) return false;
        var way = feet + Vector3.UnitY * (isOnGround ? LyingHipsHeight : height / 2) - place;
        foreach (var body in Ragdoll.Bodies) body.Transform.Place(body.Transform.Position + way, body.Transform.Rotation);
        if (isOnGround) SetStandUpState(true);
        return true;
    }

    /// <summary>Called once a physics step.</summary>
    public void ApplyResistance(ResistanceType type)
    {
        var (coefficient, threshold) = type == ResistanceType.Water
            ? (WaterResistanceCoeff, WaterVelocityThreshold) : (AirResistanceCoeff, AirVelocityThreshold);
        float speed = GetHipsRigidbody().Velocity.Length();
        if (speed < threshold) coefficient = type == ResistanceType.Water ? SlowWaterResistanceCoeff : 0;
        if (GetStandUpState() || coefficient == 0) return;
        float along = type == ResistanceType.Water && speed < threshold && speed > PlungeSpeed ? PlungeResistanceCoeff : coefficient;
        var left = Vector3.One - new Vector3(along, coefficient, along);
        foreach (var body in Ragdoll.Bodies) body.Velocity *= left;
    }

    /// <summary>He is up sooner than others: nobody likes to watch himself lie.</summary>
    protected override float StandUpPace => 1.65f;

    protected override float StandupCheckInterval => 0.25f;

    protected override bool AdditionalStandUpCondition() => ragdollPlayerActor.IsRagdollCanWakeUp();

    protected override void OnFailWakeupAttempt() => ragdollPlayerActor.RagdollFailWakeupAttempt();

    protected override void EndStandUp() => ragdollPlayerActor.RagdollEndStandUp();
}

using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Navigation;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Actor.OnFoot;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC.Movement;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Actor.GoToPoint;

/// <summary>
/// Walks the hero to a place for a scene of the story, around what stands in the way. Where no way is known he goes straight, and the
/// player gets the controls back in any case after a while.
/// </summary>
[Singleton]
public sealed class GoToPointPlayerActor : PlayerActor, IGoToPointPlayerActor, IAvailableToDefaultActor, IPostResolved
{
    private const float WalkInput = 0.45f, StopChasingDistance = 0.3f, MaxDistanceSamplePosition = 2;

    /// <summary>A walk may take this much longer than its way would at an easy pace.</summary>
    private const float SlowestWalk = 0.7f, Patience = 6;

    private const float AvoidAnglePerTick = 60, MinDiffForAvoidtick = 3, AvoidSeconds = 1;

    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IDefaultPlayerActor defaultPlayerActor = null!;
    [Inject] private IRagdollPlayerActor ragdollPlayerActor = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IStatsManager statsManager = null!;
    private PlayerMovementController movementController = null!;
    private Transform? targetPoint;
    private ComplexPlayerPresenter body = null!;
    private NavigationAgent? agent;
    private float currentAvoidAngle;
    private double avoidStartTime;
    private double giveUpTime;

    private Transform Place => Presenter!.GetTransform();

    public void PostResolved()
    {
        var steps = Curve.Lines((0, 0), (0.25f, 1.2f), (1, 2));
        movementController = new(playerManager, new(1), SurfaceMaterial.Smooth, playerManager.GetGroundedLayerMask(), soundManager, universalDialer,
            steps, statsManager, steps);
    }

    public override void Play() => throw new NotSupportedException("There must be a point to go to.");

    public void Play(Transform point)
    {
        Begin(currentActorProcessor);
        body = Take(playerManager.ChangePlayerPresenter<ComplexPlayerPresenter>());
        targetPoint = point;
        movementController.Init(body.Rigidbody, body.GetMainCollider(), body.GetAnimator(), HumanoidMovementController.DefaultJumpPower);
        body.GetAnimator().Pull(PlayerAnimationsContainer.ResetHash);
        body.ToggleCollisionSensors(true);
        agent = body.NavMeshAgent;
        agent.IsEnabled = true;
        if (!agent.Place(Place.Position, MaxDistanceSamplePosition)) agent.IsEnabled = false;
        currentAvoidAngle = 0;
        giveUpTime = Clock.Now + Vector3.Distance(point.Position, Place.Position) / SlowestWalk + Patience;
    }

    public override void ProcessFixedUpdate()
    {
        var destination = targetPoint!.Position;
        var target = destination;
        bool hasWay = agent is { IsEnabled: true, IsOnMesh: true };
        if (hasWay)
        {
            agent!.Destination = destination;
            target = agent.SteeringTarget;
        }
        var way = (target - Place.Position).Flat();
        Avoid(destination, way);
        if (Clock.Now - avoidStartTime > AvoidSeconds) currentAvoidAngle = 0;
        movementController.MoveProcess(new()
        {
            ForwardInput = WalkInput,
            LookDirection = Vector3.Transform(way, Rotations.Yaw(currentAvoidAngle)),
            MoveSpeedInfluence = 1,
        });
        if (Vector3.Distance(destination.Flat(), Place.Position.Flat()) < StopChasingDistance || Clock.Now > giveUpTime) SetupDefaultActor();
    }

    public void SetupDefaultActor()
    {
        Stop();
        defaultPlayerActor.Play();
    }

    public override bool IsOnGround() => movementController.OnGround;

    public override void PlayerDie()
    {
        Stop();
        ragdollPlayerActor.Play();
    }

    public override bool TeleportPlayer(Vector3 pos, Quaternion rot, bool isForceTeleport)
    {
        SetupDefaultActor();
        return defaultPlayerActor.TeleportPlayer(pos, rot, isForceTeleport);
    }

    public override void OnQuestRestart()
    {
        if (!IsStopped()) SetupDefaultActor();
    }

    protected override void Stop()
    {
        movementController.DeInit();
        body.ToggleCollisionSensors(false);
        if (agent != null) agent.IsEnabled = false;
        base.Stop();
    }

    /// <summary>Turns farther and farther aside as long as something stands right in front of him and between him and where he goes.</summary>
    private void Avoid(Vector3 destination, Vector3 way)
    {
        if (body.IsSensorBlocked(CollisionSensorType.Front) && !SeesGoal(destination))
        {
            var turned = Vector3.Transform(way, Rotations.Yaw(currentAvoidAngle));
            bool isOnlyLeftFree = body.IsSensorBlocked(CollisionSensorType.Right) && !body.IsSensorBlocked(CollisionSensorType.Left);
            if (currentAvoidAngle == 0 || Vectors.Angle(turned, Place.Forward) < MinDiffForAvoidtick)
                currentAvoidAngle += isOnlyLeftFree ? -AvoidAnglePerTick : AvoidAnglePerTick;
            avoidStartTime = Clock.Now;
        }
        body.ResetSensors();
    }

    private bool SeesGoal(Vector3 destination)
    {
        var way = destination - Place.Position;
        var obstacles = new QueryFilter(MissionLayers.Obstacles(World.Layers), Except: Place.Object);
        return !World.Physics.Ray(Place.Position + Vector3.UnitY, way, way.Length(), obstacles).Found;
    }
}

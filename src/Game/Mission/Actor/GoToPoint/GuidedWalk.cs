using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Actor.OnFoot;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC.Movement;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Actor.GoToPoint;

/// <summary>Moves the hero to a position without input: over the walkways where he is on them, else straight, and around obstacles.</summary>
public sealed class GuidedWalk : ISubBean, IPostInject
{
    private const float MaxDistanceSamplePosition = 2;
    private const float AvoidAnglePerTick = 60, MinDiffForAvoidTick = 3;

    /// <summary>Seconds for which he keeps aside of what has stood before him: long enough to pass a wall, and where his goal is near, a person.</summary>
    private const float AvoidSeconds = 1, NearAvoidSeconds = 0.4f;

    /// <summary>How far ahead in metres he sees what stands in his way.</summary>
    private const float LookAhead = 1.8f;

    /// <summary>What is as low as a box does not count: over that he reaches a door all the same.</summary>
    private readonly GapFinder gaps = new(step: 0.3f, farthest: 2.4f, lowest: 0.85f);

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IStatsManager statsManager = null!;
    private PlayerMovementController movementController = null!;
    private ComplexPlayerPresenter? body;
    private float currentAvoidAngle;
    private double avoidStartTime;

    public bool IsOnGround => movementController.OnGround;

    /// <summary>How often he has had to turn aside from his way.</summary>
    public int Detours { get; private set; }

    private ComplexPlayerPresenter Walker => body ?? throw new InvalidOperationException("Nobody walks.");

    public void PostInject() => movementController = PlayerMovementController.ForWalks(playerManager, soundManager, universalDialer, statsManager);

    public void Begin(ComplexPlayerPresenter walker)
    {
        (body, currentAvoidAngle, Detours) = (walker, 0, 0);
        movementController.Init(body.Rigidbody, body.GetMainCollider(), body.GetAnimator(), HumanoidMovementController.DefaultJumpPower);
        body.ToggleCollisionSensors(true);
        body.NavMeshAgent.IsEnabled = true;
        if (!body.NavMeshAgent.Place(body.Transform.Position, MaxDistanceSamplePosition)) body.NavMeshAgent.IsEnabled = false;
    }

    /// <summary>Called once a physics step.</summary>
    /// <param name="pace">As far as a stick would be pushed.</param>
    /// <param name="goal">
    /// What he walks to, once he is near it. His destination already leads him round it, and walkways know nothing of what has been parked on them.
    /// </param>
    public void Step(Vector3 destination, float pace, Body? goal = null)
    {
        bool usesWalkways = goal == null;
        var target = destination;
        if (usesWalkways && Walker.NavMeshAgent is { IsEnabled: true, IsOnMesh: true } agent)
        {
            agent.Destination = destination;
            target = agent.SteeringTarget;
        }
        var way = (target - Walker.Transform.Position).Flat();
        if (FindWayPast(way, goal) is { } past)
        {
            (way, currentAvoidAngle) = (past, 0);
            Walker.ResetSensors();
        }
        else Avoid(destination, way);
        if (Walker.Clock.Now - avoidStartTime > (usesWalkways ? AvoidSeconds : NearAvoidSeconds)) currentAvoidAngle = 0;
        movementController.MoveProcess(new()
        {
            ForwardInput = pace,
            LookDirection = Vector3.Transform(way, Rotations.Yaw(currentAvoidAngle)),
            MoveSpeedInfluence = 1,
        });
    }

    /// <summary>Ends the walk, if there is one.</summary>
    public void End()
    {
        if (body == null) return;
        movementController.DeInit();
        body.ToggleCollisionSensors(false);
        body.NavMeshAgent.IsEnabled = false;
        body = null;
    }

    /// <summary>Finds the direction to the nearest gap beside what stands before him, such as a trunk; none where nothing does, or where there is no gap.</summary>
    private Vector3? FindWayPast(Vector3 way, Body? goal)
    {
        var ahead = way.Unit();
        var obstacles = MissionLayers.Obstacles(Walker.World.Layers);
        var blocker = gaps.Sweep(Walker, Vector3.Zero, ahead * MathF.Min(way.Length(), LookAhead), obstacles);
        if (!blocker.Found || (goal != null && blocker.Body == goal)) return null;
        // Along its face: square to his way he might only press against it.
        return gaps.Find(Walker, ahead, Vector3.Cross(Vector3.UnitY, -blocker.Normal).Unit(), blocker.Distance, obstacles);
    }

    /// <summary>Turns farther and farther aside as long as something stands right in front of him and between him and where he goes.</summary>
    private void Avoid(Vector3 destination, Vector3 way)
    {
        if (Walker.IsSensorBlocked(CollisionSensorType.Front) && !SeesGoal(destination))
        {
            var turned = Vector3.Transform(way, Rotations.Yaw(currentAvoidAngle));
            bool isOnlyLeftFree = Walker.IsSensorBlocked(CollisionSensorType.Right) && !Walker.IsSensorBlocked(CollisionSensorType.Left);
            if (currentAvoidAngle == 0 || Vectors.Angle(turned, Walker.Transform.Forward) < MinDiffForAvoidTick)
            {
                currentAvoidAngle += isOnlyLeftFree ? -AvoidAnglePerTick : AvoidAnglePerTick;
                Detours++;
            }
            avoidStartTime = Walker.Clock.Now;
        }
        Walker.ResetSensors();
    }

    private bool SeesGoal(Vector3 destination)
    {
        var (place, world) = (Walker.Transform.Position, Walker.World);
        var obstacles = new QueryFilter(MissionLayers.Obstacles(world.Layers), Except: Walker.Object);
        return !world.Physics.IsBlocked(place + Vector3.UnitY, destination + Vector3.UnitY, obstacles);
    }
}

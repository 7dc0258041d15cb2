using System.Numerics;
using Halyard.Engine.Maths;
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

/// <summary>Moves the hero to a position without input: over the walkways where he is on them, else straight, and around obstacles.</summary>
public sealed class GuidedWalk : ISubBean, IPostInject
{
    private const float MaxDistanceSamplePosition = 2;
    private const float AvoidAnglePerTick = 60, MinDiffForAvoidTick = 3;

    /// <summary>Seconds for which he keeps aside of what has stood before him: long enough to pass a wall, and where his goal is near, a person.</summary>
    private const float AvoidSeconds = 1, NearAvoidSeconds = 0.4f;

    /// <summary>
    /// How far ahead he sees what stands in his way, and how far aside he looks for a gap past it, in metres; by how much one on the other side than
    /// the last has to be nearer.
    /// </summary>
    private const float LookAhead = 1.8f, FarthestGap = 2.4f, GapStep = 0.3f, SideLoyalty = 0.6f;

    /// <summary>Radius in metres of the trunk that has to fit through, and the depth of what stands there.</summary>
    private const float TrunkRadius = 0.27f, ObstacleDepth = 0.7f;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IStatsManager statsManager = null!;
    private PlayerMovementController movementController = null!;
    private ComplexPlayerPresenter? body;
    private float currentAvoidAngle;
    private double avoidStartTime;

    /// <summary>The side on which he passes what stands in his way: 1 is the right.</summary>
    private int passingSide = 1;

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
    /// <param name="usesWalkways">They know nothing of what has been parked on them.</param>
    /// <param name="goal">What he walks to. His destination already leads him round it.</param>
    public void Step(Vector3 destination, float pace, bool usesWalkways = true, Body? goal = null)
    {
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
        var blocker = Sweep(Vector3.Zero, ahead * MathF.Min(way.Length(), LookAhead));
        if (!blocker.Found || (goal != null && blocker.Body == goal)) return null;
        // Along its face: square to his way he might only press against it.
        var right = Vector3.Cross(Vector3.UnitY, -blocker.Normal).Unit();
        for (float aside = GapStep; aside <= FarthestGap; aside += GapStep)
        {
            if (IsGap(aside * passingSide)) return WayTo(aside * passingSide);
            if (aside <= SideLoyalty || !IsGap((SideLoyalty - aside) * passingSide)) continue;
            passingSide = -passingSide;
            return WayTo((aside - SideLoyalty) * passingSide);
        }
        return null;

        bool IsGap(float toRight)
            => !Sweep(right * toRight, ahead * (blocker.Distance + ObstacleDepth)).Found && !Sweep(Vector3.Zero, right * toRight).Found;

        Vector3 WayTo(float toRight) => right * toRight + ahead * blocker.Distance;
    }

    /// <summary>Sweeps his trunk along a way. What it only grazes does not count, nor what is as low as a box: over that he reaches a door all the same.</summary>
    private Hit Sweep(Vector3 offset, Vector3 way)
    {
        var (place, world) = (Walker.Transform.Position + offset, Walker.World);
        var trunk = Probe.Capsule(place + Vector3.UnitY * 0.85f, place + Vector3.UnitY * 1.3f, TrunkRadius);
        var hit = world.Physics.Sweep(trunk, way.Unit(), way.Length(), new(MissionLayers.Obstacles(world.Layers), Except: Walker.Object));
        return hit.Found && Vector3.Dot(hit.Normal, way.Unit()) < -0.25f ? hit : default;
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

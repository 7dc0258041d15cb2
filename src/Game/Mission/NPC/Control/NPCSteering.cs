using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Ids;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.NPC.Presenters;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.NPC.Control;

/// <summary>
/// Local avoidance for walkers: round obstacles that their path does not know, away from neighbours, and never over an edge or into the sea.
/// </summary>
internal sealed class NPCSteering(NPCController owner) : ISubBean
{
    /// <summary>Distance in metres at which a walker checks for ground; a runner checks farther.</summary>
    public const float EdgeDistance = 0.45f;

    /// <summary>Seconds after which an obstacle is forgotten, and after which he turns further even if his body has not followed.</summary>
    private const float AvoidObstacleTime = 1, AvoidTickTime = 0.2f;

    private const float AvoidAnglePerTick = 10, MinDiffForAvoidTick = 3;
    private const float SpeedMultiplierOnBlockedForward = 0.2f, SpeedMultiplierOnBlockedForwardCopsCarChase = 0.5f;

    /// <summary>How far ahead in metres he sees people, cars and things that stand in his way.</summary>
    private const float LookAhead = 1.8f;

    /// <summary>Distance in metres within which walkers avoid each other, and within which a standing one makes room.</summary>
    private const float Elbowroom = 1.5f, Crowded = 0.75f;

    /// <summary>Largest depth in metres of a drop, and of water.</summary>
    private const float DeepestDrop = 1.3f, WadingDepth = 0.5f;

    /// <summary>Seconds that a runner needs to stop.</summary>
    private const float BrakingTime = 0.3f;

    /// <summary>Lengths of a wish to walk, and of one that turns somebody without moving him.</summary>
    private const float WalkingPace = 0.3f, TurningPace = 0.001f;

    /// <summary>Number of steps between two checks. A runner moves 30 centimetres meanwhile.</summary>
    private const int LookInterval = 3;

    /// <summary>No angle; the first step starts from it all the same.</summary>
    private const float NoAngle = -1;

    [Inject] private NPCRegistry registry = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IWaterManager waterManager = null!;

    private float currentAvoidAngle = NoAngle;
    private double avoidStartTime, lastChangeAvoidAngleTime, passedAt = double.NegativeInfinity;
    private int stepsToLook;

    /// <summary>Where he goes to pass what stands before him; none while that leaves no gap.</summary>
    private Vector3? wayPast;

    private readonly GapFinder gaps = new(step: 0.4f, farthest: 2.8f, lowest: 0.7f);
    private float safePace = float.PositiveInfinity;
    private Vector3 fromEdge;

    /// <summary>Whether the ground ends where he wants to go, or somebody stands there for whom it does.</summary>
    private bool IsAtEdge => safePace <= TurningPace;

    public bool FrontBlocked { get; private set; }
    public bool LeftBlocked { get; private set; }
    public bool RightBlocked { get; private set; }

    private SmartNPCPresenter Presenter => owner.Presenter;
    private Transform Place => Presenter.Transform;

    /// <param name="wish">Level; 1 long for a run.</param>
    /// <param name="hasPath">His way leads round all that stands still.</param>
    /// <param name="isFar">He is not about to reach a corner, which he must not miss.</param>
    /// <param name="metres">Distance to that corner, or to his goal. What stands behind it is not in his way.</param>
    public Vector3 Steer(Vector3 wish, bool hasPath, bool isFar, float metres)
    {
        bool looks = --stepsToLook <= 0;
        if (looks) stepsToLook = LookInterval;
        // The sensors look where he faces, which says nothing of where somebody goes who aims.
        if (wish != Vector3.Zero && !owner.IsAiming) wish = Avoid(wish, hasPath, isFar, metres, looks);
        else FrontBlocked = LeftBlocked = RightBlocked = false;
        wish = KeepApart(wish);
        if (wish == Vector3.Zero) return wish;
        if (looks) fromEdge = wish.Length() > WalkingPace ? FindWayFromEdge() : Vector3.Zero;
        if (fromEdge != Vector3.Zero) wish = (wish.Unit() + fromEdge).Unit() * wish.Length();
        if (looks) safePace = FindSafePace(wish);
        return wish.ClampLength(safePace);
    }

    /// <summary>Whether there is ground to walk on at an offset from his feet.</summary>
    public bool HasGround(Vector3 offset)
    {
        var physics = Presenter.World.Physics;
        var solids = new QueryFilter(MissionLayers.Ground(Presenter.World.Layers));
        // Stairs may rise or fall by most of that distance.
        float slope = offset.Length() * 0.8f;
        var hips = Place.Position + Vector3.UnitY * (0.6f + slope);
        var ground = physics.Ray(hips + offset, -Vector3.UnitY, 0.6f + slope + MathF.Max(slope, DeepestDrop), solids);
        if (!ground.Found) return physics.IsBlocked(hips, hips + offset, solids);
        return ground.Point.Y >= Place.Position.Y - 0.01f || !waterManager.IsInWater(ground.Point + Vector3.UnitY * WadingDepth);
    }

    private Vector3 Avoid(Vector3 wish, bool hasPath, bool isFar, float metres, bool looks)
    {
        double now = Presenter.Clock.Now;
        if (looks) LookForObstacles(hasPath);
        if (FrontBlocked)
        {
            avoidStartTime = now;
            if (currentAvoidAngle == NoAngle || Vectors.Angle(Place.Forward, Turned(wish)) < MinDiffForAvoidTick
                || now - lastChangeAvoidAngleTime > AvoidTickTime)
            {
                float side = RightBlocked && LeftBlocked ? MathF.Sign(currentAvoidAngle) : RightBlocked ? -1 : LeftBlocked ? 1 : 0;
                (currentAvoidAngle, lastChangeAvoidAngleTime) = (Math.Clamp(currentAvoidAngle + side * AvoidAnglePerTick, -110, 110), now);
            }
        }
        else if (now - avoidStartTime > AvoidObstacleTime) currentAvoidAngle = NoAngle;

        if (looks) wayPast = FindWayPast(wish, MathF.Min(metres, LookAhead));
        if (wayPast is { } way)
        {
            currentAvoidAngle = NoAngle;
            return way.Unit() * wish.Length();
        }
        if (!(FrontBlocked || LeftBlocked || RightBlocked) || !isFar || currentAvoidAngle == NoAngle) return wish;
        float pace = !FrontBlocked ? 1
            : owner.IsToIgnoreFrontBlockers ? SpeedMultiplierOnBlockedForwardCopsCarChase : SpeedMultiplierOnBlockedForward;
        return Turned(wish) * pace;
    }

    /// <summary>Finds the direction past whatever stands before him: his own way where nothing does, and none where that leaves no gap.</summary>
    private Vector3? FindWayPast(Vector3 wish, float reach)
    {
        var layers = Presenter.World.Layers;
        var (ahead, right) = (wish.Unit(), Vector3.Cross(Vector3.UnitY, wish.Unit()));
        var blocker = gaps.Sweep(Presenter, Vector3.Zero, ahead * reach, layers.Mask(MissionLayers.People, MissionLayers.Vehicle, MissionLayers.Prop));
        if (!blocker.Found) return Presenter.Clock.Now < passedAt + AvoidObstacleTime ? wish : null;
        // He wants to get at his target, not past it. Those who attack with him are about to move on, and share the room round it.
        int target = owner.MeleeTarget.Id;
        if (registry.Find(RuntimeIDUtils.OwnerOf(blocker.Collider)) is { } other && (other.Id == target || other.IsAfter(target))) return null;
        passedAt = Presenter.Clock.Now;
        var obstacles = MissionLayers.Obstructions(layers) & ~layers.Mask(MissionLayers.Player, MissionLayers.Ragdoll);
        return gaps.Find(Presenter, ahead, right, blocker.Distance, obstacles);
    }

    private void LookForObstacles(bool hasPath)
    {
        var layers = Presenter.World.Layers;
        var obstacles = hasPath ? layers.Mask(MissionLayers.People, MissionLayers.Vehicle, MissionLayers.Prop) : MissionLayers.Obstacles(layers);
        FrontBlocked = Presenter.IsSensorBlocked(CollisionSensorType.Front, obstacles);
        bool looksAside = FrontBlocked || currentAvoidAngle != NoAngle;
        RightBlocked = looksAside && Presenter.IsSensorBlocked(CollisionSensorType.Right, obstacles);
        LeftBlocked = looksAside && Presenter.IsSensorBlocked(CollisionSensorType.Left, obstacles);
    }

    private Vector3 Turned(Vector3 wish) => Vector3.Transform(wish, Rotations.Yaw(currentAvoidAngle));

    private Vector3 KeepApart(Vector3 wish)
    {
        bool stands = wish == Vector3.Zero;
        var (position, heading, push) = (Place.Position, wish.Unit(), Vector3.Zero);
        float room = stands ? Crowded : Elbowroom;
        foreach (var other in registry)
        {
            if (other.CurrentState == NPCState.Smart && other.Controller != owner && other.Id != owner.MeleeTarget.Id)
                GiveWay(other.Id, other.GetInstancePosition());
        }

        if (owner.Status.IsTeammate()) GiveWay(playerManager.GetPlayerID(), playerManager.GetPlayerPosition());
        const float shuffle = 0.3f;
        return stands ? push.Unit() * shuffle : (heading + push * 1.5f).Unit() * wish.Length();

        void GiveWay(int id, Vector3 place)
        {
            var away = position - place;
            if (away.LengthSquared() >= room * room) return;
            float urge = 1 - away.Length() / room;
            away = away.Flat() == Vector3.Zero ? Place.Right * (id < Presenter.ID ? 1 : -1) : away.Flat().Unit();
            // Somebody ahead is passed on the side; pushing back against him would only stop both.
            var right = Vector3.Cross(Vector3.UnitY, heading);
            push += (Vector3.Dot(away, heading) < -0.5f ? right * (Vector3.Dot(away, right) < -0.05f ? -1.5f : 1.5f) : away) * urge;
        }
    }

    /// <summary>Away from an edge that he runs along; a single false step would take him over it.</summary>
    private Vector3 FindWayFromEdge()
    {
        var aside = Place.Right;
        bool hasRight = HasGround(aside * EdgeDistance), hasLeft = HasGround(aside * -EdgeDistance);
        return hasRight == hasLeft ? Vector3.Zero : hasRight ? aside : -aside;
    }

    /// <summary>Whether somebody stands in that direction who has stopped before an edge.</summary>
    private bool WouldPushOver(Vector3 heading)
    {
        foreach (var other in registry)
            if (other is { CurrentState: NPCState.Smart, Controller.Steering: { IsAtEdge: true } steering } && steering != this
                && other.GetInstancePosition() - Place.Position is var way && way.Length() < Crowded && Vector3.Dot(way, heading) > way.Length() / 2) return true;
        return false;
    }

    /// <summary>The largest safe speed in that direction.</summary>
    private float FindSafePace(Vector3 wish)
    {
        var heading = wish.Unit();
        if (!HasGround(heading * EdgeDistance) || WouldPushOver(heading)) return 0;
        float braking = Presenter.GetAnimator().Speed.Length() * BrakingTime;
        // His feet carry him where he faces, so before an edge he turns first.
        if (!owner.IsAiming && !HasGround(Place.Forward * (EdgeDistance + braking))) return TurningPace;
        // A runner slows to a walk before an edge. His way may bend there, so he does not stop yet.
        bool isNear = wish.Length() > WalkingPace && !HasGround(heading * (EdgeDistance + MathF.Max(braking, 0.6f)));
        return isNear ? WalkingPace : float.PositiveInfinity;
    }
}

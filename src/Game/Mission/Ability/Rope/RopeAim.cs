using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Ids;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Ability.Rope;

/// <summary>
/// Finds the target of the rope. Near the edge of a roof it takes the edge, and finds a landing position behind it: a rope that ends on a wall would
/// drop him.
/// </summary>
internal sealed class RopeAim : ISubBean
{
    /// <summary>Distance in metres from the point of aim up to which an edge is used.</summary>
    private const float EdgeReach = 1.5f;

    /// <summary>Metres above the point of aim up to which whoever can't climb is pulled to the edge, rather than to a wall that he would fall from.</summary>
    private const float HighestEdge = 30;

    /// <summary>Metres by which the wall above a balcony may lie behind its front.</summary>
    private const float BalconyDepth = 2.5f;

    /// <summary>Largest depth in metres of a roof below the top of its parapet.</summary>
    private const float DeepestRoof = 2.5f;

    /// <summary>Least distance in metres to a wall.</summary>
    private const float ShortestRope = 5;

    /// <summary>Metres within which nothing needs to be pulled: whoever walks by there lets the rope pass.</summary>
    private const float ArmsReach = 2;

    /// <summary>Metres from which on people and things are too small to be meant, as long as the rope finds a wall behind them.</summary>
    private const float SmallDistance = 35;

    /// <summary>Least height in metres of an edge over his feet for which he needs the rope, and the depth of upper floors that he gets around.</summary>
    private const float LowestEdge = 0.5f, DeepestOverhang = 1.8f;

    /// <summary>Least Y of the normal of a surface to stand on.</summary>
    private const float LeastNormalY = 0.6f;

    /// <summary>Y of the normal below which a surface is seen from below, and tells nothing about the way onto it.</summary>
    private const float UndersideNormalY = -0.5f;

    /// <summary>Metres beside the middle of a quest's goal, below it and above it, within which the view is meant for it.</summary>
    private const float GoalWidth = 7, GoalDepth = 9, GoalRoof = 14;

    /// <summary>Metres from the middle of that goal at which nothing of its tower stands in the way any more.</summary>
    private const float GoalRoom = 9;

    private const float BodyRadius = 0.3f, BodyHeight = 1.9f;

    private const string Climbing = "WallClimbing";

    /// <summary>Distances in metres behind the edge for the landing: the farther, the less of his speed is lost.</summary>
    private static readonly float[] Depths = [8, 6, 4.5f, 3, 1.8f, 0.9f];

    /// <summary>Sideways offsets in metres for the search of an edge.</summary>
    private static readonly float[] Shifts = [0, 0.7f, -0.7f, 1.4f, -1.4f];

    /// <summary>Angles in degrees by which the view may pass above an edge.</summary>
    private static readonly float[] Misses = [0.5f, 1.1f, 1.8f, 2.6f];

    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IWaterManager waterManager = null!;

    /// <summary>See <see cref="IRopeFlyActor.Goal"/>.</summary>
    public Vector3? Goal { get; set; }

    private SceneObject Hero => playerManager.GetPlayerTransform().Object;

    private PhysicsSpace Physics => Hero.World.Physics;

    private QueryFilter Walls => new(MissionLayers.FixedGround(Hero.World.Layers), Except: Hero);

    public RopeShootInfo Find(RopeAbilityParameters parameters)
    {
        var ray = cameraManager.GetShootRay();
        if (Goal is { } goal && FindGoal(goal, ray, parameters) is { } platform) return platform;
        var focus = cameraManager.GetCameraFocus(parameters.MaxRopeDistance);
        var (isFound, hit, target) = (focus.GotObject, focus.RayHit, focus.HitId);
        if (isFound && target != RuntimeIDUtils.UndefinedID
            && Vector3.Distance(playerManager.GetPlayerPosition(), hit.Point) is var distance and (< ArmsReach or > SmallDistance))
        {
            var behind = Physics.Ray(ray.Origin, ray.Direction, parameters.MaxRopeDistance, Walls);
            if (distance < ArmsReach || behind.Normal.Y <= LeastNormalY && IsValid(behind.Found, behind, parameters))
                (isFound, hit, target) = (behind.Found, behind, RuntimeIDUtils.UndefinedID);
        }
        bool isValid = IsValid(isFound, hit, parameters);
        if (isValid && target != RuntimeIDUtils.UndefinedID) return Catch(target, hit.Point, parameters);
        if (isValid && FindRoof(hit) is { } roof) return roof;
        if (!isValid && isFound && FindEdgeOverhead(hit) is { } overhead) return overhead;
        if (!isValid && FindMissedEdge(ray, isFound ? hit.Distance : float.PositiveInfinity, parameters) is { } missed) return missed;
        return isValid
            ? new(true, RuntimeIDUtils.UndefinedID, hit.Point, Facing: hit.Normal.Flat().Unit())
            : new(false, RuntimeIDUtils.UndefinedID, ray.Origin + ray.Direction * parameters.MaxRopeDistance, Refusal: Explain(isFound, hit));
    }

    private RopeRefusal Explain(bool isFound, in Hit hit)
        => !isFound ? RopeRefusal.OutOfReach
            : hit.Collider!.Object.Layer == Hero.World.Layers[MissionLayers.Terrain] || waterManager.IsInWater(hit.Point) ? RopeRefusal.NoHold
            : Vector3.Distance(playerManager.GetPlayerPosition(), hit.Point) <= ShortestRope ? RopeRefusal.TooClose : RopeRefusal.OutOfReach;

    /// <summary>Whether the rope can attach there: not on open land, and under water only to floating things.</summary>
    private bool IsValid(bool isFound, in Hit hit, RopeAbilityParameters parameters)
        => isFound && hit.Collider!.Object.Layer != Hero.World.Layers[MissionLayers.Terrain]
            && Vector3.Distance(playerManager.GetPlayerPosition(), hit.Point) is var distance && distance <= parameters.MaxRopeDistance
            && (RuntimeIDUtils.OwnerOf(hit.Collider) != RuntimeIDUtils.UndefinedID || distance > ShortestRope && !waterManager.IsInWater(hit.Point));

    private RopeShootInfo Catch(int id, Vector3 point, RopeAbilityParameters parameters)
    {
        var type = universalDialer.Dial<IRopeDraggableManager>(id).GetTargetType();
        // A kind that the records forget is no target.
        int entry = Array.FindIndex(parameters.RopeParameters, known => known.TargetType == type);
        if (entry < 0) return new(false, RuntimeIDUtils.UndefinedID, point, Refusal: RopeRefusal.NoHold);
        var hero = playerManager.GetPlayerPosition();
        float distance = Vector3.Distance(hero, point);
        var velocity = RopeThrow.FindInitialVelocity(point, hero, MathF.Log(distance + 1) * parameters.RopeParameters[entry].HeightOffsetFactor,
            -(distance * parameters.RopeParameters[entry].RangeFactor + 1), Physics.Gravity.Y);
        return new(true, id, point, velocity, Kind: type);
    }

    /// <summary>Finds the near edge of a quest's goal if the ray leads to its tower. From the roof above it he would slide off.</summary>
    private RopeShootInfo? FindGoal(Vector3 goal, CameraRay ray, RopeAbilityParameters parameters)
    {
        var inward = (goal - playerManager.GetPlayerPosition()).Flat().Unit();
        float level = Vector3.Dot(ray.Direction, inward);
        if (level <= 0 || Vector3.Distance(playerManager.GetPlayerPosition(), goal) > parameters.MaxRopeDistance) return null;
        var miss = ray.Origin + ray.Direction * (Vector3.Dot(goal - ray.Origin, inward) / level) - goal;
        if (miss.Flat().Length() > GoalWidth || miss.Y is < -GoalDepth or > GoalRoof) return null;
        foreach (float height in (ReadOnlySpan<float>)[0.5f, -0.2f])
            if (Physics.Ray(goal - inward * GoalRoom + Vector3.UnitY * height, inward, GoalRoom, Walls) is { Found: true } rim
                && FindEdge(rim.Point, inward) is { } edge) return edge;
        return null;
    }

    /// <summary>Finds an edge that the ray has passed right above.</summary>
    private RopeShootInfo? FindMissedEdge(CameraRay ray, float behind, RopeAbilityParameters parameters)
    {
        var aside = Vector3.Cross(Vector3.UnitY, ray.Direction).Unit();
        if (aside == Vector3.Zero) return null;
        foreach (float miss in Misses)
        {
            var lower = Vector3.Transform(ray.Direction, Rotations.About(aside, miss));
            var hit = Physics.Ray(ray.Origin, lower, MathF.Min(parameters.MaxRopeDistance, behind), Walls);
            if (!IsValid(hit.Found, hit, parameters) || FindRoof(hit) is not { } roof) continue;
            var edge = roof.RopeRayHitPosition - ray.Origin;
            if ((edge - ray.Direction * Vector3.Dot(edge, ray.Direction)).Length() <= EdgeReach) return roof;
        }
        return null;
    }

    /// <summary>Finds the edge of a wall right before him, which is too close to hold the rope itself.</summary>
    private RopeShootInfo? FindEdgeOverhead(in Hit hit)
    {
        if (Explain(isFound: true, hit) != RopeRefusal.TooClose || MathF.Abs(hit.Normal.Y) > LeastNormalY) return null;
        var inward = -hit.Normal.Flat().Unit();
        if ((FindEdge(hit.Point, inward) ?? FindEdgeAbove(hit.Point, inward)) is not { } edge) return null;
        float height = edge.RopeRayHitPosition.Y - playerManager.GetPlayerPosition().Y;
        return height > LowestEdge && !Physics.Ray(hit.Point - inward * DeepestOverhang, Vector3.UnitY, height, Walls).Found ? edge : null;
    }

    /// <summary>Finds the landing position if the point lies on something to stand on, or right below its edge.</summary>
    private RopeShootInfo? FindRoof(in Hit hit)
    {
        var onward = (hit.Point - playerManager.GetPlayerPosition()).Flat().Unit();
        if (hit.Normal.Y > LeastNormalY)
        {
            // Not on a parapet, if there is a roof behind it.
            foreach (float depth in (ReadOnlySpan<float>)[1.8f, 0.9f, 0])
                if (FindFloor(hit.Point + onward * depth, hit.Point.Y, DeepestRoof) is { } floor)
                    return new(true, RuntimeIDUtils.UndefinedID, hit.Point, Landing: floor);
            return null;
        }
        // The underside of stairs faces along them, so "inward" would lead down the flight, past which he would fall.
        var inward = hit.Normal.Y < UndersideNormalY ? onward : -hit.Normal.Flat().Unit();
        return FindEdge(hit.Point, inward) ?? FindEdge(hit.Point, onward) ?? (slotsManager.IsItemEquipped(Climbing) ? null : FindEdgeAbove(hit.Point, inward));
    }

    /// <summary>Follows a wall upward to its edge. From the front of a balcony it goes on up the wall behind.</summary>
    private RopeShootInfo? FindEdgeAbove(Vector3 point, Vector3 inward)
    {
        var face = point;
        for (float rise = EdgeReach; rise <= HighestEdge; rise += EdgeReach)
        {
            var outside = point - inward * BodyRadius + Vector3.UnitY * rise;
            if (Physics.Ray(outside, inward, BalconyDepth, Walls) is { Found: true } wall) face = wall.Point;
            face = face.WithY(outside.Y);
            var beside = face - inward * BodyRadius + Vector3.UnitY * (EdgeReach + BodyRadius);
            // Further in may be a dormer, beside which he finds room.
            if (!Physics.Ray(beside, inward, 2 * BodyRadius, Walls).Found && FindEdge(face, inward) is { } roof) return roof;
        }
        return null;
    }

    /// <summary>Finds the upper edge of a wall, also a little to both sides, where no chimney is in the way.</summary>
    private RopeShootInfo? FindEdge(Vector3 point, Vector3 inward)
    {
        if (inward == Vector3.Zero) return null;
        var aside = Vector3.Cross(Vector3.UnitY, inward);
        foreach (float shift in Shifts)
        {
            // Nothing may rise above the edge where he passes.
            var above = point + aside * shift - inward * BodyRadius + Vector3.UnitY * (EdgeReach + BodyRadius);
            if (Physics.Ray(above, inward, 2 * BodyRadius + Depths[^1], Walls).Found) continue;
            var top = Physics.Ray(above + inward * (BodyRadius + 0.1f), -Vector3.UnitY, EdgeReach + 2 * BodyRadius, Walls);
            if (!top.Found) continue;
            var edge = OverRailing(top.Point - inward * 0.1f, inward, above.Y);
            foreach (float depth in Depths)
                if (FindFloor(edge + inward * depth, edge.Y, DeepestRoof) is { } floor) return new(true, RuntimeIDUtils.UndefinedID, edge, Landing: floor);
        }
        return null;
    }

    /// <summary>Raises an edge to the top of the railing that stands on it, over which he has to get.</summary>
    private Vector3 OverRailing(Vector3 edge, Vector3 inward, float highest)
    {
        foreach (float height in (ReadOnlySpan<float>)[1.2f, 0.8f, 0.4f])
        {
            var outside = edge - inward * (2 * BodyRadius) + Vector3.UnitY * height;
            if (outside.Y >= highest || Physics.Ray(outside, inward, 4 * BodyRadius, Walls) is not { Found: true } rail) continue;
            var top = Physics.Ray((rail.Point + inward * 0.02f).WithY(highest), -Vector3.UnitY, highest - rail.Point.Y, Walls);
            return edge.WithY(top.Found ? top.Point.Y : rail.Point.Y);
        }
        return edge;
    }

    /// <summary>Finds a free position to stand, not far below a height.</summary>
    private Vector3? FindFloor(Vector3 place, float height, float deepest)
    {
        var floor = Physics.Ray(place.WithY(height + BodyHeight / 2), -Vector3.UnitY, BodyHeight / 2 + deepest, Walls);
        if (!floor.Found || floor.Normal.Y <= LeastNormalY) return null;
        var low = floor.Point + Vector3.UnitY * (2 * BodyRadius);
        return Physics.Touches(Probe.Capsule(low, floor.Point + Vector3.UnitY * (BodyHeight - BodyRadius), BodyRadius), Walls) ? null : floor.Point;
    }
}

using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Common;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Camera.Behaviours;

/// <summary>
/// Tells over which shoulder the view of somebody who aims is free: from the edge of a cover perhaps only one leads past it, and over the other one he may
/// hide his enemy himself.
/// </summary>
internal sealed class LineOfFire(World world, IPlayerManager playerManager, IAttackers[] attackers)
{
    /// <summary>Metres within which something before him counts as his cover, and the fastest metres a second of a vehicle that does.</summary>
    private const float Reach = 6, Parked = 0.3f;

    /// <summary>
    /// Seconds for which something wide has to be in the way of somebody who already aims, and those for which he may lower his gun between two bursts.
    /// </summary>
    private const float Patience = 0.5f, Pause = 0.3f;

    /// <summary>Seconds since his last shot in which nothing changes the shoulder, and since his last step or turn in which a vehicle may.</summary>
    private const float Burst = 1.2f, Step = 1;

    /// <summary>Half the width in metres of somebody who holds up a gun, and the metres and the cosine to the crosshair within which he must not hide anybody.</summary>
    private const float HalfWidth = 0.45f, Farthest = 60, NearCrosshair = 0.92f;

    /// <summary>How far beside the camera a vehicle is in its way, as a share of the way from his head to the view.</summary>
    private const float Beside = 0.5f;

    /// <summary>Height in metres of an attacker who is seen.</summary>
    private const float Chest = 1.2f;

    private readonly List<Vector3> places = [];
    private float blockedFor, loweredFor = Pause, sinceShot = Burst, sinceStep = Step;

    /// <summary>Whether he aims, or has done so a moment ago.</summary>
    public bool IsInUse => loweredFor < Pause;

    /// <summary>Whether something wide is in his way at the moment.</summary>
    public bool IsBlocked => blockedFor > 0;

    /// <summary>Notes a shot of his own.</summary>
    public void Fire() => sinceShot = 0;

    /// <summary>Called once a camera step.</summary>
    /// <param name="isOnWay">Whether he goes, or looks elsewhere.</param>
    /// <param name="deltaTime">Length of the camera step.</param>
    public void Follow(bool isOnWay, float deltaTime) => (sinceShot, sinceStep) = (sinceShot + deltaTime, isOnWay ? 0 : sinceStep + deltaTime);

    /// <summary>Notes that he does not aim in this camera step.</summary>
    public void Lower(float deltaTime) => (loweredFor, blockedFor) = (loweredFor + deltaTime, 0);

    /// <summary>
    /// Whether to look over the other shoulder, since something is in the way of this one. That counts at once when he begins to aim. Later only something
    /// wide does, after a while and never in the middle of a burst: a trunk, a post or somebody who walks past would throw the view to and fro. A wall
    /// beside him, however, must not wait until the camera stands in it.
    /// </summary>
    public bool Changes(bool isInWay, bool isWide, bool isBeside, float deltaTime)
    {
        bool hasBegun = IsInUse && !isBeside;
        loweredFor = 0;
        blockedFor = hasBegun && isInWay && isWide ? blockedFor + deltaTime : 0;
        if (hasBegun ? blockedFor < Patience || sinceShot < Burst : !isInWay) return false;
        blockedFor = 0;
        return true;
    }

    /// <summary>Whether the view over a shoulder is free.</summary>
    /// <param name="target">Who aims.</param>
    /// <param name="head">The middle between both views.</param>
    /// <param name="side">From there to the view.</param>
    /// <param name="view">The direction in which he aims.</param>
    /// <param name="isCover">Whether only his cover counts, and not a car that has stopped before him while he aims there and stands.</param>
    public bool IsOpen(Transform target, Vector3 head, Vector3 side, Quaternion view, bool isCover = true)
    {
        var filter = new QueryFilter(MissionLayers.Cover(world.Layers), Except: target.Object);
        bool hasCome = isCover && IsInUse && sinceStep > Step;
        // A ray that began within a wall would not meet it.
        return IsFree(head, side, filter, hasCome) && IsFree(head + side, Vector3.Transform(Vector3.UnitZ, view) * Reach, filter, hasCome);
    }

    /// <summary>
    /// Whether no parked vehicle stands beside his back, before a camera that looks over that shoulder. It gives way to the camera only where it hides him,
    /// and would fill the picture beside him.
    /// </summary>
    /// <param name="target">Who aims.</param>
    /// <param name="head">The middle between both views.</param>
    /// <param name="side">From there to the view.</param>
    /// <param name="back">From the view to the camera.</param>
    public bool IsClearOfVehicles(Transform target, Vector3 head, Vector3 side, Vector3 back)
        => IsFree(head + side, back + side * Beside, new(world.Layers.Mask(MissionLayers.Vehicle), Except: target.Object));

    private bool IsFree(Vector3 from, Vector3 way, in QueryFilter filter, bool passesVehicles = false)
        => world.Physics.Ray(from, way, way.Length(), filter) is not { Found: true } hit
            || (hit.Body is { } body && (passesVehicles || body.Velocity.Length() > Parked));

    /// <summary>Whether he alone would hide an attacker near the crosshair from a camera.</summary>
    public bool IsHidden(Vector3 head, Vector3 camera, Quaternion view)
    {
        IAttackers.FindAttackers(attackers, playerManager.GetPlayerID(), head, Farthest, places);
        Vector3 ahead = Vector3.Transform(Vector3.UnitZ, view).Flat().Unit(), toHead = (head - camera).Flat();
        foreach (var place in places)
        {
            var way = (place - camera).Flat();
            if (way.Length() > toHead.Length() && Vector3.Dot(way.Unit(), ahead) > NearCrosshair && MathF.Abs(Vector3.Cross(way.Unit(), toHead).Y) < HalfWidth
                && !world.Physics.IsBlocked(camera, place + Vector3.UnitY * Chest, MissionLayers.Cover(world.Layers))) return true;
        }
        return false;
    }
}

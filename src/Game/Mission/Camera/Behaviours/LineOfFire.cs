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

    /// <summary>Seconds for which the cover has to be in the way, or a sweep of the crosshair along its edge would throw the view to and fro.</summary>
    private const float Patience = 0.25f;

    /// <summary>Half the width in metres of somebody who holds up a gun, and the metres and the cosine to the crosshair within which he must not hide anybody.</summary>
    private const float HalfWidth = 0.45f, Farthest = 60, NearCrosshair = 0.92f;

    /// <summary>Height in metres of an attacker who is seen.</summary>
    private const float Chest = 1.2f;

    private readonly List<Vector3> places = [];
    private float blockedFor;

    /// <summary>Whether the shoulder was chosen for a cover since he began to aim.</summary>
    public bool HasChosen { get; private set; }

    /// <summary>Begins anew, as he no longer aims.</summary>
    public void Forget() => (blockedFor, HasChosen) = (0, false);

    /// <summary>Whether his cover has been in the way for a while, and would not be on the other side.</summary>
    /// <param name="target">Who aims.</param>
    /// <param name="head">The middle between both views.</param>
    /// <param name="shoulder">From there to the present view.</param>
    /// <param name="view">The direction in which he aims.</param>
    /// <param name="deltaTime">Length of the camera step.</param>
    public bool IsOnlyPastOther(Transform target, Vector3 head, Vector3 shoulder, Quaternion view, float deltaTime)
    {
        var filter = new QueryFilter(MissionLayers.Cover(world.Layers), Except: target.Object);
        var way = Vector3.Transform(Vector3.UnitZ, view);
        blockedFor = !IsOpen(shoulder) && IsOpen(-shoulder) ? blockedFor + deltaTime : 0;
        if (blockedFor < Patience) return false;
        (blockedFor, HasChosen) = (0, true);
        return true;

        // A ray that began within a wall would not meet it.
        bool IsOpen(Vector3 side) => IsFree(head, side, side.Length()) && IsFree(head + side, way, Reach);

        bool IsFree(Vector3 from, Vector3 direction, float length)
            => world.Physics.Ray(from, direction, length, filter) is not { Found: true } hit || hit.Body?.Velocity.Length() > Parked;
    }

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

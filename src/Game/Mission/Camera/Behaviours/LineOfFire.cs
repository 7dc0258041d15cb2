using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Common;

namespace Halyard.Game.Mission.Camera.Behaviours;

/// <summary>Notices, while he aims from the edge of a cover, that only the view over his other shoulder leads past it.</summary>
internal sealed class LineOfFire(World world)
{
    /// <summary>Metres within which something before him counts as his cover, and the fastest metres a second of a vehicle that does.</summary>
    private const float Reach = 6, Parked = 0.3f;

    /// <summary>Seconds for which the cover has to be in the way, or a sweep of the crosshair along its edge would throw the view to and fro.</summary>
    private const float Patience = 0.25f;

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
}

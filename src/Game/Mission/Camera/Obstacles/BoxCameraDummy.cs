using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;

namespace Halyard.Game.Mission.Camera.Obstacles;

/// <summary>
/// Detects obstacles with rays to the middle and the corners of a plate in front of the camera. The corners detect a pillar a moment before it hides
/// anybody, which leaves the camera time to move.
/// </summary>
[Singleton]
public sealed class BoxCameraDummy : Component, ICameraDummy
{
    private const float DummyLength = 0.1f;

    /// <summary>Thickness of the plate through which the picture is seen.</summary>
    private const float GlassLength = 0.002f;

    private readonly HashSet<int> ignoredIds = [];
    private readonly Hit[] hits = new Hit[100];
    private readonly Collider[] touched = new Collider[8];
    private Vector2 halfSize;
    private float nearPlaneOffset;
    private Vector3 resultVector;

    /// <summary>Layers that hide somebody. Thin things are left out, or the camera would jump at every lamp post.</summary>
    public required LayerMask ObstacleLayers { get; init; }

    /// <summary>Size of the probe as a multiple of the picture's front, so that it notices walls before they cut into the picture.</summary>
    public float SizeMultiplier { get; init; } = 4;

    public void AddIgnoredID(int id) => ignoredIds.Add(id);

    public void RemoveIgnoredID(int id) => ignoredIds.Remove(id);

    public bool PostureIsClear(Transform? followTransform, Vector3 targetPosition, out float maxOffset)
    {
        resultVector = Vector3.Zero;
        var filter = FilterFor(followTransform);
        var centre = Transform.Position + Transform.Forward * nearPlaneOffset;
        var half = halfSize * SizeMultiplier;
        maxOffset = OffsetOf(centre, targetPosition, filter);
        for (int corner = 0; corner < 4; corner++)
        {
            var place = centre + Transform.Right * (corner % 2 == 0 ? -half.X : half.X) + Transform.Up * (corner < 2 ? -half.Y : half.Y);
            maxOffset = MathF.Max(maxOffset, OffsetOf(place, targetPosition, filter));
        }
        return maxOffset == 0;
    }

    public bool IsFree(Transform? followTransform, Vector3 position, Quaternion rotation)
    {
        var centre = position + Vector3.Transform(Vector3.UnitZ, rotation) * nearPlaneOffset;
        return !Touches(Probe.Box(centre, new(2 * halfSize, GlassLength), rotation), FilterFor(followTransform));
    }

    public bool IsWhole(Transform? followTransform, Vector3 position, Quaternion rotation)
    {
        if (IsFree(followTransform, position, rotation)) return true;
        for (int side = -1; side <= 1; side++)
            for (int height = -1; height <= 1; height++)
            {
                var part = Vector3.Transform(new(side * halfSize.X, height * halfSize.Y, nearPlaneOffset), rotation);
                if (!IsLineClear(followTransform, position, position + part)) return false;
            }
        return true;
    }

    public bool IsLineClear(Transform? followTransform, Vector3 start, Vector3 end)
        => !Cast(start, end - start, Vector3.Distance(start, end), FilterFor(followTransform)).Found;

    public float FreeWay(Transform? followTransform, Vector3 start, Vector3 way)
        => Cast(start, way, way.Length(), FilterFor(followTransform)) is { Found: true } hit ? hit.Distance : way.Length();

    public Vector3 KeepAway(Transform? followTransform, Vector3 place, float room)
    {
        const int sidesOfCorner = 3;
        for (int side = 0; side < sidesOfCorner; side++)
        {
            var near = World.Physics.Closest(place, room, FilterFor(followTransform));
            if (!near.Found || ignoredIds.Contains(RuntimeIDUtils.OwnerOf(near.Collider))) break;
            // A little more, or the same side would be the nearest again.
            place += (place - near.Point).Unit() * (room - near.Distance + GlassLength);
        }

        return place;
    }

    public void SetPosture(Vector3 position, Quaternion rotation) => Transform.Place(position, rotation);

    public CameraPosture GetPosture() => new(Transform.Position, Transform.Rotation);

    public void ChangeSize(float halfWidth, float halfHeight) => halfSize = new(halfWidth, halfHeight);

    public void ChangeNearPlaneOffset(float offset) => nearPlaneOffset = offset;

    public float GetSize() => nearPlaneOffset + DummyLength;

    public Vector3 GetLastCollisionNormal() => resultVector.Unit();

    private QueryFilter FilterFor(Transform? follow) => new(ObstacleLayers, Except: follow?.Object);

    /// <summary>How far a place lies behind whatever hides it from the target.</summary>
    private float OffsetOf(Vector3 place, Vector3 targetPosition, in QueryFilter filter)
    {
        var way = place - targetPosition;
        float length = way.Length();
        var hit = Cast(targetPosition, way, length, filter);
        if (!hit.Found) return 0;
        if (Vector3.Dot(way, hit.Normal) < 0) resultVector += hit.Normal;
        return length - hit.Distance;
    }

    private Hit Cast(Vector3 from, Vector3 way, float length, in QueryFilter filter)
    {
        if (ignoredIds.Count == 0) return World.Physics.Ray(from, way, length, filter);
        int count = World.Physics.RayAll(from, way, length, filter, hits);
        for (int i = 0; i < count; i++)
            if (!ignoredIds.Contains(RuntimeIDUtils.OwnerOf(hits[i].Collider))) return hits[i];
        return default;
    }

    private bool Touches(in Probe probe, in QueryFilter filter)
    {
        if (ignoredIds.Count == 0) return World.Physics.Touches(probe, filter);
        int count = World.Physics.Overlap(probe, filter, touched);
        for (int i = 0; i < count; i++)
            if (!ignoredIds.Contains(RuntimeIDUtils.OwnerOf(touched[i]))) return true;
        return false;
    }
}

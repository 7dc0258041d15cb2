using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Common;

/// <summary>
/// Hit zones that follow a person's bones: the head, and a shield if he has one. It sits beside the animator, at or above his colliders. The zones
/// are no colliders and cost nothing per frame: a ray that has hit his capsule or a limb is tested against them.
/// </summary>
public sealed class HitZones : Component
{
    private const float HeadRadius = 0.17f;

    /// <summary>Depth at which a zone may lie inside the capsule, in metres, which is far wider than a head.</summary>
    private const float ZoneDepth = 0.45f;

    private static readonly Vector3 HeadCentre = new(0, 0.1f, 0.02f);

    private readonly List<Zone> zones = [];

    public required Animator Animator { get; init; }

    /// <summary>The marker of all that lies in no zone. It is made for the first shot, with the head's zone: most people are never hit.</summary>
    private Hittable Body => field ??= AddBody();

    /// <summary>The middle of the head as it is posed now.</summary>
    public Vector3 HeadPosition => PlaceOf(HumanBone.Head, HeadCentre);

    /// <summary>The marker of everything that lies in no zone, put at the chest for whoever wants to aim at it.</summary>
    public Hittable GetBody()
    {
        Body.Transform.Position = PlaceOf(HumanBone.Chest, Vector3.Zero);
        return Body;
    }

    /// <summary>Adds a zone in the form of an ellipsoid. It counts while its marker is enabled.</summary>
    /// <param name="part">What it stands for.</param>
    /// <param name="bone">The bone that carries it.</param>
    /// <param name="centre">In the bone's space, in metres of a person of size 1.</param>
    /// <param name="radii">Along the bone's axes, in the same metres.</param>
    public Hittable Add(BodyPartType part, HumanBone bone, Vector3 centre, Vector3 radii)
    {
        var marker = Object.AddChild($"{part}Zone").Add(new Hittable(part));
        zones.Add(new(marker, bone, centre, radii));
        return marker;
    }

    /// <summary>The first zone on a ray, else the body. Zones behind the body do not count.</summary>
    /// <param name="from">The ray's start.</param>
    /// <param name="direction">One metre long.</param>
    /// <param name="bodyDistance">Metres after which it met one of his colliders.</param>
    public Hittable Find(Vector3 from, Vector3 direction, float bodyDistance)
    {
        var (nearest, nearestDistance) = (Body, bodyDistance + ZoneDepth);
        foreach (var zone in zones)
        {
            if (!zone.Marker.IsEnabled || !TryPlace(zone.Bone, zone.Centre, out var centre, out var turn, out float size)) continue;
            // In the space in which the ellipsoid is the unit sphere, distances along the ray stay what they are.
            var back = Quaternion.Conjugate(turn);
            var start = Vector3.Transform(from - centre, back) / (zone.Radii * size);
            var way = Vector3.Transform(direction, back) / (zone.Radii * size);
            float closest = -Vector3.Dot(start, way) / way.LengthSquared();
            float depth = 1 - (start + way * closest).LengthSquared();
            if (depth < 0 || closest < 0) continue;
            float distance = closest - MathF.Sqrt(depth / way.LengthSquared());
            if (distance < nearestDistance) (nearest, nearestDistance) = (zone.Marker, distance);
        }
        return nearest;
    }

    private Hittable AddBody()
    {
        Add(BodyPartType.Head, HumanBone.Head, HeadCentre, new(HeadRadius));
        return Object.AddChild("BodyZone").Add(new Hittable());
    }

    private Vector3 PlaceOf(HumanBone bone, Vector3 offset)
        => TryPlace(bone, offset, out var centre, out _, out _) ? centre : Transform.Position;

    private bool TryPlace(HumanBone bone, Vector3 offset, out Vector3 centre, out Quaternion turn, out float size)
    {
        (centre, turn, size) = (default, default, 0);
        if (Animator is not { Skeleton: { } skeleton, Renderer.Transform: { } figure } || skeleton.Find(bone) is not (>= 0 and var node))
            return false;
        centre = figure.ToWorld(skeleton.Places[node] + Vector3.Transform(offset * skeleton.Size, skeleton.Turns[node]));
        turn = figure.Rotation * skeleton.Turns[node];
        size = skeleton.Size * figure.Scale.Y;
        return true;
    }

    private readonly record struct Zone(Hittable Marker, HumanBone Bone, Vector3 Centre, Vector3 Radii);
}

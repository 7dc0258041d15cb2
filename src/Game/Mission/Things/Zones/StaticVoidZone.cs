/*
 * Describes a permanent zone as a box or a sphere that is placed by its scene object.
 * VoidZoneManager reads the shape through IBox or ISphere and takes Center into the world with
 * LocalToWorldMatrix.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Common.Shapes;

namespace Halyard.Game.Mission.Things.Zones;

/// <summary>A permanent hazard zone of a location. Its shape is in its object's local space.</summary>
public abstract class StaticVoidZone : Component, ITopology
{
    /// <summary>
    /// Key by which the manager finds the zone's info; for VoidZoneType.None it builds no zone.
    /// </summary>
    public required string VoidZoneName { get; init; }
    public Vector3 Center { get; init; }
    public Matrix4x4 LocalToWorldMatrix => Transform.Matrix;

    public abstract bool ContainsWorldPoint(Vector3 value);
}

public sealed class VoidZoneBox : StaticVoidZone, IBox
{
    public Vector3 Size { get; init; } = Vector3.One;
    public Quaternion Rotation => Transform.Rotation;

    public override bool ContainsWorldPoint(Vector3 value) => this.ContainsWorldPoint(Transform, value);
}

public sealed class VoidZoneSphere : StaticVoidZone, ISphere
{
    public float Radius { get; init; } = 1;

    public override bool ContainsWorldPoint(Vector3 value) => this.ContainsWorldPoint(Transform, value);
}

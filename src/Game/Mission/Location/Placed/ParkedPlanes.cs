using System.Numerics;
using Halyard.Engine.Geometry;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Common;
using Halyard.Game.Common.Helpers;

namespace Halyard.Game.Mission.Location.Placed;

/// <summary>The aprons of a location, with planes that only stand there: nobody can get into them.</summary>
public sealed class ParkedPlanes : Component
{
    /// <summary>Metres from a hero's soles to the middle of the space in which he would touch one, and the radius of that: it ends above the ground.</summary>
    private const float Height = 2, Reach = 1.6f;

    private readonly Collider[] found = new Collider[1];

    public required Area[] Aprons { get; init; }

    /// <summary>Whether somebody stands at one of them.</summary>
    public bool IsAt(Vector3 place) => Array.Exists(Aprons, apron => apron.Contains(place.To2D()))
        && World.Physics.Overlap(Probe.Sphere(place + Vector3.UnitY * Height, Reach), new(MissionLayers.FixedGround(World.Layers)), found) > 0;
}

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
    /// <summary>
    /// Heights in metres above a hero's soles: of the wing of one, higher than crates and carts, and where only walls and masts still are. And how far he reaches.
    /// </summary>
    private const float Wing = 2.2f, Wall = 4.5f, Reach = 2.2f;

    public required Area[] Aprons { get; init; }

    /// <summary>Whether somebody stands at one of them.</summary>
    public bool IsAt(Vector3 place)
        => Array.Exists(Aprons, apron => apron.Contains(place.To2D())) && Touches(place + Vector3.UnitY * Wing) && !Touches(place + Vector3.UnitY * Wall);

    private bool Touches(Vector3 middle)
        => World.Physics.Touches(Probe.Box(middle, new(2 * Reach, 0.2f, 2 * Reach), Quaternion.Identity), new(MissionLayers.FixedGround(World.Layers)));
}

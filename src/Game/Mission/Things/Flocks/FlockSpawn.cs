using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Objects;
using Halyard.Game.Common.Values;

namespace Halyard.Game.Mission.Things.Flocks;

public enum FlockPrototype { Bird = 0, Fish = 1 }

/// <summary>The resting place of a flock. All its boxes and positions are in world space.</summary>
public sealed class FlockSpawn : Component
{
    public required FlockPrototype FlockPrototype { get; init; }

    /// <summary>The space that scares the flock away when the hero is in it.</summary>
    public required Box ScareBound { get; init; }

    /// <summary>The places where its animals appear, one for each.</summary>
    public required (Vector3 Position, Quaternion Rotation)[] SpawnPositions { get; init; }

    /// <summary>The spaces that it flies through, one after the other; at least one.</summary>
    public required Box[] Anchors { get; init; }

    /// <summary>The heights that no animal leaves: birds keep off the water, and fish in it.</summary>
    public RangedFloat Heights { get; init; } = new(float.MinValue, float.MaxValue);

    /// <summary>Whether a flock may appear here while the place is in view.</summary>
    public bool SpawnInFrustum { get; init; }

    public bool Occupied { get; set; }
}

using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Engine.Picture;

/// <summary>
/// All street lamps of a large place. Those near the camera are <see cref="Lamp"/>s of their own; of the others only the light on the ground is
/// drawn.
/// </summary>
public sealed class DistantLamps : Component
{
    /// <summary>Distances in metres from the camera between which a place's own lamps fade into these.</summary>
    public const float Begin = 170, End = 230;

    /// <summary>World positions of the lamps.</summary>
    public required Vector3[] Places { get; init; }

    protected override void OnEnable() => World.Picture.DistantLamps = this;

    protected override void OnDisable()
    {
        if (World.Picture.DistantLamps == this) World.Picture.DistantLamps = null;
    }
}

using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.World;

/// <summary>Where a location has water, and how high it stands there.</summary>
public sealed class WaterSurface : Component
{
    /// <summary>Height of the surface above a place of the map; none where it is dry.</summary>
    public required Func<Vector2, float?> HeightAt { get; init; }
}

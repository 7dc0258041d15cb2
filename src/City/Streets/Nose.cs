using System.Numerics;
using Halyard.Engine.Geometry;

namespace Halyard.City.Streets;

/// <summary>A piece of pavement that comes forward at the end of a row of parking bays.</summary>
public readonly record struct Nose(Area Area, Vector2 Middle, Vector2 TowardsRoad)
{
    /// <summary>Its length in metres along the kerb.</summary>
    public const float Length = 2.4f;
}

using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.City.Look.Structures;

/// <summary>A ladder on a quay wall, by which swimmers climb out of the water.</summary>
/// <param name="edge">The edge of the quay at its top, in world space.</param>
/// <param name="inwards">Level, from the water onto the quay.</param>
public sealed class QuayLadder(Vector3 edge, Vector3 inwards) : Component
{
    public Vector3 Edge => edge;

    public Vector3 Inwards => inwards;
}

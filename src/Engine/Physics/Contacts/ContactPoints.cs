using System.Numerics;
using System.Runtime.CompilerServices;

namespace Halyard.Engine.Physics;

/// <summary>A contact point; the normal points toward the collider that is told.</summary>
public readonly record struct ContactPoint(Vector3 Position, Vector3 Normal);

/// <summary>The points of one contact, without an allocation.</summary>
public struct ContactPoints
{
    public const int Most = 4;

    private Places places;

    public int Count { get; private set; }

    public readonly ContactPoint this[int index] => (uint)index < (uint)Count ? places[index] : throw new ArgumentOutOfRangeException(nameof(index));

    internal void Add(ContactPoint point)
    {
        if (Count < Most) places[Count++] = point;
    }

    [InlineArray(Most)]
    private struct Places
    {
        private ContactPoint first;
    }
}

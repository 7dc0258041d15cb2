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

    /// <summary>Copies as many points as fit and returns their number.</summary>
    public readonly int CopyTo(Span<ContactPoint> into)
    {
        int count = Math.Min(Count, into.Length);
        for (int i = 0; i < count; i++) into[i] = places[i];
        return count;
    }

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

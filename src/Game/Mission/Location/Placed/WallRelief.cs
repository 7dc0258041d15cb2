using System.Numerics;
using Halyard.City.Look;
using Halyard.Engine;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Location.Placed;

/// <summary>What stands out from the walls of one stretch of the location, such as sills and cornices. Most of it has no collider.</summary>
public sealed class WallRelief : Component
{
    /// <summary>Least cosine of the angle between a wall's normal and the way to somebody who faces it.</summary>
    private const float Facing = 0.9f;

    private Vector2 min = new(float.MaxValue), max = new(float.MinValue);

    public required Protrusion[] Protrusions { get; init; }

    /// <summary>The distance from a place to the first thing ahead that stands out from a wall there.</summary>
    /// <param name="low">The heights between which it counts, in the world.</param>
    /// <param name="ahead">Level, of unit length.</param>
    /// <param name="left">How far it may lie to either side.</param>
    /// <returns>Negative where the place is within it, and infinite where there is none.</returns>
    public static float DistanceAhead(World world, Vector3 from, Vector3 ahead, float left, float right, float low, float high)
    {
        float nearest = float.PositiveInfinity;
        foreach (var stretch in world.Companion<Present>().All)
            nearest = MathF.Min(nearest, stretch.DistanceAhead(new(from.X, from.Z), new(ahead.X, ahead.Z), left, right, low, high));
        return nearest;
    }

    protected override void OnCreate()
    {
        foreach (var part in Protrusions)
        {
            var reach = new Vector2(part.Depth);
            min = Vector2.Min(min, Vector2.Min(part.From, part.To) - reach);
            max = Vector2.Max(max, Vector2.Max(part.From, part.To) + reach);
        }
        World.Companion<Present>().All.Add(this);
    }

    protected override void OnDestroy() => World.Companion<Present>().All.Remove(this);

    private float DistanceAhead(Vector2 from, Vector2 ahead, float left, float right, float low, float high)
    {
        const float around = 3;
        float nearest = float.PositiveInfinity;
        if (from.X < min.X - around || from.Y < min.Y - around || from.X > max.X + around || from.Y > max.Y + around) return nearest;
        var aside = new Vector2(ahead.Y, -ahead.X);
        foreach (ref readonly var part in Protrusions.AsSpan())
        {
            if (part.High < low || part.Low > high) continue;
            Vector2 start = part.From - from, end = part.To - from;
            float distance = Vector2.Dot(start, ahead);
            if (MathF.Abs(distance) > around || Vector2.Dot(part.Outwards, ahead) > -Facing) continue;
            // Whoever faces a wall has its left end on his left.
            if (Vector2.Dot(start, aside) < right && Vector2.Dot(end, aside) > -left) nearest = MathF.Min(nearest, distance - part.Depth);
        }
        return nearest;
    }

    private sealed class Present
    {
        public List<WallRelief> All { get; } = [];
    }
}

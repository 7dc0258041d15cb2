using System.Numerics;
using Halyard.Engine.Geometry;

namespace Halyard.City.Paths;

/// <summary>Finds level, dry ground off the streets on which nothing stands.</summary>
public sealed class OpenGround(CityContent city, WalkableCity walkable)
{
    /// <summary>Clearance in metres to a street's corridor, whose corners are rounder than the plan's.</summary>
    private const float StreetMargin = 1;

    /// <summary>Clearance in metres to the middle of a lane, since lanes cut corners.</summary>
    private const float FromLane = 1.6f;

    private const float MostSlope = 0.06f, LeastHeight = 0.5f;

    /// <summary>The middle lines of the streets with the smallest box around each.</summary>
    private readonly (Vector2[] Line, float HalfWidth, Vector2 Min, Vector2 Max)[] streets
        = [.. city.Plan.Streets.Select(street => (street.Points, city.Plan.Roads[street.Kind].HalfCorridor + StreetMargin,
            street.Points.Aggregate(Vector2.Min), street.Points.Aggregate(Vector2.Max)))];

    private readonly LaneIndex lanes = new(city.Cars);

    /// <summary>The point on the ground.</summary>
    public Vector3 At(Vector2 place) => new(place.X, city.Ground.PavementAt(place), place.Y);

    public bool Has(Vector2 place, float radius)
    {
        float height = city.Ground.At(place);
        if (height < LeastHeight) return false;
        foreach (var way in (ReadOnlySpan<Vector2>)[Vector2.UnitX, Vector2.UnitY, -Vector2.UnitX, -Vector2.UnitY])
        {
            var rim = place + way * radius;
            if (city.Ground.IsWater(rim) || MathF.Abs(city.Ground.At(rim) - height) > MostSlope * radius) return false;
        }
        if (MathF.Abs(city.Ground.Heights.At(place) - height) > 0.01f) return false;
        foreach (var (line, halfWidth, min, max) in streets)
        {
            float away = halfWidth + radius;
            if (Vector2.Clamp(place, min - new Vector2(away), max + new Vector2(away)) == place && Lines.Nearest(line, place).Away < away) return false;
        }
        return !lanes.IsBeside(place, radius + FromLane) && walkable.IsFree(place, radius);
    }

    /// <summary>Points on a spiral, the nearest first.</summary>
    public static IEnumerable<Vector2> Around(Vector2 middle, float reach, float spacing)
    {
        const float GoldenAngle = 2.39996f;
        for (int i = 0; spacing * MathF.Sqrt(i / MathF.PI) is var away && away < reach; i++)
            yield return middle + Lines.Polar(i * GoldenAngle) * away;
    }
}

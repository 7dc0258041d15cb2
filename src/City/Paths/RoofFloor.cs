using System.Numerics;
using Halyard.City.Blocks;
using Halyard.Engine.Geometry;
using Halyard.Engine.Navigation;

namespace Halyard.City.Paths;

/// <summary>The walkable flat roof or terrace of a landmark.</summary>
public sealed record RoofFloor(Area Area, Area[] Taken, float Height)
{
    /// <summary>Distance in metres that people keep from the walls, where a parapet or a railing stands.</summary>
    private const float Edge = 0.75f;

    public static RoofFloor[] Find(CityContent city) => [.. city.Landmarks.Where(landmark => landmark.Plan.Roof != null).Select(landmark =>
    {
        var site = landmark.Plan;
        var ahead = new Vector2(MathF.Sin(float.DegreesToRadians(site.Turn)), MathF.Cos(float.DegreesToRadians(site.Turn)));
        return new RoofFloor((site.Round ? Area.Disc(site.At, site.Width / 2) : PlacedSite.At(site).Area).Grow(-Edge),
            [.. site.Roof!.Select(thing => Area.Box(site.At + Lines.Right(ahead) * thing[0] + ahead * thing[1], new(thing[2], thing[3]), site.Turn))],
            landmark.Top.Y);
    })];

    public WalkableFloor Within(Area square) => new(Area.Shared(square), Taken, _ => Height);
}

using System.Numerics;
using Halyard.City.Paths;
using Halyard.Game.Mission.Roads;

namespace Halyard.Game.Tests.Mission.Traffic;

public sealed class GpsTests
{
    private const int Points = 40;

    [Theory, InlineData(1), InlineData(-1)]
    public void A_driver_is_led_round_a_one_way_ring_and_not_back_against_the_traffic(int heading)
    {
        var ring = new RoadMap(Enumerable.Range(0, Points).Select(i => new RoadPoint { Parking = false, Point = Place(i), LinkedPointIndexes = [(i + 1) % Points] }));
        List<Vector3> path = [];
        new GpsCalculator(GpsMap.ForRoutes(ring)).CalculatePath(Place(10.5f), heading * Vector3.Normalize(Place(11) - Place(10)), Place(35.5f), path);
        Assert.Equal(Enumerable.Range(11, 24).Select(i => Place(i)), path[1..^1]);
    }

    [Fact]
    public void In_a_two_way_street_the_way_may_end_on_the_near_side()
    {
        // Up on the right, back on the left.
        var street = new RoadMap(Enumerable.Range(0, Points).Select(i => new RoadPoint
        {
            Parking = false, Point = i < Points / 2 ? new(2, 0, 10 * i) : new(-2, 0, 10 * (Points - 1 - i)), LinkedPointIndexes = [(i + 1) % Points],
        }));
        List<Vector3> path = [];
        new GpsCalculator(GpsMap.ForRoutes(street)).CalculatePath(new(2, 0, 35), Vector3.UnitZ, new(-8, 0, 105), path);
        Assert.All(path[..^1], point => Assert.InRange(point.Z, 30, 110));
    }

    /// <summary>The nearest road goes right below the hill, or right above the street, and another one past it farther off.</summary>
    [Theory, InlineData(-40, 0, 0), InlineData(9, 0, 0), InlineData(9, 9, 9), InlineData(-40, -40, -40)]
    public void A_way_ends_neither_in_the_tunnel_below_its_goal_nor_on_the_viaduct_above_it(float height, float goal, float end)
    {
        var roads = new RoadMap(Enumerable.Range(0, 2 * Points).Select(i => new RoadPoint
        {
            Parking = false, Point = i < Points ? new(0, height, 10 * i) : new(60, 0, 10 * (i - Points)), LinkedPointIndexes = i % Points > 0 ? [i - 1] : [],
        }));
        Assert.Equal(end, GpsMap.ForRoutes(roads, new(_ => 0)).FindNearest(new(5, goal, 205))!.Value.Position.Y);
    }

    /// <param name="road">Height of the road, where the ground is at 0.</param>
    /// <param name="place">Height of somebody right above or below it.</param>
    /// <param name="floor">Height of the ground there with all that has been dug.</param>
    [Theory]
    [InlineData(0, -8, 0, false)]
    [InlineData(-8, 0, 0, false)]
    [InlineData(-8, -8, 0, true)]
    [InlineData(-3, -5, 0, true)]
    [InlineData(0, -8, -8, true)]
    [InlineData(0, 30, 0, true)]
    public void Nobody_gets_from_a_street_into_the_tunnel_below_it_but_into_an_open_pit(float road, float place, float floor, bool isWithinReach)
        => Assert.Equal(isWithinReach, new RoadLevels(_ => 0, _ => floor).IsWithinReach(new(0, road, 0), new(0, place, 0)));

    private static Vector3 Place(float point)
    {
        var (sin, cos) = MathF.SinCos(point * MathF.Tau / Points);
        return new Vector3(sin, 0, cos) * 60;
    }
}

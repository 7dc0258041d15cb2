/*
 * Tests path finding on flat ground with box-shaped houses, a bridge and a barrier that can be
 * switched off. Town fills a navigation mesh tile by tile and returns the houses, with which the
 * path test proves that no way cuts through one. The other tests ask the mesh for places and
 * paths, or let an agent turn a destination into movement while the world steps.
 */
using System.Numerics;
using Halyard.Engine.Geometry;
using Halyard.Engine.Maths;
using Halyard.Engine.Navigation;
using Halyard.Engine.Tests.Physics;

namespace Halyard.Engine.Tests.Navigation;

public class NavigationTests
{
    private const float Radius = 0.4f;

    /// <summary>Two by two tiles of open ground with houses, and a bridge over the first.</summary>
    private static List<Area> Town(NavigationMesh mesh, int tiles = 2, float radius = Radius)
    {
        var random = new RandomSource(7);
        var houses = new List<Area>();
        // One house stands in the middle of each 10 by 10 cell, so two by two tiles hold 400 of
        // them on ground from 0 to 200.
        for (int x = 0; x < tiles * 10; x++)
        for (int z = 0; z < tiles * 10; z++)
            houses.Add(Area.Box(new(x * 10 + 5, z * 10 + 5), new(random.Range(2f, 8f), random.Range(2f, 8f)), random.Range(0f, 90f)));
        var ground = new WalkableFloor(Area.Box(new(tiles * 50), new(tiles * 100)), houses, _ => 0);
        var bridge = new WalkableFloor(Area.Box(new(50, 50), new(90, 3)), [], _ => 6);
        // Just tile (0, 0) is given the bridge, which runs from X 5 to 95 and so fits inside it.
        for (int x = 0; x < tiles; x++)
        for (int z = 0; z < tiles; z++)
            mesh.Add(NavigationTile.Build(x, z, radius, x + z == 0 ? [ground, bridge] : [ground]));
        return houses;
    }

    [Fact]
    public void Paths_lead_round_the_houses_and_hardly_farther_than_they_must()
    {
        using var test = new TestWorld();
        var mesh = test.World.Navigation[0];
        var houses = Town(mesh);
        // Houses grow by 0.02 less than the radius the tiles were built with, so a path that hugs
        // a corner at exactly that distance does not count as blocked.
        var blocked = new AreaFinder(Area.Union(houses.Select(house => house.Grow(Radius - 0.02f, Corners.Mitred))));
        var random = new RandomSource(3);
        var corners = new List<Vector3>();
        float straight = 0, walked = 0;
        for (int i = 0; i < 100; i++)
        {
            var from = mesh.Nearest(new(random.Range(1f, 199f), 0, random.Range(1f, 199f)), 10)!.Value;
            var to = mesh.Nearest(new(random.Range(1f, 199f), 0, random.Range(1f, 199f)), 10)!.Value;
            Assert.Equal(PathResult.Complete, mesh.FindPath(from, to, corners));
            Building.Near(from, corners[0]);
            Building.Near(to, corners[^1]);
            straight += Vector3.Distance(from, to);
            for (int j = 1; j < corners.Count; j++)
            {
                float length = Vector3.Distance(corners[j - 1], corners[j]);
                walked += length;
                for (float along = 0.25f; along < length; along += 0.25f)
                {
                    var place = Vector3.Lerp(corners[j - 1], corners[j], along / length);
                    Assert.False(blocked.Has(new(place.X, place.Z)), $"The way from {from} to {to} leads through a house at {place}.");
                }
            }
        }
        // Lengths are summed over the hundred paths, so one long detour weighs little; together
        // they may exceed the straight lines by 8 percent.
        Assert.InRange(walked / straight, 1, 1.08f);
    }

    [Fact]
    public void A_bridge_is_a_floor_of_its_own()
    {
        using var test = new TestWorld();
        var mesh = test.World.Navigation[0];
        Town(mesh);
        var corners = new List<Vector3>();
        var onBridge = new Vector3(50, 6, 50);
        var below = mesh.Nearest(new(50, 0, 50), 10)!.Value;
        Assert.Equal(6, mesh.Nearest(onBridge, 1)!.Value.Y);
        Assert.Equal(0, below.Y);
        // The bridge hangs 6 above the ground and nothing joins the two, so the search gets only
        // part of the way.
        Assert.Equal(PathResult.Partial, mesh.FindPath(below, onBridge, corners));
    }

    [Fact]
    public void Obstacles_count_while_they_are_switched_on()
    {
        using var test = new TestWorld();
        var mesh = test.World.Navigation[0];
        mesh.Add(NavigationTile.Build(0, 0, Radius, [new(Area.Box(new(50), new(100)), [], _ => 0)]));
        var barrier = test.AddObject("Barrier");
        barrier.Transform.Place(new(50, 1, 50), Rotations.Yaw(90));
        barrier.Add(new NavigationObstacle { Size = new(40, 2, 1) });
        // Runs the world first so that a change to the barrier takes effect, then adds up the
        // distances between neighbouring corners.
        float LengthOfWay()
        {
            test.World.Run(1);
            var corners = new List<Vector3>();
            mesh.FindPath(new(40, 0, 50), new(60, 0, 50), corners);
            return corners.Zip(corners.Skip(1), Vector3.Distance).Sum();
        }
        // Turned by 90 degrees, the barrier reaches from Z 30 to 70 across the way. Going round an
        // end takes at least 2 × √(10² + 20²), about 44.7, and its thickness adds to that.
        Assert.InRange(LengthOfWay(), 45, 47);
        barrier.IsActive = false;
        Assert.Equal(20, LengthOfWay(), 3);
        // The ground ends at X 0, which is 3 away: a reach of 2 finds nothing, a reach of 3 just
        // does.
        Assert.Null(mesh.Nearest(new(-3, 0, 50), 2));
        Building.Near(new(0, 0, 50), mesh.Nearest(new(-3, 0, 50), 3)!.Value);
    }

    [Fact]
    public void An_agent_walks_to_its_goal_and_says_when_it_is_there()
    {
        using var test = new TestWorld();
        Town(test.World.Navigation[0]);
        var thing = test.AddObject("Boss");
        var agent = thing.Add(new NavigationAgent { Speed = 5 });
        Assert.False(agent.Place(new(-50, 0, 0)));
        Assert.True(agent.Place(new(1, 0, 1)));
        var goal = test.World.Navigation[0].Nearest(new(90, 0, 90), 5)!.Value;
        agent.Destination = goal;
        Assert.True(agent.IsPathPending);
        test.Step(2);
        Assert.False(agent.IsPathPending);
        Assert.Equal(5, agent.Velocity.Length(), 3);
        // The straight line from (1, 1) to (90, 90) is about 126; the upper limit leaves room for
        // detours.
        Assert.InRange(agent.RemainingDistance, 120, 145);
        agent.IsStopped = true;
        var place = thing.Transform.Position;
        test.Step(5);
        Assert.Equal(place, thing.Transform.Position);
        agent.IsStopped = false;
        // At speed 5 this is enough for 150, more than the 145 allowed above.
        test.World.Run(30);
        Building.Near(goal, thing.Transform.Position, 0.1f);
        Assert.Equal(0, agent.RemainingDistance);
    }
}

using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.Engine.Maths;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Moves;

public sealed class HarbourTests
{
    [Fact, NeedsCity]
    public void A_swimmer_in_Fish_Dock_finds_steps_and_walks_up_to_the_quay()
    {
        using var yard = Yard.City(framesPerSecond: 25);
        var dock = new Vector3(50, 0, -560);
        var flights = yard.World.Scenes.FindComponent<WayUp>()!.Object.Root.AllBelow<WayUp>()
            .Where(way => way.Object.Parent!.Name == "Landing steps").Select(way => way.Points).ToList();
        var steps = flights.MinBy(way => Vector3.Distance(way[0], dock))!;
        Assert.InRange(Vector3.Distance(steps[0], dock), 0, 60);

        yard.Put(dock.X, 0, dock.Z);
        foreach (var point in steps)
        {
            for (int tries = 0; tries < 200 && (point - yard.Place).Flat().Length() > 0.6f; tries++)
            {
                yard.Press("W");
                yard.Look(Vectors.SignedAngle(yard.Eye.Transform.Forward.Flat(), (point - yard.Place).Flat(), Vector3.UnitY), 0, 0.04);
                yard.Run(yard.Place.Y < -1 ? 0.2 : 0.04);
            }
        }
        Assert.Equal("DefaultPlayerActor", yard.Actor);
        Assert.True(yard.Place.Y > 2.5f && Vector3.Distance(yard.Place, steps[^1]) < 1, $"He is at {yard.Place}.");
    }
}

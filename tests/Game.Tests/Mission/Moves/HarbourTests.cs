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

    /// <summary>From four metres away, with the keys for ahead and for a jump alone.</summary>
    [Fact, NeedsCity]
    public void Every_ladder_takes_a_swimmer_up_to_the_quay()
    {
        const float away = 4;
        using var yard = Yard.City(framesPerSecond: 25);
        yard.Run(0.5);
        yard.World.Commands.Run("crowd off");
        yard.World.Commands.Run("traffic off");
        var failed = new List<string>();
        foreach (var ladder in yard.World.Scenes.FindComponent<QuayLadder>()!.Object.Root.AllBelow<QuayLadder>())
        {
            var start = ladder.Edge - ladder.Inwards * away;
            yard.Put(start.X, -1.4f, start.Z, Rotations.Look(ladder.Inwards).ToEuler().Y);
            yard.Run(0.3);
            yard.Press("W");
            yard.Press("Space");
            for (int tries = 0; tries < 60 && yard.Actor != "DefaultPlayerActor"; tries++) yard.Run(0.2);
            yard.Press("W", areDown: false);
            yard.Press("Space", areDown: false);
            if (yard.Place.Y < ladder.Edge.Y - 0.3f) failed.Add($"From {start:F0} he came to {yard.Place:F1} in {yard.Actor}.");
        }
        Assert.True(failed.Count == 0, string.Join('\n', failed));
    }
}

/*
 * Checks in the city's harbour that a swimmer can get out of the water by steps or ladders, and
 * that a sign and a tip help him where he cannot climb. The tests find WayUp and QuayLadder
 * components in the loaded scenes, put the hero into the water near them and steer him with keys
 * and view alone. Success is judged by his height and place, and mostly by the mode he ends in. At
 * 25 frames a second, the 0.04 s used for steering is one frame.
 */
using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.Engine.Maths;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.Hud.Tips;
using Halyard.Game.Mission.Moves.Swimming;
using Halyard.Game.Tests.Mission.Hero;
using Halyard.Game.Tests.Mission.Activity;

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
        // The first point of each flight decides which is nearest to the dock; the next line makes
        // sure that it is no more than 60 m away, so that the swim stays short.
        var steps = flights.MinBy(way => Vector3.Distance(way[0], dock))!;
        Assert.InRange(Vector3.Distance(steps[0], dock), 0, 60);

        yard.Put(dock.X, 0, dock.Z);
        foreach (var point in steps)
        {
            // A point counts as reached within 0.6 m, measured on the flat because the points
            // climb. After 200 tries he goes on to the next point, and it is the check of his last
            // place that then fails.
            for (int tries = 0; tries < 200 && (point - yard.Place).Flat().Length() > 0.6f; tries++)
            {
                yard.Press("W");
                // The view is turned by the angle still missing between where the eye looks and
                // where the point lies, so W leads him there.
                yard.Look(Vectors.SignedAngle(yard.Eye.Transform.Forward.Flat(), (point - yard.Place).Flat(), Vector3.UnitY), 0, 0.04);
                yard.Run(yard.Place.Y < -1 ? 0.2 : 0.04);
            }
        }
        Assert.Equal("DefaultPlayerActor", yard.Actor);
        Assert.True(yard.Place.Y > 2.5f && Vector3.Distance(yard.Place, steps[^1]) < 1, $"He is at {yard.Place}.");
    }

    /// <summary>He begins behind the steps, swims to wherever the sign is, and at their head goes on holding the key for ahead.</summary>
    [Fact, NeedsCity]
    public void The_sign_leads_a_swimmer_round_the_steps_and_whoever_runs_up_does_not_fall_back_in()
    {
        using var yard = Yard.City(framesPerSecond: 25);
        yard.World.Commands.Run("crowd off");
        var dock = new Vector3(130, 0, -304);
        var steps = yard.World.Scenes.FindComponent<WayUp>()!.Object.Root.AllBelow<WayUp>()
            .Where(way => way.Object.Parent!.Name == "Landing steps").Select(way => way.Points).MinBy(way => Vector3.Distance(way[0], dock))!;
        // The flat direction from the foot to the head, carried five metres past the head, gives a
        // start from which the steps can only be reached by going round them.
        Vector3 up = (steps[1] - steps[0]).Flat().Unit(), behind = steps[1] + up * 5;
        yard.Put(behind.X, -1.2f, behind.Z);
        yard.Press("W");
        var marks = yard.Find<ITargetMarkManager>();
        for (int tries = 0; tries < 900 && yard.Place.Y < steps[1].Y - 0.3f; tries++)
        {
            // The sign has priority. The direction of the steps takes over only when there is no
            // sign and he is on foot already.
            if (marks.Marks.FirstOrDefault(mark => mark.MarkName == TargetMarkType.WayOut) is { } sign) Turn(sign.WorldPosition - yard.Place);
            else if (yard.Actor == "DefaultPlayerActor") Turn(up);
            yard.Run(0.04);
        }
        // W is still down, so two more seconds would show if he ran on over the edge and fell
        // back.
        Turn(up);
        yard.Run(2);
        Assert.True(yard.Place.Y > steps[1].Y - 0.3f, $"He is at {yard.Place} in {yard.Actor}, and the steps lead from {steps[0]} to {steps[1]}.");

        void Turn(Vector3 way) => yard.Look(Vectors.SignedAngle(yard.Eye.Transform.Forward.Flat(), way.Flat(), Vector3.UnitY), 0, 0.04);
    }

    [Fact, NeedsCity]
    public void Whoever_tries_to_climb_a_quay_is_told_of_the_sign_that_leads_out()
    {
        using var yard = Yard.City(framesPerSecond: 25);
        yard.Put(820, -1.4f, 55, 0);
        yard.Hold("W", 3);
        Assert.Contains(yard.Find<ITargetMarkManager>().Marks, mark => mark.MarkName == TargetMarkType.WayOut);
        yard.Hold("W+Space", 1);
        yard.RunUntil(() => yard.Find<HudTips>().Shown?.GetTipName() == TipType.WayOut, 40);
        Assert.Equal(nameof(SwimmingPlayerActor), yard.Actor);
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
            // Gives him time to change to swimming; if he were still on foot from the ladder
            // before, the loop below would end at its first check.
            yard.Run(0.3);
            yard.Press("W");
            yard.Press("Space");
            for (int tries = 0; tries < 60 && yard.Actor != "DefaultPlayerActor"; tries++) yard.Run(0.2);
            yard.Press("W", areDown: false);
            yard.Press("Space", areDown: false);
            // Being on foot is not enough, he must also be at most 0.3 m below the edge. Failures
            // are gathered so that one run names each ladder that fails.
            if (yard.Place.Y < ladder.Edge.Y - 0.3f) failed.Add($"From {start:F0} he came to {yard.Place:F1} in {yard.Actor}.");
        }
        Assert.True(failed.Count == 0, string.Join('\n', failed));
    }
}

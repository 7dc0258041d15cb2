/*
 * Checks that the simulation is repeatable to the last bit, by playing the same scene several
 * times and comparing the final states without any tolerance. Play builds a crowded world and runs
 * it with or without threads. Slide lets boxes run over land after a number of earlier lands have
 * been used and destroyed in the same world.
 */
using System.Numerics;
using Halyard.Engine.Physics;

namespace Halyard.Engine.Tests.Physics;

/// <summary>
/// The class is its own collection, which xUnit does not run alongside others.
/// </summary>
[Collection(nameof(SameBitsTests))]
[CollectionDefinition(nameof(SameBitsTests), DisableParallelization = true)]
public class SameBitsTests
{
    [Fact]
    public void The_same_world_gives_the_same_bits_on_any_number_of_cores()
    {
        var first = Play(threads: false);
        Assert.Equal(first, Play(threads: false));
        Assert.Equal(first, Play(threads: true));
    }

    [Fact]
    public void Land_that_others_have_crossed_is_as_good_as_new()
    {
        Assert.Equal(Slide(crossings: 0), Slide(crossings: 3));

        static List<(Vector3, Quaternion)> Slide(int crossings)
        {
            using var test = new TestWorld();
            for (int i = 0; i <= crossings; i++)
            {
                var land = test.AddObject("Land");
                // The earlier rounds get flat land and the last one hills. With three crossings,
                // rounds 0 to 2 are flat and round 3 is the one compared.
                land.Add(new GroundCollider { Mesh = i < crossings ? Meshes.Flat(80, 60) : Meshes.Land(40, 20) });
                var boxes = new Body[8];
                for (int k = 0; k < boxes.Length; k++)
                {
                    boxes[k] = test.AddBox(new(k * 2 - 8, 3, k % 3), 0.6f);
                    boxes[k].Velocity = new(k, 0, 12 - k);
                }
                test.Step(100);
                if (i == crossings) return [.. boxes.Select(box => (box.Transform.Position, box.Transform.Rotation))];
                foreach (var box in boxes) box.Object.Destroy();
                land.Destroy();
                test.Step();
            }
            return [];
        }
    }

    /// <summary>Heaps, ragdolls, a lift and things that come and go, on hills.</summary>
    private static List<(Vector3, Quaternion, Vector3)> Play(bool threads)
    {
        using var test = new TestWorld();
        test.World.Physics.UsesThreads = threads;
        test.AddObject("Land").Add(new GroundCollider { Mesh = Meshes.Land(40, 20) });
        var bodies = new List<Body>();
        for (int i = 0; i < 60; i++)
        {
            // Whole-number division makes layers of five: box 7 stands at x 2.1, y 3.7 and z 0.3.
            bodies.Add(test.AddBox(new(i % 5 * 1.05f, 3 + i / 5 * 0.7f, i % 3 * 0.3f), 0.6f));
            bodies[i].Object.Add<Listener>();
        }
        for (int i = 0; i < 3; i++) bodies.AddRange(Ragdoll.Build(test, new(-3 - i * 0.3f, 3 + i * 2, 0)));
        var lift = test.AddBox(new(0, 1, 0), new Vector3(3, 0.2f, 3));
        lift.IsKinematic = true;
        for (int i = 0; i < 100; i++)
        {
            lift.MovePosition(lift.Transform.Position + new Vector3(0.01f, 0.02f, 0));
            // Steps 10, 30, 50, 70 and 90 switch off boxes 1, 3, 5, 7 and 9. The even boxes are
            // set to active, which they are already. Those switched off are still compared at the
            // end.
            if (i % 10 == 0) bodies[i / 10].Object.IsActive = i % 20 == 0;
            test.Step();
        }
        return [.. bodies.Select(body => (body.Transform.Position, body.Transform.Rotation, body.Velocity))];
    }
}

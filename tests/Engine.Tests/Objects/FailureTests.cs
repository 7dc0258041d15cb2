/*
 * Checks how a world copes with components and worker jobs that throw. With AreForgiven set, a
 * failing component is left out for a rest that doubles with each further failure, while its
 * neighbours keep running; without it, the component is called again in the next frame. The helper
 * components record their calls, and the tests compare these records with expected seconds or
 * counts.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Tests.Physics;

namespace Halyard.Engine.Tests.Objects;

public sealed class FailureTests
{
    private sealed class Clumsy : Component
    {
        public List<int> Falls { get; } = [];

        public bool IsWell { get; set; }

        protected override void OnFrame()
        {
            if (IsWell) return;
            // Noted before the throw, so the list holds each failed attempt by its second;
            // rounding absorbs small errors in the clock.
            Falls.Add((int)Math.Round(Clock.RealNow));
            throw new InvalidOperationException("It slipped.");
        }
    }

    private sealed class Steady : Component
    {
        public int Frames { get; private set; }

        protected override void OnFrame() => Frames++;
    }

    /// <summary>
    /// When forgiven, the rests last 1, 2, 4 and 8 seconds, so the falls come at 0, 1, 3, 7 and 15;
    /// the next would be at 31, after the end.
    /// </summary>
    [Theory]
    [InlineData(true, "0 1 3 7 15")]
    [InlineData(false, "0 1 2 3 4 5 6 7 8 9 10 11 12 13 14 15 16 17 18 19")]
    public void For_players_whatever_fails_rests_longer_each_time_and_the_others_go_on(bool areForgiven, string falls)
    {
        using var world = new World();
        world.Failures.AreForgiven = areForgiven;
        var thing = world.Scenes.Kept.AddObject("Thing");
        var (clumsy, steady) = (thing.Add(new Clumsy()), thing.Add(new Steady()));
        // This frame is second 0 and, with the nineteen that follow, makes the 20 that Steady has
        // to count.
        world.Frame(0);
        for (int second = 1; second < 20; second++) world.Frame(1);
        Assert.Equal((falls, 20), (string.Join(' ', clumsy.Falls), steady.Frames));
        Assert.Equal(clumsy.Falls.Count, world.Failures.Count);
    }

    [Fact]
    public void Whatever_has_worked_for_long_since_its_last_failure_rests_no_longer_than_at_first()
    {
        using var world = new World();
        world.Failures.AreForgiven = true;
        var clumsy = world.Scenes.Kept.AddObject("Thing").Add(new Clumsy());
        world.Frame(0);
        for (int second = 1; second < 100; second++)
        {
            // From second 11 to 49 nothing fails, so the attempt at 15 succeeds. The failure at 50
            // starts over with a rest of 1, then 2, 4, 8 and 16, which leads to 81.
            clumsy.IsWell = second is > 10 and < 50;
            world.Frame(1);
        }
        Assert.Equal([0, 1, 3, 7, 50, 51, 53, 57, 65, 81], clumsy.Falls);
    }

    [Fact]
    public async Task Whatever_fails_on_a_worker_leaves_its_substitute_and_is_reported_once_in_the_next_frame()
    {
        using var test = new TestWorld();
        var failures = test.World.Failures;
        var told = new List<string>();
        failures.Happened += error => told.Add(error.Message);

        Assert.Equal(7, await failures.Work(() => 7, 0, () => "Nothing is wrong."));
        Assert.Equal(-1, await failures.Work<int>(() => throw new InvalidOperationException("It slipped."), -1, () => "A worker fell."));
        // The failure has already yielded its substitute, but the event waits until the world
        // steps.
        Assert.Empty(told);
        test.Step(2);
        Assert.Equal(["It slipped."], told);
        test.ExpectError("A worker fell");
    }

    private sealed class Doorman : Component
    {
        public int Guests { get; private set; }

        protected override void OnTriggerEnter(Collider own, Collider other) => Guests++;

        /// <summary>
        /// Failing while the guest is inside sends the component to rest before the guest leaves.
        /// </summary>
        protected override void OnTriggerStay(Collider own, Collider other) => throw new InvalidOperationException("It slipped.");

        protected override void OnTriggerExit(Collider own, Collider other) => Guests--;
    }

    [Fact]
    public void Whoever_rests_hears_of_those_who_come_and_go()
    {
        using var test = new TestWorld();
        test.World.Failures.AreForgiven = true;
        var zone = test.AddStanding(Vector3.Zero, new(4), "Zone");
        zone.IsTrigger = true;
        var doorman = zone.Object.Add<Doorman>();
        var guest = test.AddBox(Vector3.Zero);
        guest.IsKinematic = true;
        test.Step(5);
        Assert.Equal(1, doorman.Guests);
        guest.Transform.Position = new(10, 0, 0);
        test.Step(2);
        // Had the resting doorman missed the exit, the count would still be 1.
        Assert.Equal(0, doorman.Guests);
        test.ExpectError("It slipped");
    }
}

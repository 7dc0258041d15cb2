/*
 * Runs particle effects in a small world and checks where particles are, how many live and what
 * they cost. A test builds an EmitterPlan in code or reads an effect from JSON, and the Add
 * overloads turn either into a ParticleSystem placed in the world. Emit shows the effect once,
 * while Play lets it go on until Stop. The tests then step the world, 50 steps to the second, and
 * read the result from the renderer on the same object. Ground, roofs and walls are boxes made by
 * AddBlock.
 */
using System.Diagnostics;
using System.Numerics;
using System.Text;
using Halyard.Engine.Content;
using Halyard.Engine.Particles;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;

namespace Halyard.Engine.Tests.Particles;

public sealed class ParticleTests : IDisposable
{
    private readonly TestWorld world = new();

    /// <summary>
    /// xUnit calls this after each test, so no world outlives the test that used it.
    /// </summary>
    public void Dispose() => world.Dispose();

    [Fact]
    public void What_is_shown_once_flies_and_ends_and_what_plays_goes_on_until_it_is_stopped()
    {
        var once = Add(new EmitterPlan { Burst = 3, Life = 0.5f, Speed = 2 });
        once.Emit();
        // Ten steps are 0.2 s, and at a speed of 2 that makes 0.4 m along Z. Twenty more bring the
        // age to 0.6 s, past the life of 0.5 s.
        world.Step(10);
        var shown = Shown(once);
        Assert.Equal(3, shown.Count);
        Assert.Equal(0.4f, shown.Particles[0].Position.Z, 0.01f);
        world.Step(20);
        Assert.Equal(0, once.Count);

        var lasting = Add(new EmitterPlan { Rate = 10, Loops = true, Life = 1 });
        lasting.Play();
        world.Step(150);
        // Ten a second, each living one second, level off at about ten; three seconds are enough
        // to get there.
        Assert.InRange(lasting.Count, 9, 11);
        lasting.Stop();
        // After half a second without new ones, about half of those alive have ended.
        world.Step(25);
        Assert.InRange(lasting.Count, 4, 6);
        lasting.Object.IsActive = false;
        Assert.Equal(0, lasting.Count);
        lasting.Object.IsActive = true;
        // Fills in half a second at ten a second, about five particles, without a step of the
        // world.
        lasting.Simulate(0.5f);
        Assert.InRange(lasting.Count, 4, 6);
    }

    [Fact]
    public void Chips_come_to_rest_on_the_ground()
    {
        // The top of the ground is at -0.5 + 0.5 = 0, that of the roof at 9.5 + 0.5 = 10.
        AddBlock(new(0, -0.5f, 0), new(20, 1, 20));
        AddBlock(new(50, 9.5f, 0), new(20, 1, 20));
        var system = Add(new EmitterPlan { Burst = 20, Life = 5, Speed = new(1, 4), Shape = new(ShapeKind.Sphere), Gravity = 9.81f, Bounce = 0.4f }, new(0, 2, 0));
        system.Emit();
        // The same copy is shown again on a roof while the first are still in the air.
        system.Transform.Position = new(50, 12, 0);
        system.Emit();
        world.Step(200);
        // The first burst fills the first 20 places, the second the next 20. A single ground
        // height kept for the whole system would leave one of them at the wrong level. The 4 s
        // that passed are less than the life of 5 s, so all are still there.
        Assert.All(Shown(system).Particles[..20], particle => Assert.InRange(particle.Position.Y, 0, 0.05f));
        Assert.All(Shown(system).Particles[20..40], particle => Assert.InRange(particle.Position.Y, 10, 10.05f));
    }

    [Theory]
    [InlineData(2, 0.2f)]
    [InlineData(12, 0.5f)]
    public void What_begins_right_before_the_camera_does_not_cover_the_picture(float away, float size)
    {
        world.AddObject("Camera").Add(new Eye()).Transform.Position = new(0, 0, -away);
        // Widest limits the size in proportion to the distance: 0.1 * 2 m allows 0.2, so 0.5 is
        // cut down; at 12 m the limit is 1.2 and the full 0.5 is shown.
        var star = Add(new EmitterPlan { Burst = 1, Life = 1, Size = 0.5f, Widest = 0.1f });
        star.Emit();
        Assert.Equal(size, Shown(star).Particles[0].Size, 0.001f);
    }

    [Theory]
    [InlineData(3, 4)]
    [InlineData(5, 0)]
    public void What_a_blast_leaves_burning_lies_on_the_ground_below(float height, int left)
    {
        AddBlock(new(0, -0.5f, 0), new(20, 1, 20));
        var system = Add(new EmitterPlan { Burst = 4, Life = 1, Lies = true }, new(0, height, 0));
        system.Emit();
        // Checked without a step, as Emit itself looks for the ground. From 3 m up all four flames
        // find it, from 5 m none does and none is shown.
        Assert.Equal(left, system.Count);
        Assert.All(Shown(system).Particles[..left], flame => Assert.InRange(flame.Position.Y, 0, 0.05f));
    }

    /// <param name="gap">From the wall, in metres.</param>
    /// <param name="height">Above the ground.</param>
    [Theory]
    [InlineData(0.3f, 3, true)]
    [InlineData(0.5f, 0.2f, false)]
    [InlineData(2, 1, false)]
    public void A_blast_at_a_wall_leaves_its_mark_there_and_any_other_on_the_ground(float gap, float height, bool isOnWall)
    {
        AddBlock(new(0, -0.5f, 0), new(20, 1, 20));
        // The near face of the wall is at x = 3, so the effect stands exactly gap metres before
        // it.
        AddBlock(new(3.5f, 5, 0), new(1, 10, 20));
        var system = Add("""{"emitters": [], "mark": {"size": 4, "seconds": 5, "colour": "#000000FF"}}""", new(3 - gap, height, 0));
        system.Emit();
        var mark = system.Object.FindBelow<Decal>()!;
        Assert.True(mark.IsEnabled);
        // The mark looks into the surface it lies on: along +X into the wall, straight down into
        // the ground. The nearer surface gets it, so 0.5 m from the wall but 0.2 m above the
        // ground it goes to the ground.
        Assert.True(Vector3.Distance(isOnWall ? Vector3.UnitX : -Vector3.UnitY, mark.Transform.Forward) < 0.01f, $"{mark.Transform.Forward}");
        Assert.True(Vector3.Distance(isOnWall ? new(3, height, 0) : new(3 - gap, 0.02f, 0), mark.Transform.Position) < 0.01f, $"{mark.Transform.Position}");
    }

    [Fact]
    public void Rubble_falls_off_a_roof_bounces_off_a_wall_and_lies_flat()
    {
        AddBlock(new(0, -0.5f, 0), new(40, 1, 40));
        AddBlock(new(0, 4.5f, 0), new(2, 1, 2));
        AddBlock(new(0, 5, 4.5f), new(40, 10, 1));
        // Starts just above the roof, whose top is at 5 m, and flies along Z with little spread
        // towards the wall face at z = 4.
        var system = Add("""
            { "emitters": [{ "piece": { "sides": 4, "size": [1, 0.2, 1] }, "burst": 20, "cone": [8, 0], "life": 9, "speed": [8, 14],
              "size": 0.3, "gravity": 9.81, "bounce": 0.1, "turn": [0, 360], "spin": 400 }] }
            """, new(0, 5.5f, 0));
        system.Emit();
        world.Step(250);
        var shown = system.Object.Get<PiecesRenderer>();
        Assert.Equal(20, shown.Count);
        Assert.All(shown.Pieces[..20], piece =>
        {
            // A piece is 0.2 * 0.3 = 0.06 m thick, so lying flat its middle is about 0.03 m above
            // the ground.
            Assert.InRange(piece.Place.Translation.Y, 0.01f, 0.04f);
            // Between the edge of the roof at z = 1 and the wall at z = 4: none stayed on top and
            // none went through.
            Assert.InRange(piece.Place.Translation.Z, 1, 4);
            // M22 is the scale times the upright part of the piece's own Y axis, so the full 0.3
            // means that it lies flat. The sign is dropped because it may lie upside down.
            Assert.Equal(0.3f, MathF.Abs(piece.Place.M22), 0.001f);
        });
    }

    [Fact]
    public void Local_particles_go_with_their_object_and_a_trail_stays_where_its_leader_flew()
    {
        var system = Add("""
            { "emitters": [
              { "name": "flame", "local": true, "burst": 1, "life": 2, "grow": [0, 4] },
              { "name": "ember", "burst": 1, "life": 2, "speed": 10 },
              { "follows": "ember", "duration": 2, "perMetre": 2, "life": 2 }] }
            """, new(5, 0, 0));
        system.Emitters[0].Force = Vector3.UnitY;
        system.Emit();
        // Moved after the emission: the local flame has to follow, while ember and trail must stay
        // at x = 5.
        system.Transform.Position = new(-20, 0, 0);
        world.Step(50);
        var shown = world.World.Picture.Particles.All.ToArray();
        var flame = shown[0].Particles[0];
        Assert.True(shown[0].IsLocal);
        // A local particle's position is relative to its object. A force of 1 for one second moves
        // it 1 / 2 * 1² = 0.5 m up, wherever the object has gone.
        Assert.InRange(Vector3.Distance(flame.Position, new(0, 0.5f, 0)), 0, 0.02f);
        // Half of its life of 2 s is over, so its growth is half way from 0 to 4.
        Assert.Equal(2, flame.Size, 0.1f);
        // The ember flew 10 m in that second and leaves 2 puffs a metre, 20 in all; the last may
        // not be due yet.
        Assert.InRange(shown[2].Count, 19, 20);
        Assert.All(shown[2].Particles[..19], puff => Assert.True(MathF.Abs(puff.Position.X - 5) < 0.001f && puff.Position.Z is >= 0 and <= 10));
    }

    [Fact]
    public void A_fast_thing_leaves_an_even_trail()
    {
        var system = Add(new EmitterPlan { PerMetre = 2, Loops = true, Life = 5 });
        system.Play();
        for (int i = 1; i <= 20; i++)
        {
            system.Transform.Position = new(i * 2, 0, 0);
            world.Step();
        }
        // Sorted by place, because the neighbours compared below must be neighbours along the way,
        // not in storage.
        float[] places = [.. Shown(system).Particles[..system.Count].Select(particle => particle.Position.X).Order()];
        Assert.InRange(places.Length, 78, 80);
        // The 40 m at 2 a metre make 80 puffs half a metre apart. Puffs set only where the object
        // stands after each move would leave gaps of 2 m.
        Assert.All(places.Zip(places.Skip(1)), pair => Assert.InRange(pair.Second - pair.First, 0, 1.01f));
    }

    [Fact]
    public void A_faulty_effect_names_each_line_and_still_shows_the_rest()
    {
        var faults = new Faults("effect");
        var plan = EffectPlan.Read(DataValue.Parse(Encoding.UTF8.GetBytes("""
            { "emitters": [{ "burst": [1, 2, 3], "life": 2,
              "colour": ["red"],
              "szie": 4 }] }
            """), faults), (_, _) => null);
        // A fault in one value does not spoil its neighbours: life is on the same line as the
        // wrong burst and is still read.
        Assert.Equal(2, plan.Emitters[0].Life.Most);
        // Each fault starts with the source and its line number up to the colon, so one fault is
        // expected for each of the three lines.
        Assert.Equal(["effect(1)", "effect(2)", "effect(3)"], faults.All.Select(fault => fault.Split(':')[0]));
    }

    [Fact]
    public void A_great_many_particles_cost_little_and_allocate_nothing()
    {
        const int Many = 50_000;
        // Smoke at its most expensive, of which some ends and some begins in each frame.
        var system = Add(new EmitterPlan { Rate = Many / 2.5f, Loops = true, Most = Many, Life = new(2, 4), Speed = 3, Drag = 0.1f, Gravity = 1, Swirl = 1 });
        system.Play();
        // Six seconds are longer than the longest life of 4 s, so the system is full, and what it
        // allocates while filling up is not counted below.
        world.Step(300);
        double least = double.MaxValue;
        // Counts this thread only; memory taken by other threads would not show.
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 50; i++)
        {
            long start = Stopwatch.GetTimestamp();
            world.Step();
            // The fastest of 50 steps is the one least disturbed by whatever else the machine is
            // doing.
            least = Math.Min(least, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        // 20,000 a second with an average life of 3 s would make 60,000, so it is the limit Most
        // that holds the number, and freed places must be refilled promptly.
        Assert.InRange(system.Count, Many * 0.99, Many);
        TestContext.Current.TestOutputHelper?.WriteLine($"{least:0.00} ms for {Many} particles");
        // Far above what it takes, so that only a real mistake fails on a busy machine.
        Assert.True(least < 20, $"{least} ms");
    }

    private void AddBlock(Vector3 middle, Vector3 size)
    {
        var block = world.AddObject("Block");
        block.Transform.Position = middle;
        block.Add(new BoxCollider { Size = size });
    }

    private ParticleSystem Add(EmitterPlan plan, Vector3 place = default) => Add(new EffectPlan([plan]), place);

    private ParticleSystem Add(string json, Vector3 place)
    {
        var faults = new Faults("effect");
        var plan = EffectPlan.Read(DataValue.Parse(Encoding.UTF8.GetBytes(json), faults), (_, _) => null);
        // A slip in a test's own effect fails here, and not later as a puzzling lack of particles.
        Assert.Empty(faults.All);
        return Add(plan, place);
    }

    private ParticleSystem Add(EffectPlan plan, Vector3 place)
    {
        var thing = world.AddObject("Effect");
        // Placed before the system is added, so that the component finds its object where it
        // belongs from the start.
        thing.Transform.Position = place;
        return thing.Add(new ParticleSystem { Plan = plan });
    }

    /// <summary>
    /// The tests cut Particles to the number they expect or to Count before they look at each
    /// entry.
    /// </summary>
    private static ParticleRenderer Shown(ParticleSystem system) => system.Object.Get<ParticleRenderer>();
}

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

    public void Dispose() => world.Dispose();

    [Fact]
    public void What_is_shown_once_flies_and_ends_and_what_plays_goes_on_until_it_is_stopped()
    {
        var once = Add(new() { Burst = 3, Life = 0.5f, Speed = 2 });
        once.Emit();
        world.Step(10);
        var shown = Shown(once);
        Assert.Equal(3, shown.Count);
        Assert.Equal(0.4f, shown.Particles[0].Position.Z, 0.01f);
        world.Step(20);
        Assert.Equal(0, once.Count);

        var lasting = Add(new() { Rate = 10, Loops = true, Life = 1 });
        lasting.Play();
        world.Step(150);
        Assert.InRange(lasting.Count, 9, 11);
        lasting.Stop();
        world.Step(25);
        Assert.InRange(lasting.Count, 4, 6);
        lasting.Object.IsActive = false;
        Assert.Equal(0, lasting.Count);
        lasting.Object.IsActive = true;
        lasting.Simulate(0.5f);
        Assert.InRange(lasting.Count, 4, 6);
    }

    [Fact]
    public void Chips_come_to_rest_on_the_ground()
    {
        var ground = world.AddObject("Ground");
        ground.Transform.Position = new(0, -0.5f, 0);
        ground.Add(new BoxCollider { Size = new(20, 1, 20) });
        world.Step();
        var system = Add(new() { Burst = 20, Life = 5, Speed = new(1, 4), Shape = new(ShapeKind.Sphere), Gravity = 9.81f, Bounce = 0.4f }, new(0, 2, 0));
        system.Emit();
        world.Step(200);
        Assert.All(Shown(system).Particles[..20], particle => Assert.InRange(particle.Position.Y, 0, 0.05f));
    }

    [Fact]
    public void A_fast_thing_leaves_an_even_trail()
    {
        var system = Add(new() { PerMetre = 2, Loops = true, Life = 5 });
        system.Play();
        for (int i = 1; i <= 20; i++)
        {
            system.Transform.Position = new(i * 2, 0, 0);
            world.Step();
        }
        float[] places = [.. Shown(system).Particles[..system.Count].Select(particle => particle.Position.X).Order()];
        Assert.InRange(places.Length, 78, 80);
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
            """), faults), _ => null);
        Assert.Equal(2, plan.Emitters[0].Life.Most);
        Assert.Equal(["effect(1)", "effect(2)", "effect(3)"], faults.All.Select(fault => fault.Split(':')[0]));
    }

    [Fact]
    public void A_great_many_particles_cost_little_and_allocate_nothing()
    {
        const int Many = 50_000;
        var system = Add(new() { Burst = Many, Most = Many, Life = 1000, Speed = 3, Shape = new(ShapeKind.Sphere, 1), Drag = 0.1f, Gravity = 1 });
        system.Emit();
        world.Step(20);
        long before = GC.GetAllocatedBytesForCurrentThread();
        double least = double.MaxValue;
        for (int i = 0; i < 50; i++)
        {
            long start = Stopwatch.GetTimestamp();
            world.Step();
            least = Math.Min(least, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        Assert.Equal(Many, system.Count);
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 20_000);
        TestContext.Current.TestOutputHelper?.WriteLine($"{least:0.00} ms for {Many} particles");
        // Far above what it takes, so that only a real mistake fails on a busy machine.
        Assert.True(least < 20, $"{least} ms");
    }

    private ParticleSystem Add(EmitterPlan plan, Vector3 place = default)
    {
        var thing = world.AddObject("Effect");
        thing.Transform.Position = place;
        return thing.Add(new ParticleSystem { Plan = new([plan]) });
    }

    private static ParticleRenderer Shown(ParticleSystem system) => system.Object.Get<ParticleRenderer>();
}

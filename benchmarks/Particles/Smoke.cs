/*
 * Keeps a looping particle system filled and plays it through a whole world frame of 1/60 s in
 * each Turn.
 */
using Halyard.Engine;
using Halyard.Engine.Particles;
using Halyard.Engine.Scenes;

namespace Halyard.Benchmarks.Particles;

/// <summary>Particles that swirl, of which some end and some begin in each frame.</summary>
internal sealed class Smoke : IBenchmark
{
    public const int Count = 50_000;

    private readonly World world = new();

    public Smoke()
    {
        // Rate is 50,000 / 2.5 = 20,000. With lives averaging 3 that asks for 60,000 at once, so
        // Most is what bounds the number.
        var smoke = new EmitterPlan { Rate = Count / 2.5f, Loops = true, Most = Count, Life = new(2, 4), Speed = 3, Drag = 0.1f, Gravity = 1, Swirl = 1 };
        world.Scenes.Register(new("Smoke", scene => scene.AddObject("Smoke").Add(new ParticleSystem { Plan = new([smoke]) })));
        world.Scenes.Load("Smoke", LoadMode.Alone);
        world.Frame(0);
        // Six seconds outlast the longest life of 4, so Turn starts with particles already ending
        // as well as beginning.
        world.Scenes.FindComponent<ParticleSystem>()!.Simulate(6);
    }

    public void Turn() => world.Frame(1 / 60.0);

    public void Dispose() => world.Dispose();
}

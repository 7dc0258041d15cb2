using Halyard.Engine.Picture;

namespace Halyard.Benchmarks.Particles;

/// <summary>As many particles as in <see cref="Smoke"/>, which only fly straight on.</summary>
internal sealed class BareDrift : IBenchmark
{
    private readonly Particle[] particles = new Particle[Smoke.Count];

    public void Turn()
    {
        foreach (ref var particle in particles.AsSpan()) particle.Position += particle.Stretch / 60;
    }

    public void Dispose() { }
}

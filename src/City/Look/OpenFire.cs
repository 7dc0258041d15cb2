using Halyard.Engine.Objects;
using Halyard.Engine.Particles;

namespace Halyard.City.Look;

/// <summary>A fire that burns while its object is active.</summary>
internal sealed class OpenFire(float scale) : Component
{
    /// <summary>Height in metres above the ground at which the flames start.</summary>
    private const float Hearth = 0.3f;

    private ParticleSystem flames = null!;

    protected override void OnCreate()
    {
        flames = Object.AddChild("flames").Add(new ParticleSystem { Plan = World.Effects.Get("small-fire"), Scale = scale });
        flames.Transform.LocalPosition = new(0, Hearth, 0);
    }

    protected override void OnEnable() => flames.Play();
}

using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;

namespace Halyard.City.Look;

/// <summary>A small glow at each street lamp, by which one sees from far away where the streets run.</summary>
internal sealed class LampGlows(Glow[] lamps) : Component
{
    private const float Brightness = 1.6f;

    /// <summary>Distances in metres from the camera between which a glow fades in; nearer lamps are seen as they are.</summary>
    private const float Begin = 30, Full = 120;

    /// <summary>Size of a glow per metre of distance, so that it stays a few pixels wide, and its largest size.</summary>
    private const float Spread = 0.008f, Widest = 4;

    private ParticleRenderer glows = null!;

    public void SetLit(int lamp, bool isLit) => glows.Particles[lamp].Colour = isLit ? lamps[lamp].Colour.Light : default;

    protected override void OnCreate() => glows = Object.Add(new ParticleRenderer
    {
        Particles = Array.ConvertAll(lamps, lamp => new Particle { Position = lamp.Place, Colour = lamp.Colour.Light }),
        Count = lamps.Length,
        Blend = Blend.Add,
        Softness = 0.1f,
    });

    protected override void OnLateFrame()
    {
        float share = NightLighting.ShareAt(World.Picture.Hour);
        glows.IsEnabled = share > 0;
        if (share <= 0 || World.Picture.MainEye is not { } eye) return;
        glows.Glow = share * Brightness;
        var place = eye.Transform.Position;
        foreach (ref var glow in glows.Particles.AsSpan())
        {
            float distance = Vector3.Distance(place, glow.Position);
            glow.Size = MathF.Min(distance * Spread, Widest);
            glow.Colour.W = Math.Clamp((distance - Begin) / (Full - Begin), 0, 1);
        }
    }
}

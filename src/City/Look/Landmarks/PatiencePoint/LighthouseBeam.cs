using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;

namespace Halyard.City.Look.Landmarks.PatiencePoint;

/// <summary>The lighthouse's beam that passes over the whole city at night, and the flash of its lamp when it points at the camera.</summary>
internal sealed class LighthouseBeam : Component
{
    public const float SecondsForTurn = 12;

    private const int Points = 24;
    private const float Length = 1900, NearWidth = 3.5f, FarWidth = 150, Brightness = 0.55f;

    /// <summary>Slope of the beam, which clears the roofs.</summary>
    private const float Rise = 0.025f;

    /// <summary>Sizes of the lamp's glow and of its flash, per metre of distance.</summary>
    private const float GlowSpread = 0.012f, FlashSpread = 0.07f;

    private static readonly Vector3 Tint = new(1, 0.9f, 0.68f);

    private readonly EndlessTurn motion = new(Vector3.UnitY, SecondsForTurn);
    private Band beam = null!;
    private ParticleRenderer lamp = null!;

    private sealed class Band : StripRenderer
    {
        public Span<StripPoint> Rewrite() => Resize(LighthouseBeam.Points);
    }

    protected override void OnCreate()
    {
        beam = Object.Add(new Band { Blend = Blend.Add });
        lamp = Object.Add(new ParticleRenderer { Particles = new Particle[1], Count = 1, Blend = Blend.Add });
    }

    protected override void OnLateFrame()
    {
        float night = NightLighting.ShareAt(World.Picture.Hour);
        beam.IsEnabled = lamp.IsEnabled = night > 0;
        if (night <= 0) return;
        var way = Vector3.Transform(new(0, Rise, 1), motion.At(Clock.Now));
        beam.Glow = Brightness * night;
        var points = beam.Rewrite();
        for (int i = 0; i < Points; i++)
        {
            float share = MathF.Pow(i / (Points - 1f), 2), width = float.Lerp(NearWidth, FarWidth, share);
            // The same light is spread over an ever wider band.
            points[i] = new(Transform.Position + way * (Length * share), width, new(Tint, (1 - share) * MathF.Pow(NearWidth / width, 0.75f)));
        }
        if (World.Picture.MainEye is { } eye) Flash(eye.Transform.Position - Transform.Position, way, night);
    }

    private void Flash(Vector3 toEye, Vector3 way, float night)
    {
        const float beforeLantern = 4;
        float met = MathF.Pow(Math.Max(0, Vector3.Dot(toEye.Flat().Unit(), way.Flat())), 120);
        lamp.Glow = night * (2 + 4 * met);
        lamp.Particles[0] = new()
        {
            Position = Transform.Position + toEye.Unit() * beforeLantern,
            Size = toEye.Length() * float.Lerp(GlowSpread, FlashSpread, met),
            Colour = new(Tint, 1),
        };
    }
}

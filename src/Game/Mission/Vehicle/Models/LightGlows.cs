using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;

namespace Halyard.Game.Mission.Vehicle.Models;

/// <summary>The glare of head and tail lights at night, by which traffic is seen from afar, and of brake lights at any hour. All of it is one draw call.</summary>
internal sealed class LightGlows(VehicleDepot depot) : Component
{
    /// <summary>Brightness of the lights, and heights of the sun between which it grows.</summary>
    private const float Brightness = 2.4f, Dusk = 0.12f, Night = -0.03f;

    /// <summary>Diameter in metres beside the eye, its growth per metre of distance, by which a light stays a few pixels wide, and the largest one.</summary>
    private const float HeadSize = 0.42f, TailSize = 0.26f, BrakeSize = 0.5f, Spread = 0.006f, Widest = 2;

    /// <summary>Cosines of the angle to the way a light shines at which nothing and all of its glare is seen.</summary>
    private const float Aside = 0.1f, Ahead = 0.6f;

    /// <summary>
    /// Distance in metres from which on the glare fades in, that of brake lights, which the driver's own eye must see, and the way to all of it:
    /// a car right before the eye may give way to it, and its glasses shine anyway.
    /// </summary>
    private const float Begin = 4, BrakesBegin = 1, Fade = 6;

    private static readonly Vector3 White = new(1, 0.91f, 0.74f), Red = new(0.85f, 0.03f, 0.015f), BrakeRed = new(0.5f, 0.02f, 0.01f);

    private readonly ParticleRenderer glows = new() { Blend = Blend.Add, Glow = Brightness, Softness = 0.15f, Particles = new Particle[128] };

    protected override void OnCreate() => Object.Add(glows);

    protected override void OnLateFrame()
    {
        glows.Count = 0;
        float night = Numbers.InverseLerp(Dusk, Night, SunPath.At(World.Picture.Hour).Y);
        if (World.Picture.MainEye is not { } eye) return;
        var from = eye.Transform.Position;
        foreach (var vehicle in depot.Shown)
        {
            if (vehicle.Model.Lights is not { IsOn: true } lights) continue;
            var ahead = vehicle.Transform.Forward;
            if (lights.IsBraking)
                foreach (var brake in lights.Brakes) Add(brake, -ahead, from, BrakeRed, BrakeSize, BrakesBegin);
            if (night <= 0) continue;
            foreach (var head in lights.Heads) Add(head, ahead, from, White * night, HeadSize);
            foreach (var tail in lights.Tails) Add(tail, -ahead, from, Red * night, TailSize);
        }
        glows.IsEnabled = glows.Count > 0;
    }

    private void Add(SceneObject lamp, Vector3 ahead, Vector3 eye, Vector3 colour, float size, float begin = Begin)
    {
        // Metres by which the glare stands before the glass, on the way to the eye: beside that way it would hang next to its lamp.
        const float before = 0.35f;
        // It is broken.
        if (!lamp.IsActive) return;
        var place = lamp.Transform.ShownPosition;
        var to = eye - place;
        float distance = to.Length(), seen = Numbers.SmoothStep(0, 1, (Vector3.Dot(to, ahead) / distance - Aside) / (Ahead - Aside));
        seen *= Numbers.InverseLerp(begin, begin + Fade, distance);
        if (seen <= 0) return;
        if (glows.Count == glows.Particles.Length)
        {
            var more = glows.Particles;
            Array.Resize(ref more, more.Length * 2);
            glows.Particles = more;
        }
        glows.Particles[glows.Count++] = new()
        {
            Position = place + to * (before / distance), Size = MathF.Min(size + distance * Spread, Widest), Colour = new(colour, seen),
        };
    }
}

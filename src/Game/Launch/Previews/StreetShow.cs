/*
 * Animates a set of effects around the object it is attached to. OnCreate builds the child objects
 * once: particle renderers, lights, the lightning line, the comet, the marks and a screen fed by a
 * second camera. OnLateFrame then computes the moving ones anew from the clock, through Age for
 * the phase of a particle and Drift for its direction, so no motion is carried over from the frame
 * before. The particle arrays are shared with the renderers that Fill sets up, while the points of
 * the bolt are handed over again in each frame.
 */
using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Models;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;

namespace Halyard.Game.Launch.Previews;

/// <summary>Shows fire, smoke, sparks, marks, beams and trails on a closed part of the test street.</summary>
internal sealed class StreetShow : Component
{
    private const int Flames = 60, Puffs = 120, Sparks = 80;

    /// <summary>
    /// The renderers get these arrays once, in Fill, and OnLateFrame only overwrites the elements;
    /// putting a new array here would leave the renderer with the old one.
    /// </summary>
    private readonly Particle[] flames = new Particle[Flames];
    private readonly Particle[] puffs = new Particle[Puffs];
    private readonly Particle[] sparks = new Particle[Sparks];
    /// <summary>
    /// Twelve points, 0.5 apart in height, take the bolt from 5.5 down to 0, so another length also
    /// moves its lower end.
    /// </summary>
    private readonly Vector3[] bolt = new Vector3[12];
    private LineRenderer lightning = null!;
    private SceneObject comet = null!;

    protected override void OnCreate()
    {
        Fill("Smoke", puffs, Blend.Cover, glow: 1, isLit: true);
        Fill("Fire", flames, Blend.Add, glow: 6, isLit: false);
        Fill("Sparks", sparks, Blend.Add, glow: 25, isLit: false);
        Add("Fire light", new Vector3(0, 1.2f, 0)).Add(new Lamp { Colour = new Vector3(1, 0.45f, 0.12f) * 12, Reach = 14 });

        lightning = Add("Lightning", Vector3.Zero).Add(new LineRenderer
        {
            Blend = Blend.Add, Width = 0.12f, EndWidth = 0.3f, Glow = 30, Colour = new(0.5f, 0.7f, 1, 1),
        });
        comet = Add("Comet", Vector3.Zero);
        comet.Add(new TrailRenderer { Seconds = 1.2f, Width = 0.35f, Colour = new(1, 0.6f, 0.2f, 0.9f), Blend = Blend.Add, Glow = 8 });
        Add("Marker", new(-3, 3, 1)).Add(new SpriteRenderer { Colour = new(0.1f, 0.9f, 0.7f, 0.9f), Size = new(0.7f, 0.7f), Glow = 3 });

        AddScreen();
        Mark(new(0, 0, 0), new Vector4(0.02f, 0.018f, 0.016f, 0.92f), 3.5f);
        // Six small marks in a zigzag: z switches between 1.5 and 1.9, and the size runs through
        // 0.25, 0.37 and 0.49.
        for (int i = 0; i < 6; i++) Mark(new(2.5f + i * 0.5f, 0, 1.5f + i % 2 * 0.4f), new Vector4(0.35f, 0.02f, 0.02f, 0.9f), 0.25f + i % 3 * 0.12f);
    }

    protected override void OnLateFrame()
    {
        float now = (float)Clock.Now;
        var place = Transform.Position;
        for (int i = 0; i < Flames; i++)
        {
            float age = Age(now, i, 0.9f);
            // The spread shrinks from 0.35 to 0.15 with age, which draws the flames together at
            // the tip.
            var drift = Drift(i) * (0.35f - 0.2f * age);
            flames[i] = new()
            {
                Position = place + drift + new Vector3(0, 0.1f + age * 1.5f, 0),
                Size = 0.7f * (1 - age) + 0.1f,
                Colour = new(1, 0.42f - 0.25f * age, 0.08f, 0.55f * (1 - age)),
            };
        }
        for (int i = 0; i < Puffs; i++)
        {
            float age = Age(now, i, 4.5f);
            // Stepping the index by 3 gives the smoke other directions than the flame of the same
            // number. With age it spreads, rises and is blown towards -x.
            var drift = Drift(i * 3) * (0.3f + age * 0.9f) + new Vector3(-age * 2.5f, 1.2f + age * 6.5f, 0);
            // The last factor fades a puff in over the first sixth of its life, and 1 - age fades
            // it out, so its jump back to the start is not seen.
            puffs[i] = new()
            {
                Position = place + drift,
                Size = 0.6f + age * 2.6f,
                Turn = i * 50 + now * 12,
                Colour = new(0.16f, 0.155f, 0.15f, 0.42f * (1 - age) * MathF.Min(age * 6, 1)),
            };
        }
        for (int i = 0; i < Sparks; i++)
        {
            float age = Age(now, i, 1.1f);
            // The rate of change of the path on the next line, by age: it stretches the spark
            // along its flight. The height peaks at age 0.5 with 1.125 and is back at zero at age
            // 1.
            var speed = Drift(i * 7) * 3.2f + new Vector3(0, 4.5f - 9 * age, 0);
            var way = Drift(i * 7) * 3.2f * age + new Vector3(0, 4.5f * age - 4.5f * age * age, 0);
            sparks[i] = new()
            {
                Position = place + way + new Vector3(0, 0.4f, 0),
                Size = 0.025f,
                Stretch = speed * 0.03f,
                Colour = new(1, 0.6f, 0.2f, 1 - age),
            };
        }
        for (int i = 0; i < bolt.Length; i++)
        {
            // The sine is zero at both ends and largest in the middle, so the bolt bends while its
            // ends stay fixed.
            float loose = 0.4f * MathF.Sin(i * MathF.PI / (bolt.Length - 1));
            // The whole part of now * 18 changes 18 times a second; the bolt holds one shape in
            // between and then jumps to another.
            bolt[i] = place + new Vector3(-6, 5.5f - i * 0.5f, 2) + Drift(i * 13 + (int)(now * 18) * 31) * loose;
        }
        lightning.SetPoints(bolt);
        var (sin, cos) = MathF.SinCos(now * 2.4f);
        // A tilted loop round (5, 1.8, 0) that takes about 2.6 seconds, so the trail of 1.2
        // seconds covers a little under half of it.
        comet.Transform.Position = place + new Vector3(5 + cos * 1.6f, 1.8f + 0.5f * sin, sin * 1.6f);
    }

    /// <summary>
    /// Phase of a particle from 0 up to 1, after which it starts again. The index shifts the phase:
    /// at half a life, index 1 gives 0.5 + 0.618 = 1.118, so 0.118.
    /// </summary>
    private static float Age(float now, int index, float life) => (now / life + index * 0.618f) % 1;

    /// <summary>
    /// A level vector with a length from 0.3 to 1, fixed by the index alone, so a particle keeps
    /// its course for life. Index 3 has the length 0.3 + 1.11 % 0.7 = 0.71.
    /// </summary>
    private static Vector3 Drift(int index)
    {
        var (sin, cos) = MathF.SinCos(index * 2.4f);
        return new Vector3(cos, 0, sin) * (0.3f + index * 0.37f % 0.7f);
    }

    private void Fill(string name, Particle[] particles, Blend blend, float glow, bool isLit)
    {
        Add(name, Vector3.Zero).Add(new ParticleRenderer
        {
            Particles = particles, Count = particles.Length, Blend = blend, Glow = glow, IsLit = isLit,
        });
    }

    /// <summary>A screen beside the road with the picture of a second camera.</summary>
    private void AddScreen()
    {
        // The camera draws into this target and the screen's material shows it. Its 16:9 shape
        // matches the screen of 3.2 by 1.8, so the picture isn't stretched.
        var picture = new RenderTarget(320, 180);
        var camera = Add("Camera", new(-8, 7, 4));
        camera.Add(new Eye { Target = picture, Order = 1, FieldOfView = 50 });
        camera.Transform.LookAt(Transform.Position + new Vector3(4, 0, -2));
        // Runs from the lower left corner round to the upper left. Normals, Texcoords and Indices
        // follow this order and must change with it.
        var corners = new Vector3[] { new(-1.6f, 0, 0), new(1.6f, 0, 0), new(1.6f, 1.8f, 0), new(-1.6f, 1.8f, 0) };
        var mesh = new Mesh
        {
            Name = "Screen", Positions = corners, Normals = [.. Enumerable.Repeat(-Vector3.UnitZ, 4)],
            Texcoords = [new(0, 1), new(1, 1), new(1, 0), new(0, 0)],
            Indices = [0, 3, 2, 0, 2, 1], Parts = [new(0, 6, 0)], Bounds = Box.Around(corners),
        };
        var model = new Model
        {
            Name = "Screen", Nodes = [new("Screen", -1, Vector3.Zero, Quaternion.Identity, Vector3.One)], Parts = [new("Screen", 0, [mesh])],
            Materials = [new() { Name = "Screen", CameraPicture = picture, IsTwoSided = true, Roughness = 0.3f }], Bounds = mesh.Bounds,
        };
        var screen = Add("Screen", new(2, 0.6f, -4.5f));
        screen.Transform.LocalRotation = Rotations.Yaw(-115);
        screen.Add(new ModelRenderer { Model = model });
    }

    private void Mark(Vector3 place, Vector4 colour, float size)
    {
        var mark = Add("Mark", place);
        // Lays the decal flat, so that its first two sizes spread over the ground and the 0.5
        // reaches up and down.
        mark.Transform.LocalRotation = Rotations.Euler(90, 0, 0);
        mark.Add(new Decal { Colour = colour, Size = new(size, size, 0.5f) });
    }

    /// <summary>
    /// Places are relative to the show, so the children move with it; particles, bolt and comet
    /// instead get the show's position added in OnLateFrame.
    /// </summary>
    private SceneObject Add(string name, Vector3 place)
    {
        var child = Object.AddChild(name);
        child.Transform.LocalPosition = place;
        return child;
    }
}

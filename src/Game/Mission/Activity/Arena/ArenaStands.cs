using System.Numerics;
using Halyard.City.Look;
using Halyard.City.Plan;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;

namespace Halyard.Game.Mission.Activity.Arena;

/// <summary>
/// The still figures on the arena's terraces. They stand in a few groups, mixed among each other, and each group is one model that hops as a whole:
/// hundreds of people for a handful of draw calls.
/// </summary>
public sealed class ArenaStands : Component
{
    /// <summary>Metres from one person to the next, and how far nobody stands round a living one.</summary>
    private const float Elbow = 0.66f, Room = 0.75f;

    private const int GroupCount = 5;

    /// <summary>Height in metres of a hop at full excitement, and hops a second.</summary>
    private const float Hop = 0.34f, Pace = 1.9f;

    /// <summary>Seconds in which the greatest excitement dies away.</summary>
    private const float CalmDown = 4.5f;

    private static readonly Vector4[] Shirts = [Colour("#d8472f"), Colour("#f3b229"), Colour("#2f9c8f"), Colour("#3f66c9"), Colour("#f2e8d5"), Colour("#7a4c9e"),
        Colour("#e88a3c"), Colour("#24395f"), Colour("#b9d0d6"), Colour("#c9566f")];

    private static readonly Vector4[] Skins = [Colour("#f0c39b"), Colour("#d79a6b"), Colour("#a86b43"), Colour("#70452c")];
    private static readonly Vector4[] Hairs = [Colour("#2b1d16"), Colour("#5b3a22"), Colour("#a8682f"), Colour("#d9d3c6"), Colour("#1c2436"), Colour("#f3b229")];
    private static readonly Vector4[] Trousers = [Colour("#2a3550"), Colour("#4a3d34"), Colour("#565b63")];

    private readonly MeshSketch[] groups = [.. Enumerable.Range(0, GroupCount).Select(_ => new MeshSketch())];
    private Transform[] shown = [];
    private float excitement;

    /// <summary>Makes everybody hop, from 0 for a glance to 1 for a triumph. It dies away by itself.</summary>
    public void Excite(float level) => excitement = Math.Max(excitement, level);

    /// <summary>Adds a row of people who look one way, with gaps for those who live.</summary>
    public void AddRow(Random random, Vector3 from, Vector3 to, Vector3 facing, IReadOnlyList<Vector3> living)
    {
        var along = Vector3.Normalize(to - from);
        float length = Vector3.Distance(from, to);
        for (float at = Elbow / 2; at < length; at += Elbow)
        {
            var place = from + along * (at + random.NextSingle() * 0.2f - 0.1f) - facing * (random.NextSingle() * 0.25f);
            // Here and there somebody has gone for chips.
            if (random.Next(14) > 0 && !living.Any(other => Vector3.Distance(other, place) < Room)) AddPerson(groups[random.Next(GroupCount)], random, place, facing);
        }
    }

    /// <summary>Shows those who have been added.</summary>
    public void Fill(Surfaces surfaces) => shown = Array.ConvertAll(groups, group =>
    {
        using var _ = group;
        var crowd = Object.AddChild("Still crowd");
        crowd.Add(new ModelRenderer { Model = group.Build("Still crowd", surfaces), OwnsModel = true, CastsShadow = false });
        return crowd.Transform;
    });

    protected override void OnFrame()
    {
        excitement = Numbers.Toward(excitement, 0, Clock.Delta / CalmDown);
        for (int i = 0; i < shown.Length; i++)
        {
            float beat = (float)(Clock.Now * Pace + i * 0.37) % 1;
            shown[i].LocalPosition = Vector3.UnitY * (Hop * excitement * 4 * beat * (1 - beat));
        }
    }

    private static Vector4 Colour(string paint) => PaintColour.Parse(paint).Light;

    private static void AddPerson(MeshSketch sketch, Random random, Vector3 place, Vector3 facing)
    {
        float size = 0.92f + random.NextSingle() * 0.16f, yaw = facing.Yaw() + random.Next(-18, 19);
        var (shirt, skin) = (Shirts[random.Next(Shirts.Length)], Skins[random.Next(Skins.Length)]);
        var turn = Rotations.Yaw(yaw);
        // From below one never sees more of them than this.
        Taper(Trousers[random.Next(Trousers.Length)], 0, 0.15f, 0.1f, 0.8f, 0.18f, 0.12f);
        Taper(shirt, 0.8f, 0.19f, 0.13f, 1.44f, 0.25f, 0.13f);
        Taper(skin, 1.44f, 0.08f, 0.09f, 1.68f, 0.11f, 0.12f);
        Taper(Hairs[random.Next(Hairs.Length)], 1.64f, 0.12f, 0.13f, 1.78f, 0.07f, 0.08f, hasLid: true);
        int arms = random.Next(6);
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            if (arms == 0 || arms == 1 && side > 0) Taper(arms == 0 ? skin : shirt, 1.36f, 0.05f, 0.05f, 1.95f, 0.045f, 0.045f, side * 0.27f);

        void Taper(Vector4 colour, float low, float lowWidth, float lowDepth, float high, float highWidth, float highDepth, float aside = 0, bool hasLid = false)
        {
            const int sides = 5;
            Span<Vector3> floor = stackalloc Vector3[sides], lid = stackalloc Vector3[sides];
            for (int i = 0; i < sides; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / sides);
                floor[i] = place + Vector3.Transform(new Vector3(aside + cos * lowWidth, low, sin * lowDepth) * size, turn);
                lid[i] = place + Vector3.Transform(new Vector3(aside * 1.2f + cos * highWidth, high, sin * highDepth) * size, turn);
            }
            sketch.Loft(Surfaces.Paint, colour, floor, lid);
            if (hasLid) sketch.Plate(Surfaces.Paint, colour, lid, Vector3.UnitY);
        }
    }
}

using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Models;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Mission.Camera;

namespace Halyard.Game.Mission.Weapon.Shots;

/// <summary>Bullet holes in what stands for good, and paving that cracked under something heavy. The oldest mark makes room for a new one.</summary>
internal sealed class ShotMarks : Component, IBean
{
    private const int MostMarks = 64;

    /// <summary>Seconds for which a mark stays, and of its fading at the end.</summary>
    private const float Lifetime = 40, Fading = 4;

    /// <summary>Metres into the surface and out of it that a mark covers, so that it also lies on what is uneven.</summary>
    private const float Depth = 0.12f, CrackDepth = 0.4f;

    /// <summary>Metres across: large enough to be seen from the other side of a street.</summary>
    private const float HoleSize = 0.25f, DentSize = 0.15f, PaneSize = 0.55f;

    /// <summary>Metres from the camera up to which they are smaller, and the least share of their size: else shots that miss the hero litter the picture.</summary>
    private const float Far = 14, Smallest = 0.35f;

    [Inject] private ICameraManager cameraManager = null!;

    private readonly List<(Decal Decal, double At)> marks = new(MostMarks);
    private Image? hole, shatter, cracks;
    private int next;

    private RandomSource Random => World.RandomFor(nameof(ShotMarks));

    public void Add(Vector3 place, Vector3 normal, Substance substance)
    {
        if (substance == Substance.Glass)
        {
            Add(shatter, place, normal, PaneSize, Depth);
            return;
        }

        float share = Math.Clamp(Vector3.Distance(cameraManager.GetGameCameraPosition(), place) / Far, Smallest, 1);
        Add(hole, place, normal, (substance == Substance.Metal ? DentSize : HoleSize) * share, Depth);
    }

    /// <summary>Cracks the ground below a place, if it is hard.</summary>
    /// <param name="size">Metres across.</param>
    public void Crack(Vector3 place, float size)
    {
        var ground = World.Physics.Ray(place + Vector3.UnitY, -Vector3.UnitY, 2, MissionLayers.FixedGround(World.Layers));
        if (ground is { Found: true, Substance: Substance.Stone }) Add(cracks, ground.Point, ground.Normal, size, CrackDepth);
    }

    private void Add(Image? image, Vector3 place, Vector3 normal, float size, float depth)
    {
        if (marks.Count < MostMarks) marks.Add((Object.AddChild("Mark").Add(new Decal()), 0));
        var decal = marks[next].Decal;
        marks[next] = (decal, Clock.Now);
        next = (next + 1) % MostMarks;
        size *= Random.Range(0.85f, 1.15f);
        (decal.Image, decal.Size, decal.Colour, decal.IsEnabled) = (image, new(size, size, depth), Vector4.One, true);
        decal.Transform.Place(place, Rotations.Look(-normal) * Rotations.About(Vector3.UnitZ, Random.Range(0f, 360f)));
    }

    protected override void OnCreate() => (hole, shatter, cracks)
        = (World.Effects.GetPicture("hole"), World.Effects.GetPicture("shatter"), World.Effects.GetPicture("cracks"));

    protected override void OnStep()
    {
        foreach (var (decal, at) in marks)
        {
            if (!decal.IsEnabled) continue;
            float left = (float)(at + Lifetime - Clock.Now) / Fading;
            if (left < 1) (decal.Colour, decal.IsEnabled) = (Vector4.One with { W = MathF.Max(left, 0) }, left > 0);
        }
    }
}

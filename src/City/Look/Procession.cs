using System.Numerics;
using Halyard.City.Plan;
using Halyard.Engine.Maths;
using Halyard.Engine.Models;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;

namespace Halyard.City.Look;

/// <summary>Small walkers that go round and round a thing in single file, nodding and waddling.</summary>
internal sealed class Procession(Model model, ThingKind kind, Matrix4x4 place) : Component
{
    /// <summary>Speed in metres a second, and distance in metres between two walkers.</summary>
    private const float Pace = 0.35f, Gap = 0.62f;

    private const float StepsASecond = 3.5f, NodDegrees = 7, WaddleDegrees = 6;

    private readonly Transform[] walkers = new Transform[kind.Walkers];

    protected override void OnCreate()
    {
        for (int i = 0; i < walkers.Length; i++) walkers[i] = Object.AddChild(model.Name).Add(new ModelRenderer { Model = model }).Transform;
    }

    protected override void OnFrame()
    {
        float stride = (float)(Clock.Now * StepsASecond % 2) * MathF.PI;
        for (int i = 0; i < walkers.Length; i++)
        {
            var (at, ahead) = OnRound(Clock.Now * Pace + i * Gap);
            var gait = Rotations.Euler(NodDegrees * MathF.Sin(2 * (stride + i)), 0, WaddleDegrees * MathF.Sin(stride + i));
            walkers[i].Place(Vector3.Transform(at, place), Rotations.Look(Vector3.TransformNormal(ahead, place)) * gait);
        }
    }

    /// <summary>Position and direction on the track, which is two straights, each followed by a half circle.</summary>
    private (Vector3 At, Vector3 Ahead) OnRound(double metres)
    {
        float radius = kind.Depth / 2, straight = kind.Width - kind.Depth, half = straight + MathF.PI * radius;
        float along = (float)(metres % half), side = metres % (2 * half) < half ? 1 : -1;
        var (sin, cos) = MathF.SinCos(Math.Max(0, along - straight) / radius);
        return (side * new Vector3(Math.Min(along, straight) - straight / 2 + radius * sin, 0, -radius * cos), side * new Vector3(cos, 0, sin));
    }
}

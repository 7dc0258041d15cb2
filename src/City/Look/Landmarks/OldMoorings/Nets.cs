/*
 * Hangs one net between two posts, centred on the frame it is given. A sagging line of points
 * shapes the rope, the mesh and the corks alike.
 */
using System.Numerics;
using Halyard.City.Look.Structures;

namespace Halyard.City.Look.Landmarks.OldMoorings;

/// <summary>Models fishing nets with their corks, hung up to dry.</summary>
internal static class Nets
{
    public static void Draw(Draft at)
    {
        const float half = 3, height = 2.6f, mesh = 0.2f;
        var twine = Finish.Paint("#35594f");
        foreach (var post in at.Small.Row(2, 2 * half)) post.Post(Finish.Wood, 0.14f, height + 0.2f);
        var top = Solids.Sag(new(-half, height, 0), new(half, height, 0), 0.35f, (int)(2 * half / mesh));
        // Leaves out two points at each end, so the mesh stays clear of the posts while the rope
        // spans them.
        for (float drop = 0; drop < 1.9f; drop += mesh) at.Fine.Up(-drop).Tube(twine, top[2..^2], 0.025f);
        at.Fine.Tube(Finish.Rope, top, 0.05f);
        foreach (var (i, knot) in top[2..^2].Index())
        {
            at.Fine.Beam(twine, knot, knot - Vector3.UnitY * 1.9f, 0.025f);
            if (i % 4 == 0) at.Fine.At(knot).Ball(Finish.Amber, 0.1f);
        }
    }
}

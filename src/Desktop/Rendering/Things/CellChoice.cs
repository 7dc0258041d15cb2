using System.Numerics;
using System.Runtime.CompilerServices;
using Halyard.Engine;
using Halyard.Engine.Models;

namespace Halyard.Desktop.Rendering.Things;

/// <summary>For each cell of a mesh: how many of its grains a view draws, 0 where it does not see the cell.</summary>
[InlineArray(MeshCells.Most)]
internal struct CellChoice
{
    /// <summary>Share of half the view's height below which a grain is left out: three pixels on a usual screen.</summary>
    private const float FinestSeen = 0.006f;

    private byte first;

    /// <summary>Chooses, and answers how many triangles that makes.</summary>
    /// <param name="hidden">One bit for each cell.</param>
    public int Choose(MeshCells cells, in Matrix4x4 place, ulong hidden, in Sight sight)
    {
        int triangles = 0;
        bool isMoved = !place.IsIdentity;
        for (int i = 0; i < cells.Bounds.Length; i++)
        {
            if (cells.Bounds[i].IsEmpty || (hidden >> i & 1) != 0) continue;
            Box box = isMoved ? cells.Bounds[i].Through(place) : cells.Bounds[i];
            if (!sight.Sees(box)) continue;
            float distance = sight.IsFlat ? 1 : Vector3.Distance(sight.Eye, Vector3.Clamp(sight.Eye, box.Min, box.Max));
            int grains = MeshCells.GrainsOver(FinestSeen * distance * sight.Lens / sight.Detail);
            this[i] = (byte)grains;
            triangles += cells.TrianglesOf(i, grains);
        }
        return triangles;
    }
}

using System.Numerics;
using System.Runtime.CompilerServices;
using Halyard.Engine;
using Halyard.Engine.Models;

namespace Halyard.Desktop.Rendering.Things;

/// <summary>The visible cells of a mesh, and how many grains of each are drawn.</summary>
internal struct CellChoice
{
    /// <summary>Fraction of half the view's height below which a grain is culled: three pixels on a usual screen.</summary>
    private const float FinestSeen = 0.006f;

    /// <summary>Distance in metres within which a cell hides enough to be worth the depth pre-pass.</summary>
    private const float OccluderReach = 110;

    /// <summary>Share of a mesh's surface below which a probe, with its few pixels, leaves out a submesh, such as doors or signs.</summary>
    private const float LeastMirrored = 0.01f;

    /// <summary>Triangles from which on a hidden mesh costs more than finding that out.</summary>
    private const int LeastTested = 2500;

    /// <summary>Metres by which a box is larger than what it holds, so that rounding never hides a flat one.</summary>
    private const float Margin = 0.2f;

    /// <summary>For each grain a bit mask of the cells in which it is drawn.</summary>
    private Masks byGrain;

    private ulong near;

    /// <summary>Whether the thing does not stand where its mesh was built.</summary>
    private bool isMoved;

    /// <summary>Submeshes with less of the mesh's surface are not drawn.</summary>
    private float leastShare;

    /// <summary>Bit mask of the cells of which anything is drawn.</summary>
    public readonly ulong Seen => byGrain[0];

    /// <summary>The choice reduced to the largest faces of the nearest cells, for the depth pre-pass.</summary>
    public readonly CellChoice Occluders
    {
        get
        {
            var choice = default(CellChoice);
            choice.byGrain[0] = near;
            return choice;
        }
    }

    /// <param name="hidden">One bit for each cell.</param>
    public static CellChoice Of(MeshCells cells, in Matrix4x4 place, ulong hidden, in Frustum sight)
    {
        var choice = new CellChoice { leastShare = sight.IsProbe ? LeastMirrored : 0, isMoved = !place.IsIdentity };
        for (int i = 0; i < cells.Bounds.Length; i++)
        {
            if (cells.Bounds[i].IsEmpty || (hidden >> i & 1) != 0) continue;
            Box box = choice.isMoved ? cells.Bounds[i].Through(place) : cells.Bounds[i];
            if (!sight.Sees(box)) continue;
            float distance = sight.IsFlat ? 1 : Vector3.Distance(sight.Eye, Vector3.Clamp(sight.Eye, box.Min, box.Max));
            int grains = MeshCells.GrainsOver(FinestSeen * distance * sight.Lens / sight.Detail);
            for (int grain = 0; grain < grains; grain++) choice.byGrain[grain] |= 1ul << i;
            if (distance < OccluderReach) choice.near |= 1ul << i;
        }
        return choice;
    }

    /// <summary>Whether it is so far away and has so much to draw that the driver should first find out whether it is hidden.</summary>
    public readonly bool IsWorthTesting(MeshCells cells) => !isMoved && near == 0 && TrianglesOf(cells) > LeastTested;

    /// <summary>Writes the least and the most of the seen cells' bounding boxes, and returns their number.</summary>
    public readonly int BoxesOf(MeshCells cells, Span<Vector3> corners)
    {
        int count = 0;
        for (ulong left = Seen; left != 0; left &= left - 1)
        {
            var box = cells.Bounds[BitOperations.TrailingZeroCount(left)];
            (corners[count * 2], corners[count * 2 + 1]) = (box.Min - new Vector3(Margin), box.Max + new Vector3(Margin));
            count++;
        }
        return count;
    }

    public readonly int GrainsOf(int cell)
    {
        int grains = 0;
        foreach (ulong mask in byGrain) grains += (int)(mask >> cell & 1);
        return grains;
    }

    /// <summary>Whether any triangle of a submesh is drawn.</summary>
    public readonly bool Shows(MeshCells cells, int part)
    {
        if (cells.ShareOf(part) < leastShare) return false;
        for (int grain = 0; grain < MeshCells.Grains; grain++)
            if ((byGrain[grain] & cells.Filled(part, grain)) != 0) return true;
        return false;
    }

    public readonly int TrianglesOf(MeshCells cells)
    {
        int triangles = 0;
        for (ulong left = Seen; left != 0; left &= left - 1)
        {
            int cell = BitOperations.TrailingZeroCount(left);
            triangles += cells.TrianglesOf(cell, GrainsOf(cell));
        }
        return triangles;
    }

    [InlineArray(MeshCells.Grains)]
    private struct Masks
    {
        private ulong first;
    }
}

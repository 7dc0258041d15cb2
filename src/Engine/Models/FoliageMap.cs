using System.Collections;
using System.Numerics;

namespace Halyard.Engine.Models;

/// <summary>Tells which pixels of a roughness map are foliage. Models share one picture of all surfaces, and only some of them use its leaves.</summary>
public sealed class FoliageMap
{
    /// <summary>Least red value of a pixel without foliage. Red is 1 minus the amount of foliage.</summary>
    private const byte LeastLeafless = 250;

    private readonly int width;
    private readonly int height;
    private readonly BitArray leaves;

    /// <param name="pixels">Four bytes each, of which only the red one counts.</param>
    internal FoliageMap(ReadOnlySpan<byte> pixels, int width, int height)
    {
        (this.width, this.height) = (width, height);
        leaves = new(pixels.Length / 4);
        for (int i = 0; i < leaves.Length; i++) leaves[i] = pixels[i * 4] < LeastLeafless;
        HasAny = leaves.HasAnySet();
        if (!HasAny) leaves = new(0);
    }

    public bool HasAny { get; }

    /// <summary>Whether any vertex of a submesh lies on foliage. Vertices that a paint covers do not count.</summary>
    public bool IsOn(Mesh mesh, MeshPart part)
    {
        if (!HasAny || !mesh.HasTexcoords) return false;
        foreach (int vertex in mesh.IndexSpan.Slice(part.FirstIndex, part.IndexCount))
            if ((mesh.Paints.Length == 0 || mesh.Paints[vertex] <= 0) && IsAt(mesh.TexcoordAt(vertex))) return true;
        return false;
    }

    private bool IsAt(Vector2 texcoord)
    {
        int x = (int)((texcoord.X - MathF.Floor(texcoord.X)) * width), y = (int)((texcoord.Y - MathF.Floor(texcoord.Y)) * height);
        int at = Math.Min(y, height - 1) * width + Math.Min(x, width - 1);
        return at < leaves.Length && leaves[at];
    }
}

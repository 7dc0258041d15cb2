using System.Numerics;

namespace Halyard.Engine.Models;

/// <summary>
/// All rigid parts of a model merged into one skinned mesh for each level of detail, with each part's node as the only joint of its vertices. So a
/// car takes one draw call for each material instead of one for each material of each wheel and door, and its parts still move.
/// </summary>
public sealed record JoinedParts(ModelPart Part, Skin Skin)
{
    /// <summary>Merges the parts and frees their own vertices. Null where there is nothing to gain, or where they are skinned already.</summary>
    internal static JoinedParts? Of(string name, ModelPart[] parts)
    {
        if (parts.Length is < 3 or > byte.MaxValue || parts.Any(part => part.Levels[0] is { IsSkinned: true } or { Shapes.Length: > 0 })) return null;
        var levels = new Mesh[parts.Max(part => part.Levels.Length)];
        for (int level = 0; level < levels.Length; level++)
            levels[level] = Join(name, [.. parts.Select(part => part.Levels[Math.Min(level, part.Levels.Length - 1)])]);
        foreach (var mesh in parts.SelectMany(part => part.Levels))
            if (mesh != Mesh.Nothing) mesh.Empty();
        return new(new(name, 0, levels), new([.. parts.Select(part => part.Node)], [.. parts.Select(_ => Matrix4x4.Identity)]));
    }

    private static Mesh Join(string name, Mesh[] meshes)
    {
        int[] firstCorners = new int[meshes.Length];
        for (int i = 1; i < meshes.Length; i++) firstCorners[i] = firstCorners[i - 1] + meshes[i - 1].Positions.Length;
        var indices = new List<int>(meshes.Sum(mesh => mesh.Indices.Length));
        var runs = new List<MeshPart>();
        foreach (int material in meshes.SelectMany(mesh => mesh.Parts).Select(run => run.Material).Distinct().Order())
        {
            int first = indices.Count;
            for (int i = 0; i < meshes.Length; i++)
                foreach (var run in meshes[i].Parts.Where(run => run.Material == material))
                    foreach (int index in meshes[i].Indices.AsSpan(run.FirstIndex, run.IndexCount)) indices.Add(firstCorners[i] + index);
            runs.Add(new(first, indices.Count - first, material));
        }
        var positions = Chain(meshes, mesh => mesh.Positions, default);
        var weights = new JointWeights[positions.Length];
        for (int i = 0; i < meshes.Length; i++) weights.AsSpan(firstCorners[i], meshes[i].Positions.Length).Fill(JointWeights.Of(i));
        return new()
        {
            Name = name,
            Positions = positions,
            Normals = Chain(meshes, mesh => mesh.Normals, Vector3.UnitY),
            Texcoords = Chain(meshes, mesh => mesh.Texcoords, default),
            Colours = Chain(meshes, mesh => mesh.Colours, Vector4.One),
            Paints = Chain(meshes, mesh => mesh.Paints, (byte)0),
            Weights = weights,
            Indices = [.. indices],
            Parts = [.. runs],
            Bounds = Box.Around(positions),
        };
    }

    /// <summary>One array after the other, with the usual value for each vertex of a mesh that has none; empty where no mesh has any.</summary>
    private static T[] Chain<T>(Mesh[] meshes, Func<Mesh, T[]> valuesOf, T usual)
    {
        if (Array.TrueForAll(meshes, mesh => valuesOf(mesh).Length == 0)) return [];
        var all = new T[meshes.Sum(mesh => mesh.Positions.Length)];
        int next = 0;
        foreach (var mesh in meshes)
        {
            var place = all.AsSpan(next, mesh.Positions.Length);
            if (valuesOf(mesh) is { Length: > 0 } values) values.CopyTo(place);
            else place.Fill(usual);
            next += place.Length;
        }
        return all;
    }
}

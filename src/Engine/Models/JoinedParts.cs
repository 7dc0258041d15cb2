using System.Numerics;

namespace Halyard.Engine.Models;

/// <summary>
/// All rigid parts of a model merged into one skinned mesh for each level of detail, with each part's node as the only joint of its vertices. So a
/// car takes one draw call for each material instead of one for each material of each wheel and door, and its parts still move.
/// </summary>
public sealed record JoinedParts(ModelPart Part, Skin Skin)
{
    /// <summary>Merges the parts. Null where there is nothing to gain, or where they are skinned already.</summary>
    internal static JoinedParts? Of(string name, ModelPart[] parts)
    {
        if (parts.Length is < 3 or > byte.MaxValue || parts.Any(part => part.Levels[0] is { IsSkinned: true } or { Shapes.Length: > 0 })) return null;
        var levels = new Mesh[parts.Max(part => part.Levels.Length)];
        for (int level = 0; level < levels.Length; level++)
            levels[level] = Join(name, [.. parts.Select(part => part.Levels[Math.Min(level, part.Levels.Length - 1)])]);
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
        Vector3[] positions = [.. meshes.SelectMany(mesh => mesh.Positions)];
        bool isColoured = meshes.Any(mesh => mesh.Colours.Length > 0), isPainted = meshes.Any(mesh => mesh.Paints.Length > 0);
        return new()
        {
            Name = name,
            Positions = positions,
            Normals = [.. meshes.SelectMany(mesh => mesh.Normals)],
            Texcoords = [.. meshes.SelectMany(mesh => mesh.Texcoords)],
            Colours = isColoured ? [.. meshes.SelectMany(mesh => mesh.Colours.Length > 0 ? mesh.Colours : Each(mesh, Vector4.One))] : [],
            Paints = isPainted ? [.. meshes.SelectMany(mesh => mesh.Paints.Length > 0 ? mesh.Paints : Each(mesh, (byte)0))] : [],
            Weights = [.. meshes.SelectMany((mesh, joint) => Each(mesh, new JointWeights((byte)joint, 0, 0, 0, Vector4.UnitX)))],
            Indices = [.. indices],
            Parts = [.. runs],
            Bounds = Box.Around(positions),
        };
    }

    private static IEnumerable<T> Each<T>(Mesh mesh, T value) => Enumerable.Repeat(value, mesh.Positions.Length);
}

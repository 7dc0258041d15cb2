using System.Numerics;
using Halyard.Engine.Models;

namespace Halyard.Engine.Animation;

/// <summary>Builds the skinned model of a <see cref="ClothGrid"/>: two sides and a hem, with a joint for each of its points.</summary>
internal static class ClothModel
{
    private const float HalfThickness = 0.004f;

    /// <summary>The lowest row of faces, which has its own colour.</summary>
    private const int HemRow = ClothGrid.Rows - 2;

    /// <summary>Brightness on and between its folds, at the lower edge. They flatten upwards.</summary>
    private const float OnFold = 1.12f, BetweenFolds = 0.5f;

    public static Model Make(ClothGrid cloth)
    {
        var (positions, normals, colours, weights, indices) = (new List<Vector3>(), new List<Vector3>(), new List<Vector4>(), new List<JointWeights>(), new List<int>());
        AddSide(isLining: false);
        AddSide(isLining: true);
        var joints = Enumerable.Range(0, ClothGrid.Rows * ClothGrid.Columns).Select(i => cloth.AtRest(i / ClothGrid.Columns, i % ClothGrid.Columns)).ToArray();
        var reach = new Vector3(cloth.Length * 1.2f);
        var bounds = new Box(-reach, reach);
        return new()
        {
            Name = "Cloth",
            Nodes = [new("Cloth", -1, Vector3.Zero, Quaternion.Identity, Vector3.One),
                .. joints.Select((at, i) => new ModelNode($"Cloth {i}", 0, at, Quaternion.Identity, Vector3.One))],
            Parts = [new("Cloth", 0, [new()
            {
                Name = "Cloth", Positions = [.. positions], Normals = [.. normals], Texcoords = new Vector2[positions.Count], Colours = [.. colours],
                Weights = [.. weights], Indices = [.. indices], Parts = [new(0, indices.Count, 0)], Bounds = bounds,
            }])],
            Materials = [new() { Name = "Cloth", Roughness = 0.85f }],
            Skin = new([.. Enumerable.Range(1, joints.Length)], Array.ConvertAll(joints, at => Matrix4x4.CreateTranslation(-at))),
            Bounds = bounds,
        };

        void AddSide(bool isLining)
        {
            AddRows(0, HemRow, isLining ? cloth.Colours.Lining : cloth.Colours.Back, isLining);
            AddRows(HemRow, ClothGrid.Rows - 1, cloth.Colours.Hem, isLining);
        }

        void AddRows(int first, int last, Vector4 colour, bool isLining)
        {
            int start = positions.Count, side = isLining ? 1 : -1;
            for (int row = first; row <= last; row++)
                for (int column = 0; column < ClothGrid.Columns; column++)
                {
                    positions.Add(cloth.AtRest(row, column) + new Vector3(0, 0, side * HalfThickness));
                    normals.Add(new(0, 0, side));
                    colours.Add(Shaded(colour, row, column));
                    weights.Add(JointWeights.Of(row * ClothGrid.Columns + column));
                    if (row == first || column == 0) continue;
                    int corner = positions.Count - 1, above = corner - ClothGrid.Columns;
                    // Front faces are clockwise.
                    if (isLining) indices.AddRange([above - 1, corner - 1, corner, above - 1, corner, above]);
                    else indices.AddRange([above - 1, corner, corner - 1, above - 1, above, corner]);
                }
        }
    }

    /// <summary>The ambient occlusion of folds, one for every second column: the grid is too coarse to have them as shapes.</summary>
    private static Vector4 Shaded(Vector4 colour, int row, int column)
    {
        float light = float.Lerp(1, column % 2 == 0 ? OnFold : BetweenFolds, 0.35f + 0.65f * row / (ClothGrid.Rows - 1));
        return new(colour.AsVector3() * light, colour.W);
    }
}

using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Models;

namespace Halyard.Engine.Animation;

/// <summary>Builds the skinned model of a <see cref="ClothGrid"/>: two sides and a hem, with a joint for each of its points.</summary>
internal static class ClothModel
{
    private const float HalfThickness = 0.004f;

    /// <summary>The lowest row of faces, which has its own colour.</summary>
    private const int HemRow = ClothGrid.Rows - 2;

    /// <summary>Columns of vertices for each of the joints': two joints are too far apart for the slope of a fold.</summary>
    private const int Finer = 2, Across = (ClothGrid.Columns - 1) * Finer + 1;

    /// <summary>Brightness on and between its folds, at the lower edge. They flatten upwards.</summary>
    private const float OnFold = 1.1f, BetweenFolds = 0.6f;

    /// <summary>How far each fold stands out behind, in metres at the lower edge. There is one on every second column of joints.</summary>
    private static readonly float[] Folds = [0.03f, 0.05f, 0.034f, 0.054f, 0.03f];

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
                for (int column = 0; column < Across; column++)
                {
                    int joint = column / Finer, next = Math.Min(joint + 1, ClothGrid.Columns - 1);
                    float between = column % Finer / (float)Finer;
                    var (left, right) = (cloth.AtRest(row, joint), cloth.AtRest(row, next));
                    var (depth, slope) = Fold(joint + between, row);
                    positions.Add(Vector3.Lerp(left, right, between) + new Vector3(0, 0, side * HalfThickness - depth));
                    normals.Add(new Vector3(slope / Math.Max(cloth.AtRest(row, 1).X - cloth.AtRest(row, 0).X, 0.01f), 0, 1).Unit() * side);
                    colours.Add(Shaded(colour, row, joint + between));
                    weights.Add(new((byte)(row * ClothGrid.Columns + joint), (byte)(row * ClothGrid.Columns + next), 0, 0, new(1 - between, between, 0, 0)));
                    if (row == first || column == 0) continue;
                    int corner = positions.Count - 1, above = corner - Across;
                    // Front faces are clockwise.
                    if (isLining) indices.AddRange([above - 1, corner - 1, corner, above - 1, corner, above]);
                    else indices.AddRange([above - 1, corner, corner - 1, above - 1, above, corner]);
                }
        }
    }

    /// <summary>How far the cloth stands out at a column of joints, and how much more at the next.</summary>
    private static (float Depth, float Slope) Fold(float column, int row)
    {
        float depth = Folds[(int)MathF.Round(column / 2)] * Hang(row) / 2;
        return (depth * (1 + MathF.Cos(MathF.PI * column)), -depth * MathF.PI * MathF.Sin(MathF.PI * column));
    }

    /// <summary>The colour with the ambient occlusion of folds.</summary>
    private static Vector4 Shaded(Vector4 colour, int row, float column)
        => new(colour.AsVector3() * float.Lerp(1, float.Lerp(BetweenFolds, OnFold, 0.5f + 0.5f * MathF.Cos(MathF.PI * column)), Hang(row)), colour.W);

    /// <summary>Share of their depth that folds have in a row.</summary>
    private static float Hang(int row) => 0.2f + 0.8f * row / (ClothGrid.Rows - 1);
}
